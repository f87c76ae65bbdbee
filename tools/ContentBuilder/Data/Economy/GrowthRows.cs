/*
 * Builds the level, rank and synergy tables from the growth and combat sources. Add hands each
 * section to its own method, which counts through levels, signs or roles and adds a row for each
 * step to the shared set. The persona tables also need the persona_basic rows, so those must be in
 * the set first. The sign and role tables have one numbered column for each persona sign or role,
 * and Numbered fills these by reflection.
 */
using ContentBuilder.Data.Cast;
using static ContentBuilder.Data.Amounts;

namespace ContentBuilder.Data.Economy;

/// <summary>What levels cost and are worth, for heroes, personas and the captain, and what matching signs and roles add.</summary>
internal static class GrowthRows
{
    /// <summary>
    /// The number of the last sign serves as the count: rows and type_ columns both run from 1 to
    /// it. Roles works the same way.
    /// </summary>
    private const int Signs = (int)ZODIAC_TYPE.PISCES;
    private const int Roles = (int)PERSONA_ROLE_TYPE_12.DEBUFF;
    private const int PricedInItems = 2;

    public static void Add(TableSet set)
    {
        var growth = set.Source("growth");

        AddHeroes(set, growth["hero"]);
        AddPersonas(set, growth["persona"]);
        AddPower(set, set.Source("combat"));
        AddCaptain(set, growth["captain"]);
        AddSigns(set, growth["signs"]);
        AddRoles(set, growth["roles"]);
    }

    private static void AddHeroes(TableSet set, YamlValue hero)
    {
        var (minerals, dna) = (hero["minerals"], hero["dna"]);

        // The loop stops one short of the maximum: with a maximum of 60, the rows are levels 1 to
        // 59.
        for (var level = 1; level < set.Config.hero_max_level; level++)
            set.Add(hero, new HeroLevelUpTableData { level = level, mineral = minerals.At(level), asset_dna = dna.At(level) });
    }

    private static void AddPersonas(TableSet set, YamlValue persona)
    {
        var ranks = persona["echoes"].Members.ToList();

        for (var level = 1; level < set.Config.persona_max_level; level++)
        {
            // FindIndex gives -1 for a level that opens no rank, which becomes 0. With ranks keyed
            // 10 and 20, level 20 links to rank 2 and level 15 to 0.
            var rank = ranks.FindIndex(step => step.KeyNumber() == level) + 1;
            set.Add(persona, new PersonaLevelUpTableData { level = level, mineral = persona["minerals"].At(level), rank_up_link = rank });
        }

        foreach (var id in set.Rows<ActorBasicTableData>("persona_basic").Select(row => row.actor_id))
        {
            set.Add(persona, new PersonaDuplicationTableData
            {
                actor_id = id,
                change_item_id = Ids.Echo(id),
                change_item_qty = persona["echoes_for_a_duplicate"].Int(),
            });

            foreach (var (index, echoes) in ranks.Index())
            {
                // The rank counts from 1 in the same order as rank_up_link above, so the two
                // tables agree. Persona 7 would get ids 701, 702 and so on.
                set.Add(echoes, new PersonaRankUpTableData
                {
                    id = id * 100 + index + 1,
                    group_id = id,
                    rank = index + 1,
                    price_type = PricedInItems,
                    price_id = Ids.Echo(id),
                    price_value = echoes.Int(),
                });
            }
        }
    }

    private static void AddPower(TableSet set, YamlValue combat)
    {
        // One table serves both kinds of actor, so it runs to the higher of the two maximums.
        for (var level = 1; level <= Math.Max(set.Config.hero_max_level, set.Config.persona_max_level); level++)
        {
            set.Add(combat["growth"], new ActorCombatPowerTableData
            {
                level = level,
                hero_combat_power = Whole(combat["hero"]["power"].Double() * ActorRows.Growth(set, level)),
                persona_combat_power = Whole(combat["persona"]["power"].Double() * ActorRows.Growth(set, level)),
            });
        }
    }

    private static void AddCaptain(TableSet set, YamlValue captain)
    {
        var total = 0;

        for (var level = 1; level <= captain["levels"].Int(); level++)
        {
            // Counting levels from 0 makes the ranks divide evenly. With 5 levels a rank, level 5
            // gives (0, 4) and stays in rank 1, while level 6 gives (1, 0) and starts rank 2.
            var (ranksBehind, levelsIntoRank) = Math.DivRem(level - 1, captain["levels_a_rank"].Int());
            var rank = ranksBehind + 1;
            // Level 1 needs no experience, so the source list starts with what level 2 takes.
            var experience = level == 1 ? 0 : captain["experience"].At(level - 1);

            // The total grows inside the initializer, so acc_exp already includes this level's own
            // experience.
            set.Add(captain, new PlayerLevelTable12Data { level = level, rank = rank, exp = experience, acc_exp = total += experience });
            set.Add(captain, new PlayerLvUpTableData { level = level, rank = rank, rewards = captain["fuel_gift"].At(level) });

            // Only the first level of a rank gets here, which keeps the fuel table at one row a
            // rank.
            if (levelsIntoRank == 0)
                set.Add(captain, new PlayerRankFuelTableData { rank = rank, fuel_capacity = captain["fuel_cap_by_rank"].At(rank) });
        }
    }

    private static void AddSigns(TableSet set, YamlValue signs)
    {
        var byDistance = signs["by_distance"].Ints();
        AddLevels(set, signs["levels"], "zodiac_level");

        for (var hero = 1; hero <= Signs; hero++)
        {
            // The signs form a circle, so the shorter way round counts. With 12 signs, hero 1 and
            // persona 12 are 11 apart one way and 1 the other, and take byDistance[1]; the list
            // needs entries from 0 to half the circle.
            set.Add(signs, Numbered(new ZodiacRelationTableData { hero = hero }, "type_", Signs, persona =>
                byDistance[Math.Min(Math.Abs(hero - persona), Signs - Math.Abs(hero - persona))]));
        }
    }

    private static void AddRoles(TableSet set, YamlValue roles)
    {
        // Sets make the order within a pair irrelevant: a pair of roles matches whichever of them
        // the hero has.
        var pairs = roles["pairs"].Items.Select(pair => pair.Items.Select(role => (int)ActorRows.RoleOf(role)).ToHashSet()).ToList();
        AddLevels(set, roles["levels"], "class_level");

        for (var hero = 1; hero <= Roles; hero++)
        {
            set.Add(roles, Numbered(new ClassRelationTableData { role = hero }, "persona_role_", Roles, persona =>
                roles[hero == persona ? "same" : pairs.Any(pair => pair.SetEquals([hero, persona])) ? "paired" : "others"].Int()));
        }
    }

    private static void AddLevels(TableSet set, YamlValue levels, string file)
    {
        foreach (var (index, percent) in levels.Items.Index())
        {
            var row = new SynergyLevelTableData { level = index + 1 };

            row.atk = row.def = row.hp = row.rec = row.acc = row.eva = Rate(percent.Double());
            // Signs and roles share this row type, so the file name decides which table the row
            // goes to.
            set.Add(percent, row, file);
        }
    }

    /// <summary>Fills the columns that differ only in the number at their end.</summary>
    private static object Numbered(object row, string prefix, int count, Func<int, int> value)
    {
        // The row type must have a public field for each number up to count; a missing one stops
        // the build with a null reference.
        for (var number = 1; number <= count; number++)
            row.GetType().GetField($"{prefix}{number}")!.SetValue(row, value(number));

        return row;
    }
}
