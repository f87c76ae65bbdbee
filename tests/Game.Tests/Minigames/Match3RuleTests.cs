using Kav.Minigames.Match3;

namespace Game.Tests.Minigames;

public sealed class Match3RuleTests : Match3Cellar
{
    // In each case the piece at 2, 0 is dragged down.
    [Theory]
    [InlineData("..0.. 00... ..... .....", 3, ItemsTypes.NONE)]
    [InlineData("..0.. 00.0. ..... .....", 4, ItemsTypes.HORIZONTAL_STRIPED)]
    [InlineData("..0.. 00.00 ..... .....", 5, ItemsTypes.MULTICOLOR)]
    [InlineData("..0.. 00... ..0.. ..0..", 5, ItemsTypes.PACKAGE)]
    [InlineData("..0.. ...00 ..0.. ..0..", 5, ItemsTypes.PACKAGE)]
    [InlineData("..0.. .0.0. ..0.. ..0..", 5, ItemsTypes.PACKAGE)]
    [InlineData("..0.. 00.0. ..0.. ..0..", 6, ItemsTypes.PACKAGE)]
    [InlineData("..0.. 00.00 ..0.. ..0..", 7, ItemsTypes.MULTICOLOR)]
    [InlineData("..0.. ...0. ..00. .....", 4, ItemsTypes.MARMALADE)]
    [InlineData("..0.. .0.0. ..00. .....", 5, ItemsTypes.MARMALADE)]
    [InlineData("..0.. 00.0. ..00. .....", 4, ItemsTypes.HORIZONTAL_STRIPED)]
    public void A_shape_leaves_its_special_piece_where_the_swapped_one_landed_and_loses_no_line(string board, int pieces, ItemsTypes left)
    {
        Start(board);
        Drag(2, 0, 0, 1);
        Pilot.RunUntil(() => Taken.Count > 0);

        Assert.Equal((pieces, pieces * Data.scoreForItem, 8), (Taken.Count, Round.Score, Round.levelData.limit));
        Assert.Equal(left, At(2, 1).Item?.currentType ?? ItemsTypes.NONE);
    }

    [Fact]
    public void Four_in_a_column_leave_a_long_match_that_stands_upright()
    {
        Start(".0. .0. 0.. .0.");
        Swap(0, 2, 1, 0);

        Assert.Equal(ItemsTypes.VERTICAL_STRIPED, Assert.Single(Board.GetAllExtaItems()).currentType);
    }

    [Theory]
    [InlineData("..... ..... .....", true)]
    [InlineData("..0.. ...0. ..00.", false)]
    [InlineData("..0.. 00t.. .....", true)]
    [InlineData("..p.. ..c.. .....", true)]
    [InlineData("..p.. ..o.. .....", true)]
    [InlineData("..h.. ..b.. .....", true)]
    public void A_swap_that_does_not_stand_costs_nothing_and_is_no_hint(string board, bool allowsSquares)
    {
        Start(board, level => level with { enableMarmalade = allowsSquares });

        var before = Board.GetItems().ToList();

        Assert.False(new Move(At(2, 0), At(2, 1)).Stands);
        Swap(2, 0, 0, 1);
        Assert.Equal(before, Board.GetItems());
        Assert.Equal((9, 0), (Round.levelData.limit, Round.Score));
    }

