using Engine.Hosting;
using Kav.Features.Popups;

namespace Game.Tests.Screens;

public sealed class DialogTests
{
    private static readonly Vector2 Size = MessageBoxInfo.UsualSize;

    [Theory]
    [InlineData(2, "Yes", "yes after")]
    [InlineData(2, "No", "no")]
    [InlineData(2, "corner", "")]
    [InlineData(2, "back", "")]
    [InlineData(1, "corner", "yes")]
    [InlineData(1, "back", "")]
    public void Each_way_out_of_a_message_box_runs_its_own_actions_once(int buttons, string way, string expected)
    {
        using var bench = new UiBench();
        var ran = new List<string>();
        ButtonInfo[] all = [new("Yes", () => ran.Add("yes")) { isConfirmButton = true }, new("No", () => ran.Add("no"))];

        // The second round shows what the first has left behind.
        for (var round = 0; round < 2; round++, ran.Clear())
        {
            bench.Ui.DisplayDialog(new MessageBoxInfo("Title", "Text", Size, all[..buttons]) { hideAfterAction = () => ran.Add("after") });
            bench.Answer(way);

            Assert.Equal((expected, false), (string.Join(' ', ran), bench.Ui.HasOpenPopups));
            Assert.Null(HitTest.Top(Vector2.Zero));
        }
    }

    [Fact]
    public void A_dimmed_button_explains_itself_until_it_is_lit_and_nothing_else_closes_the_box()
    {
        using var bench = new UiBench();
        var presses = 0;
        var dimmed = new ButtonInfo("Buy", () => presses++) { isDimmed = true, disableMessage = "Too dear" };
        var box = bench.Ui.DisplayDialog(new MessageBoxInfo("Title", "Text", Size, dimmed) { closeOnlyMainButton = true });

        foreach (var way in new[] { "back", "corner", "Buy" })
            bench.Answer(way);

        Assert.Equal((0, true), (presses, box.IsShown));
        Assert.NotNull(Sight.Find("\"Too dear\""));

        box.ChangeDImmedState(0, new ButtonInfo("", () => presses++));
        bench.Answer("Buy");
        Assert.Equal((1, false), (presses, box.IsShown));
    }

    [Fact]
    public void Enter_presses_the_gold_button_also_after_a_scroll_bar_was_dragged()
    {
        using var bench = new UiBench();
        var presses = 0;
        var screen = UiBench.Make("<trs at='fill'><btn_Gold at='l' size='200' Role='Main'/><sb_Bar at='r' size='40 400'/></trs>");
        screen.FindByName<Button>("btn_Gold")!.Action = () => presses++;

        bench.Pilot.Drag("sb_Bar", new Vector2(0, -60));
        bench.Pilot.Strike(Key.Enter);
        Assert.Equal(1, presses);
    }

    [Theory]
    [InlineData(Key.Escape, 0.1f, false, 2, "no")]
    [InlineData(Key.Escape, 0.1f, true, 1, "no")]
    [InlineData(Key.Escape, 0.1f, false, 1, "")]
    [InlineData(Key.Enter, 0.7f, false, 2, "yes")]
    [InlineData(Key.Enter, 0.1f, true, 2, "")]
    public void A_key_pressed_while_a_box_opens_counts_when_it_stands_unless_the_box_has_to_be_read_first(
        Key key, float firstAt, bool isAskedFor, int buttons, string expected)
    {
        using var bench = new UiBench();
        var answer = "";
        ButtonInfo[] all = [new("Yes", () => answer = "yes"), new("No")];
        UiBench.Make("<trs at='fill'><btn_Ask size='200'/></trs>").FindByName<Button>("btn_Ask")!.Action = Ask;

        if (isAskedFor)
            bench.Pilot.Tap("btn_Ask");
        else
            Ask();

        bench.Pilot.Run(firstAt);

        for (var at = firstAt; at < 1; at += 0.3f)
        {
            bench.Pilot.Strike(key);
            bench.Pilot.Run(0.3f);
        }

        bench.Settle();
        Assert.Equal((expected, expected == ""), (answer, bench.Ui.HasOpenPopups));

        void Ask() => bench.Ui.DisplayDialog(new MessageBoxInfo("Title", "Text", Size, all[..buttons]) { dismissed = () => answer = "no" });
    }

