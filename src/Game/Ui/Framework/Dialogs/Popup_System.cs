namespace Kav.Ui.Framework;

/// <summary>
/// The plain dialog for questions that take exactly one answer. Closed in any other way, it answers with its last button.
/// </summary>
public sealed class Popup_System : DialogPopup
{
    public const string Key = "popup_system";

    private bool usedAction;

    internal bool AwaitsAnswer => !usedAction && popupInfo?.mb_BtnInfos is { Count: > 0 };

    /// <summary>Not while it fades out, which every stroke would begin anew, with the game waiting for its end.</summary>
    public override bool PopupEscapeKeyAvailable() => IsShown && popupInfo is not { closeOnlyMainButton: true };

    public void SetData(MessageBoxInfo info)
    {
        Fill(info);
        usedAction = false;
        SetBtnAction(info);
    }

    public void SetBtnAction(MessageBoxInfo info)
    {
        if (info.mb_BtnInfos is { } buttons)
            BindButtons(buttons, Press);
    }

    /// <summary>Runs its action, unless one of this filling has run.</summary>
    public void OnButtonAction(ButtonInfo buttonInfo)
    {
        if (usedAction || buttonInfo.action is not { } action)
            return;

        usedAction = true;
        Log.Guard(action);
    }

    public override async Task OnHideAsync(float duration = 0, Action<UiBase>? finished = null)
    {
        var filling = Filling;

        DropPiece();
        await base.OnHideAsync(duration, finished);

        if (filling != Filling || Object.ActiveSelf)
            return;

        UiManager.Instance.HideSystemPopup(this);

        if (popupInfo?.mb_BtnInfos is [.., var last])
            OnButtonAction(last);

        // The action may have put the next question in it.
        if (filling == Filling)
            Empty();
    }

    private void Press(ButtonInfo button)
    {
        var filling = Filling;

        OnButtonAction(button);

        if (button.closeAfterAction && filling == Filling)
            OnHide();
    }
}

/// <summary>The system popup's data record, which is empty.</summary>
public sealed class Data_PopupSystem : ISetData;
