namespace Kav.Sound.Global;

/// <summary>Sounds when the button or toggle that it serves is pressed, also when that is greyed.</summary>
public sealed class SoundHandler : Component, IPressHandler
{
    public Button? TargetButton;
    public Toggle? TargetToggle;

    public GlobalSoundType EffectType { get; set; } = GlobalSoundType.ButtonTap;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (LooksPressable(TargetButton) || LooksPressable(TargetToggle))
            SoundManager.Instance.PlayUISound(EffectType);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
    }

    protected override void OnCreated()
    {
        if (TargetButton == null)
            TargetButton = Object.Get<Button>();

        if (TargetButton == null && TargetToggle == null)
            TargetToggle = Object.Get<Toggle>();
    }

    // What is out of use and not even greyed is a mere picture.
    private static bool LooksPressable(Control? target) => target is { IsUsable: true } or { ShadesStates: true };
}
