using Engine.Animation;
using Kav.Sound;

namespace Kav.Features.Popups;

/// <summary>Where Dwindle stands while he speaks. A screen picks the place where it has no controls.</summary>
public enum MascotPlace
{
    /// <summary>Above the bottom row of buttons, with the bubble beside him.</summary>
    Low,

    /// <summary>Beside a column of controls at the left edge, with the bubble above him.</summary>
    Left,

    /// <summary>At the right edge, with the bubble above him.</summary>
    Right,
}

public sealed class Data_PopupDavuzazSpeech : ISetData
{
    public string msg = "";
    public string btnString = "";
    public Action? okAction;
    public bool btnInteractable = true;
    public MascotPlace place;

    /// <summary>
    /// Whether Enter takes the offer up, which then stays until the player has answered it or clicked on something else. Not where the
    /// player presses that key again and again for the screen behind.
    /// </summary>
    public bool awaitsAnswer;
}

/// <summary>Dwindle speaks up and offers one thing to do. The screen behind stays usable; the opener takes it away, or else the next panel.</summary>
public sealed class Popup_Davuzaz_Speech : UiPopup
{
    private const float FadeSeconds = 0.15f;

    private Label txt_Hero_LVUP = null!;
    private Button btn_Move = null!;
    private Label txt_Label_Hero_LVUP = null!;
    private UiRect trs_Dwindle = null!;
    private UiRect trs_Speech = null!;
    private Dictionary<MascotPlace, SceneObject> trs_Stand = null!;
    private Dictionary<MascotPlace, SceneObject> trs_Bubble = null!;
    private SceneObject sp_TailLeft = null!;
    private SceneObject sp_TailDown = null!;
    private bool _awaitsAnswer;

    public override bool EnterPressesMain => _awaitsAnswer;

    public override bool IsRemark => true;

    protected override string? OpeningSound => "dwindle.blazing";

    protected override string? ClosingSound => null;

    public override void SetData(ISetData data)
    {
        var speech = (Data_PopupDavuzazSpeech)data;

        (txt_Hero_LVUP.Text, txt_Label_Hero_LVUP.Text) = (speech.msg, speech.btnString);
        (btn_Move.Action, btn_Move.Interactable) = (speech.okAction, speech.btnInteractable);
        _awaitsAnswer = speech.awaitsAnswer;

        Place(trs_Dwindle, trs_Stand[speech.place]);
        Place(trs_Speech, trs_Bubble[speech.place]);
        sp_TailLeft.SetActive(speech.place == MascotPlace.Low);
        sp_TailDown.SetActive(speech.place != MascotPlace.Low);
    }

    /// <summary>Changes to the next speech while he stays.</summary>
    public void GoOn(Data_PopupDavuzazSpeech speech)
    {
        SetData(speech);
        trs_Speech.Object.Get<Animator>()!.Play("next", 0);
        Sounds.Play(OpeningSound!);
    }

    // A dialog brings a Dwindle of its own, and there is only one.
    protected override void OnUpdate()
    {
        var step = (UiManager.Instance.TopPopup == this ? 1 : -1) * Time.UnscaledDelta / FadeSeconds;

        foreach (var part in (ReadOnlySpan<UiRect>)[trs_Dwindle, trs_Speech])
            part.Object.GetOrAdd<UiGroup>().Alpha += step;
    }

    private static void Place(UiRect rect, SceneObject place)
    {
        rect.Object.SetParent(place);
        rect.Fill();
    }
}
