namespace Kav.Sound;

/// <summary>The sound of buttons and toggles that carry no handler, chosen by what they are. So no template can forget one.</summary>
public static class ControlSounds
{
    private const string SilentMark = "no_snd";

    private static readonly string[] WordsOfLeaving = ["Back", "Close", "Cancel", "Exit"];

    public static bool IsMarkedSilent(SceneObject target) => target.Name.Contains(SilentMark, StringComparison.Ordinal);

    /// <summary>A handler that is switched off counts too: that is how a working button is made silent.</summary>
    internal static CommonAudioType? For(SceneObject clicked)
    {
        if (IsMarkedSilent(clicked) || clicked.Get<SoundHandler>() != null || clicked.Get<Global.SoundHandler>() != null)
            return null;

        return clicked.Get<Control>() switch
        {
            { IsUsable: false } => null,
            Toggle toggle => toggle.Group != null ? CommonAudioType.Btn_Tab : CommonAudioType.Btn_Toggle,
            Button when Says(clicked, "Home") => CommonAudioType.Btn_Home,
            Button when WordsOfLeaving.Any(word => Says(clicked, word)) => CommonAudioType.Btn_Back,
            Button => CommonAudioType.Btn_Normal,
            _ => null,
        };
    }

    private static bool Says(SceneObject target, string word) => target.Name.Contains(word, StringComparison.OrdinalIgnoreCase);
}
