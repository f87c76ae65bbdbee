namespace Kav.Sound.Global;

public sealed partial class SoundManager
{
    /// <summary>Gives a tap to every button and toggle below a view, the inactive ones too.</summary>
    public static void InstallButtonTabSound(Component root)
    {
        foreach (var control in root.Object.AllInChildren<Control>(includeInactive: true).Where(control => control is Button or Toggle))
            PlayButtonTabSound(control);
    }

    /// <summary>Gives a tap to one control, unless it has one or its name asks for silence.</summary>
    public static void PlayButtonTabSound(Component component)
    {
        if (!ControlSounds.IsMarkedSilent(component.Object))
            component.Object.GetOrAdd<SoundHandler>();
    }
}
