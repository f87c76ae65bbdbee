namespace Engine.Tests.Ui;

public sealed class HandTests : UiFixture
{
    // With its two frames, a press takes a sixth of a second.
    private const int RestFrames = 8;
    private const double PressSeconds = 1.0 / 6;

    private int _payments;

    [Theory]
    [InlineData("IsBinding='yes'")]
    [InlineData("Role='Loss'")]
    public void A_hand_that_presses_on_pays_for_what_came_under_it_only_after_a_second_and_no_later(string meaning)
    {
        ShowOneBehindAnother(meaning);

        // The first takes the other button away.
        Click(times: (int)(Hand.Look / PressSeconds));
        Assert.Equal(0, _payments);

        Click(times: 3);
        Assert.InRange(_payments, 2, 3);
    }

    [Fact]
    public void A_hand_that_pauses_waits_half_as_long_and_for_what_binds_to_nothing_not_at_all()
    {
        ShowOneBehindAnother("IsBinding='yes'");
        Click(times: 1);
        Pilot.Run((float)Hand.Glance);
        Click(times: 1);
        Assert.Equal(1, _payments);

        ShowOneBehindAnother("");
        Click(times: 3);
        Assert.Equal(3, _payments);
    }

    [Fact]
    public void A_hand_that_comes_back_to_what_it_has_pressed_may_press_it_again_at_once()
    {
        Show("<btn_Pay size='200' IsBinding='yes'/>");
        The<Button>("btn_Pay").Action = () => _payments++;
        Click(times: 1);
        Pilot.MoveTo(new Vector2(500, 0));
        Click(times: 1);

        Assert.Equal(2, _payments);
    }

    [Fact]
    public void A_refused_press_shakes_the_button_and_does_not_sink_it()
    {
        ShowOneBehindAnother("IsBinding='yes'");
        Click(times: 1);
        Pilot.Press(Vector2.Zero);
        Pilot.Frames(3);

        var button = The<Button>("btn_Pay");
        Assert.NotEqual(ControlState.Pressed, button.State);
        Assert.NotEqual(0, button.Rect.Pose.Offset.X);
    }

    [Fact]
    public void A_button_stays_the_same_whatever_price_it_shows_and_is_another_with_other_words()
    {
        Show("<btn_Pay size='200' IsBinding='yes' text='Level up 10'/>");
        var button = The<Button>("btn_Pay");
        button.Clicked.Subscribe(_ => button.Label!.Text = $"Level up {1000 * ++_payments:N0}");

        Click(times: 5);

        using (InputLock.Current.Hold())
            Click(times: 5);

        Click(times: 5);
        Assert.Equal(10, _payments);

        button.Label!.Text = "Raise grade";
        Click(times: 3);
        Assert.Equal(10, _payments);
    }

    [Fact]
    public void Early_clicks_into_a_page_that_still_takes_none_are_not_held_against_the_player()
    {
        Show("<btn_Open at='c -300 0' size='200'/><btn_Pay at='c 300 0' size='200' IsBinding='yes' show='no'/>");
        var (button, place) = (The<Button>("btn_Pay"), new Vector2(300, 0));
        button.Action = () => _payments++;
        Pilot.Tap("btn_Open");

        using (InputLock.Current.Hold())
        {
            Pilot.TapAt(place);
            button.Object.SetActive(true);
            Pilot.TapAt(place);
        }

        Pilot.TapAt(place);
        Assert.Equal(1, _payments);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_key_right_after_a_click_presses_what_stood_there_before(bool isNew, int expected)
    {
        Show($"<btn_Choose size='200'/><btn_Pay at='c 300 0' size='200' IsBinding='yes' show='{(isNew ? "no" : "yes")}'/>");
        var (keys, button) = (new Hand(), The<Button>("btn_Pay"));
        The<Button>("btn_Choose").Action = () => button.Object.SetActive(true);
        Pilot.AfterFrame = () => keys.Watch(button.Object.ActiveSelf ? button.Object : null);

        Pilot.TapAt(Vector2.Zero);
        Pilot.Frames(RestFrames);
        Assert.Equal(expected, keys.Press() ? 1 : 0);
    }

    private void ShowOneBehindAnother(string meaning)
    {
        var page = Show($"<btn_Pay size='200' {meaning}/><btn_Open size='200'/>");
        page.FindByName<Button>("btn_Pay")!.Action = () => _payments++;
        page.FindByName<Button>("btn_Open")!.Action = () => page.FindByName<Button>("btn_Open")!.Object.SetActive(false);
    }

    private void Click(int times)
    {
        for (; times > 0; times--)
        {
            Pilot.TapAt(Vector2.Zero);
            Pilot.Frames(RestFrames);
        }
    }
}
