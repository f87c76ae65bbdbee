using Engine.Assets.Downloads;
using Kav.Assets;

namespace Kav.App;

/// <summary>The download's questions and news, in the game's message boxes.</summary>
internal sealed class DownloadDialogs : IDownloadDialogs
{
    private const string MessageBox = "popup_messagebox";

    private static readonly Vector2 BoxSize = new(1200, 600);

    private Task _progressOpening = Task.CompletedTask;

    private static UiManager Screens => UiManager.Instance;

    public Task<bool> AskToMakeRoom() => Screens.DisplaySystemDialogAsync(
        Words.Of("TITLE_NOTENOUGHCAPACITY_POPUP_TITLE"),
        Words.Of("TITLE_NOTENOUGHCAPACITY_POPUP_DESC_1"),
        "TITLE_NOTENOUGHCAPACITY_POPUP_BUTTON_RETRY");

    public Task<bool> AskToDownload(float megabytes, bool isAdditional) =>
        isAdditional ? AskBeforeTravel($"{megabytes:F1}") : AskAtLogin($"{megabytes:F1}");

    // The box's own message stays empty: the piece writes that line, with the numbers filled in.
    public void ShowProgress(DownloadOperation operation) => _progressOpening = Screens.DisplayDialogWithPieceAsync(new MessageBoxInfo
    {
        mb_Title = Words.Of("CAMPAIGN_WARP_RESOURCEUPDATING_POPUP_TITLE"),
        str_PieceName = "piece_resourcesdownload",
        pieceData = new Data_PieceResourcesDownload { downloadBundleHandle = operation },
        windowSize = BoxSize,
        closeOnlyMainButton = true,
    });

    public async Task HideProgress()
    {
        // A small download can be over before its box has faded in.
        await _progressOpening;

        if (Screens.GetSystemPopup(MessageBox) is { } box)
            await box.OnHideAsync();
    }

    public Task TellOfFailure() =>
        Screens.DisplaySystemDialogAsync(
            Words.Of("DOWNLOAD_FAILED_POPUP_TITLE"), Words.Of("DOWNLOAD_FAILED_POPUP_DESC"), "DOWNLOAD_FAILED_POPUP_BUTTON");

    private static Task<bool> AskAtLogin(string size) => Screens.DisplaySystemDialogAsync(
        Words.Of("TITLE_RESOURCEUPDATE_POPUP_TITLE"),
        Words.Of("TITLE_RESOURCEUPDATE_POPUP_DESC_1", size),
        "TITLE_RESOURCEUPDATE_POPUP_BUTTON_UPDATE",
        "TITLE_RESOURCEUPDATE_POPUP_BUTTON_LATER");

    private static async Task<bool> AskBeforeTravel(string size)
    {
        var agreed = false;

        // Whoever wants to travel has locked the input until they are there.
        using var waiver = InputLock.Current.Waive();

        Screens.DisplayDialog(new MessageBoxInfo
        {
            mb_Title = Words.Of("CAMPAIGN_WARP_RESOURCEUPDATE_POPUP_TITLE"),
            mb_Message = Words.Of("CAMPAIGN_WARP_RESOURCEUPDATE_POPUP_DESC_1", size),
            windowSize = BoxSize,
            mb_BtnInfos =
            [
                new ButtonInfo { name = Words.Of("CAMPAIGN_WARP_RESOURCEUPDATE_POPUP_BUTTON_1"), action = () => agreed = true },
                new ButtonInfo { name = Words.Of("CAMPAIGN_WARP_RESOURCEUPDATE_POPUP_BUTTON_2") },
            ],
        });

        // Waiting for the box and not for a button: closing it in any other way is a no.
        await Screens.NextFrame();
        await Screens.Until(() => !Screens.HasOpenedSystemPopup(MessageBox));

        return agreed;
    }
}