    [Theory]
    [InlineData(300, 2, 0.8f, "no")]
    [InlineData(0, 1, 0.7f, "no")]
    [InlineData(0, 1, 0.6f, "")]
    [InlineData(0, 1, 0.2f, "")]
    public void A_click_on_a_box_that_opens_counts_when_it_stands_unless_the_hand_only_goes_on(
        float way, int clicks, float firstAt, string expected)
    {
        using var bench = new UiBench();
        var answer = "";
        UiBench.Make("<btn_Ask at='fill'/>").Get<Button>()!.Action = Ask;

        Ask();
        bench.Settle();
        var place = Sight.VisiblePart(Sight.Find("\"No\"")!).Centre;
        bench.Answer("back");

        for (; clicks > 0; clicks--)
            bench.Pilot.TapAt(place - new Vector2(way, 0));

        bench.Pilot.Run(firstAt);

        for (var at = firstAt; at < 0.9f; at += 0.3f)
        {
            bench.Pilot.TapAt(place);
            bench.Pilot.Run(0.3f);
        }

        bench.Settle();
        Assert.Equal((expected, expected == ""), (answer, bench.Ui.HasOpenPopups));

        void Ask() => bench.Ui.DisplayDialog(new MessageBoxInfo("Title", "Text", Size, new("Yes", () => answer = "yes"), new("No", () => answer = "no")));
    }

    [Theory]
    [InlineData("click")]
    [InlineData("key")]
    public void Whoever_presses_on_after_answering_a_box_that_opens_pays_for_nothing_behind_it(string press)
    {
        using var bench = new UiBench();
        var (answers, payments) = (0, 0);
        var screen = UiBench.Make("<trs at='fill'><btn_Pay at='fill' Role='Main' IsBinding='yes'/><btn_Ask at='tl' size='200'/></trs>");
        screen.FindByName<Button>("btn_Pay")!.Action = () => payments++;
        screen.FindByName<Button>("btn_Ask")!.Action =
            () => bench.Ui.DisplayDialog(new MessageBoxInfo("Title", "Text", Size, new("Yes", () => answers++), new("No")));

        bench.Pilot.Tap("btn_Ask");
        bench.Pilot.Run(0.8f);
        var place = Sight.VisiblePart(Sight.Find("\"Yes\"")!).Centre;

        for (var presses = 0; presses < 6; presses++)
        {
            if (press == "click")
                bench.Pilot.TapAt(place);
            else
                bench.Pilot.Strike(Key.Enter);

            bench.Pilot.Run(0.2f);
        }

        Assert.Equal((1, 0), (answers, payments));
    }

    [Theory]
    [InlineData(0, "yes")]
    [InlineData(200, "")]
    public void A_press_that_is_still_held_when_the_box_stands_can_slide_off(float way, string expected)
    {
        using var bench = new UiBench();
        var answer = "";
        bench.Ui.DisplayDialog(new MessageBoxInfo("Title", "Text", Size, new("Yes", () => answer = "yes"), new("No")));

        bench.Pilot.Run(0.8f);
        var place = Sight.VisiblePart(Sight.Find("\"Yes\"")!).Centre;
        bench.Pilot.Drag(place, place + new Vector2(0, way));

        Assert.Equal(expected, answer);
    }

    [Theory]
    [InlineData("click")]
    [InlineData("key")]
    public void A_press_that_a_box_has_kept_never_answers_a_question_that_has_come_over_it(string press)
    {
        using var bench = new UiBench();
        UiBench.Make("<btn_Ask at='fill'/>").Get<Button>()!.Action =
            () => bench.Ui.DisplayDialog(new MessageBoxInfo("Title", "Text", Size, new("Yes"), new("No")));

        var place = Ask(out var earlier);
        bench.Pilot.TapAt(place);
        bench.Settle();
        Assert.True(earlier.IsCompleted);

        bench.Pilot.TapAt(Vector2.Zero);
        bench.Pilot.Run(0.6f);

        if (press == "click")
            bench.Pilot.TapAt(place);
        else
            bench.Pilot.Strike(Key.Enter);

        Ask(out var later);
        Assert.False(later.IsCompleted);

        Vector2 Ask(out Task answer)
        {
            answer = bench.Ui.DisplaySystemDialogAsync("Title", "Text", "COMMON_CONFIRM_TEXT", "COMMON_CANCEL_TEXT");
            bench.Settle();
            return Sight.VisiblePart(Sight.Find("popup_system/btn_Comp")!).Centre;
        }
    }

