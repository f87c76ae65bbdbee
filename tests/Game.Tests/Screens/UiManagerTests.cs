using Engine.Hosting;
using Kav.Features.Tutorial;

namespace Game.Tests.Screens;

public sealed class UiManagerTests
{
    [Fact]
    public void A_reopened_panel_is_the_same_one_in_front_with_new_data_and_a_new_fade()
    {
        using var bench = new UiBench();
        var first = (PlainPanel)bench.Ui.OpenPanel("Panel_A", data: new Note("old"));

        bench.Ui.OpenPanel("panel_b");
        bench.Settle();
        Time.Scale = 0;

        Assert.Same(first, bench.Pilot.Finish(bench.Ui.OpenPanelAsync("panel_a", data: new Note("new"))));
        Assert.Equal((new Note("new"), 0f, 1), (first.Data, first.canvas.Alpha, first.Object.SiblingIndex));
        Assert.Equal(("panel_b", "panel_a"), (bench.Ui.prevPanel, bench.Ui.currentPanel));

        bench.Settle();
        Assert.Equal(1, first.canvas.Alpha);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(0.3f, true)]
    public void A_hide_reports_before_it_deactivates_only_after_a_fade(float seconds, bool isActiveThen)
    {
        using var bench = new UiBench();
        var (panel, seen) = (bench.Ui.OpenPanel("panel_a", duration: 0), new List<bool>());

        panel.OnHide(seconds, view => seen.Add(view.Object.ActiveSelf));
        bench.Settle();

        Assert.Equal([isActiveThen], seen);
        Assert.False(panel.Object.ActiveSelf);
    }

    [Theory]
    [InlineData("popup_framed")]
    [InlineData("popup_bare")]
    public void A_popup_is_destroyed_after_its_hide_unless_it_is_opened_again_meanwhile(string key)
    {
        using var bench = new UiBench();
        var popup = bench.Ui.OpenPopupWithoutFade(key);
        var hiding = popup.OnHideAsync(0.3f, _ => Assert.Fail("The hide was called off."));

        bench.Pilot.Frames(5);
        bench.Ui.OpenPopup(key);
        bench.Settle();
        Assert.True(hiding.IsCompletedSuccessfully && popup.IsAlive && popup.canvas.Alpha == 1);

        popup.Close();
        bench.Settle();
        Assert.False(popup.IsAlive || bench.Ui.HasOpenPopups);
    }

    [Fact]
    public void A_screen_that_cannot_be_made_leaves_nothing_behind()
    {
        using var bench = new UiBench();

        UiBench.Define("popup_viewless", "<trs/>");
        Assert.Throws<TemplateException>(() => bench.Ui.OpenPopup("popup_viewless"));
        Assert.Throws<TemplateException>(() => bench.Ui.OpenPanel("panel_unknown"));

        Assert.Equal(("", false), (bench.Ui.currentPanel, bench.Ui.HasOpenPopups));
        Assert.Empty(bench.Ui.dicCanvas[CanvasType.Popup].Children);
    }

    [Fact]
    public void A_panel_that_cannot_be_filled_does_not_stay_unseen_in_the_way()
    {
        using var bench = new UiBench();

        bench.Ui.OpenPanel("panel_a");
        UiBench.Define("panel_picky", $"""<trs at="fill" is="{nameof(PickyPanel)}"/>""");
        Assert.Throws<NotSupportedException>(() => bench.Ui.OpenPanel("panel_picky", data: new Note("")));

        Assert.Equal((null, "panel_a"), (bench.Ui.GetPanel("panel_picky"), bench.Ui.currentPanel));
    }

    [Fact]
    public void A_question_that_was_asked_over_a_loading_screen_lies_under_later_dialogs_again()
    {
        using var bench = new UiBench();

        bench.Pilot.Finish(bench.Ui.LoadTransition(TransitionType.Loading, SceneType.Lobby, SceneType.Campaign));
        bench.Ui.DisplaySystemDialogAsync("Title", "Text", "Yes").Forget();
        bench.Pilot.Finish(bench.Ui.UnloadTransition());
        bench.Settle();

        Assert.Same(bench.Ui.dicCanvas[CanvasType.Popup], bench.Ui.GetSystemPopup(Popup_System.Key)!.Object.Parent);
    }

    [Theory]
    [InlineData(false, "panel_scanloading panel_loading")]
    [InlineData(true, "")]
    public void Clearing_spares_only_the_loading_screens(bool isForceAll, string kept)
    {
        using var bench = new UiBench();
        var panel = bench.Ui.OpenPanel("panel_a");
        var loose = new SceneObject("Loose", bench.Ui.dicCanvas[CanvasType.Panel]);
        var others = new[] { bench.Ui.OpenPiece("piece_a", bench.Ui.dicCanvas[CanvasType.Hud]), bench.Ui.OpenPopup("popup_bare") };

        bench.Ui.OpenPanel("Panel_ScanLoading", CanvasType.Screen);
        bench.Ui.OpenPanel("Panel_Loading", CanvasType.Screen);
        bench.Ui.Clear(isForceAll);

        Assert.Equal(kept, string.Join(' ', bench.Ui.panelStack));
        Assert.Equal(kept, string.Join(' ', bench.Ui.GetPanels().Keys));
        Assert.False(panel.IsAlive || loose.IsAlive || others.Any(view => view.IsAlive));
    }

