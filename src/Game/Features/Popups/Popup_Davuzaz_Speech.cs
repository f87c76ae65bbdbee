using Engine.Animation;
using Kav.Sound;

namespace Kav.Features.Popups;

public sealed class Data_PopupDavuzazSpeech : ISetData
{
    public string msg = "";
    public string btnString = "";
    public Action? okAction;
    public bool btnInteractable = true;

    /// <summary>At the right edge instead of the lower left corner, for a screen that has its controls there.</summary>
    public bool standsAside;
}

/// <summary>Dwindle speaks up from a corner and offers one thing to do. The screen behind stays usable; the opener takes it away.</summary>
public sealed class Popup_Davuzaz_Speech : UiPopup
{
    private Label txt_Hero_LVUP = null!;
    private Button btn_Move = null!;
    private Label txt_Label_Hero_LVUP = null!;
    private UiRect trs_Dwindle = null!;
    private UiRect trs_Speech = null!;
    private SceneObject trs_Corner = null!;
    private SceneObject trs_CornerSpeech = null!;
    private SceneObject trs_Side = null!;
    private SceneObject trs_SideSpeech = null!;
    private SceneObject sp_TailLeft = null!;
    private SceneObject sp_TailDown = null!;

    protected override string? OpeningSound => "dwindle.blazing";

    protected override string? ClosingSound => null;

    public override void SetData(ISetData data)
    {
        var speech = (Data_PopupDavuzazSpeech)data;

        (txt_Hero_LVUP.Text, txt_Label_Hero_LVUP.Text) = (speech.msg, speech.btnString);
        (btn_Move.Action, btn_Move.Interactable) = (speech.okAction, speech.btnInteractable);

        Place(trs_Dwindle, speech.standsAside ? trs_Side : trs_Corner);
        Place(trs_Speech, speech.standsAside ? trs_SideSpeech : trs_CornerSpeech);
        sp_TailLeft.SetActive(!speech.standsAside);
        sp_TailDown.SetActive(speech.standsAside);
    }

    /// <summary>Changes to the next speech while he stays.</summary>
    public void GoOn(Data_PopupDavuzazSpeech speech)
    {
        SetData(speech);
        trs_Speech.Object.Get<Animator>()!.Play("next", 0);
        Sounds.Play(OpeningSound!);
    }

    private static void Place(UiRect rect, SceneObject place)
    {
        rect.Object.SetParent(place);
        rect.Fill();
    }
}
