using Kav.Ui.Hud;

namespace Game.Tests.Lobby;

public sealed class ScrollItemContainerTests
{
    [Fact]
    public void Entries_are_bound_and_all_there_before_the_first_is_filled()
    {
        using var loop = new GameLoop();
        var rows = Open();
        var seen = new List<int>();

        rows.Init(() => 3, (index, row) =>
        {
            row.txt_Row.Text = $"row {index}";
            seen.Add(rows.Count);
        });
        rows.Refresh();

        Assert.Equal([3, 3, 3], seen);
        Assert.Equal(["row 0", "row 1", "row 2"], Shown(rows).Select(row => row.InChildren<Label>()!.Text));
        Assert.NotNull(rows.Scroll);
    }

    [Fact]
    public void A_fresh_copy_takes_the_place_of_the_old_one()
    {
        using var loop = new GameLoop();
        var rows = Open();
        rows.Count = 3;
        var old = rows[1].gameObject;

        rows.RefreshAtIndex(1);

        Assert.True(old == null);
        Assert.Equal(["stm_Row_0(instanced)", "stm_Row_1(instanced)", "stm_Row_2(instanced)"], Shown(rows).Select(row => row.Name));
        Assert.Throws<ArgumentOutOfRangeException>(() => rows.RefreshAtIndex(3));
    }

    [Theory]
    [InlineData(-1, 4)]
    [InlineData(-2, 0)]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    public void Only_minus_one_asks_for_the_count(int given, int expected)
    {
        using var loop = new GameLoop();
        var rows = Open();
        rows.Init(() => 4, null);
        rows.Count = 2;

        rows.Refresh(given);

        Assert.Equal(expected, Shown(rows).Count());
    }

    private static IEnumerable<SceneObject> Shown(ScrollItemContainer<Row> rows) => rows.ParentTrans!.Children.Where(row => row.ActiveSelf);

    private static ScrollItemContainer<Row> Open()
    {
        TemplateLibrary.Current.Define("list", """<trs_List><sv_Rows col="0"><stm_Row><txt_Row/></stm_Row></sv_Rows></trs_List>""");
        return Binder.Bind(new Owner(), Template.Instantiate("list")).stm_Row;
    }

    private sealed class Owner
    {
        public ScrollItemContainer<Row> stm_Row = null!;
    }

    private sealed class Row : ScrollItemBase
    {
        public Label txt_Row = null!;
    }
}
