using static Kav.Ui.Framework.UIDefaultControls;

namespace Game.Tests.Screens;

public sealed class DefaultControlTests
{
    [Fact]
    public void A_scroll_view_gives_way_to_the_bars_it_needs_and_each_moves_its_own_axis()
    {
        using var bench = new UiBench();
        var view = Show(CreateScrollView).Get<ScrollView>()!;
        bench.Pilot.Frames(3);

        Assert.Equal(new Vector2(183, 200), view.Viewport.Size);
        Assert.Equal(1, view.Scrollbar!.Value);

        view.Content.SizeDelta = new Vector2(100, 300);
        bench.Pilot.Frames(3);
        view.SideScrollbar!.Value = 1;
        bench.Pilot.Drag(view.Scrollbar.Knob!.CanvasBounds.Centre, view.Rect.CanvasBounds.At(Vector2.UnitX));

        Assert.Equal(new Vector2(183), view.Viewport.Size);
        Assert.Equal((1, 0), (view.HorizontalPosition, view.VerticalPosition));
    }

    [Fact]
    public void A_dropdown_opens_its_own_list_again_and_again()
    {
        using var bench = new UiBench();
        var dropdown = Show(CreateDropdown).Get<Dropdown>()!;

        foreach (var (option, index) in new[] { ("\"Option C\"", 2), ("\"Option B\"", 1) })
        {
            bench.Pilot.Tap(dropdown);
            bench.Pilot.Tap(option);
            Assert.Equal((index, false), (dropdown.Index, dropdown.Object.Find("Template")!.ActiveSelf));
        }

        bench.Pilot.Tap(dropdown);
        dropdown.Object.Destroy();
        bench.Pilot.Frames(2);
        Assert.Empty(Engine.Hosting.Sight.All("Item"));
    }

    [Theory]
    [InlineData(UIMaskSlider.Direction.RightToLeft, 160, 20, 35, 0)]
    [InlineData(UIMaskSlider.Direction.BottomToTop, 20, 160, 0, -35)]
    [InlineData(UIMaskSlider.Direction.TopToBottom, 20, 160, 0, 35)]
    public void A_slider_is_turned_with_all_its_parts(UIMaskSlider.Direction direction, float width, float height, float x, float y)
    {
        using var bench = new UiBench();
        var slider = Show(CreateMaskSlider).Get<UIMaskSlider>()!;

        slider.value = 0.25f;
        slider.SetDirection(direction, includeRectLayouts: true);

        Assert.Equal(new Vector2(width, height), slider.Rect.Size);
        Assert.Equal(Area.Around(new Vector2(x, y), new Vector2(20)), slider.handleRect!.CanvasBounds);
        Assert.Equal(width > height ? new Vector2(40, 10) : new Vector2(10, 40), slider.fillRect!.Size);
    }

    private static SceneObject Show(Func<Resources, SceneObject> make)
    {
        var control = make(Resources.Plain);
        SetParentAndAlign(control, UiBench.Make("<trs at='fill'/>"));
        return control;
    }
}
