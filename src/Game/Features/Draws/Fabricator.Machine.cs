using Engine.Animation;
using Kav.Features.Draws.Rules;
using Kav.Features.Lobby;
using Kav.Sound;

namespace Kav.Features.Draws;

// The idle machine: its tabs and draws, its prices and lights, and whether the lever may be pulled.
public sealed partial class Fabricator
{
    private const string OffIntro = "UI_MachineFrame_Off_Intro";
    private const string OffOff = "UI_MachineFrame_Off_Off";
    private const string OnIntro = "UI_MachineFrame_On_Intro";
    private const string OnOff = "UI_MachineFrame_On_Off";

    /// <summary>What each toggle chooses, in the order of the toggles.</summary>
    private static readonly (PreIdleIndex Tab, SelectedIndex Draw)[] toggleActions =
    [
        (PreIdleIndex.Persona, SelectedIndex.Persona1),
        (PreIdleIndex.Persona, SelectedIndex.Persona10),
        (PreIdleIndex.Equipment, SelectedIndex.Equipment1),
        (PreIdleIndex.Equipment, SelectedIndex.Equipment10),
        (PreIdleIndex.Hero, SelectedIndex.Hero),
        (PreIdleIndex.HeroOnlyOnePrice, SelectedIndex.Hero),
    ];

    private static readonly string[] Abouts = ["FABRICATOR_ABOUT_PERSONA", "FABRICATOR_ABOUT_GEAR", "FABRICATOR_ABOUT_HERO"];

    private PreIdleIndex preIdleIndex;
    private SelectedIndex selectedIndex;

    /// <summary>The draw that was last chosen at the machine; drawing again on the result page does not change it.</summary>
    private SelectedIndex oldSelectedIndex;

    private bool isLeverOn;

    /// <summary>Whether the choice on the machine is left over from a draw, and has not been made for the next.</summary>
    private bool _isLeftover;

    private List<Toggle> toggleBtns = null!;
    private Animator uiMachine = null!;
    private SceneObject soldOutText = null!;
    private SceneObject downArrow = null!;
    private SceneObject txt_Choose = null!;
    private Label txt_About = null!;
    private Label txt_State = null!;

    private Button btn_Pull = null!;

    [Child("touch_Lever")]
    private FabricatorLeverController fabricatorLeverController = null!;

    // These have an entry for each of the three tabs.
    [Child("trs_Tab")]
    private List<Animator> selectTabs = null!;

    [Child("sp_LeverLed")]
    private List<SceneObject> leverLeds = null!;

    [Child("sp_SideLed")]
    private List<SceneObject> leverSideLeds = null!;

    [Child("sp_LeverGlow")]
    private List<SceneObject> leverLedColor = null!;

    [Child("txt_WindowPrice")]
    private List<Label> leverCenterText = null!;

    // These begin with an entry for no tab at all, which also stands for sold out.
    [Child("trs_Idle")]
    private List<SceneObject> idles = null!;

    [Child("trs_Window")]
    private List<SceneObject> leverCenterLed = null!;

    /// <summary>Personas 0, gear 1, heroes 2; -1 before the first choice.</summary>
    private int TabIndex => Math.Min((int)preIdleIndex, (int)PreIdleIndex.Hero) - 1;

    private bool IsSoldOut => selectedIndex == SelectedIndex.Hero && _offers.IsHeroSoldOut;

    public void SetIdle(PreIdleIndex tab, SelectedIndex draw)
    {
        var (isLeverOnPrev, tabBefore) = (isLeverOn, TabIndex);

        (preIdleIndex, selectedIndex, isLeverOn) = (tab, draw, _offers.CanDraw(draw));
        ToggleOf(draw).SetSilently(true);
        PlayLeverAni(FrameState(isLeverOnPrev));
        oldSelectedIndex = draw;

        if (TabIndex != tabBefore)
            SetTab();

        CheckLeverUI();
        CheckLeverPrice();
        ExplainChoice();
        SetDownArrow(true);
        CheckLeverLed();
    }

    /// <summary>Whether the lever may start a draw. If not, the player is told why.</summary>
    public bool IsSelectedBtn()
    {
        if (!IsIdle)
            return false;

        if (_offers.ObstacleTo(selectedIndex) is not { } obstacle)
            return true;

        Refuse(obstacle);
        PlayLeverAni(OffOff);
        return false;
    }

    public void SetDownArrow(bool on) => downArrow.SetActive(on && isLeverOn && !fabricatorLeverController.IsHeld);

    public void SetToggleBtnActive(bool on) =>
        toggleBtns.ForEach(toggle => toggle.Interactable = on && isGetInfoComplete && !fabricatorLeverController.IsHeld);

    /// <summary>The machine holds still while a hand is on the lever.</summary>
    public void HoldFrame(bool isHeld) => uiMachine.Enabled = !isHeld;

    private static void Refuse(string key) => Refusal.Toast(Words.Of(key));

    private static void ShowOnly(List<SceneObject> list, int index)
    {
        foreach (var (place, entry) in list.Index())
            entry.SetActive(place == index);
    }

