namespace Engine.Tests.Ui;

public sealed class PointerTests : UiFixture
{
    [Theory]
    [InlineData("<btn_Back size='200'/><btn_Front size='100'/>", "btn_Front")]
    [InlineData("<btn_Back size='200'><trs size='100' bg='px'/></btn_Back>", "btn_Back")]
    [InlineData("<btn_Back size='200'/><sp src='px' size='100'/>", "btn_Back")]
    [InlineData("<btn_Back size='200'/><sp src='px' at='fill' alpha='0'/>", null)]
    [InlineData("<btn_Back size='200'/><btn_Front size='100' state='disabled'/>", null)]
    [InlineData("<btn_Back size='200'/><trs touch='no'><btn_Front size='100'/></trs>", "btn_Back")]
    [InlineData("<btn_Back size='200' order='1'/><btn_Front size='100'/>", "btn_Back")]
    [InlineData("<btn_Back size='200'/><trs at='c 300 0' size='100' clip='yes'><btn_Front size='900'/></trs>", "btn_Back")]
    [InlineData("<btn_Back size='200'/><btn_Front at='c 0 150' size='400 20' turn='90'/>", "btn_Front")]
    [InlineData("<btn_Back size='200'/><btn_Front size='100' scale='0'/>", "btn_Back")]
    [InlineData("<btn_Cut at='c 80 80' size='200' TakesTouches='no'><sp src='px' at='fill' mask='cut 25'/></btn_Cut>", "btn_Cut")]
    [InlineData("<btn_Cut at='c 80 80' size='200' TakesTouches='no'><sp src='px' at='fill' mask='cut 45'/></btn_Cut>", null)]
    [InlineData("<trs alpha='1' Interactable='no'><btn_Front size='100'/></trs>", null)]
    public void A_tap_in_the_middle_goes_to_the_right_button(string elements, string? expected)
    {
        string? clicked = null;

        foreach (var button in Show(elements).AllInChildren<Button>())
            button.Action = () => clicked = button.Name;

        Pilot.TapAt(Vector2.Zero);
        Assert.Equal(expected, clicked);
    }

    [Fact]
    public void A_tap_within_one_frame_clicks_and_a_press_that_leaves_does_not()
    {
        Show("<btn_Ok size='100'/>");
        var clicks = Record(The<Button>("btn_Ok").Clicked);

        InputState.Current.SetButton(PointerButton.Primary, down: true);
        InputState.Current.SetButton(PointerButton.Primary, down: false);
        InputState.Current.MovePointer(new Vector2(500));
        Pilot.Frames(3);
        Assert.Single(clicks);

        Pilot.Drag(Vector2.Zero, new Vector2(200, 0));
        Assert.Single(clicks);
    }

    [Fact]
    public void A_click_at_the_edge_counts_though_a_held_button_shrinks()
    {
        Show("<btn_Ok size='400 100'/>");
        var clicks = Record(The<Button>("btn_Ok").Clicked);

        Pilot.TapAt(new Vector2(199, 0));
        Assert.Single(clicks);
    }

    [Fact]
    public void What_the_mouse_holds_hears_its_release_though_a_key_clicks_elsewhere_meanwhile()
    {
        Show("<btn_Held size='100'/><btn_Other at='c 300 0' size='100'/>");
        var (released, clicked) = (Record(The<Button>("btn_Held").Released), Record(The<Button>("btn_Other").Clicked));

        Pilot.Press(Vector2.Zero);
        UiEvents.Current.Click(new Vector2(300, 0));
        Pilot.Release();
        Assert.Single(released);
        Assert.Empty(clicked);

        UiEvents.Current.Click(new Vector2(300, 0));
        Assert.Single(clicked);
    }

    [Fact]
    public void A_button_is_not_clicked_when_another_window_takes_the_mouse_that_holds_it()
    {
        Show("<btn_Buy size='100'/>");
        var button = The<Button>("btn_Buy");
        var clicks = Record(button.Clicked);

        Pilot.Press(Vector2.Zero);
        InputState.Current.HasFocus = false;
        Pilot.Release();
        Assert.Equal((0, false), (clicks.Count, button.State == ControlState.Pressed));

        // Not every desktop gives the keyboard to a window that is clicked.
        Pilot.TapAt(Vector2.Zero);
        Assert.Single(clicks);
    }

    [Fact]
    public void A_lock_ends_the_press_and_holds_until_the_last_holder_lets_go()
    {
        Show("<btn_Ok size='100'/>");
        var button = The<Button>("btn_Ok");
        var clicks = Record(button.Clicked);

        Pilot.Press(Vector2.Zero);
        Assert.Equal(ControlState.Pressed, button.State);

        var (first, second) = (InputLock.Current.Hold(), InputLock.Current.Hold());
        Pilot.Release();
        first.Dispose();
        first.Dispose();
        Pilot.TapAt(Vector2.Zero);
        Assert.Equal((ControlState.Normal, 0), (button.State, clicks.Count));

        second.Dispose();
        Pilot.TapAt(Vector2.Zero);
        Assert.Single(clicks);
    }

    [Fact]
    public void A_button_may_destroy_itself_or_fail_in_its_click()
    {
        Show("<btn_Gone at='l' size='100'/><btn_Bad at='r' size='100'/>");
        var gone = The<Button>("btn_Gone");
        gone.Action = gone.Object.Destroy;
        The<Button>("btn_Bad").Action = () => throw new InvalidOperationException("no luck");

        Pilot.Tap("btn_Gone");
        Pilot.Tap("btn_Bad");

        Assert.True(gone == null);
        Assert.Contains("btn_Bad: no luck", Assert.Single(Logged.Errors).Message);
        Logged.Clear();
    }

    [Fact]
    public void A_drag_goes_past_a_button_to_the_view_that_scrolls_that_way()
    {
        Show("<sv_Down size='400'><sv_Across size='400' row='0'><btn_Card size='900 400'/></sv_Across><trs size='400'/></sv_Down>");
        var clicks = Record(The<Button>("btn_Card").Clicked);

        Pilot.Drag(Vector2.Zero, new Vector2(-120, 10));
        Pilot.Drag(Vector2.Zero, new Vector2(10, 60));

        Assert.Equal(120, The<ScrollView>("sv_Across").Offset, 1.0);
        Assert.Equal(60, The<ScrollView>("sv_Down").Offset, 1.0);
        Assert.Empty(clicks);
    }

    [Theory]
    [InlineData(300, 0, -30)]
    [InlineData(300, 30, 0)]
    [InlineData(900, 30, 0)]
    public void A_hand_that_drifts_where_the_list_cannot_scroll_still_clicks(int length, float x, float y)
    {
        Show($"<sv_List size='400'><btn_Buy size='400 {length}'/></sv_List>");
        var clicks = Record(The<Button>("btn_Buy").Clicked);

        Pilot.Drag(Vector2.Zero, new Vector2(x, y), rest: 0);
        Assert.Single(clicks);
    }

    [Fact]
    public void A_list_follows_a_hand_that_begins_aside_and_goes_mostly_aside()
    {
        Show("<sv_List size='400'><btn_Buy size='400 900'/></sv_List>");
        var clicks = Record(The<Button>("btn_Buy").Clicked);

        Pilot.Press(Vector2.Zero);
        Pilot.MoveTo(new Vector2(100, 0));
        Pilot.MoveTo(new Vector2(100, 60));
        Assert.Equal(60, The<ScrollView>("sv_List").Offset);

        Pilot.Release();
        Assert.Empty(clicks);
    }
}
