using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Game.Tests.Server;
using Kav;
using Kav.App;
using TestServer;
using static TestServer.Mishap;

namespace Game.Tests.Online;

public sealed class TransportTests : IDisposable
{
    private const string Fuel = "22";
    private const string FuelRequest = "Kav.CGetFuelsCountProtocolParameter";

    private readonly GameServer _server = new() { HeartbeatInterval = 120 };
    private readonly HeadlessGame _game = new();
    private readonly RecordedNotices _notices = new();
    private readonly LogRecorder _log = new();

    public TransportTests()
    {
        Network.Notices = _notices;
        _game.GoOnline(_server);
    }

    /// <summary>Asking for it also takes the thread's context back from the test runner, so that replies resume on the loop.</summary>
    private CGameNetwork Network
    {
        get
        {
            _game.Loop.ClaimThread();
            return CGameNetwork.Instance;
        }
    }

    /// <summary>The communication log as "command category text", sorted, since entries race each other to the server.</summary>
    private string[] Reported =>
        [.. _server["cli-comm-log"].Select(entry => $"{entry.Text("cmd")} {entry.Text("category")} {entry.Text("errcode")}").Order()];

    public void Dispose()
    {
        _game.Dispose();
        _server.Dispose();
        _log.Dispose();
        Assert.Empty(_server.Complaints);
    }

    [Fact]
    public void Every_command_has_the_members_and_headers_that_a_server_expects()
    {
        foreach (var command in Protocol.Commands.Keys)
            _game.Pilot.Finish(Network.GetNetworkProtocol(command).Exchange(null, SenderTells.Refusals));

        var sent = _server.Requests.Where(request => request.Path == "/command").ToList();

        // The login's own commands travel on other roads.
        var unknown = Network.Protocols.Select(command => command.Cmd).Except([1, 100142, 100143]).Except(Protocol.Commands.Keys);

        Assert.True(!unknown.Any(), $"tests/TestServer/Protocol.cs lacks the members of {string.Join(", ", unknown)}.");
        Assert.Equal(Enumerable.Range(1, sent.Count), sent.Select(request => (int)request.Json["seq"]!));
        Assert.All(sent, request => Assert.Equal(
            (_game.Server.User.useridx, Preferences.DeviceID, CMiscFunc.GetAppVersion(), "gzip"),
            ((long)request.Json["data"]!["useridx"]!, request["X-Kav-Device-Id"], request["X-KAV-App-Version"],
                request["Accept-Encoding"])));
    }

    [Theory]
    [InlineData(Slow, 1, 1, null, "22 1 Late response to Command")]
    [InlineData(Silent, 1, 2, null, "22 1 Network Error(0) RetryCount=0", "22 1 not a normal KAV response(0)")]
    [InlineData(Unmarked, 1, 2, null, "22 1 Network Error(200) RetryCount=0", "22 1 not a normal KAV response(200)")]
    [InlineData(Cut, 2, 3, null, "22 1 Network Error(200) RetryCount=0", "22 1 Network Error(200) RetryCount=1")]
    [InlineData(Broken, 9, 3, "ErrorCode(22|10|500)", "22 1 Network Error(500) RetryCount=0", "22 1 Network Error(500) RetryCount=1",
        "22 1 Network Error(500) RetryCount=2", $"22 2 NETWORK : 3/500/{FuelRequest}")]
    [InlineData(Conflict, 9, 1, "another device. [", "22 1 Network Error(409) RetryCount=0", $"22 2 NETWORK : 3/409/{FuelRequest}")]
    [InlineData(Huge, 9, 1, "ErrorCode(22|10|200)", $"22 2 NETWORK : 4/200/{FuelRequest}")]
    public void A_failed_attempt_is_repeated_under_its_number_and_reported(
        Mishap mishap, int times, int attempts, string? told, params string[] reported)
    {
        Time.Scale = 0;
        _server.Spoil(Fuel, mishap, times);

        Assert.Equal(told is not null, AskForFuel().has_error);
        Assert.Equal(Enumerable.Repeat("2", attempts), _server[Fuel].Select(request => request.Text("seq")));
        Assert.Equal(reported.Order(), Reported);
        Assert.Equal(told is null ? 0 : 2, _notices.Told.Count);
        Assert.Contains(told ?? "", string.Concat(_notices.Told));
    }

