using System.Text.Json;
using Engine.Assets.Downloads;
using Engine.Hosting;
using Game.Tests.Online;
using Kav;
using TestServer;

namespace Game.Tests.App;

public sealed class OnlineLoginTests : IDisposable
{
    private readonly Installation _game = new();
    private readonly GameServer _server = new();

    private string LoggedInAs => _server["login"][^1].Text("userid");

    public void Dispose()
    {
        _game.Dispose();
        _server.Dispose();
        Assert.Empty(_server.Complaints);
    }

    [Theory]
    [InlineData(true, ACCOUNT_BLOCK_TYPE.USED_HACK, "", "Not available here", "OK", 2)]
    [InlineData(false, ACCOUNT_BLOCK_TYPE.USED_HACK, "2001-01-01", "Account blocked", "Later", 2)]
    [InlineData(false, ACCOUNT_BLOCK_TYPE.SUSPECT_HACK, "2999-01-01", "Welcome back?", "Log in", 1)]
    [InlineData(false, ACCOUNT_BLOCK_TYPE.NONE, "2001-01-01 00:00:00", "Account deleted", "Try again", 2)]
    [InlineData(false, ACCOUNT_BLOCK_TYPE.NONE, "the day before yesterday", "Connection lost", "OK", 2)]
    [InlineData(false, ACCOUNT_BLOCK_TYPE.NONE, "1.1", "Connection lost", "OK", 2)]
    public void What_speaks_against_an_account_is_told_and_costs_nobody_the_account(
        bool isRestricted, ACCOUNT_BLOCK_TYPE block, string deletion, string title, string button, int checks)
    {
        _server.Script("before", JsonSerializer.Serialize(
            new { res = new { restricted_country = isRestricted, block_type = block, deleted_date = deletion } }));
        StartWithAccount();
        _game.Answer(title, button);
        _game.ReachLobby();

        Assert.Equal("old", LoggedInAs);
        Assert.Equal(checks, _server["before"].Count);
    }

    [Fact]
    public void The_first_year_of_the_calendar_is_no_date_of_deletion()
    {
        _server.Script("before", """{"res":{"deleted_date":"0001-01-01T00:00:00"}}""");
        StartWithAccount();
        _game.ReachLobby();

        Assert.Equal("old", LoggedInAs);
    }

    [Theory]
    [InlineData("2001-01-01 00:00:00", "Account deleted")]
    [InlineData("2999-01-01", "Welcome back?")]
    public void An_account_that_is_or_will_be_deleted_can_be_left_for_a_new_game(string deletion, string title)
    {
        _server.Script("before", $$$"""{"res":{"deleted_date":"{{{deletion}}}"}}""");
        StartWithAccount();
        BeginAnew(title);
    }

    [Fact]
    public void A_pass_code_that_stays_unreadable_can_be_left_for_a_new_game()
    {
        StartWithAccount();
        File.WriteAllText(_game.PathOf(FileCredentialStore.FileName), "cut sh");
        BeginAnew("Account locked away");

        Assert.Contains($"{FileCredentialStore.FileName}.damaged", _game.Files.Keys);
    }

    [Fact]
    public void A_pass_code_that_cannot_be_read_registers_nobody()
    {
        StartWithAccount();

        var file = _game.PathOf(FileCredentialStore.FileName);
        var whole = File.ReadAllBytes(file);

        File.WriteAllText(file, "locked");
        _game.Pilot.WaitFor("\"Account locked away\"");
        File.WriteAllBytes(file, whole);
        _game.Answer("Account locked away", "Try again");
        _game.ReachLobby();

        Assert.Empty(_server["register"]);
    }

    [Fact]
    public void A_device_id_that_is_taken_is_replaced()
    {
        _server.Script("register", """{"err":710,"msg":"taken"}""");
        _game.StartAgreed(_server.Connect);
        _game.Answer("No account yet", "Try again");
        _game.ReachLobby();

        Assert.Equal(2, _server["register"].DistinctBy(request => request.Text("platform_token")).Count());
        Assert.DoesNotContain("secret-", File.ReadAllText(_game.PathOf(Settings.FileName)));
    }

    [Theory]
    [InlineData("""{"err":0}""", "Connection lost", "OK")]
    [InlineData("""{"err":12,"res":{"is_gdpr":false}}""", "Connection lost", "OK")]
    [InlineData("""{"res":{"is_gdpr":false,"gdpr_agreement_date":null}}""", "Before you board", "Agree")]
    public void A_consent_that_is_lost_or_refused_is_no_dead_end_and_one_that_is_taken_is_not_sent_again(
        string reply, string title, string button)
    {
        _server.Script("gdpr", reply);
        StartWithAccount();
        Preferences.RequireGdprAgreement = true;
        _game.Answer(title, button);
        _game.ReachLobby();

        Assert.False(Preferences.RequireGdprAgreement);
    }

    [Theory]
    [InlineData(30, "Account blocked", "OK")]
    [InlineData(51, "New version", "Update")]
    [InlineData(714, "The game cannot start", "Try again")]
    [InlineData(721, "Who goes there?", "Try again")]
    [InlineData(799, "Connection lost", "OK")]
    public void A_refused_login_gets_the_dialog_of_its_code(int code, string title, string button)
    {
        _server.Script("login", $$"""{"err":{{code}},"msg":"no"}""");
        StartWithAccount();
        _game.Answer(title, button);
        _game.ReachLobby();
    }

