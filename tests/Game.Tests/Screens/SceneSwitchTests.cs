using Kav.Features.Campaign;

namespace Game.Tests.Screens;

public sealed class SceneSwitchTests
{
    private static CSceneModel Scenes => CSceneModel.Current;

    private static Script Steps => GameLoop.Current.Service<Script>();

    [Fact]
    public void A_scene_gets_ready_behind_the_cover_and_is_entered_before_the_input_opens()
    {
        using var bench = Start(SceneType.Lobby);
        var (panel, config, gauge) = (bench.Ui.OpenPanel("panel_a"), new CCampaignSceneConfig(), new List<float>());

        bench.Pilot.AfterFrame = () => gauge.AddRange(bench.Ui.LoadingScreen == null ? [] : [Scenes.LoadingProgress]);
        Scenes.SetNextScene(SceneType.Campaign, config);
        Assert.True(EventSystemManager.IsLock);
        bench.Pilot.Finish(Scenes.Switching);

        Assert.Equal(["init Campaign covered", "enter Campaign locked"], Steps.Log);
        Assert.Equal((SceneType.Lobby, SceneType.Campaign, false), (Scenes.PrevSceneType, Scenes.CurrentSceneType, panel.IsAlive));
        Assert.Equal(gauge.Order(), gauge);
        Assert.InRange(gauge[^1], 0.95f, 1);
        Assert.True(Scenes.TryGetParam<CCampaignSceneConfig>(out var read) && read == config);
        Assert.False(Scenes.TryGetParam<object>(out _));
    }

    [Fact]
    public void Quitting_drops_a_change_that_still_waits_for_its_turn()
    {
        using var log = new LogRecorder();

        using (var game = new HeadlessGame())
        {
            UiBoot.RunStandalone();
            Scenes.SetNextScene(SceneType.Lobby);
            Scenes.SetNextScene(SceneType.Collection);
            game.Pilot.Frames();
        }

        Assert.Empty(log.Errors);
    }

    [Theory]
    [InlineData(SceneType.Campaign, "throw", SceneType.Battle, SceneType.Campaign)]
    [InlineData(SceneType.Campaign, "throw on entry", SceneType.Battle, SceneType.Campaign)]
    [InlineData(SceneType.Battle, "throw", SceneType.Campaign, SceneType.Lobby)]
    [InlineData(SceneType.Battle, "throw", SceneType.Lobby, SceneType.Login)]
    [InlineData(SceneType.Lobby, "throw", SceneType.Lobby, SceneType.Login)]
    public void A_scene_that_fails_brings_the_player_back_with_a_word(SceneType from, string fault, SceneType target, SceneType expected)
    {
        using var bench = Start(from);

        Steps.Faults[target] = fault;
        Scenes.SetNextScene(target);
        bench.Pilot.Finish(Scenes.Switching);

        Assert.Equal($"enter {expected} locked", Steps.Log[^1]);
        Assert.True(expected != SceneType.Campaign || Scenes.TryGetParam<string>(out _), "It is entered as it was before.");
        Assert.NotNull(bench.Pilot.WaitFor("\"We turned back\""));
        bench.Answer("OK");
        Assert.Null(HitTest.Top(Vector2.Zero));
        Assert.NotEmpty(bench.Log.Errors);
        bench.Log.Clear();
    }

    [Fact]
    public void A_scene_that_declines_has_told_why_itself()
    {
        using var bench = Start(SceneType.Campaign);

        Steps.Faults[SceneType.Battle] = "refuse";
        Scenes.SetNextScene(SceneType.Battle);
        bench.Pilot.Finish(Scenes.Switching);
        bench.Pilot.Run(1);

        Assert.Equal("enter Campaign locked", Steps.Log[^1]);
        Assert.False(bench.Ui.HasOpenPopups);
        Assert.Empty(bench.Log.Errors);
    }

    [Fact]
    public void Once_the_way_leads_to_the_login_no_other_door_opens_before_it_is_there()
    {
        using var bench = Start(SceneType.Campaign);

        Scenes.MoveToLoginScene();
        Scenes.SetNextScene(SceneType.Battle);
        bench.Pilot.Finish(Scenes.Switching);
        Assert.Equal("enter Login locked", Steps.Log[^1]);

        Scenes.SetNextScene(SceneType.Lobby);
        bench.Pilot.Finish(Scenes.Switching);
        Assert.Equal("enter Lobby locked", Steps.Log[^1]);
    }

