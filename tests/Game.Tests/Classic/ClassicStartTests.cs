using ContentBuilder.Baking;
using Engine.Hosting;
using Game.Tests.App;
using Game.Tests.Online;
using Game.Tests.Screens;
using Game.Tests.Server;
using Kav;
using Kav.DevTools;
using Kav.Features.Classic;
using Kav.Kept;
using TestServer;
using static Game.Tests.Classic.ClassicVisit;

namespace Game.Tests.Classic;

public sealed class ClassicStartTests
{
    public static TheoryData<string> Secluded => [.. SampleMonkey.Secluded];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void New_game_asks_before_it_sets_the_game_aside_and_the_ordinary_start_finds_what_was_played(bool keeps)
    {
        using var game = new Installation();

        game.Start(() => SampleSaves.Write(SampleSave.Middle), ClassicStart.Run);
        game.Pilot.Run(1);

        // Neither key gives the game up, nor does backing out by button.
        foreach (var key in (Key[])[Key.Enter, Key.Escape])
        {
            game.Pilot.Tap("btn_Login");
            game.Pilot.WaitFor("\"Cancel\"");
            game.Pilot.Run(0.5f);
            game.Pilot.Strike(key);
            game.Pilot.Run(1);

            if (Sees("\"Cancel\""))
                game.Pilot.Tap("\"Cancel\"");
        }

        game.Pilot.Tap(keeps ? "btn_Load" : "btn_Login");

        if (!keeps)
            game.ConfirmLoss();

        game.Pilot.Run(0.4f);

        // Reloading the tables now would pull them from under the login.
        for (var tries = 0; tries < 20; tries++)
            game.Pilot.Tap("btn_EnvLoad");

        game.ReachLobby();
        Assert.Equal(keeps, CUserInfo.Instance.UserClearedStages.Count > 0);

        foreach (var step in (string[])["grp_Post/btn_Menu", "btn_main", "btn_Accept", "btn_Done"])
        {
            game.Pilot.Tap(step);
            game.Pilot.Run(0.5f);
        }

        var played = ModelText.Of(CUserInfo.Instance);

        game.Start();
        game.Pilot.RunUntil(() => CUserInfo.Instance.UserHeroes.Count > 0);
        Assert.True(CSceneBase.UseNewUiSystem);
        Assert.Equal(played, ModelText.Of(CUserInfo.Instance));
    }

    [Fact]
    public void A_refused_login_stays_at_the_title_and_can_be_tried_again()
    {
        using var game = new Installation();

        game.Start(start: ClassicStart.Run);
        game.Pilot.Run(1);
        game.Pilot.Tap("btn_Load");
        game.ReachLobby();

        var hasEnded = false;
        MessageBroker.Receive<SessionEnded>().Subscribe(_ => hasEnded = true);
        CSceneModel.Current.MoveToLoginScene();
        game.Pilot.Finish(CSceneModel.Current.Switching);
        Assert.True(hasEnded);
        Assert.False(Sees("UI_Hud") || Sees("UI_LobbyHud"));

        game.Pilot.Tap("btn_Load");
        RefusingRoad.Install<CLoginProtocolResponse>();
        game.Pilot.Run(4);
        Assert.Equal((true, false), (Sees("btn_Load"), Sees("trs_Loading")));

        game.Pilot.Tap("btn_Load");
        game.Pilot.WaitFor("btn_Cockpit");
        Assert.Single(Sight.All("UI_Hud"));
    }

    [Fact]
    public void An_account_that_the_server_has_forgotten_can_be_given_up_for_a_new_one()
    {
        using var game = new Installation();
        using var server = new GameServer();

        game.Start(
            () =>
            {
                server.Connect();
                CUserInfo.Instance.SetPrefAccount(PLATFORM_TYPE.GUEST, OnlineGame.UserId, server.AddAccount(OnlineGame.UserId));
            },
            ClassicStart.Run);
        server.Script("login", """{"err":721}""");
        game.Pilot.Run(1);
        game.Pilot.Tap("btn_Load");
        game.Answer("Who goes there?", "New game");
        game.ConfirmLoss();
        game.Pilot.Run(1);
        game.Pilot.Tap("btn_Load");
        game.ReachLobby();

        Assert.StartsWith("guest", CUserInfo.Instance.PrefAccountUserId);
    }

    [Fact]
    public void What_was_won_in_the_old_game_is_not_booked_into_a_new_one()
    {
        using var game = new Installation();
        using var server = new GameServer();

        game.Start(
            () =>
            {
                server.Connect();
                CUserInfo.Instance.SetPrefAccount(PLATFORM_TYPE.GUEST, OnlineGame.UserId, server.AddAccount(OnlineGame.UserId));
            },
            ClassicStart.Run);
        game.Pilot.Run(1);

        var stage = Tables.CampaignStageTable13.Keys.Min();

        KeptRequests.Current.Keep(
            new CReportEndBattleProtocolParameter { stage_id = stage, clear_lv = 3, result = CReportEndBattleProtocolParameter.Win });
        game.Pilot.Tap("btn_Login");
        game.ConfirmLoss();
        game.ReachLobby();

        Assert.False(CUserInfo.Instance.HasUserClearedStage(stage));
    }

    [Fact]
    public void A_registration_whose_answer_was_lost_and_a_damaged_account_are_no_dead_ends()
    {
        using var game = new Installation();
        using var server = new GameServer();

        game.Start(server.Connect, ClassicStart.Run);
        server.Script("register", """{"err":710,"msg":"taken"}""");
        game.Pilot.Run(1);
        game.Pilot.Tap("btn_Load");
        game.ReachLobby();
        var first = CUserInfo.Instance.PrefAccountUserId;

        game.Start(server.Connect, ClassicStart.Run);
        File.WriteAllText(game.PathOf(FileCredentialStore.FileName), "cut sh");
        game.Pilot.Run(1);
        game.Pilot.Tap("btn_Load");
        game.Answer("Account locked away", "New game");
        game.ConfirmLoss();
        game.ReachLobby();

        Assert.NotEqual(first, CUserInfo.Instance.PrefAccountUserId);
    }

    [Fact]
    public void Random_taps_and_back_keys_never_break_the_older_screens()
    {
        using var monkey = new Monkey(seed: 2, () => SampleSaves.Write(SampleSave.Middle), ClassicStart.Run);
        monkey.Play(moves: 500);

        Assert.Contains("UI_LobbyHud", monkey.Visited);
    }

    [Theory]
    [MemberData(nameof(Secluded))]
    public void Random_taps_never_break_a_screen_that_no_start_leads_to(string sample) => SampleMonkey.Play(sample, seed: 1, moves: 60);

    [Fact]
    public void Only_the_start_and_the_samples_know_the_older_screens()
    {
        Assert.Empty(ContentSources.OfRepository().Code("src/Game")
            .Where(file => !file.Path.Contains("Features/Classic/") && !file.Path.Contains("DevTools/") && file.Text.Contains(".Classic"))
            .Select(file => file.Path));
    }
}
