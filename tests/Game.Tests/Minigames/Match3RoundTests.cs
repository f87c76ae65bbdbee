using Engine.Audio;
using Kav.Assets;
using Kav.DevTools.Minigames;
using Kav.Minigames;
using Kav.Minigames.Match3;

namespace Game.Tests.Minigames;

public sealed class Match3RoundTests : Match3Cellar
{
    private const string OneMove = "00... ..0.. .....";

    [Fact]
    public void Every_level_starts_with_a_move_and_without_a_match()
    {
        foreach (var (mode, zone) in MiniGameEntry.Named("match3").Stages.ToList())
        {
            MiniGameEntry.Named("match3").StartAlone(mode, zone);
            Assert.Equal(mode * 10 + zone + 11, Round.levelData.levelNum);
            Assert.All(Round.fieldBoards, board => Assert.Empty(board.CombineManager.GetCombines(board)));
            Assert.All(Round.fieldBoards, board => Assert.True(AI.FindMove(board)!.Value.Stands));
            Pilot.Frames();
        }
    }

    [Theory]
    [InlineData(0, 7.2f, 1, false)]
    [InlineData(0, 10.8f, 1, true)]
    [InlineData(20, 20, 1, false)]
    [InlineData(0, 2, 13, true)]
    public void A_flick_or_a_slow_drag_swaps_in_that_very_frame_but_no_diagonal_one(float x, float y, int frames, bool swaps)
    {
        Start(OneMove);
        Pilot.Press(PointOf(2, 1));

        for (var frame = 1; frame <= frames; frame++)
            Pilot.MoveTo(PointOf(2, 1) + new Vector2(x, y) * frame);

        Assert.Equal(swaps, Round.DragBlocked);
    }

    [Fact]
    public void Two_clicks_swap_neighbours_and_a_click_elsewhere_chooses_anew()
    {
        Start(OneMove);
        Pilot.TapAt(PointOf(4, 2));
        Pilot.TapAt(PointOf(2, 1));
        Assert.Equal((At(2, 1), false), (Round.Chosen, Round.DragBlocked));

        Pilot.TapAt(PointOf(2, 0));
        Settle();
        Assert.Equal(8, Round.levelData.limit);
    }

    [Fact]
    public void A_swap_made_while_pieces_fall_is_kept_until_the_board_rests()
    {
        Start("00... ..0.. ..... 11... ..1..");
        Drag(2, 1, 0, -1);
        Pilot.RunUntil(() => Board.Pipeline.IsBusy);
        Drag(2, 4, 0, -1);
        Settle();
        Assert.Equal(7, Round.levelData.limit);
    }

    [Fact]
    public void A_kept_swap_whose_piece_has_burst_is_made_with_no_other()
    {
        var hasEnded = false;
        Start("00... ..0.. ..... .....");
        Round.OnTurnEnd += () => hasEnded = true;

        Drag(2, 1, 0, -1);
        Drag(1, 0, 0, 1);
        Pilot.RunUntil(() => hasEnded);
        Assert.False(Round.DragBlocked);
    }

