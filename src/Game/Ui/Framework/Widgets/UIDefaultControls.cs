namespace Kav.Ui.Framework;

/// <summary>Ready-made controls for code that needs one outside any template. Each comes without a parent, in the kit's own look.</summary>
public static class UIDefaultControls
{
    private const string Address = "ui/dev/default_controls";

    public static SceneObject CreateRichText() => Create("RichText", "Text");

    public static SceneObject CreateText() => Create("PlainText", "Text");

    public static SceneObject CreateImage() => Create("Image");

    public static SceneObject CreateRawImage() => Create("RawImage");

    public static SceneObject CreateButton() => Create("Button");

    public static SceneObject CreateRichTextButton() => Create("RichTextButton", "Button");

    public static SceneObject CreateToggle() => Create("Toggle");

    public static SceneObject CreateSlider() => Create("Slider");

    public static SceneObject CreateMaskSlider() => Create("MaskSlider", "Slider");

    public static SceneObject CreateScrollbar() => Create("Scrollbar");

    public static SceneObject CreateInputField() => Create("InputField");

    public static SceneObject CreateRichTextInputField() => Create("RichTextInputField", "InputField");

    public static SceneObject CreateDropdown() => Create("Dropdown");

    public static SceneObject CreateRichTextDropdown() => Create("RichTextDropdown", "Dropdown");

    public static SceneObject CreateScrollView() => Create("ScrollView", "Scroll View");

    public static SceneObject CreatePanel()
    {
        var panel = Create("Panel");

        panel.Get<UiRect>()!.Fill();
        return panel;
    }

    private static SceneObject Create(string child, string? name = null)
    {
        var all = Template.Instantiate(Address, active: false);
        var control = all.FindByName(child)!;

        control.Name = name ?? child;
        control.SetParent(null);
        all.Destroy();
        return control;
    }
}
