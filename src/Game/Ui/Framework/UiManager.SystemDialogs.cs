namespace Kav.Ui.Framework;

// Questions that must get an answer. They take turns, lie over a loading screen, and can be answered whoever has locked the input.
public sealed partial class UiManager
{
    private static readonly Vector2 SystemDialogSize = new(1200, 750);

    private int _dismissals;
    private Task _lastInLine = Task.CompletedTask;

    /// <summary>Completes when the dialog is shown, which is after those before it were answered.</summary>
    public async Task DisplaySystemDialogWithPieceAsync(MessageBoxInfo info) => await OpenSystemDialog(info);

    /// <summary>
    /// Asks a question: true for the first button; false for the second, for the back key where there are two, and if the dialog is taken
    /// away.
    /// </summary>
    /// <param name="onlyButtons">The back key does not answer, since the second button gives something up.</param>
    public Task<bool> DisplaySystemDialogAsync(
        string title, string message, string btnOkKey, string? btnCancelKey = null, bool onlyButtons = false) =>
        Ask(new MessageBoxInfo(title, message, SystemDialogSize) { closeOnlyMainButton = onlyButtons }, btnOkKey, btnCancelKey);

    /// <summary>
    /// Shows a popup that, like a dialog, no change of scene or lock takes from the player. Completes when they have closed it.
    /// </summary>
    public async Task ShowNotice<TPopup>(ISetData data) where TPopup : UiPopup
    {
        using var waiver = InputLock.Current.Waive();
        var notice = OpenSystemPopup(typeof(TPopup).Name);

        Lift(notice);
        notice.SetData(data);
        await this.Until(() => !systemOpenedList.Contains(notice));
    }

    /// <inheritdoc cref="DisplaySystemDialogAsync"/>
    public Task<bool> DisplaySystemInputDialogWithPieceAsync<TPiece>(
        string title, string btnOkKey, string btnCancelKey, ISetData pieceData, bool isLoss = false)
        where TPiece : UiPiece
    {
        var info = new MessageBoxInfo(title, "", SystemDialogSize)
        {
            str_PieceName = typeof(TPiece).Name.ToLowerInvariant(),
            pieceData = pieceData,
        };

        return Ask(info, btnOkKey, btnCancelKey, isLoss);
    }

    private async Task<bool> Ask(MessageBoxInfo info, string okKey, string? cancelKey, bool isLoss = false)
    {
        bool? answer = null;

        info.mb_BtnInfos = [new ButtonInfo(Words.Of(okKey), () => answer = true) { isLoss = isLoss }];

        if (cancelKey is not null)
            info.mb_BtnInfos.Add(new ButtonInfo(Words.Of(cancelKey), () => answer = false));

        var dialog = await OpenSystemDialog(info);

        await this.Until(() => answer is not null || !Shows(dialog, info));
        return answer == true;
    }

    private async Task<Popup_System?> OpenSystemDialog(MessageBoxInfo info)
    {
        var (waiver, dismissals, before, turn) = (InputLock.Current.Waive(), _dismissals, _lastInLine, new TaskCompletionSource());
        Popup_System? dialog = null;

        _lastInLine = turn.Task;

        // The question before it may have been covered since, and would keep this one waiting for ever.
        if (IsCovered && GetSystemPopup(Popup_System.Key) is { IsShown: true } earlier)
            Lift(earlier);

        try
        {
            await this.Until(() => before.IsCompleted);
            return dialog = dismissals == _dismissals ? ShowSystemDialog(info) : null;
        }
        finally
        {
            PassTurnOn().Forget();
        }

        async Task PassTurnOn()
        {
            using (waiver)
            {
                await this.Until(() => !Shows(dialog, info) || !dialog!.AwaitsAnswer);
                turn.SetResult();
                await this.Until(() => !Shows(dialog, info));
            }
        }
    }

    private Popup_System ShowSystemDialog(MessageBoxInfo info)
    {
        var dialog = (Popup_System)LoadSystemPopup(Popup_System.Key);

        Lift(dialog);
        dialog.SetData(info);

        if (info.str_PieceName is { Length: > 0 })
        {
            FillPiece(ShowWithPiece(dialog, info), info);
            return dialog;
        }

        MarkOpen(dialog);
        dialog.OnShow(fadeDuration);
        return dialog;
    }

    private void Lift(UiPopup dialog)
    {
        dialog.Object.SetParent(dicCanvas[IsCovered ? CanvasType.Screen : CanvasType.Popup]);
        dialog.Object.SetAsLastSibling();

        if (IsCovered)
            LowerAfterCover(dialog).Forget();
    }

    // Left on the covers' layer, it would lie over a later dialog that has the back key.
    private async Task LowerAfterCover(UiPopup dialog)
    {
        await dialog.Until(() => !IsCovered && LoadingScreen == null);
        dialog.Object.SetParent(dicCanvas[CanvasType.Popup]);

        if (TopSystemPopup is { } top)
            top.Object.SetAsLastSibling();
    }

    private bool Shows(Popup_System? dialog, MessageBoxInfo info) =>
        dialog != null && dialog.popupInfo == info && systemOpenedList.Contains(dialog);
}
