using Engine.Graphics;
using Engine.Hosting;
using Game.Tests.Ui.Battle;
using Kav.Battle.Scene;
using Kav.Battle.Scene.Acting;
using Kav.Framework.Components;
using static Kav.Data.CUT_EVENT_APPEAR_TYPE_13;

namespace Game.Tests.CutEvents;

public sealed class CutSceneTests
{
    private static List<AnimClipPlayer> Actors => ActingEventManager.Instance.Object.AllInChildren<AnimClipPlayer>();

    private static string Stage => $"{Camera.Main!.Name}: {string.Join(' ', Actors.Select(actor => actor.Name).Order())}";

    [Fact]
    public void Every_cut_scene_leaves_the_same_field_whether_it_is_watched_hurried_or_skipped()
    {
        using var battle = new WatchedBattle();
        battle.RunUntilPlaying();
        CustomTimeManager.Instance.PushGlobalPause();

        foreach (var comic in Tables.CutEventTable13.Values.Where(row => row.appear is ENTER_STAGE or VICTORY_STAGE))
        {
            var watched = Play(comic, _ => { });

            Assert.NotEqual(CameraManager.Instance.MainCamera.Name, watched.Split(':')[0]);
            Assert.Equal(watched, Play(comic, Hurry));
            Assert.Equal(watched, Play(comic, _ => battle.Pilot.Tap("btn_Skip")));
            Assert.Equal(watched, Play(comic, _ => battle.Pilot.Tap("btn_Skip"), letsActorsFinish: true));
        }

        string Play(CutEventTable13Data comic, Action<Task> player, bool letsActorsFinish = false)
        {
            var playing = letsActorsFinish
                ? BattleScene.PlayCutSceneWithActingRefactor(comic.stage_id, comic.appear)
                : BattleScene.PlayCutSceneWithActing(comic.stage_id, comic.appear);

            player(playing);
            battle.Pilot.RunUntil(() => playing.IsCompleted, seconds: 90);
            battle.Pilot.Finish(playing).Destroy();

            var left = Stage;
            ActingEventManager.Instance.ClearActingEventResults();
            return left;
        }

        void Hurry(Task playing)
        {
            while (!playing.IsCompleted)
                battle.Pilot.TapAt(new Vector2(0, 500));
        }
    }

    [Fact]
    public void A_stage_hands_the_field_back_after_its_opening_and_is_recorded_before_its_ending_plays()
    {
        var stageId = LastStageWithBothComics();
        using var battle = new WatchedBattle(stageId, skipsComic: false);

        battle.Pilot.WaitFor("btn_Skip");
        battle.Pilot.Run(1);
        Assert.NotEmpty(Actors);
        Assert.Equal(float.PositiveInfinity, StageLook.Current.SharpUntil);

        battle.Pilot.Strike(Key.Escape);
        battle.RunUntilPlaying();
        Assert.Equal($"{CameraManager.Instance.MainCamera.Name}: ", Stage);
        Assert.Null(Sight.Find("CutEventFrame"));

        battle.End(win: true);
        battle.Pilot.WaitFor("btn_Skip");
        Assert.True(battle.Game.User.HasUserClearedStage(stageId));

        battle.Pilot.Tap("btn_Skip");
        battle.Pilot.WaitFor("battle_result");
        Assert.Null(Sight.Find("CutEventFrame"));
    }

    [Fact]
    public void Acting_that_names_nobody_is_left_out_and_the_battle_begins()
    {
        var stageId = LastStageWithBothComics();
        var comic = Tables.CutEventTable13.FindByStageId(stageId, ENTER_STAGE)!;
        var acting = Tables.CutEventIntegrationTable13.FindByEventId(comic.event_id)
            .SelectMany(cut => cut.acting_event_id).Select(id => Tables.ActingEventTable.FindById(id)!).Last();
        acting.acting_spawn_id = [424242];

        try
        {
            using var battle = new WatchedBattle(stageId);
            battle.RunUntilPlaying();
            battle.ExpectError("CutEvent Actor spawn_id:424242 not present");
        }
        finally
        {
            Tables.LoadPackaged(fresh: true);
        }
    }

    [Fact]
    public void A_defeat_plays_no_ending()
    {
        using var battle = new WatchedBattle(LastStageWithBothComics());

        battle.End(win: false);
        battle.Pilot.RunUntil(() => (Sight.Find("battle_result") ?? Sight.Find("CutEventFrame")) != null);
        Assert.Null(Sight.Find("CutEventFrame"));
    }

    [Fact]
    public void A_saved_camera_has_positive_angles_and_loads_as_it_stood()
    {
        using var game = new HeadlessGame();
        var (saved, loaded) = (new SceneObject("saved").Add<Camera>(), new SceneObject("loaded").Add<Camera>());
        (saved.Object.Position, saved.Object.Rotation, saved.FieldOfView) = (new Vector3(1, 2, 3), Angles.Euler(-20, -90, 10), 35);

        var file = CutSceneCamera.Save(saved);
        CutSceneCamera.Load(loaded, file);

        Assert.Contains("\"rotY\": 270,", file);
        Assert.Equal((saved.Object.Position, 35), (loaded.Object.Position, loaded.FieldOfView));
        Assert.Equal(1, Math.Abs(Quaternion.Dot(saved.Object.Rotation, loaded.Object.Rotation)), precision: 5);
    }

    private static int LastStageWithBothComics()
    {
        Tables.LoadPackaged();
        return Tables.CampaignStageTable13.Keys
            .Last(id => BattleScene.HasCutScene(id, ENTER_STAGE) && BattleScene.HasCutScene(id, VICTORY_STAGE));
    }
}
