using Kav.Sound;

namespace Kav.Ui.Framework;

/// <summary>Says no to a tap, with a sound and a toast that repeated taps do not pile up.</summary>
internal static class Refusal
{
    public static void Toast(string words)
    {
        Sounds.Play("ui.locked");
        UiManager.Instance.ToastMessageOnceInDuration(words);
    }
}
