using Kav;
using Kav.DevTools;
using Kav.MockServer;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Game.Tests.Server;

public sealed class RequestTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly RecordedNotices _notices = new();

    public RequestTests() => Network.Notices = _notices;

    public static TheoryData<IProtocolParameter, string> Refused => new()
    {
        { new CApplyLevelupHeroProtocolParameter { hero_idx = 1, amount = 40 }, "Not enough minerals." },
        // The minerals are there and are taken first.
        { new CApplyLevelupHeroProtocolParameter { hero_idx = 1, amount = 5 }, "Not enough DNA." },
        { new CApplyLevelupHeroProtocolParameter { hero_idx = 1, amount = -3 }, "That cannot be done." },
        { new CApplyLevelupHeroProtocolParameter { hero_idx = 99, amount = 1 }, "That is no longer aboard." },
        { new CApplyBulkLevelupPersonaProtocolParameter { persona_idx = [1], target_level = 61 }, "That would go past the highest level." },
        { new CApplyLevelupPersonaSkillProtocolParameter { pskill_idx = 1, amount = 1 }, "Not enough Skill Books." },
        { new CApplyMountHeroGearProtocolParameter { hero_idx = 1, hgears_idx = [1, 99], is_mount = true }, "That is no longer aboard." },
        { new CApplyFormationProtocolParameter { formation_idx = 1, heroes_idx = [2] }, "That cannot be done." },
        { new CGetNextScanProtocolParameter { totalBet = -20 }, "That cannot be done." },
        { new CReportEndBattleProtocolParameter { stage_id = 18100004, clear_lv = 99, result = 7 }, "That cannot be done." },
        { new CSetNicknameProtocolParameter { nickname = " " }, "A name needs at least one letter." },
        { new CSetProfileImgProtocolParameter { profile_id = 99 }, "That is no longer aboard." },
        { new CGetFabricatorRewardProtocolParameter { fabricator_idx = (int)FabricatorDraw.TenPersonas }, "Not enough Soul Pieces." },
        { new CGetFabricatorRewardProtocolParameter { fabricator_idx = 5 }, "That cannot be done." },
        { new CGetLootboxRewardProtocolParameter { item_id = 19810006, item_qty = 1 }, "There are not that many boxes in the cargo hold." },
        { new CRollbackPersonaZodiacProtocolParameter { persona_idx = 1 }, "There is no former sign to go back to." },
        { new CCollectCollectionRewardProtocolParameter { scan_id = 10001001 }, "Win this medal in all seven zones first." },
        { new CPurchaseProductProtocolParameter { pid = 99 }, "The shop does not sell that." },
        { new CLoginMinigameProtocolParameter { scan_id = 10001001 }, "You need a ticket. The scanner finds them." },
        { new CDeleteAccountProtocolParameter(), "Online accounts are not available in the offline game." },
    };

    private static CGameNetwork Network => CGameNetwork.Instance;

    [Theory]
    [MemberData(nameof(Refused), DisableDiscoveryEnumeration = true)]
    public void A_refusal_tells_the_player_once_and_leaves_no_trace(IProtocolParameter request, string told)
    {
        var before = ModelText.Of(_game.User);
        var command = Network.Protocols.Single(one => one.ParameterType == request.GetType());

        var replies = _game.Pilot.Finish(command.SendAsObservableOnce(request).ToArrayAsync());

        Assert.True(Assert.Single(replies).has_error);
        Assert.Equal([told], _notices.Told);
        Assert.Equal(before, ModelText.Of(_game.User));
        _game.Send(new CGetUserInfoProtocolParameter());
        Assert.Equal(before, ModelText.Of(_game.User));
    }

    [Fact]
    public void What_is_paid_in_fuel_is_refused_with_an_empty_tank()
    {
        _game.Send(new CSetNicknameProtocolParameter { nickname = "Free of charge" });
        OfflineSession.Cheat(server => server.User.fuels = 0);

        Assert.Null(_game.Pilot.Finish(Network.Send(new CSetNicknameProtocolParameter { nickname = "Wick" })));
        Assert.Null(_game.Pilot.Finish(Network.Send(new CChangePersonaZodiacProtocolParameter { persona_idx = 1 })));

        Assert.Equal(["Not enough fuel.", "Not enough fuel."], _notices.Told);
    }

    [Fact]
    public void Every_command_answers_an_empty_request_without_a_fault()
    {
        using var log = new LogRecorder();

        foreach (var command in Network.Protocols)
            Assert.IsType(command.ResponseType, _game.Pilot.Finish(command.Exchange(null, SenderTells.Refusals)));

        Assert.Empty(log.Errors);
    }

    [Fact]
    public void The_answer_comes_in_the_next_frame_though_time_stands_still_and_the_sender_is_gone()
    {
        var sender = new Lifetime();
        Task? sending = null;
        Time.Scale = 0;
        _game.Loop.On(
            FramePhase.UiEvents, () => sending ??= sender.Send(new CApplyLevelupHeroProtocolParameter { hero_idx = 1, amount = 1 }));

        _game.Pilot.Frames();
        Assert.Equal(10, _game.User.GetUserHero(1)!.Level);

        sender.Dispose();
        _game.Pilot.Frames();
        Assert.Equal(11, _game.User.GetUserHero(1)!.Level);
        Assert.True(sending!.IsCanceled);
    }

    [Fact]
    public void Requests_of_one_kind_that_overlap_each_get_their_own_answer()
    {
        Settings.Current.Set(MockRoad.DelaySetting, 500);
        var sendings = new long[] { 1, 2 }
            .Select(gear => Network.Send(new CApplyLockHeroGearProtocolParameter { hgear_idx = gear, is_lock = true })).ToArray();

        _game.Pilot.Run(0.4f);
        Assert.DoesNotContain(sendings, sending => sending.IsCompleted);
        Assert.Equal([1, 2], sendings.Select(sending => _game.Pilot.Finish(sending)!.hgear_idx));
    }

    [Fact]
    public void Six_errors_in_a_row_lead_to_the_login_once_and_refusals_never_do()
    {
        for (var count = 0; count < 20; count++)
            _game.Send(new CPurchaseProductProtocolParameter { pid = 99 });

        for (var count = 0; count < 20; count++)
            _game.Send(new CLoginMinigameProtocolParameter { scan_id = 10001001 });

        Assert.Empty(_notices.Told);

        // A squad that does not exist is a fault of the server's own, which no rule refuses.
        using var log = new LogRecorder();

        for (var count = 0; count < 11; count++)
        {
            _game.Server.Records.userFormationRepository.Clear();
            _game.Send(new CApplyBulkMountPersonaProtocolParameter());
        }

        Assert.Equal(["alert ErrorCode(60|601)", "login"], _notices.Told);
    }

    [Fact]
    public void A_warning_answers_the_stream_that_waits_and_a_failure_ends_it_empty()
    {
        _game.Loop.ClaimThread();

        var command = (CGetFuelsCountProtocol)Network.GetNetworkProtocol(CProtocolConstants.CMD_GET_FUELSCOUNT);
        var warned = command.SendAsObservableOnce().ToLiveList();

        command.ReceiveResponseWarning(7, "odd", new() { fuels = 777 });
        Assert.Equal((1, true, 777), (warned.Count, warned.IsCompleted, _game.User.GetUserResource(Fuels)));
        Assert.Equal(["warning 7"], _notices.Told);

        var failed = command.SendAsObservableOnce().ToLiveList();

        command.ReceiveResponseFailed(8, "worse");
        _game.Pilot.Frames(3);
        Assert.Equal((0, true), (failed.Count, failed.IsCompleted));
    }

    [Fact]
    public void Offline_only_the_codes_of_the_settings_are_redeemed()
    {
        var minerals = _game.User.GetUserResource(Minerals);

        ApplicationProperties.Instance.LoadProperties(
            new PropertyFile("quillmarsh: {mock-codes: {minerals: Rich, materials: Stock, experience: ''}}"));

        foreach (var code in (string[])["Rich", "rich", "", "Stock", "Stock"])
            Assert.False(_game.Send(new CCommunicationServerProtocolParameter { code = code }).has_error);

        var held = ModelText.Of(_game.User);

        Assert.Equal(minerals + 10_000_000, _game.User.GetUserResource(Minerals));
        Assert.Equal(100, _game.User.GetUserMaterialItem(19800103)!.Quantity);
        Assert.Equal(held, ModelText.Of(OfflineSession.LogIn()));
    }

    [Theory]
    [InlineData(1, 200, 0)]
    [InlineData(1, 200, 720, "That did not work, and nothing was changed. (22|720)")]
    [InlineData(1, 200, 721, "alert ErrorCode(22|721)", "login")]
    [InlineData(1, 200, 30, "login")]
    [InlineData(1, 200, 50, "maintenance")]
    [InlineData(1, 200, 51, "alert A new version of the game is out. Please update to play on.", "login")]
    [InlineData(1, 200, null, "alert ErrorCode(22|10|200)", "login")]
    [InlineData(3, 500, null, "alert ErrorCode(22|10|500)", "login")]
    public void Of_a_real_servers_replies_only_a_success_is_taken_in(int err, int status, int? code, params string[] told)
    {
        var reply = code is null ? null : new CGetFuelsCountProtocolResponse { rsp_code = code.Value, fuels = 777 };
        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.API_REMOTE;
        Network.RemoteRoad = new FixedRoad(new() { cmd = 22, err = err, response_code = status, res = reply });

        var received = _game.Pilot.Finish(Network.Send(new CGetFuelsCountProtocolParameter()));

        Assert.Equal(told, _notices.Told);
        Assert.Equal(code == 0, received is not null);
        Assert.Equal(code == 0, _game.User.GetUserResource(Fuels) == 777);
    }

    [Fact]
    public void A_command_that_cannot_be_saved_has_not_happened()
    {
        var request = new CApplyLevelupHeroProtocolParameter { hero_idx = 1, amount = 1 };
        var blocker = Directory.CreateDirectory(_game.SavePath + ".tmp");

        Assert.Null(_game.Pilot.Finish(Network.Send(request)));
        Assert.Contains("save file", Assert.Single(_notices.Told));

        blocker.Delete();
        Assert.Equal(11, _game.Send(request).level);
    }

    [Fact]
    public void Pass_codes_and_tokens_reach_neither_log_nor_save_nor_settings()
    {
        const string secret = "s3cr3t-wick";
        using var log = new LogRecorder();
        var printed = Log.PrintFrom;
        Log.PrintFrom = LogLevel.Info;

        _game.User.SetPrefAccount(PLATFORM_TYPE.GUEST, "wick", secret);
        _game.Send(new CLoginBeforeProtocolParameter { userid = "wick", password = secret });
        _game.Send(new CLoginProtocolParameter { userid = "wick", password = secret });
        _game.Send(new CPlatfomAccountSignInProtocolParameter { platform_token = secret });
        Log.PrintFrom = printed;

        Assert.NotEmpty(log.Entries);
        Assert.DoesNotContain(secret,
            string.Concat(log.Entries) + File.ReadAllText(_game.SavePath) + File.ReadAllText(DataFolder.Current.PathOf(Settings.FileName)));
        Assert.Equal(secret, _game.User.PrefAccountPassCode);
    }

    public void Dispose() => _game.Dispose();

    private sealed class FixedRoad(AjaxResponseResult result) : IServerRoad
    {
        public Task<AjaxResponseResult> Exchange(IProtocol command, IProtocolParameter parameter) => Task.FromResult(result);
    }
}
