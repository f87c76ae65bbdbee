using Kav;
using Kav.MockServer;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Game.Tests.Server;

public sealed class GrowthTests : IDisposable
{
    private const int LampDayBox = 19810006;
    private const int ArmourersCrate = 19810005;

    private readonly HeadlessGame _game = new();

    public GrowthTests()
    {
        _game.Give(Minerals, 9_000_000);
        _game.Give(DNAs, 900_000);
    }

    private CUserInfo User => _game.User;

    [Fact]
    public void Heroes_pay_each_missing_level_once_and_are_announced_after_the_price_is_booked()
    {
        _game.Send(new CApplyLevelupHeroProtocolParameter { hero_idx = 2, amount = 5 });
        var costs = Tables.HeroLevelUpTable.GetHeroBulkConsumeLevelUpRequiredResources([new() { Level = 10 }], 12);
        var expected = User.Minerals.CurrentValue - costs[Minerals];
        List<(int Level, long Minerals)> seen = [];
        User.ObserveUpdateUserHero.Subscribe(hero => seen.Add((hero.Level, User.Minerals.CurrentValue)));

        _game.Send(new CApplyBulkLevelupHeroProtocolParameter { hero_idx = [1, 1, 2], target_level = 12 });

        Assert.Equal([(12, expected), (15, expected)], seen.Distinct());
    }

    [Fact]
    public void The_scanner_level_rises_once_with_the_best_levels()
    {
        var crossing = _game.Send(new CApplyBulkLevelupHeroProtocolParameter { hero_idx = [1, 2, 3], target_level = 25 });
        var after = _game.Send(new CApplyLevelupHeroProtocolParameter { hero_idx = 1, amount = 1 });

        Assert.Equal((true, false), (crossing.is_leader_levelup_change, after.is_leader_levelup_change));
        Assert.Equal((2, 6, 20), (User.LeaderLevel, User.LeaderGauge, User.ScanMoreRate));
    }

    [Fact]
    public void Each_persona_pays_its_rank_in_its_own_echoes()
    {
        int[] echoes = [.. User.UserPersonas.Select(persona => Tables.PersonaDuplicationTable.Require(persona.PersonaId).change_item_id)];
        var request = new CApplyBulkLevelupPersonaProtocolParameter { persona_idx = [1, 2], target_level = 11 };

        _game.Give(MaterialItem, 100, echoes[0]);
        Assert.True(_game.Send(request).has_error);

        _game.Give(MaterialItem, 5, echoes[1]);
        _game.Send(request);
        Assert.Equal([95, 0, 0], echoes.Select(echo => User.GetUserResource(MaterialItem, echo)));
    }

    [Fact]
    public void Gear_grows_to_its_top_and_no_further_and_breaking_it_down_pays_unless_it_is_locked()
    {
        _game.Give(MaterialItem, 1000, EtchDisk);
        var gear = User.UserHeroGears[0];
        var weakest = gear.MainOption.Values.First();

        while (!gear.IsMaxLevel)
            Assert.False(_game.Send(new CApplyLevelupHeroGearProtocolParameter { hgear_idx = gear.HgearIdx }).has_error);

        Assert.Equal(gear.Level, gear.HeroItemData!.level);
        Assert.True(gear.MainOption.Values.First() > weakest);
        Assert.Equal(Refusals.TopLevel, _game.Send(new CApplyLevelupHeroGearProtocolParameter { hgear_idx = gear.HgearIdx }).rsp_msg);

        _game.Send(new CApplyLockHeroGearProtocolParameter { hgear_idx = 2, is_lock = true });
        Assert.Equal(Refusals.GearLocked, _game.Send(new CApplyDecompositionHeroGearProtocolParameter { hgears_idx = [1, 2] }).rsp_msg);

        var step = Tables.ItemLevelUpTable.StepOf(gear.HeroItemData);
        var reply = _game.Send(new CApplyDecompositionHeroGearProtocolParameter { hgears_idx = [1, 1] });
        Assert.Equal(User.Minerals.CurrentValue + step.return_mineral, _game.Server.User.minerals);
        Assert.Equal(step.decomposition_value, Assert.Single(reply.changed_itemResources).resource_quantity);
    }

    [Fact]
    public void A_persona_that_moves_pushes_the_other_out_and_takes_its_former_hero_out_of_the_squad()
    {
        var (moving, pushed) = (User.GetUserPersonaByHeroIdx(1)!, User.GetUserPersonaByHeroIdx(2)!);
        var squad = User.UserFormations[0].HeroesIdx.ToArray();

        _game.Send(new CApplyMountPersonaProtocolParameter { hero_idx = 1, persona_idx = moving.PersonaIdx, is_mount = true });
        Assert.Equal(squad, User.UserFormations[0].HeroesIdx);

        var reply = _game.Send(new CApplyMountPersonaProtocolParameter { hero_idx = 2, persona_idx = moving.PersonaIdx, is_mount = true });
        Assert.Equal(
            [(pushed.PersonaIdx, -1), (moving.PersonaIdx, 2)], reply.changed_personas.Select(link => (link.persona_idx, link.hero_idx)));
        Assert.Equal(squad.Select(hero => hero == 1 ? 0 : hero), User.UserFormations[0].HeroesIdx);
        Assert.All(pushed.SynergyBuff, factor => Assert.Equal(10000, factor));
    }