    [Fact]
    public void Arrows_and_the_space_key_can_play()
    {
        Start(OneMove);

        // The first press only shows the mark, in the middle of the board.
        foreach (var key in (Key[])[Key.Left, Key.Left, Key.Right, Key.Space, Key.Up])
            Pilot.Strike(key);

        Settle();
        Assert.Equal(8, Round.levelData.limit);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_piece_that_is_pulled_where_it_cannot_go_says_so(bool byKey)
    {
        Start(OneMove);

        if (byKey)
        {
            foreach (var key in (Key[])[Key.Up, Key.Up, Key.Space, Key.Up])
                Pilot.Strike(key);
        }
        else
        {
            Pilot.Drag(PointOf(2, 0), PointOf(2, 0) + new Vector2(0, 150), rest: 0);
        }

        Assert.Contains(AudioSystem.Current.Playing, sound => sound.Clip!.Name == "gem.no");
        Assert.False(Round.DragBlocked);
    }

    [Theory]
    [InlineData(1, 5000, GameState.GameOver, 0)]
    [InlineData(1, 30, GameState.PreWinAnimations, 1)]
    [InlineData(9, 10, GameState.PreWinAnimations, 3)]
    public void The_last_move_or_gold_ends_the_round_with_the_medal_of_its_score(int moves, int bronze, GameState end, int medal)
    {
        Start(OneMove, level => level with { limit = moves, star1 = bronze, star2 = moves > 1 ? 20 : 6000, star3 = moves > 1 ? 30 : 7000 });
        Swap(2, 1, 0, -1);
        Settle();
        Assert.Equal((end, medal, Round.Score), (Round.gameStatus, CUserInfo.Instance.MiniGameResult, CUserInfo.Instance.MiniGameScore));

        Pilot.RunUntil(() => CMiniGameLoader.isShowMiniGameResult, seconds: 2.6f);
    }

    [Fact]
    public void A_clock_that_strikes_ends_the_round_and_the_medal_is_kept()
    {
        Start([Field("00... ..0.. ....b") with { bombTimer = 1 }], level => level with { star1 = 30 });
        Swap(2, 1, 0, -1);
        Settle();
        Assert.Equal(GameState.BombFailed, Round.gameStatus);

        Pilot.RunUntil(() => CMiniGameLoader.isShowMiniGameResult, seconds: 4);
        Assert.Equal(1, CUserInfo.Instance.MiniGameResult);
    }

    [Fact]
    public void A_cascade_that_is_running_when_the_time_is_up_still_counts()
    {
        Start(".ll.. ..... .....", level => level with { limitType = LIMIT.TIME, limit = 1, star1 = 60 });
        Drag(1, 0, 1, 0);
        Pilot.RunUntil(() => Round.IsOver);

        Assert.Equal((1, Round.Score), (CUserInfo.Instance.MiniGameResult, CUserInfo.Instance.MiniGameScore));
    }

    [Fact]
    public void The_tutorial_takes_only_the_hinted_pieces_and_ends_with_their_swap()
    {
        Start(OneMove);
        Round.gameStatus = GameState.Tutorial;
        Pilot.TapAt(PointOf(4, 2));
        Assert.Null(Round.Chosen);

        Swap(2, 1, 0, -1);
        Assert.Equal((GameState.Playing, 3), (Round.gameStatus, Taken.Count));
    }

    [Fact]
    public void A_developer_s_keys_reshuffle_the_board_and_win_the_round()
    {
        Game.Provide(new BuildConfig(BuildType.Dev, CPreferences.NetworkType));
        Start(OneMove);
        Pilot.Strike(Round.DebugSettings.Regen!.Value);
        Assert.Equal(GameState.RegenLevel, Round.gameStatus);

        Pilot.Strike(Round.DebugSettings.Win!.Value);
        Pilot.RunUntil(() => Round.gameStatus == GameState.Win);
        Assert.Equal((true, MiniGameRound.Gold), (CMiniGameLoader.isShowMiniGameResult, Round.stars));
    }

    [Fact]
    public void Giving_up_in_a_cascade_fixes_the_score()
    {
        Start(".pp.. ..... .....");
        Drag(1, 0, 1, 0);
        Pilot.RunUntil(() => Round.Score > 0);
        Pilot.Strike(Key.Escape);
        Pilot.Tap("btn_GiveUp");
        Pilot.RunUntil(() => CMiniGameLoader.isShowMiniGameResult);

        Assert.Equal((Round.Score, 1f), (CUserInfo.Instance.MiniGameScore, Time.Scale));
    }

    [Theory]
    [InlineData("..... ..... ..h.. .....", false, false)]
    [InlineData("..... ..... ..h.. .....", true, true)]
    [InlineData("..x.. xxxxx", false, true)]
    public void A_board_without_a_move_is_reshuffled_or_else_ends_the_round(string board, bool noRegen, bool ends)
    {
        Start([Field(board) with { noRegenLevel = noRegen }]);
        Assert.Null(AI.FindMove(Board));

        if (!noRegen)
        {
            Pilot.WaitFor("NoMoreMatches", seconds: 2);
            Pilot.WaitUntilGone("NoMoreMatches", seconds: 2);
        }

        Pilot.Run(2);
        Assert.Equal((ends, ends), (Round.IsOver, AI.FindMove(Board) is null));
        Assert.Empty(Board.CombineManager.GetCombines(Board));
        Assert.Equal(board.Count('h'), Board.GetAllExtaItems().Count());
    }

    [Theory]
    [InlineData(TargetContainer.Stars, 0)]
    [InlineData(nameof(SquareTypes.SolidBlock), 3)]
    public void A_hint_shows_a_match_that_scores(string goal, int row)
    {
        Start("11.1..... ......... ......... 00.0..... xxxxxxxxx", level => level with { targets = [new(goal)] });
        Assert.Equal(row, AI.FindMove(Board)!.Value.From.row);
    }

    [Fact]
    public void A_cleared_board_gives_way_to_the_next_and_the_last_ends_the_level()
    {
        Start([Field("00.x ..0."), Field("00.x ..0.")], level => level with { targets = [new(nameof(SquareTypes.SolidBlock))] });
        Swap(2, 1, 0, -1);
        Pilot.RunUntil(() => Round is { CurrentSubLevel: 2, TakesInput: true });
        Pilot.Frames();
        Swap(2, 1, 0, -1);
        Settle();

        Assert.Equal((GameState.PreWinAnimations, 2 * Data.LayerScore), (Round.gameStatus, Round.Score));
    }

    [Theory]
    [InlineData(false, 140)]
    [InlineData(true, 0)]
    public void The_plain_pieces_can_be_cleared_with_their_points_or_without(bool withoutEffects, int score)
    {
        Start("..... ..p.. .....");
        Round.DestroyItems(withoutEffects);
        Pilot.RunUntil(() => !Board.Pipeline.IsBusy);
        Assert.Equal(score, Round.Score);

        Settle();
        Assert.DoesNotContain(Board.squaresArray, square => square.Item is null);
    }

    [Fact]
    public void The_bonus_run_spends_the_moves_and_leaves_no_special_piece()
    {
        Start("..... ..p.. ..... .....");
        Round.gameStatus = GameState.BlockedGame;
        Pilot.Finish(Round.PreWinLoop(3));

        Assert.Equal(0, Round.levelData.limit);
        Assert.Empty(Board.GetAllExtaItems());
        Assert.InRange(Taken.Count(piece => piece.Type is ItemsTypes.HORIZONTAL_STRIPED or ItemsTypes.VERTICAL_STRIPED), 3, 99);
    }
}