    [Theory]
    [InlineData(30, $"22 1 Block User : {FuelRequest}")]
    [InlineData(50)]
    [InlineData(51)]
    [InlineData(602, $"22 2 RESULT : 602/{FuelRequest}")]
    [InlineData(721, $"22 2 RESULT : 721/{FuelRequest}")]
    public void A_result_code_needs_no_record_and_is_reported(int code, params string[] reported)
    {
        _server.Script(Fuel, $$"""{"err":{{code}},"msg":null}""");

        Assert.Equal(code, AskForFuel().rsp_code);
        Assert.Equal(reported, Reported);
    }

    [Fact]
    public void Commands_that_find_their_token_expired_share_one_refresh_and_get_through()
    {
        _server.ExpireTokens();
        var replies = _game.Pilot.Finish(
            Task.WhenAll(Network.Send(new CGetFuelsCountProtocolParameter()), Network.Send(new CGetFuelsCountProtocolParameter())));

        Assert.All(replies, Assert.NotNull);
        Assert.Single(_server["refresh"]);
        Assert.Empty(_notices.Told);
    }

    [Theory]
    [InlineData(Broken)]
    [InlineData(Foreign)]
    [InlineData(Restarted)]
    public void A_token_that_cannot_be_renewed_is_replaced_by_a_new_login_on_the_spot(Mishap mishap)
    {
        _server.ExpireTokens();
        _server.Spoil("refresh", mishap);

        Assert.False(AskForFuel().has_error);
        Assert.Equal(2, _server["login"].Count);
        Assert.Single(_server[Fuel].DistinctBy(request => request.Body));
        Assert.Empty(_notices.Told);
    }

    [Fact]
    public void A_sign_in_service_that_does_not_answer_holds_up_a_command_for_seconds()
    {
        var startedAt = Time.RealTime;

        _server.ExpireTokens();
        _server.Spoil("refresh", Silent);
        _server.Spoil("login", Silent);

        Assert.True(AskForFuel().has_error);
        Assert.InRange(Time.RealTime - startedAt, 10, 35);
    }

    [Theory]
    [InlineData(Silent, Fuel, 2)]
    [InlineData(Ended, Fuel, 2)]
    [InlineData(Ended, "27", 1)]
    public void What_may_have_been_done_before_a_restart_is_not_sent_to_the_new_server_that_has_forgotten_it(
        Mishap mishap, string nextCommand, int tries)
    {
        _server.Spoil(Fuel, mishap, times: 1);
        _server.Spoil("login", Slow);

        var asking = Network.SendForCode(new CGetFuelsCountProtocolParameter(), SenderTells.Outages);

        _game.Pilot.RunUntil(() => _server.SpoiltReplies == 1);
        _server.Spoil(nextCommand, Restarted, times: 1);

        if (nextCommand != Fuel)
            Network.SendUnasked(new CGetUserResourceInfoProtocolParameter()).Forget();

        Assert.Equal(ResultCodes.Unanswered, _game.Pilot.Finish(asking).rsp_code);
        Assert.Equal(tries, _server[Fuel].Count);
    }

    [Fact]
    public void A_restarted_server_may_be_slow_at_first()
    {
        _server.Spoil(Fuel, Restarted, times: 1);
        _server.SpoilNext(Fuel, Silent, times: 1);

        Assert.False(AskForFuel().has_error);
    }

    [Theory]
    [InlineData(30, "alert This account has been blocked.")]
    [InlineData(50, "maintenance")]
    [InlineData(51, "alert A new version of the game is out.")]
    [InlineData(600, "alert ErrorCode(1|721)")]
    [InlineData(721, "alert ErrorCode(1|721)")]
    [InlineData(8888, "alert ErrorCode(22|10|401)")]
    public void A_login_that_is_refused_on_the_spot_ends_the_session_only_of_who_has_asked_for_something(int code, string told)
    {
        _notices.Answered = new TaskCompletionSource().Task;
        _server.Spoil("3", Restarted);
        _server.Spoil(Fuel, Restarted);
        RefuseLogin();
        Network.HeartBeatLoop();
        _game.Pilot.Run(150);
        Assert.Equal((1, 0), (_server["3"].Count, _notices.Told.Count));

        RefuseLogin();
        Assert.True(AskForFuel().has_error);
        Assert.StartsWith(told, Assert.Single(_notices.Told));

        void RefuseLogin() => _server.Script("login", $$"""{"err":{{code}}}""");
    }