    [Theory]
    [InlineData(SceneType.Lobby, "")]
    [InlineData(SceneType.Battle, "init Lobby covered enter Lobby locked")]
    public void A_scene_that_the_game_lacks_is_refused_politely(SceneType from, string steps)
    {
        using var bench = Start(from);

        Time.Scale = 0;
        Scenes.SetNextScene(SceneType.Scan + 1000);
        bench.Pilot.Finish(Scenes.Switching);
        bench.Pilot.WaitFor("\"Not lit yet\"");
        bench.Answer("OK");

        Assert.Equal((steps, SceneType.Lobby), (string.Join(' ', Steps.Log), Scenes.CurrentSceneType));
    }

    [Fact]
    public void A_question_asked_behind_the_loading_screen_can_be_answered()
    {
        using var bench = Start(SceneType.Lobby);

        Steps.Faults[SceneType.Battle] = "ask";
        Scenes.SetNextScene(SceneType.Battle);
        bench.Pilot.WaitFor("\"Try again\"");
        bench.Answer("Try again");
        bench.Pilot.Finish(Scenes.Switching);

        Assert.Equal("enter Battle locked", Steps.Log[^1]);
    }

    [Fact]
    public void A_question_that_the_loading_screen_has_covered_does_not_hold_up_the_next_for_ever()
    {
        using var bench = Start(SceneType.Lobby);
        var earlier = bench.Ui.DisplaySystemDialogAsync("Title", "Text", "Earlier");

        Steps.Faults[SceneType.Battle] = "ask";
        Scenes.SetNextScene(SceneType.Battle);
        bench.Answer("Earlier");
        bench.Answer("Try again");
        bench.Pilot.Finish(Scenes.Switching);

        Assert.True(bench.Pilot.Finish(earlier));
    }

    [Fact]
    public void The_way_to_the_login_is_open_from_a_paused_battle()
    {
        using var bench = Start(SceneType.Battle);

        Time.Scale = 0;
        Scenes.MoveToLoginScene();
        bench.Pilot.Finish(Scenes.Switching);

        Assert.Equal("enter Login locked", Steps.Log[^1]);
    }

    [Fact]
    public void The_login_ends_a_trip_that_was_to_lead_back_to_another_room()
    {
        using var bench = Start(SceneType.Campaign);
        CUserInfo.Instance.LobbyDestContent = ContentType.Capsule;

        Scenes.MoveToLoginScene();
        bench.Pilot.Finish(Scenes.Switching);

        Assert.Equal(ContentType.None, CUserInfo.Instance.LobbyDestContent);
    }

    [Theory]
    [InlineData(SceneType.Scan, null, SceneType.Scan)]
    [InlineData(SceneType.Battle, null, SceneType.Battle)]
    [InlineData(SceneType.Battle, "throw", SceneType.Lobby)]
    public void Without_panels_an_animated_cover_hides_an_empty_scene_between_the_two(SceneType target, string? fault, SceneType expected)
    {
        using var bench = Start(SceneType.Lobby);
        var emptyFrames = new List<bool>();

        CSceneBase.UseNewUiSystem = false;
        Steps.Faults[target] = fault ?? "";
        bench.Pilot.AfterFrame = () =>
        {
            if (SceneManager.Current.FindFirst<CSceneBase>() == null)
                emptyFrames.Add(bench.Ui.Object.InChildren<CTransitionView>() != null && bench.Ui.LoadingScreen == null);
        };
        Scenes.SetNextScene(target);
        bench.Pilot.Finish(Scenes.Switching);

        if (fault is not null)
        {
            bench.Answer("OK");
            bench.Log.Clear();
        }

        bench.Settle();
        Assert.Equal([true], emptyFrames.Distinct());
        Assert.Equal(expected, Scenes.CurrentSceneType);
        Assert.Null(HitTest.Top(Vector2.Zero));
    }

    [Fact]
    public void Two_requests_at_once_run_one_after_the_other_and_the_login_changes_no_scene_type()
    {
        using var bench = Start(SceneType.Lobby);

        Scenes.SetNextScene(SceneType.Campaign);
        Scenes.MoveToLoginScene();
        bench.Pilot.Finish(Scenes.Switching);

        Assert.Equal(["init Campaign covered", "enter Campaign locked", "init Login covered", "enter Login locked"], Steps.Log);
        Assert.Equal(SceneType.Campaign, Scenes.CurrentSceneType);
    }

