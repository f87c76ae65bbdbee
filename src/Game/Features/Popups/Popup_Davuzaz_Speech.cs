namespace Kav.Features.Popups;

public sealed class Data_PopupDavuzazSpeech : ISetData
{
    public string msg = "";
    public string btnString = "";
    public Action? okAction;
    public bool btnInteractable = true;
}

/// <summary>Dwindle speaks up from a corner and offers one thing to do. The screen behind stays usable; the opener takes it away.</summary>
public sealed class Popup_Davuzaz_Speech : UiPopup
{
    private Label txt_Hero_LVUP = null!;
    private Button btn_Move = null!;
    private Label txt_Label_Hero_LVUP = null!;

    protected override string? OpeningSound => "dwindle.blazing";

    protected override string? ClosingSound => null;

    public override void SetData(ISetData data)
    {
        var speech = (Data_PopupDavuzazSpeech)data;

        (txt_Hero_LVUP.Text, txt_Label_Hero_LVUP.Text) = (speech.msg, speech.btnString);
        (btn_Move.Action, btn_Move.Interactable) = (speech.okAction, speech.btnInteractable);
    }
}
