/*
 * Builds sliders, scrollbars, scroll views and dropdowns out of nested objects. The public methods
 * choose the component classes, and the generic builders below them lay out what the variants
 * share; scroll view and dropdown both go through AddViewport and AddScrollbar. An object is made
 * with its components first, which are then fetched and given the child parts. A child starts out
 * filling its parent, so a Span after its creation replaces that placement.
 */
namespace Kav.Ui.Framework;

// The controls with parts that slide.
public static partial class UIDefaultControls
{
    private const float BarSpacing = -3;

    /// <summary>
    /// The track is the middle half of the height: in a slider 20 high it runs from 5 to 15, while
    /// the knob takes the full 20.
    /// </summary>
    private static readonly Vector2 TrackMin = new(0, 0.25f);
    private static readonly Vector2 TrackMax = new(1, 0.75f);

    public static SceneObject CreateSlider(Resources resources)
    {
        var slider = CreateSlider<UISlider>(resources);
        // In a slider 160 wide this leaves an area from 5 to 145. The bar is then made 10 wider
        // than its anchors span, so a full one is 150 long, which is where the knob's centre
        // stops.
        slider.Fill!.Rect.Parent!.Span(TrackMin, TrackMax, new(-20, 0), new(-5, 0));
        slider.Fill.Rect.SizeDelta = new Vector2(10, 0);
        return slider.Object;
    }

    public static SceneObject CreateMaskSlider(Resources resources)
    {
        var slider = CreateSlider<UIMaskSlider>(resources, typeof(UIImage), typeof(UIMask));
        // The fill's parent was given an image and a mask, but is not called sp_Mask, so the
        // slider would not find it by name.
        slider.maskRect = Paint(slider.fillRect!.Object.Parent!, resources.standard);
        slider.maskRect.Object.Get<Mask>()!.ShowsGraphic = false;
        // On a mask 160 wide the bar never takes less than 10 / 160 = 0.0625 of the length. At a
        // value of 0.03 it keeps that length, and the mask shows 0.03 of it.
        slider.maskValue = 10;
        return slider.Object;
    }

    public static SceneObject CreateScrollbar(Resources resources)
    {
        var root = CreateUIElementRoot("Scrollbar", s_ThinElementSize, typeof(UIImage), typeof(UIScrollbar));
        var area = CreateUIObject("Sliding Area", root);
        var bar = root.Get<Scrollbar>()!;

        Paint(root, resources.background);
        area.Get<UiRect>()!.SizeDelta = -MarkSize;
        // The handle gets back the 20 that the sliding area gave up, so at the ends of its way it
        // reaches the ends of the bar.
        bar.Knob = AddImage("Handle", area, resources.standard).Span(Vector2.Zero, Vector2.One, MarkSize);
        (bar.KnobOverhang, bar.VisibleShare) = (MarkSize.X, 0.2f);
        return root;
    }

    public static SceneObject CreateScrollView(Resources resources)
    {
        var root = CreateUIElementRoot("Scroll View", new(200), typeof(UIImage), typeof(UIScrollRect));
        var view = AddViewport(root, resources);

        Paint(root, resources.background, s_PanelColor);
        // Hangs from the top edge with its pivot in the upper left corner, so a change of height
        // moves only the lower edge. At 300 it is taller than the view of 200.
        view.Content.Span(Vector2.UnitY, Vector2.One, new(0, 300), pivot: Vector2.UnitY);
        view.SideScrollbar = AddScrollbar("Scrollbar Horizontal", root, resources, FillWay.Right);
        view.Scrollbar = AddScrollbar("Scrollbar Vertical", root, resources, FillWay.Up);
        view.Horizontal = true;
        return root;
    }

    public static SceneObject CreateDropdown(Resources resources) => CreateDropdown<UIDropdown, UIText>(resources);

    public static SceneObject CreateRichTextDropdown(Resources resources) => CreateDropdown<RichTextDropdown, RichText>(resources);

    /// <summary>
    /// The slider component sits on the root before its parts exist, so callers may touch Fill and
    /// Knob only after this returns.
    /// </summary>
    private static TSlider CreateSlider<TSlider>(Resources resources, params Type[] onFillArea) where TSlider : Slider
    {
        var root = CreateUIElementRoot("Slider", s_ThinElementSize, typeof(TSlider));
        AddImage("Background", root, resources.background).Span(TrackMin, TrackMax, Vector2.Zero);

        var fillArea = CreateUIObject("Fill Area", root, onFillArea).Get<UiRect>()!.Span(TrackMin, TrackMax, Vector2.Zero);
        // The area is 20 narrower, as wide as the knob: in a slider of 160 the knob's centre moves
        // from 10 to 150, and its edges stay within 0 and 160.
        var handleArea = CreateUIObject("Handle Slide Area", root).Get<UiRect>()!.Span(Vector2.Zero, Vector2.One, new(-20, 0));
        var slider = root.Get<TSlider>()!;

        slider.Fill = AddImage("Fill", fillArea.Object, resources.standard).Object.Get<Image>();
        slider.Knob = AddImage("Handle", handleArea.Object, resources.knob).Span(Vector2.Zero, Vector2.One, new(20, 0));
        slider.Way = FillWay.Right;
        return slider;
    }