    private void BindMachine()
    {
        foreach (var (toggle, (tab, draw)) in toggleBtns.Zip(toggleActions))
        {
            toggle.OnActiveAsUnitObservable().Subscribe(_ => ToggleButtonClicked(tab, draw)).AddTo(this);

            // The same draw can be chosen again.
            toggle.Pressed.Where(_ => _isLeftover && toggle is { IsOn: true, IsUsable: true })
                .Subscribe(_ => ToggleButtonClicked(tab, draw)).AddTo(this);
        }

        btn_Pull.Action = fabricatorLeverController.PullDown;
    }

    private Toggle ToggleOf(SelectedIndex draw) => toggleBtns[Array.FindLastIndex(toggleActions, choice => choice.Draw == draw)];

    private void ToggleButtonClicked(PreIdleIndex tab, SelectedIndex draw)
    {
        _isLeftover = false;
        SetIdle(tab, draw);
        Sounds.Play(isLeverOn ? "ui.switch.on" : "ui.switch.off");
    }

    private string? FrameState(bool wasOn) =>
        oldSelectedIndex == SelectedIndex.None ? isLeverOn ? OffIntro : OffOff
        : oldSelectedIndex == selectedIndex && wasOn == isLeverOn ? null
        : IsSoldOut ? OffOff
        : isLeverOn ? OnIntro
        : wasOn ? OnOff : OffOff;

    private void PlayLeverAni(string? state)
    {
        if (state is not null)
            uiMachine.Play(state, 0);
    }

    /// <summary>Writes the prices on the toggles, and shows the chosen draw as things stand now.</summary>
    private void ShowOffers()
    {
        foreach (var (toggle, (_, draw)) in toggleBtns.Zip(toggleActions))
        {
            var price = toggle.Object.FindByName<Label>("txt_Price")!;

            price.Color = Theme.Current.Color(_offers.CanDraw(draw) ? "gold" : "bad");
            price.Text = _offers.StateOf(draw) != OfferState.Unavailable
                ? CMiscFunc.ChangeNumberToString(_offers.PriceOf(draw))
                : Words.Of(draw.IsGear ? "FABRICATOR_HOLD_FULL" : "FABRICATOR_SOLD_OUT");
        }

        SetToggleBtnActive(true);

        if (selectedIndex == SelectedIndex.None)
            ShowState("FABRICATOR_STATE_NONE", "text");
        else
            SetIdle(preIdleIndex, selectedIndex);
    }

    private void SetTab()
    {
        foreach (var (index, tab) in selectTabs.Index())
            tab.Play(index == TabIndex ? "On" : "Off", 0);
    }

    private void CheckLeverUI()
    {
        ShowOnly(idles, IsSoldOut ? 0 : TabIndex + 1);
        ShowOnly(leverCenterLed, IsSoldOut ? 0 : TabIndex + 1);
        ShowOnly(leverLeds, TabIndex);
        ShowOnly(leverSideLeds, TabIndex);
        txt_Choose.SetActive(false);
        soldOutText.SetActive(IsSoldOut);
    }

    private void CheckLeverPrice()
    {
        var price = leverCenterText[TabIndex];

        price.SetNumber(_offers.PriceOf(selectedIndex), "N0");
        price.Color = Theme.Current.Color(isLeverOn ? "goldhi" : "bad");
        price.BottomColor = Theme.Current.Color(isLeverOn ? "goldlo" : "bad");
    }

    private void CheckLeverLed()
    {
        ShowOnly(leverLedColor, isLeverOn ? TabIndex : -1);

        // The Enter key that has just collected must not pay for the next draw. After a choice it presses this button even while that is
        // still dark, so that nobody has to wait for the light.
        btn_Pull.Role = _isLeftover ? ControlRole.Usual : ControlRole.Main;
        btn_Pull.Object.Get<Image>()!.Show(!isLeverOn ? "btn/dark" : _isLeftover ? "btn/steel" : "btn/gold");
        btn_Pull.Label!.Color = Theme.Current.Color(!isLeverOn ? "soft" : _isLeftover ? "text" : "ink");
    }

    private void ExplainChoice()
    {
        var currency = selectedIndex.Currency;

        txt_About.Text = Words.Of(Abouts[TabIndex]);

        if (isLeverOn)
            ShowState("FABRICATOR_STATE_READY", "gold");
        else if (_offers.StateOf(selectedIndex) == OfferState.Unavailable)
            ShowState(selectedIndex.IsGear ? "FABRICATOR_STATE_HOLD_FULL" : "FABRICATOR_STATE_SOLD_OUT", "bad");
        else
            ShowState("FABRICATOR_STATE_SHORT", "bad",
                ResourceBundle.GetRewardName(currency), User.GetUserResource(currency), _offers.PriceOf(selectedIndex));
    }

    private void ShowState(string key, string colour, params object[] details) =>
        (txt_State.Text, txt_State.Color) = (Words.Of(key, details), Theme.Current.Color(colour));
}
