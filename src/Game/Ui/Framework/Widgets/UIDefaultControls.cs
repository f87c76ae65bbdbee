/*
 * Builds texts, images, panels, buttons, input fields and toggles, and holds the helpers with
 * which the sliding controls are built too. A public method picks the label or field class, and a
 * private generic one makes the root with CreateUIElementRoot and its children with
 * CreateUIObject. Both get their objects from Factory, the only state that can be changed from
 * outside. Paint and Write then set looks on components that must already be there, and Span or
 * Anchor sets the place.
 */
using Engine.Assets.Pictures;

namespace Kav.Ui.Framework;

/// <summary>Builds plain controls in code, for tools that have no template. Each comes without a parent.</summary>
public static partial class UIDefaultControls
{
    /// <summary>
    /// These are constants, so the static fields made from them do not depend on the order in which
    /// initialisers run, which C# leaves open between the declarations of a partial class.
    /// </summary>
    private const float kWidth = 160;
    private const float kThickHeight = 30;
    private const float kThinHeight = 20;
    private const float TextSize = 14;

    private static readonly Vector2 s_ThickElementSize = new(kWidth, kThickHeight);
    private static readonly Vector2 s_ThinElementSize = new(kWidth, kThinHeight);
    private static readonly Vector2 s_ImageElementSize = new(100);
    private static readonly Color s_DefaultSelectableColor = Color.White;
    /// <summary>
    /// White at about two fifths opacity, so what lies behind a panel stays visible.
    /// </summary>
    private static readonly Color s_PanelColor = new(1, 1, 1, 0.392f);
    private static readonly Color s_TextColor = Color.FromBytes(50, 50, 50);
    private static readonly Vector2 Middle = new(0.5f);
    private static readonly Vector2 MarkSize = new(kThinHeight);

    /// <summary>Makes every object of a control, from its name and the classes of its components.</summary>
    public static Func<string, Type[], SceneObject> Factory { get; set; } = static (name, components) =>
    {
        // A replacement must also attach all the components asked for, since the builders fetch
        // them without a null check. The rectangle may be left out, as the callers add it when it
        // is absent.
        var made = UiRect.Create(name).Object;
        components.ForAll(type => made.Add(type));
        return made;
    };

    public static SceneObject CreateUIElementRoot(string name, Vector2 size, params Type[] components)
    {
        var root = Factory(name, components);
        // Without a parent there is nothing to stretch to, so a root gets a fixed size around a
        // middle anchor.
        root.GetOrAdd<UiRect>().Pin(Middle, Vector2.Zero, size);
        return root;
    }

    /// <summary>Makes an object that fills its parent.</summary>
    public static SceneObject CreateUIObject(string name, SceneObject? parent, params Type[] components)
    {
        // The parent may be null; the object then stays a root, but has the filling placement as
        // soon as it is attached.
        var child = Factory(name, components);
        SetParentAndAlign(child, parent);
        child.GetOrAdd<UiRect>().Fill();
        return child;
    }

    /// <summary>The child keeps its local placement, and takes the parent's layer with all below it.</summary>
    public static void SetParentAndAlign(SceneObject child, SceneObject? parent)
    {
        if (parent == null)
            return;

        child.SetParent(parent);
        // A child can arrive with children of its own, as a finished scrollbar does with its area
        // and handle.
        child.SetLayerRecursively(parent.Layer);
    }

    public static void SetDefaultTextValues(Label label) => (label.Color, label.FontSize) = (s_TextColor, TextSize);

    /// <summary>
    /// Uses no pictures; the parameter gives it the same signature as the other public builders.
    /// </summary>
    public static SceneObject CreateRichText(Resources resources) => CreateText<RichText>();

    public static SceneObject CreateText(Resources resources) => CreateText<UIText>();

    public static SceneObject CreateImage(Resources resources) => CreateUIElementRoot("Image", s_ImageElementSize, typeof(UIImage));

    public static SceneObject CreateRawImage(Resources resources) =>
        CreateUIElementRoot("RawImage", s_ImageElementSize, typeof(UIRawImage));

    public static SceneObject CreatePanel(Resources resources)
    {
        var panel = CreateUIElementRoot("Panel", s_ThickElementSize, typeof(UIImage));
        // Fill replaces the fixed size given to the root, so a panel covers whatever it is put
        // into.
        Paint(panel, resources.background, s_PanelColor).Fill();
        return panel;
    }

    public static SceneObject CreateButton(Resources resources) => CreateButton<UIText>(resources);

    public static SceneObject CreateRichTextButton(Resources resources) => CreateButton<RichText>(resources);

    public static SceneObject CreateInputField(Resources resources) => CreateInputField<UIInputField, UIText>(resources);

    public static SceneObject CreateRichTextInputField(Resources resources) => CreateInputField<RichTextInputField, RichText>(resources);

    public static SceneObject CreateToggle(Resources resources)
    {
        var root = CreateUIElementRoot("Toggle", s_ThinElementSize, typeof(UIToggle));
        // Its centre is 10 right of and 10 below the upper left corner, so the box of 20 sits
        // flush in that corner. The label's margin of 23 leaves a gap of 3 beside it.
        var box = AddImage("Background", root, resources.standard).Anchor(Vector2.UnitY, MarkSize, new(10, -10));
        var mark = AddImage("Checkmark", box.Object, resources.checkmark).Anchor(Middle, MarkSize);

        AddLabel<UIText>("Label", root, "Toggle", new Edges(23, 2, 5, 1));
        SwitchOn(root, mark);
        return root;
    }

