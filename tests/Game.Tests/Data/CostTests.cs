using Kav.Battle.Rules;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Game.Tests.Data;

/// <summary>The sums that screens show, on the real tables: the figures are those that the game was balanced with.</summary>
public sealed class CostTests
{
    public CostTests() => Tables.LoadPackaged();

    [Fact]
    public void Heroes_pay_for_each_level_below_the_target()
    {
        var costs = Tables.HeroLevelUpTable;
        var toEleven = costs.GetHeroBulkConsumeLevelUpRequiredResources(Heroes(9, 10, 30), 11);

        Assert.Equal(new() { [Minerals] = 430 + 525 + 525, [DNAs] = 37 + 45 + 45 }, toEleven);
        Assert.Empty(costs.GetHeroBulkConsumeLevelUpRequiredResources(Heroes(11, 30), 11));
        Assert.InRange(costs.GetHeroBulkConsumeLevelUpRequiredResources(Heroes(1), 60)[Minerals], 352_000, 353_000);
        Assert.Throws<KeyNotFoundException>(() => costs.GetHeroBulkConsumeLevelUpRequiredResources(Heroes(60), 61));

        static IEnumerable<CUserHeroVO> Heroes(params int[] levels) => levels.Select(level => new CUserHeroVO { Level = level });
    }

    [Fact]
    public void Personas_pay_their_own_Echoes_on_rank_ups_only()
    {
        var costs = Tables.PersonaLevelUpTable;
        CUserPersonaVO[] personas = [new() { PersonaId = Argand, Level = 1 }, new() { PersonaId = 12010008, Level = 51 }];

        Assert.Null(costs.GetPersonaBulkConsumeLevelUpRequiredSoulResources(personas, 10));
        Assert.Equal(new() { [19890036] = 255, [19890008] = 150 }, costs.GetPersonaBulkConsumeLevelUpRequiredSoulResources(personas, 60));
        Assert.Equal([Minerals], costs.GetPersonaBulkConsumeLevelUpRequiredResources(personas, 60).Keys);
    }

    [Fact]
    public void A_breakdown_is_totalled_as_gear_joins_and_leaves_it()
    {
        using var game = new HeadlessGame();
        var costs = Tables.ItemLevelUpTable;
        var (plain, rare) = (game.User.GetUserHeroGear(1)!, game.User.GetUserHeroGear(2)!);

        rare.HgearId = 15002313;
        Assert.Equal((1000, 8), costs.GetRequiredResourcesQuantity(rare));

        var (minerals, items) = costs.GetDecompositionRewardResources(plain, DECOMPOSITION_TYPE.ADD, null, 0);
        (minerals, items) = costs.GetDecompositionRewardResources(rare, DECOMPOSITION_TYPE.ADD, items, minerals);
        Assert.Equal((375, 2 + 25), (minerals, items[EtchDisk]));

        (minerals, items) = costs.GetDecompositionRewardResources(rare, DECOMPOSITION_TYPE.REMOVE, items, minerals);
        Assert.Equal((0, 2), (minerals, items[EtchDisk]));

        plain.HgearId = EtchDisk;
        Assert.Throws<InvalidOperationException>(
            () => costs.GetDecompositionRewardResources(plain, DECOMPOSITION_TYPE.ADD, items, 0));
    }

    [Fact]
    public void The_battle_builds_every_actor_and_finds_the_stats_that_were_meant()
    {
        Assert.All(Tables.HeroBasicTable.Keys, id => ActorBasicDataContainer.CreateHero(id, 60));
        Assert.All(Tables.PersonaBasicTable.Keys, id => ActorBasicDataContainer.CreatePersona(id, 60, 5));
        Assert.All(Tables.MonsterBasicTable.Keys, id => ActorBasicDataContainer.CreateMonster(id, 60));

        var pair = new StatContainer(
            ActorBasicDataContainer.CreateHero(Linstock, 10).statDic, ActorBasicDataContainer.CreatePersona(Argand, 10, 1).statDic);

        Assert.Equal(278, pair.GetStat(StatType.atk_power), tolerance: 1);
        Assert.Equal(2830, pair.GetStat(StatType.max_hp), tolerance: 1);
        Assert.Equal(10000, pair.GetStat(StatType.recovery));
        Assert.Equal(1831, ActorBasicDataContainer.CreateMonster(13010001, 10).statDic[StatType.max_hp], tolerance: 1);
        Assert.Equal(6684, Tables.CampaignStageTable13.Require(18100309).demand_bp);
    }
}
