using Engine.Hosting;
using Kav;
using Kav.App;
using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.DevTools.Battles;
using Kav.Features.Campaign;
using Kav.Features.CutEvents;
using Kav.Features.Lobby;
using Kav.Features.Scanner;
using Kav.Features.Tutorial;
using Kav.MockServer;
using Kav.Ui.Battle;
using static Game.Tests.Tutorial.Pupil;
using static Kav.Features.Campaign.CampaignStageInfo;
using static Kav.Features.Tutorial.EntryTutorialStep;

namespace Game.Tests.Tutorial;

public sealed class TutorialTests
{
    private static CUserInfo User => CUserInfo.Instance;

    private static EntryTutorialStep Step => EntryTutorialManager.Instance.entryStep;

    private static int[] Stages => Tables.ConfigTable12.Data.tutorial_stage_list;

    [Fact]
    public void Played_or_skipped_the_tutorial_ends_in_the_same_open_game()
    {
        var (steps, comics) = (new List<EntryTutorialStep>(), new List<int>());
        string played;

        using (var pupil = new Pupil())
        {
            pupil.Pilot.AfterFrame = () => steps.AddRange(steps.LastOrDefault() == Step ? [] : [Step]);
            pupil.Whim = NoPanelCoversWhatIsPointedAt;
            pupil.Finish();
            played = OpenGame();
            comics.AddRange(ComicsOf(pupil));
        }

        Assert.Equal([STEP_2, STEP_3, STEP_4, STEP_5, STEP_6, STEP_7, STEP_8, STEP_9, STEP_10, STEP_11, STEP_12, NONE], steps);
        Assert.Equal(
            [
                901001, 911101, 911102, 911104, 912101, 912102, 913101, 913102,
                .. Enumerable.Range(913201, 11), 920001, 930001, 910101, 910102,
            ],
            comics);

        using var hasty = new Pupil();
        hasty.SkipTutorial();
        hasty.Finish();

        Assert.Equal(played, OpenGame());
        Assert.Equal([901001, 910101, 910102], ComicsOf(hasty));
    }

    [Fact]
    public void Arrow_and_spotlight_follow_what_a_new_shape_of_the_window_moves()
    {
        using var pupil = new Pupil();
        var isWide = false;

        pupil.Whim = () =>
        {
            if (Pointed is not { } before)
                return false;

            var target = HitTest.Top(before);
            Canvas.FitTo((isWide = !isWide) ? 2560 : 1440, 1080);
            pupil.Pilot.Run(0.2f);

            Assert.Equal(target?.Path, HitTest.Top(Pointed!.Value)?.Path);
            return NoPanelCoversWhatIsPointedAt();
        };

        pupil.Finish();
    }

