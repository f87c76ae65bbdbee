namespace Kav.Sound.Global;

/// <summary>Sounds when the button or toggle that it serves is pressed.</summary>
public sealed class SoundHandler : Component, IPressHandler
{
    public Button? TargetButton;
    public Toggle? TargetToggle;

    public GlobalSoundType EffectType { get; set; } = GlobalSoundType.ButtonTap;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (TargetButton is { IsUsable: true } || TargetToggle is { IsUsable: true })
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
}
