using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;

namespace Kav.Ui.Battle;

/// <summary>The field while the player aims: still and dark, but for the hero, the skill's shape and those whom it would reach.</summary>
public sealed class PersonaSkillAim
{
    // Those who are not reached yet must still be seen, or there is nothing to aim at.
    private const float Darkness = 0.48f;
    private const float Shine = 0.9f;

    private readonly List<CharacterEntity> _targets = [];
    private readonly SkillIndicatorUINew _indicator;
    private readonly bool _wasDistanceSoft;
    private readonly Vector3 _proposed;

    /// <summary>Stops the battle until <see cref="Cast"/> or <see cref="Cancel"/>.</summary>
    public PersonaSkillAim(CharacterEntity hero)
    {
        Hero = hero;
        Camera.ChangeMode(CameraMode.SkillIndicator);
        Camera.skillIndicatorCameraPos = hero.Position;
        _wasDistanceSoft = Camera.SetDOF(false);

        // An auto skill may hold the stage just now.
        CustomTimeManager.Instance.Resume();
        Camera.CancelBlackLayerFadeInOut();
        Camera.StopObjectAboveDarkScreen();
        CustomTimeManager.Instance.PushGlobalPause();

        var factory = SkillIndicatorFactory.Instance;
        _indicator = IsHarmful(Skill) ? factory.Get(isTransparentLayer: true) : factory.GetAlly(isTransparentLayer: true);

        if (IsHarmful(Skill))
            _indicator.Reset(Theme.Current.Color(hero.personaDataContainer!.baseData.element.Word()));

        ShowOthersSkills(false);
        Camera.PlayBlackLayerFadeIn(Darkness);
        Camera.SetObjectAboveDarkScreen(hero.Object, true);
        hero.ShowBottomIndicator();
        Turn(TowardsNearestFoe());
        _proposed = Direction;
    }

    public CharacterEntity Hero { get; }

    public RuntimeSkill Skill => Hero.activeSkillArr[0];

    public Vector3 Direction { get; private set; } = Vector3.UnitZ;

    public int TargetCount => _targets.Count;

    public bool CanTurn => IsTurnable(Skill);

    private static CameraManager Camera => CameraManager.Instance;

    /// <summary>Whether the hero's persona would answer now. Only one has the stage at a time.</summary>
    public static bool IsFree(CharacterEntity hero) =>
        HeroCard.IsReady(hero) && !hero.Battle.IsPersonaSkillProcessing && !hero.Battle.HasQueuedPersonaSkillUse();

    /// <summary>Whether the skill is ready and there is somebody for it. Between two waves, an attack would be at nobody.</summary>
    public static bool IsOfUse(CharacterEntity hero) => HeroCard.IsReady(hero) && (!IsHarmful(hero.activeSkillArr[0]) || hero.SeesFoe());

    /// <summary>An aim does not break into a pause or a boss's entrance, but a lesson holds the battle still to wait for it.</summary>
    public static bool IsPossible(CharacterEntity hero, bool inLesson = false) =>
        IsFree(hero) && hero.Battle.State == BattleManager.GameState.Playing && Time.Scale > 0
        && (inLesson || (!Time.BattlePause.IsPaused && IsOfUse(hero)));

    /// <summary>Whether a skill can be turned: not one that lies all around its hero, or goes where the hero looks.</summary>
    public static bool IsTurnable(RuntimeSkill skill) => !skill.Row.indicator_rotate && skill.dataContainer.Area is { } area
        && (area.pos != Vector3.Zero || area.drType is DamageRangeType.Sector or DamageRangeType.Rectangle);

    /// <summary>A direction without length leaves it as it was.</summary>
    public void Turn(Vector3 direction)
    {
        if (Skill.Row.indicator_rotate)
            Direction = Hero.Object.Forward;
        else if (direction.Flat() != Vector3.Zero)
            Direction = direction.Flat().Normalized();

        _targets.QueryPersonaSkillTargets(Skill, Direction);

        if (Skill.dataContainer.Area is { } area)
            _indicator.NewApply(area, Hero.Position, Direction);

        foreach (var unit in Hero.Battle.EntityList)
        {
            if (unit != Hero)
                Mark(unit, _targets.Contains(unit));
        }
    }

    /// <summary>Back to where the skill pointed at first, if it would reach nobody now.</summary>
    public void TurnFromNobody()
    {
        if (TargetCount == 0)
            Turn(_proposed);
    }

    /// <summary>Answers whether the persona comes at once. The call of a hero that is stunned or in mid-swing has to wait.</summary>
    public bool Cast()
    {
        LetBattleGoOn();
        Hero.Battle.QueuePersonaSkillUse(Hero.uid, Direction, _targets);

        if (Hero.UsePersonaSkillWhenIfRegistered())
            return true;

        GiveBackTheView();
        return false;
    }

    public void Cancel()
    {
        LetBattleGoOn();
        GiveBackTheView();
    }

    private static bool IsHarmful(RuntimeSkill skill) => skill.Row.target == SKILL_DATA_TARGET_TYPE.enemy_target;

    private static void Mark(CharacterEntity unit, bool isReached)
    {
        Camera.SetObjectAboveDarkScreen(unit.Object, isReached);
        unit.Look.Figure.Aura = isReached ? Shine : 0;

        if (isReached)
            unit.ShowBottomIndicator();
        else
            unit.HideBottomIndicator();

        if (isReached && !unit.isBoss)
            unit.ShowHPBar();
        else
            unit.HideHPBar();
    }

    private Vector3 TowardsNearestFoe() =>
        _targets.QueryInSightRange(Hero).FilterAlive().FilterEnemy(Hero).FindNearest(Hero.Position) is { } foe
            ? foe.Position - Hero.Position
            : default;

    private void LetBattleGoOn()
    {
        SkillIndicatorFactory.Instance.Return(_indicator);
        CustomTimeManager.Instance.PopGlobalPause();
        Camera.SetDOF(_wasDistanceSoft);

        foreach (var unit in Hero.Battle.EntityList)
        {
            unit.HideHPBar();
            unit.Look.Figure.Aura = 0;
        }
    }

    private void GiveBackTheView()
    {
        foreach (var unit in Hero.Battle.EntityList)
        {
            if (unit.IsHero && unit.IsAlive)
                unit.ShowBottomIndicator();
            else
                unit.HideBottomIndicator();
        }

        Camera.ReturnToMainMode();
        Camera.PlayBlackLayerFadeOut();
        Camera.StopObjectAboveDarkScreen();
        ShowOthersSkills(true);
    }

    private void ShowOthersSkills(bool visible)
    {
        foreach (var unit in Hero.Battle.EntityList)
        {
            unit.SetOwnedProjectileVisible(visible);
            unit.SetSkillIndicatorVisible(visible);
        }
    }
}
