using Engine.Hosting;
using Kav;
using Kav.DevTools;
using Kav.DevTools.Minigames;
using Kav.Features.Scanner;
using Kav.Minigames;

namespace Game.Tests.Minigames;

/// <summary>The road from a zone to its game and back, with a stand-in for the game and for the map.</summary>
public sealed class HostTests : IServerRoad, IDisposable
{
    private const int Zone = 2;

    private readonly HeadlessGame _game = new();
    private readonly LogRecorder _log = new();
    private readonly List<int> _sent = [];
    private AjaxResponseResult? _nextReply;

    private static CSceneModel Scenes => CSceneModel.Current;

    private Pilot Pilot => _game.Pilot;

    private Kav.MockServer.Records.MockUserScanner Scanner => _game.Server.SelectUserScanner(_game.User.CurrentScannerIdx)!;

    public void Dispose()
    {
        _game.Dispose();
        _log.Dispose();
        Assert.Empty(_log.Errors);
    }

    [Theory]
    [InlineData(0, 2, "btn_Comp", true)]
    [InlineData(1, 3, "btn_Close", true)]
    [InlineData(2, 2, null, false)]
    [InlineData(1, 0, null, false)]
    public void A_round_takes_one_ticket_and_reports_one_result_however_it_is_closed(int held, int medal, string? button, bool isNew)
    {
        Enter(tickets: 2, held);
        Pilot.Tap("btn_Start");
        Finish(medal);

        // Too early: the box is still opening.
        Pilot.Strike(Key.Escape);
        Pilot.Run(3);
        Assert.Equal(Math.Max(medal - held, 0), Sight.All("\"NEW\"").Count);

        if (button is not null)
            Pilot.Tap(button);

        Pilot.Strike(Key.Escape);
        Pilot.Strike(Key.Escape);

        Assert.Equal(isNew, Arrival().hasNewMedal);
        Assert.Equal([105, 103], _sent);
        Assert.Equal((1, 1, Math.Max(held, medal)), (Scanner.ticket_count, _game.User.MiniGameTicketCount, Scanner.collection_stat[Zone]));
    }

