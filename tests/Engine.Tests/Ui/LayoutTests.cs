namespace Engine.Tests.Ui;

public sealed class LayoutTests : UiFixture
{
    [Theory]
    [InlineData("<trs_A at='tr 40 28' size='100 50'/>", "1780 28 100 50")]
    [InlineData("<trs_A at='b 10 20' size='50%-60 3*10'/>", "520 1030 900 30")]
    [InlineData("<trs_A at='fill 1 2 3 4'/>", "1 2 1916 1074")]
    [InlineData("<trs_A at='25% 0% 0 92' size='20 100' pivot='.5 1'/>", "470 -8 20 100")]
    [InlineData("<trs at='tl' size='200' pad='10 20'><trs_A/></trs>", "10 20 180 160")]
    [InlineData("<trs at='tl' size='500 40' row='10'><trs size='100'/><trs_A grow='1'/><trs grow='3'/></trs>", "110 0 95 40")]
    [InlineData("<trs at='tl' size='500 40' row='10' pack='end' align='end'><trs_A size='100 10'/><trs size='9' show='no'/></trs>",
        "400 30 100 10")]
    [InlineData("<trs at='tl' size='500 40' row='0' pack='between'><trs size='20'/><trs_A size='20'/><trs size='20'/></trs>",
        "240 10 20 20")]
    [InlineData("<trs_A at='br' col='8' pad='4'><trs size='30 10'/><trs size='50 20'/><trs at='c' size='999'/></trs_A>", "1862 1034 58 46")]
    [InlineData("<trs at='tl' size='320 400' grid='3 10 5'><trs size='- 50'/><trs/><trs/><trs/><trs_A/></trs>", "110 55 100 50")]
    [InlineData("<trs at='tl' size='200' scale='.5'><trs_A at='br' size='100'/></trs>", "50 50 50 50")]
    public void Elements_stand_where_their_words_say(string elements, string box)
    {
        Show(elements);
        Assert.Equal(box, BoxOf("trs_A"));
    }

    [Fact]
    public void A_box_grows_with_its_wrapped_text_and_pushes_what_follows()
    {
        Show("""
            <trs at='tl' size='300 -' col='0'>
              <trs col='0'><txt_Say wrap='yes' font='medium 20' lead='1.5'>Hi</txt_Say></trs><trs_Next size='10'/>
            </trs>
            """);
        Assert.Equal("145 30 10 10", BoxOf("trs_Next"));

        The<Label>("txt_Say").Text = "These words are too many to stand on one line";
        Assert.Equal("145 60 10 10", BoxOf("trs_Next"));
    }

    [Fact]
    public void Hiding_moving_and_destroying_children_closes_the_row()
    {
        Show("<trs at='tl' row='0'><trs_A size='10'/><trs_B size='20'/><trs_C size='40'/></trs>");
        The<UiRect>("trs_A").Object.SetActive(false);
        Assert.StartsWith("20 ", BoxOf("trs_C"));

        The<UiRect>("trs_C").Object.SetAsFirstSibling();
        Assert.StartsWith("40 ", BoxOf("trs_B"));

        The<UiRect>("trs_C").Object.Destroy();
        Assert.StartsWith("0 ", BoxOf("trs_B"));
    }

    [Fact]
    public void A_moved_object_keeps_its_distance_from_its_anchor_and_can_change_parents_in_place()
    {
        Show("<trs_Home at='tl' size='400'><trs_A at='br' size='10'/></trs_Home><trs_Other at='br' size='100'/>");
        var moved = The<UiRect>("trs_A");
        moved.LayOut();
        moved.Object.LocalPosition += new Vector3(-50, 0, 0);
        The<UiRect>("trs_Home").Width = 500;
        Assert.Equal("440 390 10 10", BoxOf("trs_A"));

        moved.Object.SetParent(The<UiRect>("trs_Other").Object, keepWorldPlacement: true);
        Assert.Equal("440 390 10 10", BoxOf("trs_A"));
    }

    [Fact]
    public void Only_what_changed_is_laid_out()
    {
        Show("<trs_Quiet at='tl' size='100'><trs size='9'/></trs_Quiet><trs at='tr' row='0'><txt_Busy/></trs>");
        var counter = The<UiRect>("trs_Quiet").Object.Add<CountingRow>();
        Pilot.Frames();
        var before = counter.Passes;

        The<Label>("txt_Busy").Text = "changed";
        Pilot.Frames(3);
        Assert.Equal(before, counter.Passes);
    }

    private sealed class CountingRow : RowLayout
    {
        public int Passes { get; private set; }

        protected override float Lift(int index, int count) => Passes++ * 0;
    }
}