    [Theory]
    [InlineData(STEP_4, STEP_2)]
    [InlineData(STEP_6, STEP_6)]
    [InlineData(STEP_10, STEP_8)]
    public void A_lost_battle_offers_only_itself_again_with_its_lesson(EntryTutorialStep lostIn, EntryTutorialStep resumedIn)
    {
        using var pupil = new Pupil();
        pupil.FollowUntil(() => Step == lostIn && IsFighting);
        var (lost, stage) = (BattleManager.Instance, StageFought());

        lost.cheatLose = true;
        pupil.FollowUntil(() => Sight.Find("battle_result") != null && Pointed is not null);
        Assert.Null(Sight.Find("trs_ExitBtn") ?? Sight.Find("btn_gotoLab") ?? Sight.Find("stm_toolTipItem"));

        pupil.FollowUntil(() => lost == null && BattleManager.Instance != null);
        Assert.Equal(resumedIn, Step);

        pupil.FollowUntil(() => IsFighting);
        Assert.Equal((stage, null), (StageFought(), Leftover()));
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    public void The_battles_of_three_are_won_even_by_a_player_who_never_casts(int number)
    {
        foreach (var seed in Enumerable.Range(1, 6))
        {
            using var loop = new GameLoop();
            var config = number == 2 ? CBattleSceneConfig.CreateWithTutorial_2() : CBattleSceneConfig.CreateWithTutorial_3();

            (config.Seed, config.Lesson) = (seed, EntryTutorialManager.Instance);
            var battle = new BareBattle(config);
            User.SetPrefBattleEnableAutoPersonaSkill(false);

            Assert.True(battle.Finish().IsWon, $"Seed {seed}");
        }
    }

    [Fact]
    public void A_battle_won_in_the_middle_of_its_lesson_counts_and_leaves_nothing_behind()
    {
        using var pupil = new Pupil();
        pupil.FollowUntil(() => Step == STEP_4 && !Time.BattlePause.IsPaused);

        BattleManager.Instance.cheatWin = true;
        pupil.Pilot.RunUntil(() => Step == STEP_5);

        Assert.Null(Leftover());
        Assert.True(User.HasUserClearedStage(Stages[0]));
    }

    [Fact]
    public void Played_again_the_tutorials_map_shines_no_further_than_its_guide()
    {
        using var pupil = new Pupil();
        pupil.FollowUntil(() => Step == STEP_7);
        pupil.Game.StartAgreed();
        pupil.FollowUntil(() => Step == STEP_5 && Pointed is not null);

        var map = CModelManager.Instance.Get<CampaignStageModel>().CampaignStages;
        Assert.True(User.HasUserClearedStage(Stages[1]));
        Assert.Equal([BlockState.CLEAR, BlockState.ON, BlockState.HIDE], Stages.Select(stage => map[stage].state));
    }

    [Fact]
    public void The_first_battles_say_why_they_cannot_be_paused()
    {
        using var pupil = new Pupil();
        pupil.FollowUntil(() => Pupil.IsFighting);

        pupil.Pilot.Strike(Key.Escape);

        Assert.Equal(["Pause and Pad open when you have won stage 1-3."], Sight.All("popup_toastmessage").SelectMany(Sight.TextsOf));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void One_drag_from_the_card_does_what_the_aiming_lesson_says(int clicksBefore)
    {
        using var pupil = new Pupil();
        pupil.FollowUntil(() => Pointed is not null);
        var card = Pointed!.Value;

        for (var clicks = 0; clicks < clicksBefore; clicks++)
        {
            pupil.Pilot.TapAt(card);
            pupil.Pilot.Run(1);
        }

        pupil.Pilot.MoveTo(Vector2.Zero);
        pupil.Pilot.Frames(2);
        pupil.Pilot.Drag(card, new Vector2(300, 0), rest: 10);
        pupil.Pilot.WaitFor("trs_topRightPersonaDmg");
        pupil.Pilot.RunUntil(() => Leftover() is null);

        Assert.True(Battle_Main.Instance!.TutorialHeroCell.Entity.activeSkillArr[0].remainingCoolTime > 0);
    }

    [Fact]
    public void A_press_on_the_lit_stage_counts_while_Dwindle_is_still_asking_for_it()
    {
        using var pupil = new Pupil();
        pupil.FollowUntil(() => ComicsOf(pupil).LastOrDefault() == 912102);

        pupil.Pilot.TapAt(TutorialGuideLayer.Instance.FocusPos);
        pupil.Pilot.RunUntil(() => Step == STEP_6);
    }

    [Fact]
    public void The_key_of_the_tactics_does_not_close_them_under_their_lesson()
    {
        using var pupil = new Pupil();
        pupil.FollowUntil(() => ComicsOf(pupil).LastOrDefault() == 913204);

        pupil.Pilot.Strike(Key.T);
        pupil.FollowUntil(() => Step == STEP_10);
    }

    [Fact]
    public void The_tactics_lesson_takes_the_number_of_a_card_for_a_press_on_its_hero()
    {
        using var pupil = new Pupil();

        foreach (var (askedFor, next) in new[] { (913205, 913206), (913207, 913208), (913209, 913210) })
        {
            pupil.FollowUntil(() => ComicsOf(pupil).LastOrDefault() == askedFor);
            Array.ForEach([Key.D1, Key.D2, Key.D3], key => pupil.Pilot.Strike(key));
            pupil.Pilot.RunUntil(() => ComicsOf(pupil).LastOrDefault() == next);
            Assert.NotNull(Battle_Strategy.Instance!.SelectedHero);
        }

        pupil.FollowUntil(() => Step == STEP_10);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_question_whether_to_skip_holds_the_comic_until_it_is_closed(bool byKey)
    {
        using var pupil = new Pupil();
        pupil.FollowUntil(() => Sight.Find("sp_Next") != null);
        var comic = SceneManager.Current.FindFirst<CCutEventFramePresenter>()!;

        if (byKey)
            pupil.Pilot.Strike(Key.Escape);
        else
            pupil.Pilot.Tap("SafeArea/BTN_TutorialSkip");

        pupil.Pilot.Run(4);
        Assert.Equal((true, 0, true), (comic.paused, Time.Scale, UiManager.Instance.HasOpenPopups));

        if (byKey)
            pupil.Pilot.Strike(Key.Escape);
        else
            pupil.Pilot.Tap("popup_messagebox/btn_Close");

        pupil.Pilot.WaitFor("SafeArea/BTN_TutorialSkip");
        Assert.Equal((false, 1, STEP_2), (comic.paused, Time.Scale, Step));
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    public void A_save_from_before_the_tutorial_is_reset_only_if_its_last_stage_is_not_won(int stagesWon, bool isKept)
    {
        using var pupil = new Pupil();

        pupil.Game.Start(() =>
        {
            (UIPrologueView.IsPrologueSeen, Preferences.UserAgreement) = (true, true);
            OfflineSession.LogIn(skipTutorial: false);
            OfflineSession.WinUpTo(Stages[stagesWon - 1]);
        });

        pupil.Game.Start();
        pupil.FollowUntil(() => IsFree || Step != NONE);

        Assert.Equal((isKept ? NONE : STEP_2, stagesWon), (Step, User.UserClearedStages.Count));

        if (!isKept)
        {
            pupil.FollowUntil(() => ComicsOf(pupil).Any());
            Assert.Equal([901002], ComicsOf(pupil));
        }
    }

    [Theory]
    [InlineData(Key.Space)]
    [InlineData(Key.Enter)]
    public void Both_tutorials_can_be_played_by_one_key_and_the_number_of_the_glowing_card(Key key)
    {
        using var pupil = new Pupil();

        pupil.Whim = () =>
        {
            if (UiManager.Instance.HasOpenPopups)
                pupil.Pilot.Strike(Key.Escape);
            else if (!IsFree)
                pupil.Pilot.Strike(Sight.Find("trs_aim") != null ? Key.Space : key);

            return true;
        };

        pupil.Finish();
        pupil.EarnScanner();
        pupil.Finish();

        Assert.Contains(930109, ComicsOf(pupil));
        Assert.Null(Leftover());
    }

    [Theory]
    [InlineData(910101)]
    [InlineData(910102)]
    [InlineData(930102)]
    [InlineData(930101)]
    [InlineData(930103)]
    public void Lessons_that_show_the_way_around_can_be_left_at_once(int comic)
    {
        using var pupil = new Pupil();
        pupil.SkipTutorial();

        if (comic >= 930000)
        {
            pupil.Finish();
            pupil.EarnScanner();
        }

        pupil.FollowUntil(() => ComicsOf(pupil).Contains(comic));
        pupil.Pilot.Run(0.5f);
        pupil.Pilot.Strike(Key.Escape);
        pupil.Pilot.RunUntil(() => !EntryTutorialManager.Instance.IsDoingTutorial && !EntryTutorialManager.Instance.IsScannerTutorial);
        pupil.Finish();

        Assert.Equal(comic, ComicsOf(pupil).Last());
        Assert.Null(Leftover());
    }

    [Fact]
    public void A_stage_that_an_incomplete_reply_has_left_shut_does_not_hold_the_tutorial()
    {
        using var pupil = new Pupil();
        pupil.FollowUntil(() => Step == STEP_5);

        User.UserClearedStages.Clear();
        pupil.FollowUntil(() => Step == STEP_6 && IsFighting);

        Assert.Equal(Stages[1], StageFought());
    }

    [Fact]
    public void Trouble_that_sends_a_pupil_to_the_lobby_ends_the_tutorial()
    {
        using var pupil = new Pupil();
        pupil.FollowUntil(() => Step == STEP_4 && Pointed is not null);

        SceneManager.Current.FindFirst<BattleScene>()!.OnSaveAndExitClicked();
        pupil.Finish();

        Assert.Equal((SceneType.Lobby, null), (CSceneModel.Current.CurrentSceneType, Leftover()));
    }

    [Theory]
    [InlineData(false, true, new[] { 930102, 930101, 930103, 930104, 930105, 930106, 930107, 930108, 930109 })]
    [InlineData(false, false, new[] { 930102, 930101, 930103, 930104, 930109 })]
    [InlineData(true, true, new[] { 930101, 930103, 930104, 930105, 930106, 930107, 930108, 930109 })]
    public void The_scanner_is_taught_once_wherever_it_is_met_with_two_sure_wins_if_there_is_fuel(bool fromMap, bool hasFuel, int[] comics)
    {
        using var pupil = new Pupil();
        pupil.SkipTutorial();
        pupil.Finish();

        // The list of scanners may have been asked for before, as by the campaign's map.
        OfflineSession.SendAtOnce(new CGetScannerListProtocolParameter());

        if (fromMap)
        {
            OfflineSession.WinUpTo(Tables.ContentOpenTable.FindByContentType(CONTENT_OPEN_TYPE.SCANNER)!.condition_value);
            CSceneModel.Current.SetNextScene(SceneType.Collection, new CCollectionSceneConfig { fromLobby = false });
        }
        else
        {
            pupil.EarnScanner();
        }

        OfflineSession.Cheat(server => server.User.fuels = hasFuel ? server.User.fuels : 0);
        var (minerals, dna) = (User.Minerals.CurrentValue, User.DNAs.CurrentValue);

        pupil.Whim = NoPanelCoversWhatIsPointedAt;
        pupil.Finish();

        Assert.Equal(comics, ComicsOf(pupil).Skip(3));
        Assert.Equal((hasFuel, hasFuel), (User.Minerals.CurrentValue > minerals, User.DNAs.CurrentValue > dna));
        Assert.True(User.GetContentStatInfoById(CONTENT_BASE_TYPE.SCANNER)!.IsOpened);
        Assert.False(CScanUIPresenter.Find()!.View.ButtonController.isTutorialModeBtn);
        Assert.Null(Leftover());

        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        pupil.Finish();
        Panel_LobbyNew.Instance!.ScrollMoveToSelectCell(ContentType.Scanner);
        pupil.Finish();
        Assert.Equal(comics, ComicsOf(pupil).Skip(3));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Random_input_defeats_and_restarts_never_leave_it_stuck(int seed)
    {
        using var pupil = new UnrulyPupil(seed);

        pupil.Play();
    }

    [Fact]
    public void The_spotlight_lets_touches_through_its_hole_only_once_it_has_arrived()
    {
        using var game = new HeadlessGame();
        UiBoot.RunStandalone();
        var (guide, place) = (TutorialGuideLayer.Instance, new Vector2(800, -400));

        (Time.Scale, guide.Visible, guide.BlockEvent) = (0, true, true);
        guide.SetToScreenSize(place);
        var overtaken = guide.DoFocusSize(new Vector2(50), 1, enableTouchAfterFocusEnd: true);
        game.Pilot.Run(0.5f);
        var arriving = guide.DoFocusSize(new Vector2(200), 1, enableTouchAfterFocusEnd: true);
        game.Pilot.Finish(overtaken);
        Assert.NotNull(HitTest.Top(place));

        game.Pilot.Finish(arriving);
        Assert.Null(HitTest.Top(place + new Vector2(99)));
        Assert.All([place + new Vector2(101, 0), place - new Vector2(0, 101), -place, new(-959, -400)],
            at => Assert.NotNull(HitTest.Top(at)));
    }

    [Fact]
    public void The_spotlight_glides_while_the_game_stands_still_and_stays_where_it_is_stopped()
    {
        using var game = new HeadlessGame();
        UiBoot.RunStandalone();
        var (guide, goal) = (TutorialGuideLayer.Instance, new Vector2(400, 100));

        Time.Scale = 0;
        game.Pilot.Finish(guide.DoFocusMoveAsync(goal, tweenDuration: 0.5f));
        Assert.Equal(goal, guide.FocusPos);

        var stopped = guide.DoFocusMoveAsync(-goal, tweenDuration: 1);
        game.Pilot.Run(0.5f);
        guide.CancelFocusMove();
        game.Pilot.Finish(stopped);
        game.Pilot.Run(1);
        Assert.InRange(guide.FocusPos.X, -100, 100);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(8)]
    public void A_lesson_finds_a_pulsing_button_at_any_frame_rate(int framesPerSecond)
    {
        using var game = new HeadlessGame();
        var button = UiRect.Create("Button", Canvas.Create("Page").Object);
        (button.Pivot, button.Width, button.Height) = (new Vector2(1, 0), 150, 150);
        button.Object.Add<UiClips>().Idle = [new UiClip(ClipKind.Pulse, 1.2f, Strength: 0.04f)];

        var found = new Lesson().AtRest(button);

        for (var frame = 0; frame < 3 * framesPerSecond && !found.IsCompleted; frame++)
            game.Loop.Tick(1f / framesPerSecond);

        Assert.True(found.IsCompletedSuccessfully);
    }

    private static int StageFought() => CSceneModel.Current.TryGetParam(out CBattleSceneConfig battle) ? battle.StageId : 0;

    private static IEnumerable<int> ComicsOf(Pupil pupil) => pupil.Game.Log.Entries
        .Select(entry => entry.Message.Split(' ', ':'))
        .Where(words => words is ["CutStart", ['9', _, _, _, _, _], _])
        .Select(words => int.Parse(words[1])).Distinct();

    private static bool NoPanelCoversWhatIsPointedAt()
    {
        if (Pointed is not null && Sight.Find("TutorialGuideLayer") != null && Sight.Find("tex_Toon") is { } panel
            && TutorialGuideLayer.Instance is { } guide && guide.FocusSize.Y < Canvas.Height)
            Assert.False(Sight.VisiblePart(panel).Overlaps(Area.Around(guide.FocusPos, guide.FocusSize * 0.9f)), $"In {Step}");

        return false;
    }

    private static string OpenGame()
    {
        var server = MockCommonServer.Instance;
        var opened = server.SelectAllUserContentStat().Where(content => content.is_opened).Select(content => content.content_id);

        Assert.Null(Leftover());
        Assert.NotNull(Sight.Find("btn_Enter"));

        return $"{CSceneModel.Current.CurrentSceneType} at {User.CurrentStageId}; {User.UserClearedStages.Count} stages won; "
            + $"opened {string.Join(' ', opened)}; {server.Heroes.Count()} heroes, {server.Personas.Count()} personas";
    }
}