    // The piece at 2, 3 is dragged to the right; # is a square whose piece goes.
    [Theory]
    [InlineData("....... ....... ....... ..hv... ....... .......", "...#... ...#... ...#... ####### ...#... ...#...")]
    [InlineData("....... ....... ....... ..lv... ....... .......", "..###.. ..###.. ####### ####### ####### ..###..")]
    [InlineData("....... ....... ....... ..ll... ....... .......", "....... ....... .####.. .####.. .####.. .......")]
    [InlineData("0...... ......0 ....... ..p0... ....... .0.....", "#...... ......# ....... ..##... ....... .#.....")]
    [InlineData("1...... ....... ....... ..ph... ....... .......", "####### ....... ....... ####### ....... .......")]
    [InlineData("....... ....... ....... ..pp... ....... .......", "####### ####### ####### ####### ####### #######")]
    [InlineData("1...... ...1... ...1... p.h.... ....... ......1", "#...... ...#... ...#... ####### ....... ......#")]
    public void Special_pieces_clear_what_they_promise_and_each_piece_once(string board, string cleared)
    {
        Start(board);
        Swap(2, 3, 1, 0);

        Assert.Equal(cleared, string.Join(' ', Board.squaresArray.Chunk(Board.maxCols).Select(row =>
            string.Concat(row.Select(square => Taken.Exists(piece => piece.Place == square.Place) ? '#' : '.')))));
        Assert.Equal(cleared.Count('#') * Data.scoreForItem, Round.Score);
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void A_pillar_stops_the_fire_only_where_the_settings_say_so(bool stops, bool reachesBeyond)
    {
        Start("...... ...... hv.U..");
        Round.AdditionalSettings = Round.AdditionalSettings with { StripedStopByUndestroyable = stops };
        Round.RestartLevel();

        Assert.Equal(reachesBeyond, Board.GetRowSquare(At(0, 2)).Contains(At(4, 2)));
    }

    [Fact]
    public void Moths_fly_to_the_goal_first_and_never_twice_to_one_square()
    {
        Start("m1..... ..1.... ....... X....X.", level => level with { targets = [new(nameof(SquareTypes.SolidBlock))] });
        Swap(2, 1, 0, -1);

        Assert.Equal((1, 1), (At(0, 3).subSquares.Count, At(5, 3).subSquares.Count));
        Assert.Equal(2 * Data.LayerScore, Round.Score);
    }

    [Fact]
    public void A_moth_sets_down_the_special_piece_that_it_was_swapped_with()
    {
        Start("....... ....... ....... ..mv... ....... .......");
        Swap(2, 3, 1, 0);

        Assert.Equal(1 + Data.MothsReleased, Taken.Count(piece => piece.Type == ItemsTypes.VERTICAL_STRIPED));
    }

    [Fact]
    public void A_match_takes_one_layer_of_what_is_beside_and_under_it_and_tape_saves_its_piece()
    {
        Start("..X.. .J.tc ..2.. .....");
        Board.GenItem(At(1, 1), ItemsTypes.NONE, 0);
        Board.GenItem(At(2, 2), ItemsTypes.NONE, 0);

        var taped = Board.GenItem(At(3, 1), ItemsTypes.NONE, 0);

        Swap(2, 2, 0, -1);
        Assert.Equal((1, 1), (At(2, 0).subSquares.Count, At(1, 1).subSquares.Count));
        Assert.Equal((taped, true), (At(3, 1).Item, At(3, 1).CanGoOut));
        Assert.Contains(Taken, piece => piece.Type == ItemsTypes.SPIRAL);
        Assert.Equal(3 * Data.LayerScore + 3 * Data.scoreForItem, Round.Score);

        // Nothing falls past the crate.
        Assert.Null(At(2, 1).Item);
    }

    [Fact]
    public void Pieces_rise_in_rising_columns_and_go_on_behind_a_hatch()
    {
        Start([Field("00.-. ..0-. ...-.") with { Rising = [0], Teleports = [new(new(4, 2), new(1, 0))] }]);

        var (below, atHatch) = (At(0, 1).Item, At(4, 2).Item);

        Swap(2, 1, 0, -1);
        Assert.Equal((below, atHatch), (At(0, 0).Item, At(1, 0).Item));
        Assert.All(Board.squaresArray.Where(square => square.CanGoOut), square => Assert.NotNull(square.Item));
    }

    [Fact]
    public void New_pieces_that_come_in_side_by_side_make_no_line()
    {
        Start("... ... ...");

        var top = Board.squaresArray[..3];

        for (var refill = 0; refill < 200; refill++)
        {
            Array.ForEach(top, square => square.Item = null);
            Board.StartFalling();
            Assert.NotEqual(1, top.DistinctBy(square => square.Item!.color).Count());
        }
    }

    [Theory]
    [InlineData("00... ..0.. ..... ....g", 2)]
    [InlineData("00... ..0.. ..... ....G", 1)]
    [InlineData("00.g. ..0.. ..... ....g", 1)]
    public void Gloam_grows_only_after_a_turn_in_which_none_was_hit(string board, int gloam)
    {
        Start(board);
        Swap(2, 1, 0, -1);
        Settle();

        Assert.Equal(gloam, Board.squaresArray.Count(square => square.type == SquareTypes.ThrivingBlock));
    }

    [Fact]
    public void Honey_spreads_with_a_match_that_touches_it_and_pieces_score_nothing_there()
    {
        Start("00y.. ..0.. .....", level => level with { targets = [new(nameof(SquareTypes.JellyBlock))] });
        Swap(2, 1, 0, -1);

        Assert.Equal((2 * Data.LayerScore, 12), (Round.Score, Round.levelData.TargetCounters[0].GetCount()));
    }

    [Theory]
    [InlineData("00j.. ..0..", 0)]
    [InlineData("00jj. ..0..", 1)]
    public void A_buried_thing_comes_free_when_nothing_lies_on_any_of_its_squares(string board, int left)
    {
        Start([Field(board) with { Buried = [new(new(2, 0), new(3, 1))] }],
            level => level with { targets = [new(nameof(SquareTypes.Marshmello))] });
        Swap(2, 1, 0, -1);

        Assert.Equal(left, Round.levelData.TargetCounters[0].GetCount());
    }

    [Fact]
    public void A_parcel_outlasts_fire_and_meets_its_goal_at_the_bottom()
    {
        Start("..o.. ..... .hv..", level => level with { targets = [new(TargetContainer.Ingredients, count: 1, pays: 1000)] });
        Swap(1, 2, 1, 0);
        Assert.IsType<ItemIngredient>(At(2, 2).Item);

        Settle();
        Assert.Equal(GameState.PreWinAnimations, Round.gameStatus);
        Assert.InRange(Round.Score, 1000, 1999);
    }
}
