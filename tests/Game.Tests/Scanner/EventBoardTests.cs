using Engine.Hosting;
using Kav.DevTools.Samples;
using Kav.Features.EventBoard;
using Kav.MockServer.Records;

namespace Game.Tests.Scanner;

public sealed class EventBoardTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    private Pilot Pilot => _game.Pilot;

    private MockUserScannerEvent Run => _game.Server.SelectUserScannerEvent()!;

    private MockScanEventBoard Wall => Run.boards[Run.current_board_idx];

    private int[] Rewards => Tables.ScannerEventTable[Run.event_id]!.reward_qty;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(0)]
    [InlineData(15)]
    public void Five_walls_put_each_jewel_in_a_socket_of_its_kind_and_pay_each_box_once(int daysPassed)
    {
        _game.Calendar.Advance(TimeSpan.FromDays(daysPassed));
        Enter(shots: 100);
        var fuel = _game.Server.User.fuels;

        for (var wall = 1; wall <= MockUserScannerEvent.BoardCount; wall++)
        {
            AssertShowsServersWall();
            AssertIsCentred();
            var cells = JewelCells();
            cells[..^1].ForEach(Shoot);
            Pilot.Tap($"Block_{cells[^1]}");
            Pilot.Run(2.5f);

            var tablet = Sight.Find("sp_Tablet")!.Get<Image>()!;
            var spots = tablet.Picture!.Spots;
            var rightlyFilled = Sight.Find("trs_Found")!.Tree().Where(piece => piece.Name.StartsWith("Jewel_", StringComparison.Ordinal))
                .SelectMany(jewel => spots.Where(spot => spot.Key[0] == jewel.Name[^1] && DistanceOf(jewel, tablet, spot.Value) < 2));

            Assert.Equal(spots.Keys.Order(), rightlyFilled.Select(spot => spot.Key).Order());
            AwaitRest();
        }

        Assert.NotNull(Sight.Find("txt_AllClear"));
        Assert.Equal((fuel + Rewards.Sum(), fuel + Rewards.Sum()), (_game.Server.User.fuels, _game.User.Fuels.CurrentValue));
        AssertCanLeave();

        static float DistanceOf(SceneObject jewel, Image tablet, Vector2 spot) => Vector2.Distance(
            jewel.Get<UiRect>()!.CanvasBounds.Centre, tablet.Rect.CanvasBounds.At(Vector2.UnitY) + spot * new Vector2(1, -1));
    }

    [Fact]
    public void Without_a_shot_the_stone_stays_and_a_second_visit_finds_the_wall_as_it_was_left()
    {
        Enter(shots: 2);
        JewelCells()[..2].ForEach(Shoot);
        Shoot(JewelCells()[0]);
        Pilot.WaitFor($"\"{Words.Of("SYSMSG_EVENT_NO_ENERGY")}\"");
        AssertShowsServersWall();

        CSceneModel.Current.SetNextScene(SceneType.ScannerEventGame);
        Pilot.Finish(CSceneModel.Current.Switching);

        AssertShowsServersWall();
        Assert.Single(Sight.All($"trs_Found/Jewel_{Wall.jewels[1].type}"));
    }

    [Fact]
    public void A_refused_shot_brings_the_stone_back_and_locks_nothing()
    {
        Enter(shots: 5);
        Run.point = 0;

        Shoot(JewelCells()[0]);

        AssertShowsServersWall();
        AssertCanLeave();
    }

    [Fact]
    public void A_box_that_the_server_does_not_pay_is_collected_in_the_lobby()
    {
        Enter(shots: 10);
        _game.User.scannerEventId++;

        JewelCells().ForEach(Shoot);
        EscapeUntil(() => Run.boards[1].is_collected);
        Pilot.Frames(2);

        Assert.Equal((SceneType.Lobby, _game.Server.User.fuels), (CSceneModel.Current.CurrentSceneType, _game.User.Fuels.CurrentValue));
    }

    [Fact]
    public void An_event_that_ends_during_the_last_flight_is_told_afterwards_and_still_pays()
    {
        Enter(shots: 10);
        var (fuel, cells) = (_game.Server.User.fuels, JewelCells());
        cells[..^1].ForEach(Shoot);
        Pilot.Tap($"Block_{cells[^1]}");

        _game.Calendar.Advance(TimeSpan.FromSeconds(Run.duration));
        Pilot.WaitFor($"\"{Words.Of("EVENT_BOARD_OVER_TEXT")}\"");
        Assert.Equal(_game.Server.User.fuels, _game.User.Fuels.CurrentValue);
        Assert.Equal(fuel + Rewards[1], _game.Server.User.fuels);

        Pilot.Tap("\"OK\"");
        Shoot(JewelCells()[0]);
        AssertShowsServersWall();
        AssertCanLeave();
    }

    [Fact]
    public void The_test_scene_clears_a_wall_without_a_server()
    {
        _game.Loop.ClaimThread();
        UiBoot.RunStandalone();
        Template.LoadScene("scenes/ScannerEventGameTest");
        var data = Pilot.WaitFor("trs_Board").Get<ScannerEventGame>()!.gameData;

        data.stageDataList[0].jewelPlacements.SelectMany(jewel => jewel.blockIndexList).ToList().ForEach(Shoot);

        Assert.NotNull(Sight.Find($"\"{Words.Of("EVENT_BOARD_NUMBER", 2)}\""));
    }

    private void Enter(int shots)
    {
        _game.Loop.ClaimThread();
        UiBoot.RunStandalone();
        Pilot.Finish(EventBoardVisit.Enter(shots));
    }

    private List<int> JewelCells() => [.. Enumerable.Range(0, Wall.blocks.Length)
        .Where(cell => Wall.jewel_blocks[cell] > 0 && Wall.blocks[cell] > 0).OrderBy(cell => Wall.jewel_blocks[cell])];

    private void Shoot(int cell)
    {
        Pilot.Tap($"Block_{cell}");
        AwaitRest();
    }

    private void AwaitRest() => Pilot.RunUntil(() => !EventSystemManager.IsLock);

    private void AssertShowsServersWall()
    {
        Assert.Equal(Wall.blocks.Select(state => state > 0), Wall.blocks.Select((_, cell) => Sight.Find($"Block_{cell}") != null));
        Assert.Equal([$"{Run.point}"], Sight.TextsOf(Sight.Find("trs_Shots")!));
    }

    private static void AssertIsCentred()
    {
        var stones = Sight.Find("trs_Cells")!.AllInChildren<EventStone>().ConvertAll(stone => stone.Rect.CanvasBounds);
        var lens = Sight.Find("trs_Mount")!.Get<UiRect>()!.CanvasBounds.Centre.X;

        Assert.Equal(lens, (stones.Min(stone => stone.Min.X) + stones.Max(stone => stone.Max.X)) / 2, tolerance: 1);
    }

    private void EscapeUntil(Func<bool> isDone) => Pilot.RunUntil(() =>
    {
        if (!EventSystemManager.IsLock && UiManager.Instance.HasOpenPopups)
            Pilot.Strike(Key.Escape);

        return isDone();
    }, () => string.Join(" | ", Sight.TextsOf(UiManager.Instance.Object)));

    private void AssertCanLeave()
    {
        EscapeUntil(() => !UiManager.Instance.HasOpenPopups);
        Pilot.Tap("btn_Back");
        Pilot.WaitFor("UI_CollectionMap");
    }
}
