namespace Kav.Ui.Framework;

// The message box: one window, filled anew for each dialog. Titles, texts and labels are the words themselves, not keys.
public sealed partial class UiManager
{
    public Popup_MessageBox DisplayDialog(MessageBoxInfo info)
    {
        var box = FillMessageBox(info, withoutBtnAction: false);

        MarkOpen(box);
        box.OnShow(fadeDuration);
        return box;
    }

    public Popup_MessageBox DisplayDialog(string title, string message, Vector2 size, string ok, Action? okAction = null) =>
        DisplayDialog(new MessageBoxInfo(title, message, size, new ButtonInfo(ok, okAction)));

    public Popup_MessageBox DisplayDialog(string title, string message, Vector2 size, string ok, string cancel, Action? okAction = null) =>
        DisplayDialog(new MessageBoxInfo(title, message, size, new ButtonInfo(ok, okAction), new ButtonInfo(cancel)));

    public Popup_MessageBox DisplayDialog(
        string title, string message, Vector2 size, string yes, string no, string cancel, Action? yesAction, Action? noAction) =>
        DisplayDialog(new MessageBoxInfo(title, message, size, new(yes, yesAction), new(no, noAction), new(cancel)));

    /// <summary>Fills the box for a piece that binds the buttons itself; <see cref="DisplayDialogAttachPiece"/> then shows both.</summary>
    public Popup_MessageBox DisplayDialogInitPopup(MessageBoxInfo info)
    {
        var box = FillMessageBox(info, withoutBtnAction: true);

        MarkOpen(box);
        return box;
    }

    public UiPiece DisplayDialogAttachPiece(Popup_MessageBox popup, MessageBoxInfo info)
    {
        var piece = ShowWithPiece(popup, info);

        FillPiece(piece, info);
        return piece;
    }

    /// <summary>The piece gets its record a frame after the box is shown, when it has its size.</summary>
    public async Task DisplayDialogWithPieceAsync(MessageBoxInfo info)
    {
        var box = FillMessageBox(info, withoutBtnAction: false);
        var piece = ShowWithPiece(box, info);

        await this.NextFrame();

        if (piece != null && box.popupInfo == info && box.uiPiece == piece)
            FillPiece(piece, info);
    }

    public void DisplayDialogWithPiece(MessageBoxInfo info) => DisplayDialogWithPieceAsync(info).Forget();

    private static void FillPiece(UiPiece piece, MessageBoxInfo info)
    {
        if (info.pieceData is { } data)
            piece.SetData(data);
    }

    private Popup_MessageBox FillMessageBox(MessageBoxInfo info, bool withoutBtnAction)
    {
        var box = (Popup_MessageBox)LoadSystemPopup(Popup_MessageBox.Key);

        box.SetData(info, withoutBtnAction);
        return box;
    }

    private UiPiece ShowWithPiece(DialogPopup dialog, MessageBoxInfo info)
    {
        // A dialog whose piece cannot be made must not count as open.
        if (!dialog.IsShown)
            HideSystemPopup(dialog);

        var key = info.str_PieceName is { Length: > 0 } name ? name : throw new ArgumentException("It names no piece.", nameof(info));
        var piece = (UiPiece)pieceList.FrontOrAdd(key, () => Make<UiPiece>(key, dialog.trs_Contents.Object, $"ui/piece/{key}"));

        piece.Object.SetParent(dialog.trs_Contents.Object);
        (piece.parentPanel, dialog.uiPiece) = (dialog, piece);
        MarkOpen(dialog);
        dialog.OnShow(fadeDuration);
        piece.OnShow();
        return piece;
    }
}