    [Fact]
    public void The_back_key_goes_to_the_dialog_then_the_popups_then_the_panel()
    {
        using var bench = new UiBench();
        var panel = (PlainPanel)bench.Ui.OpenPanel("panel_a");
        var (lower, upper) = ((PlainPopup)bench.Ui.OpenPopup("popup_bare"), bench.Ui.OpenPopup("popup_framed"));
        var box = bench.Ui.DisplayDialog("Title", "Text", MessageBoxInfo.UsualSize, "Yes");

        lower.TakesEscape = false;
        Assert.Equal((false, true, true, 0), Back());
        Assert.Equal((false, false, true, 0), Back());
        Assert.Equal((false, false, true, 0), Back());
        lower.TakesEscape = true;
        Assert.Equal((false, false, false, 0), Back());

        using (EventSystemScope.Lock())
            Assert.Equal((false, false, false, 0), Back());

        EntryTutorialManager.Instance.entryStep = EntryTutorialStep.STEP_6;
        Assert.Equal((false, false, false, 0), Back());
        EntryTutorialManager.Instance.entryStep = EntryTutorialStep.NONE;
        Assert.Equal((false, false, false, 1), Back());

        // A passing notice takes no touches, and no keys either.
        CSystemMessagePopupPresenter.Open("ASSET_FUEL_NAME");
        bench.Pilot.Strike(Key.Escape);
        Assert.Equal(2, panel.Escapes);

        (bool, bool, bool, int) Back()
        {
            bench.Answer("back");
            return (box.IsShown, upper.IsAlive, lower.IsAlive, panel.Escapes);
        }
    }

    [Fact]
    public void The_back_key_closes_a_popup_before_the_dialog_that_it_has_covered()
    {
        using var bench = new UiBench();
        var box = bench.Ui.DisplayDialog("Title", "Text", MessageBoxInfo.UsualSize, "Yes");
        var cover = bench.Ui.OpenPopup("popup_bare");

        bench.Answer("back");
        Assert.Equal((false, true), (cover.IsAlive, box.IsShown));

        bench.Answer("back");
        Assert.False(box.IsShown);
    }

    [Theory]
    [InlineData("OK", true)]
    [InlineData("Cancel", false)]
    [InlineData("back", false)]
    public void The_back_key_in_the_lobby_asks_before_it_leaves(string way, bool leaves)
    {
        using var bench = new UiBench();

        bench.Ui.OpenPanel("Panel_LobbyNew");
        bench.Answer("back");
        bench.Answer(way);

        Assert.Equal((leaves, false), (GameLoop.Current.IsQuitRequested, bench.Ui.HasOpenPopups));
    }

    [Fact]
    public void A_scope_gives_back_only_its_own_level_and_only_once()
    {
        using var bench = new UiBench();
        var (outer, inner) = (EventSystemScope.Lock(), EventSystemScope.Lock());

        EventSystemManager.Unlock();
        inner.Dispose();
        inner.Dispose();
        Assert.True(EventSystemManager.IsLock);

        outer.Dispose();
        Assert.False(EventSystemManager.IsLock);
        Assert.Equal("Count", Assert.Throws<InvalidOperationException>(EventSystemManager.Unlock).Message);
    }

    [Fact]
    public void Toasts_stand_apart_are_not_repeated_and_go_while_the_game_is_paused()
    {
        using var bench = new UiBench();
        var layer = bench.Ui.dicCanvas[CanvasType.Popup];

        Time.Scale = 0;
        bench.Ui.ToastMessageOnceInDuration("One");
        bench.Ui.ToastMessageOnceInDuration("One");
        bench.Ui.ToastMessageOnceInDuration("Two");
        bench.Settle();

        var strips = Sight.All("sp_Content").ConvertAll(Sight.VisiblePart);

        Assert.Equal(2, strips.Count);
        Assert.False(strips[0].Overlaps(strips[1]));
        Assert.Null(HitTest.Top(strips[0].Centre));

        bench.Pilot.Run(2.3f);
        Assert.Empty(layer.Children);
        bench.Ui.ToastMessageOnceInDuration("One");
        Assert.Single(layer.Children);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_released_pointer_leaves_a_spark_that_goes_again(bool isVisible)
    {
        using var bench = new UiBench();
        var (layer, point) = (bench.Ui.dicCanvas[CanvasType.Touch], new Vector2(300, -200));

        bench.Ui.TouchEffectVisible(isVisible);

        for (var tap = 0; tap < 2; tap++, point = -point)
        {
            bench.Pilot.TapAt(point);
            Assert.Equal(isVisible ? [point] : [], layer.Children.Select(spark => spark.Get<UiRect>()!.CanvasBounds.Centre));
            bench.Settle();
            Assert.Empty(layer.Children);
        }
    }

    private sealed class PickyPanel : UiBase
    {
        public override void SetData(ISetData data) => throw new NotSupportedException();
    }
}