    [Fact]
    public void An_account_that_the_server_has_forgotten_is_given_up_only_by_its_player()
    {
        _server.Script("before", """{"err":721}""");
        _server.Script("before", """{"err":721}""");
        StartWithAccount();
        _game.Answer("Who goes there?", "New game");
        _game.Answer("Start over", "Cancel");
        _game.Pilot.WaitFor("\"Who goes there?\"");
        Assert.Equal(OnlineGame.UserId, CUserInfo.Instance.PrefAccountUserId);

        BeginAnew("Who goes there?");
    }

    [Fact]
    public void A_lobby_that_cannot_open_is_told_before_the_title_logs_in_again()
    {
        StartWithAccount();
        CSceneModel.Current.TryGetSceneData(SceneType.Lobby, out var lobby);
        CSceneModel.Current.Replace(lobby! with { CustomHudAssetReference = "nowhere" });
        _game.Pilot.WaitFor("\"We turned back\"");
        _game.Pilot.Run(10);
        Assert.Single(_server["login"]);

        CSceneModel.Current.Replace(lobby);
        _game.Log.Clear();
        _game.Answer("We turned back", "OK");
        _game.ReachLobby();
    }

    [Fact]
    public void Tables_that_fail_after_a_session_send_nobodys_token_to_the_address_before_routing()
    {
        StartWithAccount();
        _game.ReachLobby();
        CPreferences.m_NetworkApiRemoteDevApiServerPrefix = "http://127.0.0.1:1/before-routing";
        _server.Zone["env_rev"] = 2;
        _server.Spoil("table", Mishap.Broken);
        CSceneModel.Current.MoveToLoginScene();
        _game.Pilot.WaitFor($"{Popup_System.Key}/btn_Comp");

        Assert.Equal(_server.Address, CPreferences.NetworkApiServerPrefix);
        _server.Recover();
        _game.Pilot.Tap($"{Popup_System.Key}/btn_Comp");
        _game.ReachLobby();
    }

    [Fact]
    public void One_table_that_fails_once_does_not_end_the_first_start()
    {
        _server.Spoil("table", Mishap.Broken, times: 1);
        StartWithAccount();
        _game.ReachLobby();

        Assert.Equal(1, _server.SpoiltReplies);
    }

    [Fact]
    public void A_newer_catalogue_is_fetched_once_a_run()
    {
        _server.Zone["category_version"] = "1.0.1";
        _game.StartWithAccount(_server, () => AssetDownloads.Current.FreeBytes = () => null);
        _game.Pilot.Tap($"{Popup_System.Key}/btn_Comp");
        _game.ReachLobby();
        _server.Spoil("catalog", Mishap.Broken);
        CSceneModel.Current.MoveToLoginScene();
        _game.Pilot.RunUntil(() => _server["login"].Count == 2);
        _game.ReachLobby();

        Assert.Single(_server["catalog"]);
    }

    [Theory]
    [InlineData(0, -1, "Closed for repairs", "OK", true)]
    [InlineData(7, -3, "Closed for repairs", "OK", true)]
    [InlineData(0, -2, "New version", "Update", true)]
    [InlineData(0, -4, "New version", "Update", true)]
    [InlineData(0, -4, "New version", "Later", false)]
    [InlineData(801, 1, "New version", "Later", false)]
    [InlineData(801, null, "New version", "Update", true)]
    [InlineData(802, null, "New version", "OK", null)]
    [InlineData(7, 1, "Connection lost", "OK", null)]
    [InlineData(0, 0, "Connection lost", "OK", null)]
    [InlineData(0, null, "Connection lost", "OK", null)]
    public void Routing_stops_the_player_or_lets_them_on(int err, int? status, string title, string button, bool? stops)
    {
        var zone = _server.Zone.DeepClone();

        (zone["status"], zone["message"]) = (status, "Back at noon.");
        _server.Script("routing", $$"""{"err":{{err}},"zone":{{(status is null ? "null" : zone)}}}""");
        StartWithAccount();
        _game.Pilot.WaitFor($"\"{title}\"");

        Assert.Equal(status is -1 or -3, Sight.Find("\"Back at noon.\"") != null);
        Assert.Equal(status == -4 || (err, status) == (801, 1), Sight.Find("\"Later\"") != null);
        _game.Answer(title, button);

        if (stops == true)
        {
            _game.Pilot.Run(5);
            Assert.Single(_server.Requests);
            _game.Pilot.Tap("btn_GameStart");
        }

        _game.ReachLobby();
        Assert.Equal(stops == false ? 1 : 2, _server["routing"].Count);
    }

    [Theory]
    [InlineData("env_key", "..")]
    [InlineData("env_key", "../../outside")]
    [InlineData("api_server_prefix", "file:///etc")]
    [InlineData("static_server_prefix", "file:///etc")]
    [InlineData("static_server_prefix", "http://127.0.0.1:1/tables")]
    public void A_zone_that_leads_nowhere_or_off_the_web_is_not_kept(string member, string value)
    {
        var zone = _server.Zone.DeepClone();

        zone[member] = value;
        _server.Script("routing", $$"""{"zone":{{zone}}}""");
        StartWithAccount();
        _game.Pilot.Tap($"{Popup_System.Key}/btn_Comp");
        _game.ReachLobby();

        Assert.Equal("old", LoggedInAs);
    }

    private void StartWithAccount() => _game.StartWithAccount(_server);

    private void BeginAnew(string title)
    {
        _game.Answer(title, "New game");
        _game.ConfirmLoss();
        _game.Answer("Before you board", "Agree");
        _game.ReachLobby();

        Assert.StartsWith("guest", LoggedInAs);
    }
}
