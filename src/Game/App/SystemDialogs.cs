namespace Kav.App;

/// <summary>The system dialogs whose keys share a stem: STEM_TITLE, STEM_DESC_1, and STEM_BUTTON_ with each button's name.</summary>
internal static class SystemDialogs
{
    public static Task Tell(string stem, string button = "OK", string? message = null) =>
        UiManager.Instance.DisplaySystemDialogAsync(
            Words.Of($"{stem}_TITLE"), message ?? Words.Of($"{stem}_DESC_1"), $"{stem}_BUTTON_{button}");

    public static Task<bool> Ask(string stem, string yes, string no = "LATER", string? message = null) =>
        UiManager.Instance.DisplaySystemDialogAsync(
            Words.Of($"{stem}_TITLE"), message ?? Words.Of($"{stem}_DESC_1"), $"{stem}_BUTTON_{yes}", $"{stem}_BUTTON_{no}");
}
