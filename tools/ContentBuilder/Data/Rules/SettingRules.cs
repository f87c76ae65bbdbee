using Kav.Battle.Rules;

namespace ContentBuilder.Data.Rules;

/// <summary>The settings, a new player's things, and the rows that the level caps call for.</summary>
internal sealed class SettingRules : TableRules
{
    private const int FuelPerCharge = 5;

    // The game's code names these.
    private static readonly (string File, int[] Ids)[] FixedRows =
    [
        ("campaign_stage_1.3", [18100001, 18100002, 18100003]),
        ("hero_basic", [11010014, 11010005, 11010007, 11010004]),
        ("persona_basic", [12010036, 12010030, 12010008]),
        ("item_data_2", [19800000, 19800101, 19800102, 19800103, 19800201, 19800202, 19800203, 19800204, 19800205]),
    ];

    protected override void Check()
    {
        var config = Set.Config;

        foreach (var (file, ids) in FixedRows)
            Array.ForEach(ids, id => RequireRow(config, file, id));

        CheckConfig(config);
        CheckNewPlayer(config);
        CheckLevels(config);
        CheckBattleConfig(Rows<BattleConfigTableData>().Single());
    }

    private void CheckConfig(ConfigTable12Data config)
    {
        int[] stages = [config.init_stage_id, config.tutorial_clear_check_stage_id, config.starting_stage_id_after_tutorial_finished];

        foreach (var stage in stages.Concat(config.tutorial_stage_list))
            RequireRow(config, "campaign_stage_1.3", stage);

        RequireRow(config, "campaign_space_1.3", config.init_era_id);
        RequireRow(config, "hero_basic", config.init_profile_id);
        Require(config.fuels_charge_once == FuelPerCharge, config, $"The fuel timer counts on {FuelPerCharge} fuel for each charge.");
        Require(config.battle_speed_options.Split(',') is { Length: 2 } speeds && speeds.All(x => float.TryParse(x, out _)),
            config, "The speed button switches between exactly two speeds.");
    }

    private void CheckNewPlayer(ConfigTable12Data config)
    {
        var heroes = Rows<InitHeroTable12Data>();
        var places = config.init_hero_formation;

        Require(places.Length == Limits.SquadSize && places.All(hero => hero >= 0 && hero <= heroes.Count),
            config, $"The first formation has {Limits.SquadSize} places, each 0 or the number of a starting hero.");

        foreach (var hero in heroes)
        {
            RequireRow(hero, "hero_basic", hero.hero_id);
            Require(Rows<InitPersonaTable12Data>().Any(persona => persona.hero_id == hero.hero_id),
                hero, "A hero without a persona cannot fight.");
        }

        foreach (var persona in Rows<InitPersonaTable12Data>())
            RequireRow(persona, "persona_basic", persona.persona_id);

        foreach (var gear in Rows<InitHeroGearTable12Data>())
            RequireRow(gear, "item_data_2", gear.hgear_id);

        foreach (var scanner in Rows<InitScannerTableData>())
            RequireRow(scanner, "scanner", scanner.scan_id);
    }

    private void CheckLevels(ConfigTable12Data config)
    {
        RequireLevels("hero_level_up", config.hero_max_level - 1);
        RequireLevels("persona_level_up", config.persona_max_level - 1);
        RequireLevels("actor_combat_power", Math.Max(config.hero_max_level, config.persona_max_level));
        RequireCounting(Rows<PlayerLevelTable12Data>(), row => row.level, "Captain levels");

        foreach (var level in Rows<PlayerLevelTable12Data>())
        {
            RequireRow(level, "player_levelup_reward", level.level);
            RequireRow(level, "player_rank_fuel", level.rank);
        }

        foreach (var sign in Rows<ZodiacRelationTableData>())
            Array.ForEach(sign.match_data[1..], level => RequireRow(sign, "zodiac_level", level));

        foreach (var role in Rows<ClassRelationTableData>())
            Array.ForEach(role.match_data[1..], level => RequireRow(role, "class_level", level));

        void RequireLevels(string file, int top) => _ = Enumerable.Range(1, top).All(level => RequireRow(config, file, level));
    }

    private void CheckBattleConfig(BattleConfigTableData battle)
    {
        Require(battle is { critical_range_gap: > 0, critical_damage_gap: > 0, critical_resist_gap: > 0, accurac_rand: > 0 },
            battle, "The formulas divide by the three gaps and roll within accurac_rand: none may be 0.");

        foreach (var stat in StatContainer.CombatPowerKeys)
            RequireRow(battle, "combat_power", stat);

        foreach (var factor in Rows<FunctionFactorTableData>())
        {
            Require(Enum.TryParse<FunctionFactorType>(factor.function_factor_operation, ignoreCase: true, out _),
                factor, $"The battle knows no factor '{factor.function_factor_operation}'.");
        }
    }
}
