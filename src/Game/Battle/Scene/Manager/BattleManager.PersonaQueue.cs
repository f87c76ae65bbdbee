using System.Diagnostics.CodeAnalysis;
using Kav.Battle.Units;

namespace Kav.Battle.Scene;

// Persona skills are played one at a time, strictly in the order in which they were asked for.
public sealed partial class BattleManager
{
    private const float AUTO_PERSONA_THRESHOLD = 0.2f;
    private const float BystandersFade = 0.2f;

    private readonly List<QueuedPersonaSkillUseData> personaSkillQueueList = [];
    private float personaEndDelayRemainingTime;
    private float _untilAutoPersona;

    /// <summary>The skill that has the stage.</summary>
    public QueuedPersonaSkillUseData? PersonaSkillProcessingData { get; private set; }

    public bool IsPersonaSkillProcessing => PersonaSkillProcessingData is not null || personaEndDelayRemainingTime > 0;

    public bool IsPersonaSkillUIInProgress { get; private set; }

    public void QueuePersonaSkillUse(uint entityUID, Vector3 dir, IEnumerable<CharacterEntity> targetList) => personaSkillQueueList.Add(
        new(entityUID, dir, [.. targetList.Select(target => target.uid)], !CUserInfo.Instance.PrefBattleSkipPersonaCutScene));

    public bool HasQueuedPersonaSkillUse() => personaSkillQueueList.Count > 0;

    public bool HasQueuedPersonaSkillUse(uint entityUID)
    {
        foreach (var use in personaSkillQueueList)
        {
            if (use.entityUID == entityUID)
                return true;
        }

        return false;
    }

    /// <summary>Whether it is that unit's turn.</summary>
    public bool IsEntityPersonaSkillRegistered(uint entityUID, [NotNullWhen(true)] out QueuedPersonaSkillUseData? useSkillData)
    {
        useSkillData = personaSkillQueueList is [var head, ..] && head.entityUID == entityUID ? head : null;
        return useSkillData is not null;
    }

    public QueuedPersonaSkillUseData PopRegisteredPersonaSkillUseData()
    {
        var head = HasQueuedPersonaSkillUse()
            ? personaSkillQueueList[0]
            : throw new InvalidOperationException("ERR no persona is waiting for the stage");

        personaSkillQueueList.RemoveAt(0);
        return head;
    }

    public void RemoveRegisteredPersonaSkillData(uint entityUID) => personaSkillQueueList.RemoveAll(use => use.entityUID == entityUID);

    /// <summary>Gives the stage to the head of the queue: all else stands still, and all but its targets fade away.</summary>
    public void ProceedRegisteredPersonaInUse()
    {
        if (PersonaSkillProcessingData is not null)
            throw new InvalidOperationException("ERR a persona has the stage already");

        var use = PersonaSkillProcessingData = PopRegisteredPersonaSkillUseData();
        var user = CharacterEntityManager.Instance[use.entityUID]!;
        var camera = CameraManager.Instance;

        foreach (var target in use.targetList)
        {
            if (!CharacterEntityManager.Instance.ContainsKey(target))
                CLogger.LogError("entity uid:{0} is invalid", target);
        }

        camera.PerformPersonaSkillZoomIn(user.Object.Position);
        camera.PlayBlackLayerFadeInIfItsOut();
        CustomTimeManager.Instance.PauseExcept(user, user.runtimePersona);

        foreach (var unit in EntityList)
        {
            if (unit != user && !use.targetList.Contains(unit.uid))
            {
                SendOffStage(unit);
            }
            else if (unit.IsAlive)
            {
                unit.ShowBottomIndicator();
                camera.SetObjectAboveDarkScreen(unit.Object, true);
            }

            unit.SetOwnedProjectileVisible(false);
            unit.SetSkillIndicatorVisible(false);
        }
    }

    public void DoneUsingPersonaSkill()
    {
        if (PersonaSkillProcessingData is null)
            throw new InvalidOperationException("ERR no persona has the stage");

        PersonaSkillProcessingData = null;
        personaEndDelayRemainingTime = BattleTimings.AfterPersonaSkill;
    }

    private static void SendOffStage(CharacterEntity unit)
    {
        unit.PlayDissolve(BystandersFade, false);
        unit.HideBottomIndicator();
        unit.HideHPBar();
        unit.ce.DestroyCreatedEffects();
        unit.TurnOffBuffVisual();
    }

    private void UpdateAutoPersonaSkill()
    {
        if ((_untilAutoPersona -= Time.Delta) > 0)
            return;

        _untilAutoPersona = AUTO_PERSONA_THRESHOLD;

        if (IsPersonaSkillProcessing || IsPersonaSkillUIInProgress || HasQueuedPersonaSkillUse()
            || !CUserInfo.Instance.PrefBattleEnableAutoPersonaSkill)
            return;

        foreach (var hero in HeroBySlotList)
        {
            if (hero != null && hero.TryPersonaSkillByItself())
                return;
        }
    }
}

/// <summary>One persona skill that has been asked for.</summary>
/// <param name="isCutscene">Whether the persona is announced with its cut-in.</param>
public sealed record QueuedPersonaSkillUseData(uint entityUID, Vector3 dir, List<uint> targetList, bool isCutscene);