    private static SceneObject CreateDropdown<TDropdown, TLabel>(Resources resources) where TDropdown : Dropdown where TLabel : Label
    {
        var root = CreateUIElementRoot("Dropdown", s_ThickElementSize, typeof(UIImage), typeof(TDropdown));
        var dropdown = root.Get<Dropdown>()!;

        Paint(root, resources.standard);
        dropdown.Caption = AddLabel<TLabel>("Label", root, "", new Edges(10, 7, 25, 6));
        // Centred 15 from the right edge and 20 wide, it covers the strip from 25 to 5, which the
        // caption's margin of 25 leaves free.
        AddImage("Arrow", root, resources.dropdown).Anchor(new(1, 0.5f), MarkSize, new(-15, 0));

        var template = CreateUIObject("Template", root, typeof(UIImage), typeof(UIScrollRect));
        var list = AddViewport(template, resources);

        // Hangs below the dropdown: the pivot is the middle of its top edge, which lies 2 above
        // the dropdown's bottom edge.
        Paint(template, resources.standard).Span(Vector2.Zero, Vector2.UnitX, new(0, 150), new(0, 2), pivot: new(0.5f, 1));
        // AddViewport put the pivot on the left, so the 18 come off the right side, where the
        // scrollbar stands.
        list.Viewport.SizeDelta = new Vector2(-18, 0);
        list.Content.Span(Vector2.UnitY, Vector2.One, new(0, 28), pivot: new(0.5f, 1));
        (list.Limit, list.Scrollbar) = (ScrollLimit.Clamped, AddScrollbar("Scrollbar", template, resources, FillWay.Up));
        template.SetActive(false);

        // The list builds its rows with the method that also makes the template's row, so a change
        // in AddItem reaches both.
        dropdown.OwnList = new DropdownList(list, content => AddItem<TLabel>(content, resources));
        AddItem<TLabel>(list.Content.Object, resources);
        dropdown.Options = ["Option A", "Option B", "Option C"];
        return root;
    }

    private static UIToggle AddItem<TLabel>(SceneObject content, Resources resources) where TLabel : Label
    {
        var item = CreateUIObject("Item", content, typeof(UIToggle));
        item.Get<UiRect>()!.Span(new(0, 0.5f), new(1, 0.5f), new(0, kThinHeight));
        AddImage("Item Background", item, Theme.Current.Picture(Theme.PlainPicture), Color.FromBytes(245, 245, 245));

        // Covers the first 20 units from the left; the label's margin starts where it ends.
        var mark = AddImage("Item Checkmark", item, resources.checkmark).Anchor(new(0, 0.5f), MarkSize, new(10, 0));
        AddLabel<TLabel>("Item Label", item, "", new Edges(20, 2, 10, 1));
        return SwitchOn(item, mark);
    }

    /// <summary>
    /// The root must already carry a ScrollView. Content only fills the viewport when this returns,
    /// so the caller has to size it.
    /// </summary>
    private static ScrollView AddViewport(SceneObject root, Resources resources)
    {
        var view = root.Get<ScrollView>()!;
        var viewport = CreateUIObject(ScrollView.ViewportName, root, typeof(UIImage), typeof(UIMask));

        viewport.Get<Mask>()!.ShowsGraphic = false;
        view.Viewport = Paint(viewport, resources.mask).Span(Vector2.Zero, Vector2.One, Vector2.Zero, pivot: Vector2.UnitY);
        view.Content = CreateUIObject(ScrollView.ContentName, viewport).Get<UiRect>()!;
        view.BarSpacing = BarSpacing;
        return view;
    }

    private static Scrollbar AddScrollbar(string name, SceneObject parent, Resources resources, FillWay way)
    {
        var bar = CreateScrollbar(resources).Get<Scrollbar>()!;
        bar.Object.Name = name;
        // Turned before it is placed, because the Span below overwrites the anchors, pivot and
        // size of the bar's own rectangle.
        bar.SetDirection(way, includeRectLayouts: true);
        SetParentAndAlign(bar.Object, parent);

        // Up stands along the right edge; any other way lies along the bottom, which suits Right.
        if (way == FillWay.Up)
            bar.Rect.Span(Vector2.UnitX, Vector2.One, new(kThinHeight, 0), pivot: Vector2.One);
        else
            bar.Rect.Span(Vector2.Zero, Vector2.UnitX, new(0, kThinHeight), pivot: Vector2.Zero);

        return bar;
    }
}
