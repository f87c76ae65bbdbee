using Engine.Assets.Pictures;
using Kav.Battle.Units;

namespace Kav.App;

/// <summary>The message box that both changes of the profile stand in: confirm, dimmed until there is a choice, and cancel.</summary>
internal static class ProfileDialog
{
    public static Picture? Portrait(string icon) => UiUtil.LoadCharacterThumbnail(EntityType.Hero, 256, icon);

    public static void Open(string titleKey, Vector2 size, string piece, ISetData data)
    {
        ButtonInfo[] buttons = [Dimmed(Words.Of("PROFILE_SYS_CONFIRM_BLANK")), new(Words.Of("PROFILE_POPUP_IMAGE_CANCEL"))];

        UiManager.Instance.DisplayDialogWithPiece(new(Words.Of(titleKey), "", size, buttons) { str_PieceName = piece, pieceData = data });
    }

    public static void Forbid(UiPiece piece, string reason) => SetConfirm(piece, Dimmed(reason));

    public static void Allow(UiPiece piece, Action confirm) =>
        SetConfirm(piece, new ButtonInfo { name = Words.Of("PROFILE_POPUP_IMAGE_CONFIRM"), action = confirm, closeAfterAction = false });

    public static void Close(UiPiece piece)
    {
        if (piece.parentPanel is ProfileForm form)
            form.Close();
        else
            piece.parentPanel?.OnHide(0);
    }

    private static void SetConfirm(UiPiece piece, ButtonInfo button)
    {
        if (piece.parentPanel is ProfileForm form)
            form.SetConfirm(button.action);
        else
            (piece.parentPanel as Popup_MessageBox)?.ChangeDImmedState(0, button, -1);
    }

    private static ButtonInfo Dimmed(string reason) =>
        new() { name = Words.Of("PROFILE_POPUP_IMAGE_CONFIRM"), isDimmed = true, disableMessage = reason, closeAfterAction = false };
}
