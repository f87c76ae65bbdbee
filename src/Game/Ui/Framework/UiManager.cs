namespace Kav.Ui.Framework;

/// <summary>Opens and closes the screens. It has no message box yet, so every question counts as declined.</summary>
public sealed partial class UiManager : Singleton<UiManager>
{
    public Task<bool> DisplaySystemDialogAsync(string title, string message, string confirmKey, string? cancelKey = null) =>
        Task.FromResult(false);

    public UiPopup? DisplayDialog(MessageBoxInfo info) => null;

    public Task DisplayDialogWithPieceAsync(MessageBoxInfo info) => Task.CompletedTask;

    public UiPopup? GetSystemPopup(string name) => null;

    public bool HasOpenedSystemPopup(string name) => false;
}