    private static SceneObject CreateText<TLabel>() where TLabel : Label
    {
        var root = CreateUIElementRoot("Text", s_ThickElementSize, typeof(TLabel));
        Write(root, "New Text");
        return root;
    }

    private static SceneObject CreateButton<TLabel>(Resources resources) where TLabel : Label
    {
        var root = CreateUIElementRoot("Button", s_ThickElementSize, typeof(UIImage), typeof(UIButton));
        Paint(root, resources.standard);
        // With the default margin the label covers the whole button, and the alignment centres the
        // words in it.
        AddLabel<TLabel>("Text", root, "Button", default).Alignment = Middle;
        return root;
    }

    private static SceneObject CreateInputField<TField, TLabel>(Resources resources) where TField : InputField where TLabel : Label
    {
        var root = CreateUIElementRoot("InputField", s_ThickElementSize, typeof(UIImage));
        // Both labels share the margin, so typed words appear just where the placeholder stood.
        var margin = new Edges(10, 7, 10, 6);

        Paint(root, resources.inputField);

        // Write has already set the colour, so the halving that follows starts from the alpha of
        // s_TextColor. Done earlier, it would be overwritten.
        var placeholder = AddLabel<TLabel>("Placeholder", root, "Enter text...", margin);

        (placeholder.IsItalic, placeholder.Alpha) = (true, placeholder.Alpha / 2);
        AddLabel<TLabel>("Text", root, "", margin).ReadsRuns = false;

        // Last, since it looks for its two labels as soon as it is enabled.
        root.Add(typeof(TField));
        return root;
    }

    /// <summary>
    /// The root needs a UIToggle. The mark is assigned before the switch, so that the toggle
    /// already has an object to show for on; stateOff stays null, which the toggle accepts.
    /// </summary>
    private static UIToggle SwitchOn(SceneObject root, UiRect mark)
    {
        var toggle = root.Get<UIToggle>()!;
        toggle.stateOn = mark.Object;
        toggle.SetSilently(true);
        return toggle;
    }

    private static UiRect AddImage(string name, SceneObject parent, Picture? picture, Color? color = null) =>
        Paint(CreateUIObject(name, parent, typeof(UIImage)), picture, color);

    /// <summary>
    /// Needs an Image or a class derived from it on the target. A missing colour becomes white, and
    /// a null picture is passed on as it is. The rectangle is returned so that placing can be
    /// chained.
    /// </summary>
    private static UiRect Paint(SceneObject target, Picture? picture, Color? color = null)
    {
        var image = target.Get<Image>()!;
        (image.Picture, image.Color) = (picture, color ?? s_DefaultSelectableColor);
        return image.Rect;
    }

    private static Label AddLabel<TLabel>(string name, SceneObject parent, string text, Edges margin) where TLabel : Label
    {
        var label = Write(CreateUIObject(name, parent, typeof(TLabel)), text);
        label.Rect.Fill(margin);
        return label;
    }

    private static Label Write(SceneObject target, string text)
    {
        var label = target.Get<Label>()!;
        // On a UIText, setting the words also clears the localization and tooltip keys, and
        // setting the colour drops its colour set, so keys or sets must be given after this.
        label.Text = text;
        SetDefaultTextValues(label);
        return label;
    }

    /// <summary>
    /// Both anchors lie on one point, so nothing stretches and the size is the real one.
    /// </summary>
    private static UiRect Anchor(this UiRect rect, Vector2 point, Vector2 size, Vector2 position = default) =>
        rect.Span(point, point, size, position);

    /// <summary>
    /// Where the anchors differ, the size is added to the stretched length: from (0, 0) to (1, 0)
    /// with a size of (0, 20) gives the parent's width and a height of 20. All five values are
    /// written, so nothing of an earlier placement survives, and a pivot left out becomes the
    /// middle.
    /// </summary>
    private static UiRect Span(this UiRect rect, Vector2 min, Vector2 max, Vector2 size, Vector2 position = default, Vector2? pivot = null)
    {
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.SizeDelta, rect.AnchoredPosition) = (min, max, pivot ?? Middle, size, position);
        return rect;
    }

    /// <summary>The pictures that controls are made of.</summary>
    public readonly record struct Resources(
        Picture? standard, Picture? background, Picture? inputField, Picture? knob, Picture? checkmark, Picture? dropdown, Picture? mask)
    {
        /// <summary>The light grey set that ships with the game.</summary>
        public static Resources Plain =>
            new(Of("standard"), Of("background"), Of("field"), Of("knob"), Of("checkmark"), Of("arrow"), Of("standard"));

        /// <summary>
        /// Looked up in the current theme at each reading of Plain, so a set taken earlier does not
        /// follow a change of theme. A picture may be null.
        /// </summary>
        private static Picture? Of(string name) => Theme.Current.Picture($"plain/{name}");
    }
}