    [Theory]
    [InlineData(0, "")]
    [InlineData(1, "kept")]
    [InlineData(2, "lost")]
    public void By_keys_a_loss_must_be_chosen_and_is_never_the_first_choice(int tabs, string expected)
    {
        using var bench = new UiBench();
        var outcome = "";
        bench.Ui.DisplayDialog(new MessageBoxInfo(
            "Title", "Text", Size, new("Erase", () => outcome = "lost") { isLoss = true }, new("Keep", () => outcome = "kept"))
        {
            closeOnlyMainButton = true,
        });
        bench.Settle();

        for (; tabs > 0; tabs--)
            bench.Pilot.Strike(Key.Tab);

        bench.Pilot.Strike(Key.Enter);
        bench.Settle();
        Assert.Equal((expected, expected == ""), (outcome, bench.Ui.HasOpenPopups));
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void Only_a_button_that_greys_when_it_is_pressed_keeps_the_next_press_from_the_gold_one(bool isPressed, int expected)
    {
        using var bench = new UiBench();
        var payments = 0;
        var form = UiBench.Make("<trs at='fill'><btn_Max at='t' size='90'/><btn_Pay at='b' size='200 60' Role='Main'/></trs>");
        var max = form.FindByName<Button>("btn_Max")!;
        max.Action = () => max.Interactable = false;
        form.FindByName<Button>("btn_Pay")!.Action = () => payments++;

        bench.Pilot.Strike(Key.Tab);

        if (isPressed)
            bench.Pilot.Strike(Key.Enter);
        else
            max.Interactable = false;

        bench.Pilot.Run(1);
        bench.Pilot.Strike(Key.Enter);
        Assert.Equal((false, expected), (max.Interactable, payments));

        bench.Pilot.Strike(Key.Tab);
        bench.Pilot.Strike(Key.Enter);
        Assert.Equal(expected + 1, payments);
    }

    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Space)]
    public void Tab_leaves_a_field_for_the_button_after_it(Key press)
    {
        using var bench = new UiBench();
        var presses = 0;
        var form = UiBench.Make(
            "<trs at='fill'><btn_Back at='t' size='90'/><inputtxt_Name size='400 60' text='Name'/><btn_Ok at='b' size='200 60'/></trs>");
        form.FindByName<Button>("btn_Ok")!.Clicked.Subscribe(_ => presses++);

        bench.Pilot.Tap("inputtxt_Name");
        bench.Pilot.Type("Wick");
        bench.Pilot.Strike(Key.Tab);
        bench.Pilot.Strike(press);

        Assert.Equal((1, "Wick"), (presses, form.FindByName<InputField>("inputtxt_Name")!.Text));
    }

    [Theory]
    [InlineData(Key.Space)]
    [InlineData(Key.Enter)]
    public void The_daily_gifts_do_not_stop_whoever_plays_by_keys(Key key)
    {
        using var bench = new UiBench();

        bench.Ui.OpenPopup<Popup_AttendanceEvent>(new Data_PopupAttendanceEvent());
        bench.Settle();
        bench.Pilot.Strike(key);
        bench.Settle();

        Assert.False(bench.Ui.HasOpenPopups);
    }

    [Theory]
    [InlineData(0.6f, true)]
    [InlineData(1.8f, false)]
    public void The_days_gift_that_is_sent_away_after_its_stamp_goes_as_soon_as_it_can(float at, bool stays)
    {
        using var bench = new UiBench();

        bench.Pilot.Finish(AttendanceManager.Instance.OpenAttendanceWithNetwork());
        bench.Pilot.Run(at);
        bench.Pilot.TapAt(Sight.VisiblePart(Sight.Find("popup_attendanceevent/btn_Close")!).Centre);
        bench.Pilot.Run(3);

        Assert.Equal(stays, bench.Ui.HasOpenPopups);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(3)]
    [InlineData(13)]
    [InlineData(40)]
    public void A_dialog_that_follows_another_stays_whenever_it_comes(int framesAfterPress)
    {
        using var bench = new UiBench();

        bench.Ui.DisplayDialog("First", "Text", Size, "Go on", framesAfterPress < 0 ? ShowSecond : null);
        bench.Pilot.Tap("\"Go on\"");
        bench.Pilot.Frames(framesAfterPress);

        if (framesAfterPress >= 0)
            ShowSecond();

        bench.Settle();
        Assert.NotNull(Sight.Find("\"Second\""));
        bench.Answer("Done");
        Assert.False(bench.Ui.HasOpenPopups);

        void ShowSecond() => bench.Ui.DisplayDialog("Second", "Text", Size, "Done");
    }

    [Fact]
    public void One_piece_is_shown_at_a_time_and_the_box_outlives_it()
    {
        using var bench = new UiBench();

        bench.Pilot.Finish(bench.Ui.DisplayDialogWithPieceAsync(new() { str_PieceName = "piece_a", pieceData = new Note("a") }));
        bench.Pilot.Finish(bench.Ui.DisplayDialogWithPieceAsync(new() { str_PieceName = "piece_b", pieceData = new Note("b") }));
        Assert.Equal(new Note("b"), Assert.Single(bench.Ui.Object.AllInChildren<PlainPiece>()).Data);

        bench.Ui.Clear(isForceAll: false);
        bench.Answer("corner");
        Assert.False(bench.Ui.HasOpenPopups);

        Assert.True(bench.Ui.DisplayDialogWithPieceAsync(new MessageBoxInfo { str_PieceName = "piece_unknown" }).IsFaulted);
        Assert.False(bench.Ui.HasOpenPopups);
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(80, true)]
    public void A_box_that_is_destroyed_in_mid_motion_lets_go_of_the_input(int frames, bool isHiding)
    {
        using var bench = new UiBench();
        var box = bench.Ui.DisplayDialog("Title", "Text", Size, "Yes");

        bench.Pilot.Frames(frames);

        var hiding = isHiding ? box.OnHideAsync() : Task.CompletedTask;

        Assert.True(EventSystemManager.IsLock);
        bench.Ui.CloseAllSystemPopup();
        bench.Pilot.Frames(2);
        Assert.Equal((false, true), (EventSystemManager.IsLock, hiding.IsCompleted));
    }

    [Theory]
    [InlineData("No", "Yes", true)]
    [InlineData("No", "No", false)]
    [InlineData("No", "back", false)]
    [InlineData("No", "destroyed", false)]
    [InlineData("No", "hidden", false)]
    [InlineData(null, "back", true)]
    [InlineData(null, "destroyed", false)]
    public void Every_way_of_closing_a_question_answers_it_though_the_asker_holds_the_lock(string? cancel, string way, bool expected)
    {
        using var bench = new UiBench();
        using var busy = EventSystemScope.Lock();
        var answer = bench.Ui.DisplaySystemDialogAsync("Title", "Text", "Yes", cancel);

        if (way == "destroyed")
            bench.Ui.CloseAllSystemPopup();
        else if (way == "hidden")
            bench.Ui.GetSystemPopup(Popup_System.Key)!.OnHide();
        else
            bench.Answer(way);

        Assert.Equal(expected, bench.Pilot.Finish(answer));
        bench.Settle();
        Assert.Equal((true, false), (EventSystemManager.IsLock, bench.Ui.HasOpenPopups));
    }

    [Fact]
    public void Questions_take_turns_and_those_still_in_line_go_with_the_rest()
    {
        using var bench = new UiBench();
        var answers = "ABCD".Select(name => bench.Ui.DisplaySystemDialogAsync("Title", "Text", $"Yes {name}", $"No {name}")).ToList();

        bench.Answer("No A");
        bench.Answer("Yes B");
        Assert.Equal([true, true, false, false], answers.Select(answer => answer.IsCompleted));

        bench.Ui.CloseAllSystemPopup();
        Assert.Equal([false, true, false, false], answers.Select(bench.Pilot.Finish));
        Assert.False(bench.Ui.HasOpenPopups);
    }

    [Fact]
    public void A_system_dialog_runs_one_action_for_each_filling()
    {
        using var bench = new UiBench();
        var ran = new List<string>();
        var stays = new ButtonInfo("Stay", () => ran.Add("stay")) { closeAfterAction = false };

        bench.Ui.DisplaySystemDialogWithPieceAsync(new("Title", "", Size, stays, new("Leave", () => ran.Add("leave")))).Forget();

        foreach (var way in new[] { "Stay", "Stay", "Leave" })
            bench.Answer(way);

        Assert.Equal(["stay"], ran);
        Assert.False(bench.Ui.HasOpenPopups);
    }
}
