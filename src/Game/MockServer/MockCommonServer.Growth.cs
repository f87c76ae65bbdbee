/*
 * Raises heroes, personas and persona skills for a price, and lets the scanner level follow. The
 * methods share one order: check the target, pay for all steps at once, then write the new levels,
 * so that a shortage leaves them as they were. Hero and persona levels feed UpdateScanLevel, which
 * therefore runs after they are written; skills do not count towards it.
 */
using Kav.MockServer.Records;

namespace Kav.MockServer;

public sealed partial class MockCommonServer
{
    private const int PointsPerScanLevel = 2000;

    public CChangedResourcePacket[] LevelUpHeroes(long[] heroesIdx, int targetLevel)
    {
        Refusals.Unless(targetLevel <= Config.hero_max_level, Refusals.TopLevel);

        // Without Distinct, a hero named twice would be charged twice for the same levels.
        var heroes = heroesIdx.Distinct().Select(SelectUserHero).ToList();
        var paid = Pay(heroes.SelectMany(hero => LevelCosts.Steps(hero.level, targetLevel))
            .SelectMany(level => Tables.HeroLevelUpTable.GetHeroLevelUpRequiredResources(level)));

        // Max keeps a hero who is already above the target from being lowered.
        heroes.ForEach(hero => hero.level = Math.Max(hero.level, targetLevel));
        UpdateScanLevel();
        return paid;
    }

    public CChangedResourcePacket[] LevelUpPersonas(long[] personasIdx, int targetLevel)
    {
        Refusals.Unless(targetLevel <= Config.persona_max_level, Refusals.TopLevel);

        var personas = personasIdx.Distinct().Select(SelectUserPersona).ToList();

        // Priced persona by persona, since the cost depends on persona_id as well as on the level.
        var paid = Pay(personas.SelectMany(persona => LevelCosts.Steps(persona.level, targetLevel)
            .SelectMany(level => Tables.PersonaLevelUpTable.GetPersonaLevelUpRequiredResources(level, persona.persona_id))));

        personas.ForEach(persona => persona.level = Math.Max(persona.level, targetLevel));
        UpdateScanLevel();
        return paid;
    }

    public CChangedResourcePacket[] LevelUpPersonaSkill(MockUserPersonaSkill skill, int amount)
    {
        // A level without a row in the skill's group is refused here, before anything is paid.
        var reached = SkillRow(Raised(skill.level, amount));

        var paid = Pay(LevelCosts.Steps(skill.level, reached.level).Select(SkillRow)
            .SelectMany(row => new[] { MockChangedResource.Minerals(row.mineral), new(row.charge_item, row.charge_item_value) }));

        (skill.level, skill.pskill_id) = (reached.level, reached.id);
        return paid;

        SkillDataBasicTableData SkillRow(int level) =>
            Tables.SkillDataBasicTable.Values.FirstOrDefault(row => row.group_id == skill.group_id && row.level == level)
            ?? throw new MockRefusalException(Refusals.TopLevel);
    }

    /// <summary>A level raised by so many. A request to go up by nothing, or down, is refused.</summary>
    public static int Raised(int level, int amount)
    {
        // Compared by subtraction, because level + amount could overflow and turn negative. Level
        // 3 raised by 2 gives 5.
        Refusals.Unless(amount > 0 && amount <= int.MaxValue - level);
        return level + amount;
    }

    /// <summary>Lets the scanner grow with the best squad that the player could field. It never shrinks.</summary>
    public void UpdateScanLevel()
    {
        var (user, weights) = (User, Tables.ScannerSettingTable.Data);

        // Heroes and personas are ranked separately. With multipliers of 10 and best sums of 250
        // and 200, the 4500 points give 2 levels and a rest of 500, which is a gauge of 25
        // percent.
        var (levelsGained, rest) = Math.DivRem(
            weights.hero_multiplier * Best(Heroes.Select(hero => hero.level))
            + weights.persona_multiplier * Best(Personas.Select(persona => persona.level)),
            PointsPerScanLevel);

        user.leader_gauge = rest * 100 / PointsPerScanLevel;
        // Tells whether this very call raised the level, so it is reset each time, while
        // is_leader_levelup stays set.
        user.is_leader_levelup_change = false;

        // Levels start at 1, so 2 levels gained mean level 3. Several can be passed at once, but
        // without a row for the level reached, nothing rises.
        if (levelsGained >= user.leader_level && Tables.ScannerLevelTable[levelsGained + 1] is { } reached)
        {
            (user.leader_level, user.scan_more_rate) = (reached.level, reached.more_rate);
            user.is_leader_levelup = user.is_leader_levelup_change = true;
        }

        // With fewer entries than a squad holds, those present are summed; none give 0.
        static int Best(IEnumerable<int> levels) => levels.OrderDescending().Take(Limits.SquadSize).Sum();
    }
}
