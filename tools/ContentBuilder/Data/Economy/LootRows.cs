/*
 * Writes the loot tables: boxes with their contents, the fabricator's draws and prices, and the
 * shop's offers. Contents of boxes and draws alike become weighted LootboxRewardTableData rows,
 * tied to their source by a preset id and added through AddReward. The draws are worked out from
 * rows already in the set, so heroes, personas, items, campaign rewards and starting heroes must
 * all be added before Add runs.
 */
namespace ContentBuilder.Data.Economy;

/// <summary>What loot boxes hold, what the fabricator draws and asks for, and what the shop sells.</summary>
internal static class LootRows
{
    /// <summary>
    /// Table weights are whole numbers, so this factor keeps three decimals of a percent: 0.25
    /// percent becomes 250.
    /// </summary>
    private const int WeightOfOnePercent = 1000;

    // In the order of their numbers in the table, from 1.
    private static readonly string[] BoxKinds = ["random", "all", "choice"];

    public static void Add(TableSet set)
    {
        var loot = set.Source("loot");

        foreach (var box in loot["boxes"].Items)
            AddBox(set, box.Only("id", "name", "grade", "about", "gives", "costs", "rewards", "echoes_of_each_persona"));

        AddActorDraws(set, loot["fabricator"]);
        AddGearDraw(set, loot["fabricator"]);
        AddPrices(set, loot["fabricator"]);

        foreach (var offer in loot["shop"].Items)
            AddOffer(set, offer.Only("id", "name", "gives", "costs", "hot"));
    }

    private static void AddBox(TableSet set, YamlValue box)
    {
        var id = box["id"].Int();
        // IndexOf gives -1 for an unknown word, which becomes 0 and is refused below; "choice"
        // gives 3.
        var kind = Array.IndexOf(BoxKinds, box["gives"].Text()) + 1;
        // A box without a cost gets the default reward, whose type, id and count are all 0.
        var cost = box.Has("costs") ? Reward.Read(set, box["costs"]) : default;

        set.Add(box, new LootboxDataTableData
        {
            id = id,
            lootbox_type = kind > 0 ? kind : throw new Phrase(box["gives"]).Unknown(string.Join(", ", BoxKinds)),
            preset_id = id,
            consume_type = cost.TypeNumber,
            consume_id = cost.Id,
            consume_qty = cost.Count,
        });

        // No percent is passed, so the rewards of a box all weigh the same.
        foreach (var reward in box["rewards"].Items)
            AddReward(set, reward, id, Reward.Read(set, reward));

        if (box["echoes_of_each_persona"] is not { Exists: true } echoes)
            return;

        foreach (var persona in set.Rows<ActorBasicTableData>("persona_basic"))
            AddReward(set, echoes, id, new Reward(USER_RESOURCE_TYPE_12.MaterialItem, Ids.Echo(persona.actor_id), echoes.Int()));
    }

    private static void AddActorDraws(TableSet set, YamlValue fabricator)
    {
        // Heroes that the campaign or the start of the game hands out are kept out of the draw
        // below.
        var givenHeroes = set.Rows<CampaignStageReward13Data>()
            .Where(row => row.reward_type == USER_RESOURCE_TYPE_12.Hero)
            .Select(row => row.reward_uid)
            .Concat(set.Rows<InitHeroTable12Data>().Select(row => row.hero_id));

        foreach (var persona in set.Rows<ActorBasicTableData>("persona_basic"))
            AddReward(set, fabricator, LootPreset.Persona, new Reward(USER_RESOURCE_TYPE_12.PersonaPieces, persona.actor_id, 1));

        foreach (var hero in set.Rows<ActorBasicTableData>("hero_basic").Select(row => row.actor_id).Except(givenHeroes))
            AddReward(set, fabricator, LootPreset.Hero, new Reward(USER_RESOURCE_TYPE_12.Hero, hero, 1));
    }

    private static void AddGearDraw(TableSet set, YamlValue fabricator)
    {
        // Gear has a row for each level, and only level 1 can be drawn; counting the others would
        // also thin out each gear's share.
        var gears = set.Rows<ItemData2TableData>().Where(row => row is { item_type: (int)ITEM_PROPERTY_TYPE.GEARS, level: 1 }).ToList();

        foreach (var gear in gears)
        {
            var grade = fabricator["gear_grades"].Items[(int)gear.grade - 1];
            // The share of all gear is split by grade, then evenly among the gears of that grade.
            // With 90 percent for gear, 50 for the grade and 9 gears in it, each gets 90 * 50 /
            // 100 / 9 = 5 percent, a weight of 5000.
            var percent = fabricator["gear"].Double() * grade.Double() / 100 / gears.Count(other => other.grade == gear.grade);

            AddReward(set, grade, LootPreset.Gear, Reward.Of(gear, 1), percent);
        }

        // Here the key is the reward, such as "100 fuel", and the value is its percent.
        foreach (var other in fabricator["others"].Members)
            AddReward(set, other, LootPreset.Gear, Reward.Parse(set, other.Key, other), other.Double());
    }

    private static void AddPrices(TableSet set, YamlValue fabricator)
    {
        var heroPrices = fabricator["hero_prices"].Ints();

        for (var index = 0; index < fabricator["price_rows"].Int(); index++)
        {
            // Row 0 repeats the prices of row 1. Hero prices stay at the last one listed: with
            // three prices, rows 0 and 1 take the first, row 2 the second, and row 3 onwards the
            // third.
            var step = Math.Max(index, 1);

            set.Add(fabricator["price_rows"], new ProductLootboxPriceTableData
            {
                index = index,
                personas_1_time_price_qty = fabricator["price"].At(step),
                hero_equips_1_time_price_qty = fabricator["price"].At(step),
                heroes_1_time_price_qty = heroPrices[Math.Min(step, heroPrices.Length) - 1],
            });
        }
    }

    private static void AddOffer(TableSet set, YamlValue offer)
    {
        var (goods, price) = (ReadResource(set, offer["gives"]), ReadResource(set, offer["costs"]));

        set.Add(offer, new ProductTable12Data
        {
            idx = offer["id"].Int(),
            name = offer["name"].Text(),
            icon_index = goods.TypeNumber,
            purchase_type = goods.Type,
            purchase_qty = goods.Count,
            payment_type = price.Type,
            payment_qty = price.Count,
            is_hot = offer["hot"].Bool(false),
        });
    }

    /// <summary>
    /// Resources are the rewards with id 0. Product rows have no column for an item id, so anything
    /// else is refused.
    /// </summary>
    private static Reward ReadResource(TableSet set, YamlValue source) => Reward.Read(set, source) is { Id: 0 } resource
        ? resource
        : throw source.Error("The shop trades in resources only; items come in boxes and letters.");

    /// <summary>
    /// Ids run on through all presets, from the number of rows so far, so they depend on the order
    /// in which boxes and draws are added.
    /// </summary>
    private static void AddReward(TableSet set, YamlValue origin, int preset, Reward reward, double percent = 1) =>
        set.Add(origin, new LootboxRewardTableData
        {
            id = set.Rows<LootboxRewardTableData>().Count + 1,
            preset_id = preset,
            reward_type = reward.TypeNumber,
            reward_id = reward.Id,
            reward_qty = reward.Count,
            weight = Amounts.Whole(percent * WeightOfOnePercent),
        });
}
