using Kav.Battle.Scene;

namespace Kav.Battle.Units;

// The spirit that rides with a hero, and its one skill.
public sealed partial class CharacterEntity
{
    private readonly Subject<RuntimePersonaSkillMeasuredData> personaMeasureSubject = new();
    private bool runtimePersonaMeasureing;
    private int runtimePersonaDamageSum;
    private int runtimePersonaHealSum;

    public RuntimePersona? runtimePersona { get; private set; }

    /// <summary>The hero is in the middle of something that the persona may not break off.</summary>
    public bool IsPersonaSkillRestricted { get; private set; }

    public bool IsPersonaSkillUseCheckUpdateBlocked =>
        CurrentActiveSkillUsedForPursueTarget is { IsPersonaSkill: true }
            || CurrentActiveSkillWhichPerformingNow is { IsPersonaSkill: true };

    /// <summary>From its coming until it has faded away.</summary>
    public bool IsPersonaOnStage => runtimePersona != null && runtimePersona.Object.Position != Wings;

    /// <summary>What each use of the persona's skill came to.</summary>
    public Observable<RuntimePersonaSkillMeasuredData> OnPersonaSkillMeasuredAsObservable => personaMeasureSubject;

    public void SetRuntimePersona(RuntimePersona persona)
    {
        runtimePersona = persona;
        persona.SetOwner(this);
        HidePersona();
    }

    public void HidePersona() => runtimePersona!.Object.Position = Wings;

    public void OnStartBlockPersonaSkill() => IsPersonaSkillRestricted = true;

    public void OnEndBlockPersonaSkill() => IsPersonaSkillRestricted = false;

    /// <summary>Starts the persona's skill if it is this hero's turn in the battle's queue and nothing stands in the way.</summary>
    public bool UsePersonaSkillWhenIfRegistered()
    {
        if (!IsAlive || IsCCBuffActive || IsPersonaSkillRestricted || IsPersonaOnStage || Battle.IsPersonaSkillProcessing
            || !Battle.IsEntityPersonaSkillRegistered(uid, out var use))
            return false;

        PerformPersonaSkill(use.dir);
        return true;
    }

    /// <summary>Whether there is a fight. Between two waves there is none.</summary>
    public bool SeesFoe()
    {
        using var lease = ListPool<CharacterEntity>.Rent(out var foes);
        return foes.QueryInSightRange(this).FilterEnemy(this).Count > 0;
    }

    /// <summary>Sets out to use the persona's skill without being told, if it is ready and there is a fight to use it in.</summary>
    public bool TryPersonaSkillByItself()
    {
        if (!IsAlive || IsCCBuffActive || HasStrategy || IsPersonaSkillRestricted || IsPersonaSkillUseCheckUpdateBlocked
            || activeSkillArr is not [var skill] || !skill.IsCooltimeConditionSatisfy())
            return false;

        // The player may call one persona on the heels of another; by themselves they let each other finish.
        if (Battle.EntityList.Exists(static unit => unit.runtimePersonaMeasureing))
            return false;

        if (!SeesFoe() || this.QueryBySkillTargetOption(skill.Row) is not { } target)
            return false;

        PerformRuntimeSkillPursueTarget(skill, target);
        return true;
    }

    public void PerformPersonaSkill(Vector3 skillDir)
    {
        Battle.ProceedRegisteredPersonaInUse();

        // Both may still stand frozen by somebody's auto skill, and from now on all others wait for them.
        IsPaused = runtimePersona!.IsPaused = false;
        PerformActiveSkill(activeSkillArr[0], skillDir);
    }

    public void CancelPersonaRegistryIfExists()
    {
        if (!Battle.IsEntityPersonaSkillRegistered(uid, out _))
            return;

        Battle.PopRegisteredPersonaSkillUseData();
        BattleScreen.Current?.HideExceptHeroCellRecover();
        CameraManager.Instance.ReturnToMainMode();
        CameraManager.Instance.PlayBlackLayerFadeOut();
        CameraManager.Instance.StopObjectAboveDarkScreen();
    }

    public void StartMeasurePersonaHitFactorSum()
    {
        if (runtimePersonaMeasureing)
            throw new InvalidOperationException("ALREADY MEASURING STARTED");

        (runtimePersonaMeasureing, runtimePersonaDamageSum, runtimePersonaHealSum) = (true, 0, 0);
    }

    public void EndMeasurePersonaHitFactorSum()
    {
        if (!runtimePersonaMeasureing)
            throw new InvalidOperationException("MEASURING NOT STARTED");

        runtimePersonaMeasureing = false;
        personaMeasureSubject.OnNext(new RuntimePersonaSkillMeasuredData(this, runtimePersonaDamageSum, runtimePersonaHealSum));
    }

    private void ResetPersonaMeasure() => runtimePersonaMeasureing = false;

    /// <summary>The damage and healing of one use of a persona's skill, as rolled.</summary>
    public readonly record struct RuntimePersonaSkillMeasuredData(CharacterEntity entity, int damageSum, int healSum);
}
