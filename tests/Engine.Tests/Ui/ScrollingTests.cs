namespace Engine.Tests.Ui;

public sealed class ScrollingTests : UiFixture
{
    private const string Grid =
        "<svg_Items at='tl' size='320 500' grid='3 10'><stm_Cell size='100 90'><txt_Number/></stm_Cell></svg_Items>";

    [Fact]
    public void A_view_coasts_springs_back_and_follows_shrinking_content()
    {
        Show("<sv_List size='400' col='0'><trs_Long size='100% 5000'/><sb_Bar at='r' size='20 100%'><sp_Knob/></sb_Bar></sv_List>");
        var (view, bar) = (The<ScrollView>("sv_List"), The<Scrollbar>("sb_Bar"));

        Pilot.Drag(Vector2.Zero, new Vector2(0, -150));
        Assert.InRange(view.Offset, -100, -10);
        Pilot.Run(1);
        Assert.Equal(1, view.VerticalPosition);

        Pilot.Drag(Vector2.Zero, new Vector2(0, 150), rest: 0);
        Pilot.Run(3);
        Assert.InRange(view.Offset, 250, 1000);
        Assert.Equal(1 - view.VerticalPosition, bar.Value, 3);

        The<UiRect>("trs_Long").Height = 300;
        Pilot.Frames();
        Assert.Equal((0, false), (view.Offset, bar.Object.ActiveSelf));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_press_stops_a_list_that_moves_and_counts_for_what_lies_there(bool byWheel)
    {
        Show($"<sv_List size='400' col='0'>{string.Concat(Enumerable.Repeat("<btn size='400 40'/>", 99))}</sv_List>");
        var clicks = Record(UiEvents.Current.ClickedAny);

        if (byWheel)
            Pilot.TurnWheel("sv_List", -10);
        else
            Pilot.Drag(Vector2.Zero, new Vector2(0, 150), rest: 0);

        Pilot.Frames(5);
        Pilot.Press(Vector2.Zero);
        var row = HitTest.Top(Vector2.Zero);
        Pilot.Run(0.2f);
        Pilot.Release();

        Assert.Equal(row, Assert.Single(clicks));
    }

    [Fact]
    public void A_huge_grid_makes_few_cells_and_places_the_last_ones_exactly()
    {
        var grid = Filled(3_000_001);

        foreach (var position in new[] { 0.7, 0.31, 0 })
        {
            grid.Position = position;
            Assert.All(grid.Cells, cell => Assert.Equal($"{cell.Index:D7}", ((NumberCell)cell).txt_Number.Text));
            Assert.Equal(Enumerable.Range(grid.Cells[0].Index, grid.Cells.Count), grid.Cells.Select(cell => cell.Index));
        }

        grid.Offset -= 0.5;
        Assert.Equal((3_000_000, new Vector2(-960, 39.5f)), (grid.Cells[^1].Index, grid.Cells[^1].Root.CanvasBounds.Min));
        Assert.InRange(grid.Content.Object.Children.Count, 15, 19);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(4, 4)]
    [InlineData(40, 16)]
    public void A_list_that_gets_shorter_shows_only_what_is_left(int count, int shown)
    {
        var grid = Filled(1000);
        grid.Position = 0;
        grid.Reset(count);

        Assert.Equal((shown, shown), (grid.Cells.Count, grid.Content.Object.AllInChildren<Label>().Count));
        Assert.All(grid.Cells, cell => Assert.InRange(cell.Index, 0, count - 1));
    }

    [Fact]
    public void A_list_that_is_filled_anew_stands_still_even_if_the_wheel_has_just_turned()
    {
        var grid = Filled(1000);
        grid.OnWheel(-10);
        Pilot.Frames(5);
        grid.Reset(1000);

        var place = grid.Offset;
        Pilot.Run(1);
        Assert.InRange(place, 100, 1000);
        Assert.Equal(place, grid.Offset);
    }

    [Fact]
    public void Cells_of_a_scaled_template_are_scaled_with_all_that_is_in_them()
    {
        Show("<svg_Items size='320 500' grid='3 10'><stm_Cell size='100 90'><sp_Ground size='100 90'/></stm_Cell></svg_Items>");
        var grid = The<RecyclingList>("svg_Items");

        grid.CellTemplate!.LocalScale = new Vector3(0.5f);
        grid.Reset(1);

        var cell = grid.Cells[0].Root;
        Assert.Equal((new Vector2(50, 45), cell.CanvasBounds), (cell.CanvasBounds.Size, cell.Object.Children[0].Get<UiRect>()!.CanvasBounds));
    }

    [Theory]
    [InlineData("no", -260, 1)]
    [InlineData("no", -150, 0)]
    [InlineData("no", 700, 0)]
    [InlineData("yes", 400, 3)]
    public void A_carousel_comes_to_rest_on_the_nearest_card(string loops, float way, int card)
    {
        Show($"<snap_Cards Loops='{loops}'><trs size='99'/><trs size='99'/><trs size='99'/><trs size='99'/></snap_Cards>");
        var carousel = The<Carousel>("snap_Cards");
        var settled = Record(carousel.Settled);

        Pilot.Drag(Vector2.Zero, new Vector2(way, 0));
        Pilot.Run(0.5f);

        Assert.Equal([card], settled);
        Assert.Equal(0, carousel.Cards[card].CanvasBounds.Centre.X);
    }

    [Theory]
    [InlineData(1, 3, 3)]
    [InlineData(0.1f, 1, 1)]
    [InlineData(0.1f, 12, 1)]
    public void A_carousel_turns_by_a_card_for_a_notch_and_not_for_every_part_of_one(float notches, int frames, int card)
    {
        Show("<snap_Cards size='400'><trs size='99'/><trs size='99'/><trs size='99'/><trs size='99'/><trs size='99'/></snap_Cards>");

        for (; frames > 0; frames--)
            Pilot.TurnWheel("snap_Cards", -notches);

        Assert.Equal(card, The<Carousel>("snap_Cards").Selected.CurrentValue);
    }

    [Fact]
    public void Ten_thousand_frames_of_a_busy_screen_allocate_nothing()
    {
        var grid = Filled(100_000);
        Show("""
            <trs at="tr" row="8" idle="float 1">
              <txt_Clock wrap="yes" size="200 -" fit="12" outline="#000000 2"/>
              <sp_Gauge src="px" size="64" amount=".5 round"/><fx Loops="yes"/>
              <state id="idle" play="pulse 1" default="yes"/>
            </trs>
            <btn_Ok size="200" hit="press .2" text="[color=#FF0000]Go[/color] on"/>
            """);
        var (clock, gauge, list) = (The<Label>("txt_Clock"), The<Image>("sp_Gauge"), new DrawList());

        Play(0, 1000);

        Assert.Equal(0, Garbage.Of(() => Play(1000, 11_000)));

        void Play(int first, int end)
        {
            for (var frame = first; frame < end; frame++)
            {
                clock.SetNumber(frame, "D5");
                (gauge.Amount, grid.Offset) = (frame % 100 / 100f, frame * 37);
                InputState.Current.MovePointer(new Vector2(frame % 50));
                InputState.Current.SetButton(PointerButton.Primary, frame % 10 < 5);
                Pilot.Frames();
                list.Build();
            }
        }
    }

    private RecyclingList Filled(int count)
    {
        var grid = Show(Grid).InChildren<RecyclingList>()!;
        grid.Bind<NumberCell>(cell => cell.txt_Number.SetNumber(cell.Index, "D7"));
        grid.Reset(count);
        return grid;
    }

    private sealed class NumberCell : ListCell
    {
        public Label txt_Number = null!;
    }
}
