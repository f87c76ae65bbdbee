namespace Kav.Ui.Framework;

// The engine's controls under the names that views bind them by. Those with a kind are what the tags of templates make.

[TemplateKind("txt")]
public class RichText : Label;

[TemplateKind("tex")]
public class UIRawImage : Image;

[TemplateKind("sld")]
public class UISlider : Slider;

[TemplateKind("sb")]
public class UIScrollbar : Scrollbar;

[TemplateKind("inputtxt")]
public class RichTextInputField : InputField;

[TemplateKind("dd")]
public class RichTextDropdown : Dropdown;

public class UIInputField : InputField;

public class UIDropdown : Dropdown;

public class UISelectable : Control;

public class UIMask : Mask;

public class UIRectMask2D : Mask;

/// <summary>An unseen region that takes touches.</summary>
public class Touchable : TouchArea;

/// <summary>Keeps its rectangle inside what the device leaves free, which in a window is all of it.</summary>
public sealed class SafeArea : UiComponent
{
    protected override void OnCreated() => (Rect.AnchorMin, Rect.AnchorMax) = (Vector2.Zero, Vector2.One);
}
