/*
 * Sells random heroes, personas and gear. OfferOf tells the client the price and availability, and
 * Fabricate applies the same IsOnOffer and PriceOf before it draws, so the two agree as long as
 * the player's state stays the same. A draw is checked, paid, picked from a preset and then handed
 * to Receive, which grants it and describes it to the client. Prices depend on the scanner level
 * and on fabricator_hero_count, which Fabricate raises.
 */
namespace Kav.MockServer;

public sealed partial class MockCommonServer
{
    private const int ManyDraws = 10;
    /// <summary>
    /// Third state of is_collectable, beside 1 for affordable and 0 for too dear.
    /// </summary>
    private const int NotOnOffer = -1;

    private int[] OwnedHeroIds => [.. Heroes.Select(hero => hero.hero_id)];

    /// <summary>The price of a draw as things stand, and whether it can be had.</summary>
    public CFabricatorInfoPacket OfferOf(FabricatorDraw draw)
    {
        var price = PriceOf(draw);

        return new()
        {
            type = (int)price.type,
            qty = (int)price.qty,
            is_collectable = !IsOnOffer(draw) ? NotOnOffer : CheckEnoughUserResource(price) ? 1 : 0,
        };
    }

    public CFabricatorPacket[] Fabricate(FabricatorDraw draw)
    {
        // An undefined value would otherwise fall into the default branches and pass as a single
        // persona draw.
        Refusals.Unless(Enum.IsDefined(draw));
        Refusals.Unless(IsOnOffer(draw), draw == FabricatorDraw.OneHero ? Refusals.NoHeroLeft : Refusals.CargoFull);
        // Paid before anything is drawn, so a shortage stops the request while no reward has been
        // given yet.
        Pay(PriceOf(draw));

        // ToArray makes the draws happen here and once. Left lazy, each pass over the result would
        // draw and grant anew. Draws run one after another, so a persona won early in a batch
        // counts as owned for the later ones.
        var drawn = Enumerable.Range(0, CountOf(draw)).Select(_ => Receive(draw switch
        {
            FabricatorDraw.OneHero => Tables.LootboxRewardTable.RandomExcl(LootPreset.Hero, OwnedHeroIds, dice),
            FabricatorDraw.OneGear or FabricatorDraw.TenGears => Tables.LootboxRewardTable.Random(LootPreset.Gear, dice),
            _ => DrawPersona(),
        })).ToArray();

        // Counted after the whole batch. Someone who owns one piece and draws two more of it sees
        // 3 on both packets.
        if (draw is FabricatorDraw.OneGear or FabricatorDraw.TenGears)
            Array.ForEach(drawn, packet => packet.tot_qty = (int)CountUserResource((USER_RESOURCE_TYPE_12)packet.type, packet.id));

        // Raised after payment, because PriceOf reads it; earlier, this hero would cost as much as
        // the next.
        if (draw == FabricatorDraw.OneHero)
            User.fabricator_hero_count++;

        return drawn;
    }

    // Ten draws at once leave the last place free, which a single one may take.
    private bool IsOnOffer(FabricatorDraw draw) => draw switch
    {
        FabricatorDraw.OneGear => HeroGears.Count() < Config.cargo_max_capacity,
        FabricatorDraw.TenGears => HeroGears.Count() + ManyDraws < Config.cargo_max_capacity,
        FabricatorDraw.OneHero => Tables.LootboxRewardTable.GetRestCount(LootPreset.Hero, OwnedHeroIds) > 0,
        _ => true,
    };

    // Personas and gear grow dearer with the scanner level, heroes with each one drawn.
    private MockChangedResource PriceOf(FabricatorDraw draw)
    {
        var types = Tables.ProductLootboxSettingTable.Data;
        var byLevel = Step(User.leader_level, errorCode: 200);
        // The count is of heroes already drawn, so the first one is priced by row 1 and the third
        // by row 3.
        var byHeroes = Step(User.fabricator_hero_count + 1, errorCode: 201);

        MockChangedResource each = draw switch
        {
            FabricatorDraw.OneHero => new(types.fabricator_heroes_1_time_price_type, byHeroes.heroes_1_time_price_qty),
            FabricatorDraw.OneGear or FabricatorDraw.TenGears =>
                new(types.fabricator_hero_equips_1_time_price_type, byLevel.hero_equips_1_time_price_qty),
            _ => new(types.fabricator_personas_1_time_price_type, byLevel.personas_1_time_price_qty),
        };

        // Ten draws cost ten times the single price: 300 becomes 3000.
        return each.Times(CountOf(draw));

        static ProductLootboxPriceTableData Step(int index, int errorCode) =>
            Tables.ProductLootboxPriceTable[index] ?? throw new MockRefusalException($"lootboxprice table error : {index}", errorCode);
    }

    private LootboxRewardTableData? DrawPersona()
    {
        var (weights, presets) = (Tables.ProductLootboxSettingTable.Data, Tables.LootboxRewardTable);
        int[] owned = [.. Personas.Select(persona => persona.persona_id)];
        // The weights split the roll between new and owned personas. With 30 and 70, a roll of 12
        // tries a new one and a roll of 45 an owned one.
        var roll = dice.Range(0, weights.fabricator_personas_new_reward_weight + weights.fabricator_personas_own_reward_weight);

        // Each step catches an empty result of the one before: with no new persona left an owned
        // one is drawn, and with none owned any persona of the preset.
        return (roll < weights.fabricator_personas_new_reward_weight ? presets.RandomExcl(LootPreset.Persona, owned, dice) : null)
            ?? presets.RandomIncl(LootPreset.Persona, owned, dice)
            ?? presets.Random(LootPreset.Persona, dice);
    }

    private CFabricatorPacket Receive(LootboxRewardTableData? row)
    {
        var reward = RewardOf(row ?? throw new InvalidDataException("A preset of the fabricator has nothing to draw."));
        var item = Tables.ItemData2Table[reward.uid];

        // Must come before Grant, after which the persona would be found as owned. A hero counts
        // as new because the draw leaves out owned ones.
        var (actor, isNew) = reward.type switch
        {
            USER_RESOURCE_TYPE_12.Hero => (Tables.HeroBasicTable[reward.uid], true),
            USER_RESOURCE_TYPE_12.PersonaPieces => (Tables.PersonaBasicTable[reward.uid], SelectUserPersonaByPersonaId(reward.uid) is null),
            _ => (null, false),
        };

        Grant(reward);

        // Shows the row as drawn, even where Grant has turned a duplicate persona into materials.
        return new()
        {
            type = row.reward_type,
            id = row.reward_id,
            qty = row.reward_qty,
            grade = (int)(item?.grade ?? 0),
            name = actor?.name ?? item?.name ?? "",
            icon = actor?.icon ?? item?.icon ?? "",
            spine = actor?.spine ?? "",
            is_new = isNew,
        };
    }

    private static int CountOf(FabricatorDraw draw) => draw is FabricatorDraw.TenPersonas or FabricatorDraw.TenGears ? ManyDraws : 1;
}
