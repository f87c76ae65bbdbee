using Kav;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Game.Tests.Server;

public sealed class UserInfoTests : IDisposable
{
    private readonly GameLoop _loop = new();

    private static CUserInfo User => CUserInfo.Instance;

    [Fact]
    public void Changes_add_up_jackpots_are_fuel_totals_are_left_alone_and_equal_values_are_announced_again()
    {
        List<long> fuel = [];
        User.Fuels.Subscribe(fuel.Add);
        User.SetFuels(10);
        User.SetFuels(10);

        User.AddUserResource(Jackpot, 5);
        User.AddUserResource(GE, 5);
        User.AddUserResource(MaterialItem, 3, 7);
        User.AddUserResource(MaterialItem, 4, 7);

        Assert.Equal([-1, 10, 10, 15], fuel);
        Assert.Equal((-1, 7), (User.GetUserResource(GE), User.GetUserResource(MaterialItem, 7)));
        Assert.False(User.CheckEnoughUserResource(Minerals, 0));
    }

    [Fact]
    public void An_update_reaches_the_record_that_screens_hold_and_never_adds_one()
    {
        var held = new CUserClearedStageVO { StageId = 1, ClearLv = 2 };
        List<CUserClearedStageVO> announced = [];
        User.ObserveUpdateUserClearedStage.Subscribe(announced.Add);
        User.AddUserClearedStage(held);

        User.AddUserClearedStage(new() { StageId = 1 });
        User.UpdateUserClearedStage(new() { StageId = 2 });
        User.AddOrUpdateUserClearedStage(new() { StageId = 1, ClearLv = 3, ClearedMissions = [1] });

        Assert.Equal([held], User.UserClearedStages);
        Assert.Equal([held], announced);
        Assert.True(held is { ClearLv: 3, ClearedMissions: [1] });
        Assert.Equal((2, 0), (User.GetClearStagePrevLv(), User.GetClearStagePrevLv()));
    }

    [Theory]
    [InlineData(18100007, 18201001)]
    [InlineData(18201005, 18201001)]
    [InlineData(18100004, 18100004)]
    [InlineData(5, 5)]
    public void An_adventure_is_fought_from_its_start(int asked, int fought)
    {
        Tables.LoadPackaged();
        Assert.Equal(fought, User.GetStageIdForBattle(asked));
    }

    [Fact]
    public void Each_network_type_has_its_own_account_but_local_and_remote_share_one()
    {
        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.API_LOCAL;
        User.SetPrefAccount(PLATFORM_TYPE.FACEBOOK, "wick", "code");

        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.MOCK_LOCAL;
        Assert.Equal(("", null, PLATFORM_TYPE.GUEST), (User.PrefAccountUserId, User.PrefAccountPassCode, User.PrefAccountPlatform));
        User.ClearPrefAccount(CPreferences.NetworkType);

        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.API_REMOTE;
        Assert.Equal(("wick", "code"), (User.PrefAccountUserId, User.PrefAccountPassCode));
    }

    [Theory]
    [InlineData(null, new[] { 1, 2, 3, 4, 5, 6 })]
    [InlineData(new int[0], new[] { 1, 2, 3, 4, 5, 6 })]
    [InlineData(new[] { 9, 0, 8 }, new[] { 9, 2, 8, 4, 5, 6 })]
    [InlineData(new[] { 9, 9, 9, 9, 9, 9, 9 }, new[] { 9, 9, 9, 9, 9, 9 })]
    public void A_personas_six_factors_are_whole_whatever_a_link_tells_of_them(int[]? told, int[] expected)
    {
        User.Personas.AddIfNew(new() { PersonaIdx = 1, SynergyBuff = [1, 2, 3, 4, 5, 6] });
        new CApplyMountPersonaProtocolResponse { changed_personas = [new() { persona_idx = 1, synergy_buff = told! }] }.ApplyTo(User);

        Assert.Equal(expected, User.GetUserPersona(1)!.SynergyBuff);
    }

    public void Dispose() => _loop.Dispose();
}