    [Fact]
    public void A_login_in_place_goes_on_with_the_game_that_the_first_one_has_begun()
    {
        _game.Send(AuthManager.Identify(new CLoginProtocolParameter { is_new = true }));
        _server.Spoil(Fuel, Restarted, times: 1);

        Assert.False(AskForFuel().has_error);
        Assert.Equal(["false", "true", "false"], _server["login"].Select(login => login.Text("is_new")));
    }

    [Theory]
    [InlineData(null)]
    [InlineData(Silent)]
    public void After_a_requested_deletion_nothing_logs_in_by_itself(Mishap? mishap)
    {
        if (mishap is { } wrong)
            _server.Spoil("705", wrong);

        _game.Send(new CDeleteAccountProtocolParameter());
        _server.Spoil(Fuel, Restarted);

        Assert.True(AskForFuel().has_error);
        Assert.Single(_server["login"]);
    }

    [Fact]
    public void A_refresh_that_finds_another_device_ends_the_session_with_one_dialog()
    {
        var answer = new TaskCompletionSource();

        _notices.Answered = answer.Task;
        _server.ExpireTokens();
        _server.Spoil("refresh", Conflict);

        Assert.True(AskForFuel().has_error);
        Assert.StartsWith("alert This account has logged in on another device.", Assert.Single(_notices.Told));
        Assert.Single(_server[Fuel]);
        Assert.Contains($"999 2 TOKEN(409) : {Preferences.DeviceName}", Reported);
    }

    [Fact]
    public void The_heart_beats_only_after_the_servers_interval_of_silence_and_outlives_failures()
    {
        Network.HeartBeatLoop();
        _game.Pilot.Run(100);
        AskForFuel();
        _game.Pilot.Run(115);
        Assert.Empty(_server["3"]);

        _server.ExpireTokens();
        _game.Pilot.Run(16 + 130);

        Assert.Equal(["3", "4"], _server["3"].Select(beat => beat.Text("seq")));
        Assert.Equal(["3 1 Heartbeat Error(410)"], Reported);
        Assert.Empty(_notices.Told);
    }

    [Fact]
    public void A_reply_in_another_servers_spelling_is_taken_in()
    {
        var gear = Tables.InitHeroGearTable12.Values.First().hgear_id;
        var (hero, persona) = (Tables.HeroBasicTable.Keys.Last(), Tables.PersonaBasicTable.Keys.Last());
        var minerals = _game.User.Minerals.CurrentValue;

        _server.Script("20171024", $$$"""
            {"res":{"unknown":{},
              "changed_resources":[{"resource_type":1,"resource_uid":0,"resource_quantity":"25","current_quantity":25}],
              "heroes":[{"hero_idx":70,"hero_id":{{{hero}}},"name":404,"level":3,"zodiac":1}],
              "herogears":[{"hgear_idx":71,"hgear_id":{{{gear}}},"hero_idx":-1,"locked":1,"main_options":[{"key":"ATK","value":1.5}]}],
              "personas":[{"persona_idx":72,"persona_id":{{{persona}}},"hero_idx":-1,"level":2,"synergy_buff":null}],
              "material_items":null}}
            """);

        Assert.False(_game.Send(new CCommunicationServerExProtocolParameter { code = "GIFT" }).has_error);
        Assert.Equal(minerals + 25, _game.User.Minerals.CurrentValue);
        Assert.Equal(("404", 2), (_game.User.GetUserHero(70)!.Name, _game.User.GetUserPersona(72)!.Level));
        Assert.Equal((true, 1.5f), (_game.User.GetUserHeroGear(71)!.Locked, _game.User.GetUserHeroGear(71)!.MainOption["ATK"]));
    }

    [Theory]
    [InlineData("""{"res":{"minerals":null}}""")]
    [InlineData("""{"res":{"minerals":1,"heroes":[null]}}""")]
    [InlineData("""{"res":{"minerals":1,"hero_gears":[{"main_options":[null]}]}}""")]
    [InlineData("""{"res":[]}""")]
    public void A_reply_with_a_gap_changes_nothing(string reply)
    {
        var before = ModelText.Of(_game.User);

        _server.Script("27", reply);

        Assert.True(_game.Send(new CGetUserResourceInfoProtocolParameter()).has_error);
        Assert.Equal(before, ModelText.Of(_game.User));
    }