    [Fact]
    public void A_first_visit_plays_the_comic_and_only_starting_marks_it_as_seen()
    {
        Enter(tickets: 1, isKnown: false);
        ReadComic();
        Pilot.Tap("btn_Replay");
        Pilot.WaitUntilGone("btn_Replay");
        ReadComic();
        Pilot.Tap("btn_Cancel");
        Arrival();
        Assert.Empty(_sent);

        Scenes.SetNextScene(SceneType.MiniGame);
        ReadComic();
        Pilot.Tap("btn_Start");
        Pilot.WaitFor("Playing");
        Assert.Equal([105], _sent);
        Assert.Equal(1, Settings.Current.GetInt("KAV_MINIGAME_TUTORIAL_0_0"));
        Assert.Null(Sight.Find("btn_Start"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Enter_starts_one_round_from_the_cover_and_after_the_comic(bool isKnown)
    {
        Enter(tickets: 2, isKnown: isKnown);

        if (!isKnown)
            ReadComic();

        Pilot.WaitFor("btn_Start");
        Pilot.Run(1.5f);
        Pilot.Strike(Key.Enter);
        Pilot.Strike(Key.Enter);
        Pilot.WaitFor("Playing");
        Pilot.Run(2);
        Assert.Equal([105], _sent);
    }

    [Fact]
    public void A_refused_start_returns_to_the_map_with_the_ticket()
    {
        Enter(tickets: 1);
        _nextReply = Refusal<CLoginMinigameProtocolResponse>();
        Pilot.Tap("btn_Start");

        Assert.False(Arrival().hasNewMedal);
        Assert.Equal((1, false), (_game.User.MiniGameTicketCount, _game.User.IsPlayingMiniGame));
    }

    [Fact]
    public void A_report_that_is_not_taken_is_said_to_be_lost_and_announces_no_medal()
    {
        Enter(tickets: 1);
        Pilot.Tap("btn_Start");
        Pilot.WaitFor("Playing");
        _nextReply = Refusal<CUpdateMinigameResultProtocolResponse>();
        Finish(medal: 3);
        Pilot.WaitFor("txt_Unsaved");
        Pilot.Tap("btn_Comp");

        Assert.False(Arrival().hasNewMedal);
    }

    [Theory]
    [InlineData("BATTLE_SEND_AGAIN")]
    [InlineData("BATTLE_TO_LOBBY")]
    public void A_report_without_an_answer_can_be_sent_again_and_otherwise_a_login_follows(string choice)
    {
        Enter(tickets: 1);
        TemplateLibrary.Current.Define("scenes/NewLoginScene", "<scene><obj name='Title'/></scene>");
        Pilot.Tap("btn_Start");
        Pilot.WaitFor("Playing");
        _nextReply = new() { err = AjaxResponseResult.ConnectionError };
        Finish(medal: 3);
        Pilot.WaitFor(Popup_System.Key);
        _nextReply = null;
        Pilot.Tap($"\"{Words.Of(choice)}\"");

        if (choice == "BATTLE_SEND_AGAIN")
        {
            Pilot.Tap("btn_Comp");
            Assert.True(Arrival().hasNewMedal);
        }
        else
        {
            Pilot.WaitFor("Title");
            Pilot.Run(5);
        }

        Assert.Equal((false, 0), (UiManager.Instance.HasOpenPopups, InputLock.Current.Count));
    }

    [Fact]
    public void Time_runs_again_however_a_pause_ends()
    {
        Enter(tickets: 1);
        Pilot.Tap("btn_Start");

        var (pause, gaveUp) = (Pilot.WaitFor("Playing").Add<MiniGamePause>(), 0);

        pause.GaveUp += () => gaveUp++;

        foreach (var leave in new Action[] { () => Pilot.Strike(Key.Escape), () => Pilot.Tap("btn_GiveUp"), pause.Object.Destroy })
        {
            Pilot.Run(1.5f);
            Pilot.Strike(Key.Escape);
            Pilot.Run(1);
            Assert.Equal(0, Time.Scale);

            leave();
            Pilot.Run(1);
            Assert.Equal(1, Time.Scale);
        }

        Assert.Equal(1, gaveUp);
    }

    [Fact]
    public void A_round_stops_while_the_player_is_in_another_window()
    {
        Enter(tickets: 1);
        Pilot.Tap("btn_Start");
        Pilot.WaitFor("Playing").Add<MiniGamePause>();

        InputState.Current.HasFocus = false;
        Pilot.Run(1);
        InputState.Current.HasFocus = true;
        Pilot.Run(1);
        Assert.Equal(0, Time.Scale);

        Pilot.Tap("btn_Resume");
        Pilot.Run(1);
        Assert.Equal(1, Time.Scale);
    }

    private static AjaxResponseResult Refusal<TResponse>() where TResponse : IProtocolResponse, new() =>
        new() { err = AjaxResponseResult.Delivered, res = new TResponse { rsp_code = ResultCodes.Refused } };

    private void Enter(int tickets, int held = 0, bool isKnown = true)
    {
        _game.Loop.ClaimThread();
        UiBoot.RunStandalone();
        TemplateLibrary.Current.Define("scenes/Collection", "<scene/>");
        TemplateLibrary.Current.Define(CMiniGameLoader.SceneOf(0), "<scene><obj name='Playing'/></scene>");
        MiniGameEntry.Choose(index: 0, mode: 0, Zone);
        OfflineSession.SendAtOnce(new CLoginScanProtocolParameter { scan_id = _game.User.CurrentScannerIdx });
        OfflineSession.Cheat(_ => (Scanner.ticket_count, Scanner.collection_stat[Zone]) = (tickets, held));
        _game.User.SetMiniGameTicketCount(tickets);
        _game.User.SetCurrentCollectionStatus(held);
        Settings.Current.Set("KAV_MINIGAME_TUTORIAL_0_0", isKnown ? 1 : 0);
        CGameNetwork.Instance.RemoteRoad = this;
        CPreferences.SetNetworkType = Enum.GetValues<CPreferences.NETWORK_TYPE>().First(type => type != CPreferences.NetworkType);
        Scenes.SetNextScene(SceneType.MiniGame);
    }

    async Task<AjaxResponseResult> IServerRoad.Exchange(IProtocol command, IProtocolParameter parameter)
    {
        _sent.Add(command.Cmd);

        return _nextReply ?? await CGameNetwork.Instance.OfflineRoad.Exchange(command, parameter);
    }

    private void ReadComic()
    {
        for (var taps = 0; Sight.Find("btn_Replay") == null; taps++)
        {
            Assert.InRange(taps, 0, 100);
            Pilot.TapAt(new Vector2(-900, 0));
            Pilot.Run(0.3f);
        }
    }

    private void Finish(int medal)
    {
        Pilot.WaitFor("Playing");
        Pilot.Run(1);
        MiniGameRound.Record(medal, 1234);
        CMiniGameLoader.ShowMiniGameResult().Forget();
        CMiniGameLoader.ShowMiniGameResult().Forget();
    }

    private CCollectionSceneConfig Arrival()
    {
        Pilot.RunUntil(() => Scenes.CurrentSceneType == SceneType.Collection && Scenes.Switching.IsCompleted);
        Pilot.Run(3);
        Assert.Equal(SceneType.MiniGame, Scenes.PrevSceneType);
        Assert.Equal(0, InputLock.Current.Count);
        Assert.True(Scenes.TryGetParam<CCollectionSceneConfig>(out var config));
        return config;
    }
}
