/*
 * Fills a StatContainer for a hero or persona of the player, so that screens can read stats from
 * it. The Create methods chain the Apply methods: a hero's table stats become basicStat, a
 * persona's become subStat, and gear options are added to the lasting factors. The getters only
 * forward to the container. Setting an actor again replaces its stats, but gear adds up, so
 * applying the same gear twice counts it twice.
 */
namespace Kav.Battle.Rules;

/// <summary>
/// The stats of something that the player owns, worked out as the battle would, but without synergy. What is not owned adds nothing.
/// </summary>
public sealed partial class GameStatForUI
{
    /// <summary>
    /// The two types are kept so that SetBaseLevel and SetSubLevel can load the table stats again
    /// for another level.
    /// </summary>
    private ACTOR_TYPE baseStatActorType;
    private ACTOR_TYPE subStatActorType;

    public readonly StatContainer statContainer = new();

    public int BaseActorID { get; private set; }

    public int BaseLevel { get; private set; }

    public int SubActorID { get; private set; }

    public int SubLevel { get; private set; }

    private static CUserInfo Player => CUserInfo.Instance;

    /// <summary>
    /// The persona brings its own stats here, not those of its gear; ApplyGearByPersonaIdx adds
    /// these. The order of the steps does not change the result, because the container combines its
    /// parts only when a stat is read.
    /// </summary>
    public static GameStatForUI CreateWithHeroIdx(long heroIdx, bool withPersona)
    {
        var stats = new GameStatForUI().ApplyHeroStatByHeroIdx(heroIdx);

        if (withPersona && Player.GetUserPersonaByHeroIdx(heroIdx) is { } persona)
            stats.ApplyPersonaStatByPersonaIdx(persona.PersonaIdx);

        return stats.ApplyHeroGearByHeroIdx(heroIdx);
    }

    /// <summary>
    /// The persona's stats go to subStat as they do beside a hero, so basicStat stays the empty map
    /// of a new container.
    /// </summary>
    public static GameStatForUI CreateWithOnlyPersonaIdx(long personaIdx) =>
        new GameStatForUI().ApplyPersonaStatByPersonaIdx(personaIdx).ApplyGearByPersonaIdx(personaIdx);

    public static GameStatForUI CreateWithOnlyPersonaGear(long personaIdx) => new GameStatForUI().ApplyGearByPersonaIdx(personaIdx);

    public GameStatForUI ApplyHeroStatByHeroIdx(long heroIdx)
    {
        var hero = Player.GetUserHero(heroIdx) ?? throw new KeyNotFoundException($"HeroIdx {heroIdx} not exists..");
        SetBaseActorData(ACTOR_TYPE.HERO, hero.HeroId, hero.Level);
        return this;
    }

    public GameStatForUI ApplyPersonaStatByPersonaIdx(long personaIdx)
    {
        var persona = Player.GetUserPersona(personaIdx) ?? throw new KeyNotFoundException($"PersonaIdx {personaIdx} not exists..");
        SetSubActorData(ACTOR_TYPE.PERSONA, persona.PersonaId, persona.Level);
        return this;
    }

    public GameStatForUI ApplyHeroGearByHeroIdx(long heroIdx) => Wear(Player.GetUserHeroGearsByHeroIdx(heroIdx));

    public GameStatForUI ApplyGearByPersonaIdx(long personaIdx)
    {
        // No gear is a normal case and leaves the stats as they are, while an unknown hero or
        // persona throws.
        if (Player.GetUserPersonaGearByPersonaIdx(personaIdx) is not { } gear)
            return this;

        foreach (var line in gear.OpenLines)
            Add(line.function_factor, line.stat);

        return this;
    }

    public void SetBaseActorData(ACTOR_TYPE type, int actorId, int level)
    {
        (baseStatActorType, BaseActorID, BaseLevel) = (type, actorId, level);
        statContainer.basicStat = GameStat.CreateStatDictionaryFromTable(type, actorId, level);
    }

    public void SetSubActorData(ACTOR_TYPE type, int actorId, int level)
    {
        (subStatActorType, SubActorID, SubLevel) = (type, actorId, level);
        statContainer.subStat = GameStat.CreateStatDictionaryFromTable(type, actorId, level);
    }

    /// <summary>
    /// Needs an actor set before, since it reuses the stored type and id. Gear factors stay,
    /// because only basicStat is replaced.
    /// </summary>
    public void SetBaseLevel(int level) => SetBaseActorData(baseStatActorType, BaseActorID, level);

    public void SetSubLevel(int level) => SetSubActorData(subStatActorType, SubActorID, level);

    public float GetStat(StatType stat, StatGroup group = StatGroup.All) => statContainer.GetStat(stat, group);

    public float GetFactorInt(FunctionFactorType factor, StatGroup group = StatGroup.All) => statContainer.GetFactorInt(factor, group);

    public float GetFactorFloat(FunctionFactorType factor, StatGroup group = StatGroup.All) => statContainer.GetFactorFloat(factor, group);

    public float GetFactorSum(FunctionFactorType factor, StatGroup group = StatGroup.All) => statContainer.GetFactorSum(factor, group);

    /// <summary>
    /// Scored from the finished stats, unlike CombatPowerUtil, which adds up table values for level
    /// and gear.
    /// </summary>
    public int GetCombatPower() => statContainer.CalculateCombatPoint();

    /// <summary>
    /// OfType drops null entries, so a null in the list is skipped. Main and random options are
    /// added alike.
    /// </summary>
    private GameStatForUI Wear(params IEnumerable<CUserHeroGearVO?> gears)
    {
        foreach (var (factor, value) in gears.OfType<CUserHeroGearVO>().SelectMany(gear => gear.MainOption.Concat(gear.RandomOption)))
            Add(factor, value);

        return this;
    }

    /// <summary>
    /// Create turns the option's name into the enum, ignoring case; a name that is no member
    /// throws.
    /// </summary>
    private void Add(string factor, float value) =>
        statContainer.AddPermanentFFactorValue(FunctionFactorDataContainer.Create(factor, value).type, value);
}
