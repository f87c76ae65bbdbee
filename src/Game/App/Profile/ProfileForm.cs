namespace Kav.App;

/// <summary>A change of the profile in a window of its own, for a screen that needs the message box for something else.</summary>
public abstract class ProfileForm : UiPopup
{
    private Button btn_Background = null!;
    private Button btn_Confirm = null!;
    private Button btn_Cancel = null!;
    private UiPiece trs_Piece = null!;

    /// <summary>Sets what the confirm button does; without an action it cannot be pressed.</summary>
    public void SetConfirm(Action? confirm) => (btn_Confirm.Action, btn_Confirm.Interactable) = (confirm, confirm is not null);

    public override void OnShow(float duration = 0, Action<UiBase>? finished = null, ISetData? data = null)
    {
        base.OnShow(duration, finished, data);
        SetConfirm(null);
        trs_Piece.parentPanel = this;
        trs_Piece.SetData(PieceData);
    }

    protected abstract ISetData PieceData { get; }

    protected override void OnCreated() => btn_Background.Action = btn_Cancel.Action = Close;
}

/// <summary>The form for a new name, as a popup of its own.</summary>
public sealed class Popup_ProfileName : ProfileForm
{
    protected override ISetData PieceData => new Data_PieceProfileName();
}

public sealed class Data_PopupProfileName : ISetData;

/// <summary>The form for a new picture, as a popup of its own.</summary>
public sealed class Popup_Profile_Change : ProfileForm
{
    protected override ISetData PieceData => new Data_PieceProfileChange();
}

public sealed class Data_PopupProfileChange : ISetData;
