namespace Engine.Tests.Ui;

public sealed class ControlTests : UiFixture
{
    private const string Tabs = "<tgg_Tabs row='0'><tgl_A size='99' on='yes'><trs_Mark when='on'/></tgl_A><tgl_B size='99'/></tgg_Tabs>";

    [Fact]
    public void A_toggle_gives_its_value_at_once_and_announces_changes_by_code_unless_silent()
    {
        Show("<tgl_A size='99'/>");
        var toggle = The<Toggle>("tgl_A");
        var stream = toggle.Values;
        toggle.SetSilently(true);
        var values = Record(stream);

        toggle.IsOn = true;
        toggle.IsOn = false;
        toggle.SetSilently(true);
        Pilot.Tap(toggle);

        Assert.Equal([true, false, false], values);
    }

    [Fact]
    public void In_a_group_the_old_toggle_goes_off_first_and_the_last_stays_on()
    {
        Show(Tabs);
        var (a, b) = (The<Toggle>("tgl_A"), The<Toggle>("tgl_B"));
        var changes = Record(a.Changed.Select(isOn => $"A {isOn}").Merge(b.Changed.Select(isOn => $"B {isOn}")));

        Pilot.Tap(b);
        Pilot.Tap(b);
        Assert.Equal(["A False", "B True"], changes);
        Assert.False(Screen.FindByName("trs_Mark")!.ActiveSelf);

        The<ToggleGroup>("tgg_Tabs").AllowsNone = true;
        Pilot.Tap(b);
        Assert.Null(The<ToggleGroup>("tgg_Tabs").Chosen);
    }

    [Fact]
    public void A_group_that_was_never_shown_still_has_only_one_toggle_on()
    {
        Show($"<trs show='no'>{Tabs}</trs>");
        The<Toggle>("tgl_B").IsOn = true;
        Assert.False(The<Toggle>("tgl_A").IsOn);
    }

    [Fact]
    public void A_slider_jumps_to_a_press_but_not_when_its_knob_is_gripped()
    {
        Show("<sld_A size='400 40' MaxValue='100' WholeNumbers='yes'><sp_Fill/><sp_Knob at='0% 50%' size='40'/></sld_A>");
        var slider = The<Slider>("sld_A");

        Pilot.TapAt(new Vector2(100, 0));
        Assert.Equal((75, 0.75f), (slider.Value, The<Image>("sp_Fill").Amount));

        Pilot.Drag(new Vector2(115, 0), new Vector2(107, 0));
        Assert.Equal(73, slider.Value);

        Pilot.Drag(Vector2.Zero, new Vector2(900, 300));
        Assert.Equal(100, slider.Value);
    }

    [Fact]
    public void A_field_takes_filtered_letters_at_its_caret_and_keeps_escape_to_itself()
    {
        Show("<inputtxt_Name size='400 60' MaxLength='5' text='Name'/>");
        var field = The<InputField>("inputtxt_Name");
        field.Filter = letter => letter != '!';
        var (ended, backs) = (Record(field.EditEnded), 0);
        Pilot.AfterFrame = () => backs += InputState.Current.BackPressed ? 1 : 0;

        Pilot.Type("lost");
        Pilot.Tap(field);
        Pilot.Type("a!<b>");
        Pilot.Strike(Key.Home);
        Pilot.Strike(Key.Delete);
        Pilot.Type("xyz");
        Pilot.Strike(Key.Escape);

        Assert.Equal(["xy<b>"], ended);
        Assert.Equal(("xy<b>", 0), (field.Label!.PlainText, backs));

        Pilot.Strike(Key.Escape);
        Assert.Equal(1, backs);

        field.PassesEscape = true;
        Pilot.Tap(field);
        Pilot.Strike(Key.Escape);
        Assert.Equal((2, false), (backs, field.IsFocused));
    }

    [Fact]
    public void Letters_typed_while_the_input_is_locked_are_kept_and_keys_that_act_are_not()
    {
        Show("<inputtxt_Name size='400 60' text='Name'/>");
        var field = The<InputField>("inputtxt_Name");
        var submitted = Record(field.Submitted);
        field.Focus();

        using (InputLock.Current.Hold())
        {
            Pilot.Type("ab");
            Pilot.Strike(Key.Enter);
        }

        Pilot.Type("c");
        Assert.Equal(("abc", true), (field.Text, field.IsFocused));
        Assert.Empty(submitted);
    }

    [Fact]
    public void A_dropdown_opens_outside_its_mask_and_closes_on_a_choice_or_a_tap_beside()
    {
        Show("<trs size='300 60' clip='yes'><dd_Sort text='-' Options='Power Level Name'/></trs>");
        var dropdown = The<Dropdown>("dd_Sort");

        Pilot.Tap(dropdown);
        Pilot.Tap("\"Name\"");
        Assert.Equal((2, "Name", false), (dropdown.Index, dropdown.Caption!.Text, dropdown.IsOpen));

        Pilot.Tap(dropdown);
        Pilot.TapAt(new Vector2(-800, 0));
        Assert.Equal((2, false), (dropdown.Index, dropdown.IsOpen));
    }
}
