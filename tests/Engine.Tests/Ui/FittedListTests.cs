namespace Engine.Tests.Ui;

public sealed class FittedListTests : UiFixture
{
    private const int Rows = 100_000;
    private const int Gap = 10;

    private readonly RecyclingList _list;

    public FittedListTests()
    {
        Show($"""
            <svl_List at="c" size="400 600" col="{Gap}" FitsCells="yes"><stm_Row col="0"><trs_Body size="400 100"/></stm_Row></svl_List>
            """);

        _list = The<RecyclingList>("svl_List");
        _list.Bind<Row>(row => row.trs_Body.Height = HeightOf(row.Index));
        _list.Reset(Rows);
    }

    [Theory]
    [InlineData(0, 70)]
    [InlineData(50_000, 70)]
    [InlineData(50_000, -70)]
    public void Unequal_cells_fill_the_view_and_move_exactly_as_far_as_it_scrolls(int start, int step)
    {
        _list.ScrollTo(start);

        for (var frame = 0; frame < 100; frame++)
        {
            var watched = _list.Cells[_list.Cells.Count / 2];
            var (index, top) = (watched.Index, watched.Root.CanvasBounds.Max.Y);

            _list.Offset += step;
            Pilot.Frames();

            Assert.Equal(top + step, _list.Cells.Single(cell => cell.Index == index).Root.CanvasBounds.Max.Y, 0.1);
            Assert.InRange(_list.Cells[0].Root.CanvasBounds.Max.Y, 300, 600);
            Assert.InRange(_list.Cells[^1].Root.CanvasBounds.Min.Y, -600, -300 + Gap);
            Assert.All(_list.Cells, cell => Assert.Equal(HeightOf(cell.Index), cell.Root.Height, 0.1));
            Assert.All(_list.Cells.Zip(_list.Cells.Skip(1)), pair =>
                Assert.Equal(Gap, pair.First.Root.CanvasBounds.Min.Y - pair.Second.Root.CanvasBounds.Max.Y, 0.1));
        }
    }

    [Fact]
    public void A_jump_to_the_end_puts_the_last_cell_on_the_lower_edge()
    {
        _list.Position = 0;
        Pilot.Frames(2);

        Assert.Equal(Rows - 1, _list.Cells[^1].Index);
        Assert.Equal(-300, _list.Cells[^1].Root.CanvasBounds.Min.Y, 0.1);
    }

    private static float HeightOf(int index) => 30 + index * 7 % 5 * 45;

    private sealed class Row : ListCell
    {
        public UiRect trs_Body = null!;
    }
}
