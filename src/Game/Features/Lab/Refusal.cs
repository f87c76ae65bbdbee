using Kav.Sound;

namespace Kav.Features.Lab;

/// <summary>How the screens of growth say no to a tap.</summary>
internal static class Refusal
{
    public static void Toast(string words)
    {
        Sounds.Play("ui.locked");
        UiManager.Instance.ToastMessageOnceInDuration(words);
    }
}