    [Fact]
    public void No_secret_reaches_a_log_or_a_report_even_when_a_server_or_a_fault_quotes_it()
    {
        var printed = Log.PrintFrom;
        using var reports = CReportManager.Instance.WatchLog();
        using var restore = Disposable.Create(() => Log.PrintFrom = printed);

        Log.PrintFrom = LogLevel.Info;
        _game.Send(AuthManager.Identify(new CLoginBeforeProtocolParameter()));
        _game.Send(new CPlatfomAccountSignInProtocolParameter { platform_type = 2, platform_token = "secret-of-the-platform" });
        _server.Script("register", $$"""{"err":714,"msg":"known as {{string.Join(' ', _server.Secrets)}}"}""");
        _game.Pilot.Finish(AuthManager.SignInAsync(PLATFORM_TYPE.GUEST, Preferences.DeviceID));
        _server.Script(Fuel, """{"res":{"password":"secret-cut-o""");
        AskForFuel();

        var logged = string.Concat(_log.Entries);

        Log.PrintFrom = LogLevel.None;
        Log.Error($"A fault that quotes {string.Join(' ', _server.Secrets)} secret-of-the-platform {Preferences.DeviceID}");
        _game.Pilot.Frames(5);

        Assert.Contains("login before params: ", logged);
        Assert.DoesNotContain(Preferences.DeviceID, logged);
        Assert.Contains("A+fault+that+quotes", Assert.Single(_server["user-error-report"]).Body);
        Assert.DoesNotContain("secret-", logged + string.Concat(Reported) + _server["user-error-report"][0].Body);
        Assert.DoesNotContain(Preferences.DeviceID[..36], _server["user-error-report"][0].Body);
    }

    [Theory]
    [InlineData("before")]
    [InlineData("refresh")]
    [InlineData(Fuel)]
    public void What_signs_a_player_in_follows_no_redirect(string step)
    {
        if (step == "refresh")
            _server.ExpireTokens();

        _server.Script(step, "", status: 307, location: $"{_server.Address}/elsewhere");
        _game.Send(AuthManager.Identify(new CLoginBeforeProtocolParameter()));
        AskForFuel();

        Assert.Empty(_server["elsewhere"]);
    }

    [Fact]
    public void What_nobody_asked_for_fails_without_a_word_and_costs_no_session()
    {
        var app = CApplicationManager.Place();

        foreach (var code in (int[])[30, 50, 100, 8888])
        {
            _server.Script(Fuel, $$"""{"err":{{code}}}""");
            _game.Pilot.Finish(app.GetFuelRemainTime());
            _server.Script("801", $$"""{"err":{{code}}}""");
            _game.Pilot.Finish(AttendanceManager.Instance.OpenAttendanceWithNetwork());
        }

        _server.Spoil(Fuel, Broken);
        _game.Pilot.Finish(app.GetFuelRemainTime());
        _server.Spoil("801", Broken);
        _game.Pilot.Finish(AttendanceManager.Instance.OpenAttendanceWithNetwork());

        Assert.Empty(_notices.Told);
        Assert.False(Network.IsEndingSession);
    }

    [Fact]
    public void A_server_whose_certificate_nobody_vouches_for_is_told_nothing()
    {
        using var key = ECDsa.Create();
        var (request, names) = (new CertificateRequest("CN=127.0.0.1", key, HashAlgorithmName.SHA256), new SubjectAlternativeNameBuilder());

        names.AddIpAddress(System.Net.IPAddress.Loopback);
        request.CertificateExtensions.Add(names.Build());

        using var certificate = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        using var impostor = new GameServer(certificate: certificate);

        CPreferences.SetNetworkRoutingUri(impostor.Address, _server.Address, null);

        var result = _game.Pilot.Finish(Network.Command(22, new CGetFuelsCountProtocolParameter(), typeof(CGetFuelsCountProtocolResponse)));

        Assert.Equal((2, "SecureConnectionError"), (result.err, result.msg));
        Assert.Empty(impostor.Requests);
    }

    /// <summary>Also lets the entries of the communication log arrive.</summary>
    private CGetFuelsCountProtocolResponse AskForFuel()
    {
        var reply = _game.Send(new CGetFuelsCountProtocolParameter());

        _game.Pilot.Frames(5);
        return reply;
    }
}