    [Fact]
    public void A_new_sign_is_any_but_the_old_one_and_must_be_taken_back_before_the_next()
    {
        _game.Give(Fuels, 10_000);
        var persona = User.UserPersonas[0];
        var (sign, synergy) = (persona.Zodiac, persona.SynergyBuff);
        SortedSet<int> drawn = [];

        for (var count = 0; count < 80; count++)
        {
            drawn.Add(_game.Send(new CChangePersonaZodiacProtocolParameter { persona_idx = 1 }).changed_zodiac);
            Assert.Equal(Refusals.SignChanged, _game.Send(new CChangePersonaZodiacProtocolParameter { persona_idx = 1 }).rsp_msg);
            _game.Send(new CRollbackPersonaZodiacProtocolParameter { persona_idx = 1 });
        }

        Assert.Equal(Enumerable.Range(1, 12).Except([sign]), drawn);
        Assert.Equal(synergy, persona.SynergyBuff);
    }

    [Fact]
    public void Boxes_add_to_what_is_held_and_bring_every_gear_they_hold()
    {
        _game.Give(MaterialItem, 3, LampDayBox);
        _game.Give(MaterialItem, 10, EtchDisk);
        var gearCount = User.UserHeroGears.Count;

        Assert.True(_game.Send(new CGetLootboxRewardProtocolParameter { item_id = LampDayBox, item_qty = 4 }).has_error);
        _game.Send(new CGetLootboxRewardProtocolParameter { item_id = LampDayBox, item_qty = 2 });

        Assert.Equal((1, 18), (User.GetUserResource(MaterialItem, LampDayBox), User.GetUserResource(MaterialItem, EtchDisk)));
        Assert.Equal(gearCount + 6, User.UserHeroGears.Count);
    }

    [Fact]
    public void A_box_of_choice_gives_only_what_is_in_it()
    {
        _game.Give(MaterialItem, 1, ArmourersCrate);
        var minerals = User.Minerals.CurrentValue;

        Assert.Equal(Refusals.NoChoice, Open(FirstRewardOf(LampDayBox)).rsp_msg);
        Assert.NotNull(Open(FirstRewardOf(ArmourersCrate)).hgearVO);
        Assert.Equal(minerals - 3000, User.Minerals.CurrentValue);

        int FirstRewardOf(int box) => _game.Send(new CGetLootboxInfoProtocolParameter { item_id = box }).rewards[0].reward_id;

        CGetLootboxRewardProtocolResponse Open(int choice) =>
            _game.Send(new CGetLootboxRewardProtocolParameter { item_id = ArmourersCrate, item_qty = 1, reward_id = choice });
    }

    [Theory]
    [InlineData(489, 1, 1)]
    [InlineData(490, 1, -1)]
    [InlineData(500, -1, -1)]
    public void Gear_draws_close_as_the_cargo_fills(int gearCount, int single, int tenfold)
    {
        _game.Give(EquipBoxes, 9000);
        _game.Give(HeroGear, gearCount - User.UserHeroGears.Count, User.UserHeroGears[0].HgearId);

        var offers = _game.Send(new CGetFabricatorInfoProtocolParameter()).resources;

        Assert.Equal((single, tenfold), (offers[2].is_collectable, offers[3].is_collectable));
        Assert.Equal(tenfold < 0, Draw(FabricatorDraw.TenGears).has_error);
    }

    [Fact]
    public void Heroes_are_drawn_at_rising_prices_until_none_is_left_and_known_personas_become_echoes()
    {
        _game.Give(Stars, 1000);
        _game.Give(SpecialPieces, 2000);
        var (stars, aboard) = (User.Stars.CurrentValue, User.UserHeroes.Count);

        var heroes = Tables.HeroBasicTable.Keys.SelectMany(_ => Draw(FabricatorDraw.OneHero).rewards).ToList();
        var prices = Enumerable.Range(1, heroes.Count).Select(step => Tables.ProductLootboxPriceTable.Require(step).heroes_1_time_price_qty);
        var personas = Draw(FabricatorDraw.TenPersonas).rewards;
        _game.Send(new CGetUserResourceInfoProtocolParameter());

        Assert.Equal(Refusals.NoHeroLeft, Draw(FabricatorDraw.OneHero).rsp_msg);
        Assert.NotEmpty(heroes);
        Assert.Equal((aboard + heroes.Count, stars - prices.Sum()), (User.UserHeroes.Count, User.Stars.CurrentValue));
        Assert.Equal(3 + personas.Count(persona => persona.is_new), User.UserPersonas.Count);
        Assert.Equal(10 * personas.Count(persona => !persona.is_new), User.UserMaterialItems.Sum(item => item.Quantity));
    }

    public void Dispose() => _game.Dispose();

    private CGetFabricatorRewardProtocolResponse Draw(FabricatorDraw draw) =>
        _game.Send(new CGetFabricatorRewardProtocolParameter { fabricator_idx = (int)draw });
}