    [Fact]
    public void Every_stage_has_a_loading_picture_and_every_tip_its_words()
    {
        using var bench = new UiBench();
        var ways = Tables.CampaignStageTable13.Keys.Concat(Tables.CampaignAdvStageTable13.Keys)
            .Select(stage => LoadingWay.To(SceneType.Battle, SceneType.Campaign, stage)).ToList();

        foreach (var lamp in (string[])["", "_dim"])
            Assert.All(ways, way => Assert.NotNull(UiUtil.LoadTexture($"ui/textures/loading/{way.resourceKey}{lamp}.jpg")));

        foreach (var next in Enum.GetValues<SceneType>())
            ways.AddRange(Enumerable.Range(0, 100).Select(_ => LoadingWay.To(next, SceneType.Lobby, 0)));

        Assert.DoesNotContain(ways, way => way.tip.StartsWith("LOADING_TIP", StringComparison.Ordinal));
    }

    [Fact]
    public void No_tip_comes_again_before_all_the_others()
    {
        using var bench = new UiBench();
        var known = Tables.ClientStringTable.Values.Count(row => row.key.StartsWith("LOADING_TIP_TEXT_CAMPAIGN_", StringComparison.Ordinal));
        var tips = Enumerable.Range(0, 3 * known).Select(_ => LoadingWay.To(SceneType.Campaign, SceneType.Lobby, 0).tip);

        Assert.All(tips.Chunk(known), round => Assert.Equal(known, round.Distinct().Count()));
    }

    [Theory]
    [InlineData(null, true, false, false)]
    [InlineData("btn_Start", true, false, true)]
    [InlineData("btn_Tutorial", true, true, false)]
    [InlineData("btn_Cancel", false, false, false)]
    public void A_minigame_offers_its_choices_once_its_tutorial_was_seen(string? choice, bool isComplete, bool isTutorial, bool isPlaying)
    {
        using var bench = Start(SceneType.Collection);
        var user = CUserInfo.Instance;

        Settings.Current.Set($"KAV_MINIGAME_TUTORIAL_{user.MiniGameIdx}_{user.MiniGameType}", choice is null ? 0 : 1);
        Scenes.SetNextScene(SceneType.MiniGame);
        bench.Pilot.Finish(Scenes.Switching);

        if (choice is not null)
            bench.Pilot.Tap(choice);

        bench.Pilot.Finish(Scenes.Switching);
        bench.Settle();

        Assert.Equal(isComplete, user.IsCompleteMinigameTransition);
        Assert.Equal((isTutorial, isPlaying), (user.IsMinigameTutorial, user.IsPlayingMiniGame));
        Assert.Equal(isComplete ? SceneType.MiniGame : SceneType.Collection, Scenes.CurrentSceneType);
        Assert.Null(HitTest.Top(Vector2.Zero));
    }

    private static UiBench Start(SceneType first)
    {
        var bench = new UiBench();

        foreach (var type in Enum.GetValues<SceneType>())
        {
            if (Scenes.TryGetSceneData(type, out var data))
                TemplateLibrary.Current.Define(data.SceneAssetReference, "<obj is='ScriptedScene'/>");
        }

        Scenes.SetNextScene(first, "entry record");
        bench.Pilot.Finish(Scenes.Switching);
        Steps.Log.Clear();
        return bench;
    }

    private sealed class Script
    {
        public List<string> Log { get; } = [];

        public Dictionary<SceneType, string> Faults { get; } = [];
    }

    internal sealed class ScriptedScene : CSceneBase
    {
        public override async Task<bool> InitScene(SceneType sceneType, SceneObject? hudObj)
        {
            Steps.Log.Add($"init {sceneType} {(UiManager.Instance.LoadingScreen is { canvas.Alpha: 1 } ? "covered" : "bare")}");
            await this.NextFrame();

            return Steps.Faults.GetValueOrDefault(sceneType) switch
            {
                "refuse" => false,
                "throw" => throw new InvalidOperationException("The scene is broken."),
                "ask" => await UiManager.Instance.DisplaySystemDialogAsync("Title", "Text", "Try again"),
                _ => true,
            };
        }

        public override void EnterScene(SceneType sceneType)
        {
            Steps.Log.Add($"enter {sceneType} {(EventSystemManager.IsLock ? "locked" : "open")}");

            if (Steps.Faults.GetValueOrDefault(sceneType) == "throw on entry")
                throw new InvalidOperationException("The scene is broken.");
        }
    }
}
