namespace Engine.Tests.Ui;

public sealed class PressRunTests : UiFixture
{
    // Quicker than a pause, and slower than most people click.
    private const int QuickFrames = 20;

    private int _presses;

    [Theory]
    [InlineData("IsBinding='yes'", 0)]
    [InlineData("Role='Loss'", 0)]
    [InlineData("", 5)]
    public void Clicks_meant_for_a_button_that_has_gone_reach_a_binding_one_only_after_a_pause(string meaning, int expected)
    {
        Show($"<btn_Pay size='200' {meaning}/><btn_Open size='200'/>");
        The<Button>("btn_Pay").Action = () => _presses++;
        The<Button>("btn_Open").Action = () => The<Button>("btn_Open").Object.SetActive(false);

        Click(times: 6);
        Assert.Equal(expected, _presses);

        Pilot.Run((float)PressRun.Pause);
        Click(times: 1);
        Assert.Equal(expected + 1, _presses);
    }

    [Fact]
    public void A_binding_button_takes_every_click_that_began_on_it_whatever_price_it_shows_and_while_it_rests()
    {
        Show("<btn_Pay size='200' IsBinding='yes' text='Level up 10'/>");
        var button = The<Button>("btn_Pay");
        button.Action = () => button.Label!.Text = $"Level up {1000 * ++_presses:N0}";

        Click(times: 5);

        using (InputLock.Current.Hold())
            Click(times: 5);

        Click(times: 5);
        Assert.Equal(10, _presses);

        button.Action = () => button.Label!.Text = "Raise grade";
        Click(times: 1);
        button.Action = () => _presses++;
        Click(times: 5);
        Assert.Equal(10, _presses);
    }

    [Fact]
    public void A_hand_that_moves_on_is_free_and_one_that_uncovers_a_button_is_not()
    {
        Show("<btn_Here at='c -300 0' size='200'/><btn_There at='c 300 0' size='200' IsBinding='yes'/>");
        The<Button>("btn_There").Action = () => _presses++;

        Pilot.TapAt(new Vector2(-300, 0));
        Pilot.TapAt(new Vector2(300, 0));
        Assert.Equal(1, _presses);

        PressRun.Current.Uncover();
        Pilot.TapAt(new Vector2(300, 0));
        Assert.Equal(1, _presses);
    }

    [Theory]
    [InlineData("btn_Pay", 2)]
    [InlineData("btn_Tab", 0)]
    public void A_key_right_after_a_click_presses_only_what_was_clicked(string clicked, int expected)
    {
        Show("<btn_Tab at='c -300 0' size='200'/><btn_Pay at='c 300 0' size='200' IsBinding='yes'/>");
        The<Button>("btn_Pay").Action = () => _presses++;

        Pilot.Tap(clicked);

        if (PressRun.Current.TakesKey(The<Button>("btn_Pay").Object))
            _presses++;

        Assert.Equal(expected, _presses);
    }

    private void Click(int times)
    {
        for (; times > 0; times--)
        {
            Pilot.TapAt(Vector2.Zero);
            Pilot.Frames(QuickFrames);
        }
    }
}
