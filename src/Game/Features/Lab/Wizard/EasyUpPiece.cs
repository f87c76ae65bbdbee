using Kav.Features.Lab.Rules;
using Kav.Sound;

namespace Kav.Features.Lab.Wizard;

/// <summary>The steps of levelling up together.</summary>
public enum EASYUP_TYPE
{
    NONE = 0,
    LIST = 1,
    SETUP = 2,

    /// <summary>The list again, with the selection kept.</summary>
    BACK = 3,

    RESULT = 4,
}

/// <summary>The three steps that every level-up wizard has in the message box: choose actors, choose a level, see the gains.</summary>
public abstract partial class EasyUpPiece : UiPiece
{
    protected Label txt_TitleDesc = null!;

    private static readonly Vector2 WindowSize = new(1710, 850);

    private readonly List<Candidate> _candidates = [];
    private readonly List<Candidate> _selected = [];
    private EASYUP_TYPE _step;

    private SceneObject trs_Choice = null!;
    private SceneObject trs_SetUp = null!;
    private SceneObject trs_Mascot = null!;
    private SceneObject trs_EasyUp_Results = null!;
    private Label txt_Step_Tip = null!;
    private Label txt_TargetLv = null!;
    private Label txt_Unit = null!;
    private Button btn_Plus = null!;
    private Button btn_Minus = null!;
    private Button btn_Max = null!;
    private Button btn_Unit_Up = null!;
    private Button btn_Unit_Down = null!;

    public int TargetLevel
    {
        get;
        protected set => txt_TargetLv.Text = $"Lv. {field = value}";
    }

    /// <summary>How many levels plus and minus move the target; 0 until the second step is first entered.</summary>
    public int ChangeLevelUnit
    {
        get;
        protected set => txt_Unit.SetNumber(field = value);
    }

    protected static int[] m_LevelChangeUnit => Tables.ConfigTable12.Data.lab_levelupwizard_unitchange;

    /// <summary>The lowest level among the selected.</summary>
    protected int m_MinTargetLevel => _selected.Min(actor => actor.Level);

    /// <summary>The indexes of the chosen actors, in the order in which they were tapped.</summary>
    protected long[] SelectedIndexes => [.. _selected.Select(actor => actor.Index)];

    private protected abstract IRoster Roster { get; }

    protected abstract ScrollView Grid { get; }

    /// <summary>Actors at the level cap cannot be selected, and the selection is fixed while the level is chosen.</summary>
    protected virtual bool GuardsSelection => true;

    /// <summary>Each step says what it is for.</summary>
    protected virtual bool HasTips => true;

    private Popup_MessageBox m_PopupParent => (Popup_MessageBox)parentPanel!;

    private bool IsAnybodyLeft => !GuardsSelection || _candidates.Count == 0 || _candidates.Exists(actor => !actor.IsMaxLevel);

    private string ChooseActors =>
        Words.Of(IsAnybodyLeft ? "LAB_LEVELUPWIZARD_POPUP_DESC_STEP_1" : "LAB_LEVELUPWIZARD_POPUP_DESC_NOBODY", Roster.Word);

    private protected static Task Open(string key, ISetData data, IRoster roster)
    {
        var ask = Words.Of("LAB_LEVELUPWIZARD_POPUP_DESC_STEP_1", roster.Word);

        return UiManager.Instance.DisplayDialogWithPieceAsync(
            new MessageBoxInfo(Words.Of("LAB_LEVELUPWIZARD_POPUP_TITLE"), "", WindowSize, CloseButton(), NextButton(null, ask))
            {
                str_PieceName = key,
                pieceData = data,
            });
    }

    /// <summary>Forgets the last opening, and deals the cells anew.</summary>
    protected void Begin(EASYUP_TYPE step, bool isEmpty = false)
    {
        ClearContent();
        ChangeLevelUnit = 0;
        (btn_Plus.Action, btn_Minus.Action, btn_Max.Action) = (Plus, Minus, Max);
        (btn_Unit_Up.Action, btn_Unit_Down.Action) = (() => TurnUnit(1), () => TurnUnit(-1));

        if (!isEmpty && step == EASYUP_TYPE.LIST)
            _candidates.AddRange(Roster.Deal(Grid.Content.Object));

        foreach (var actor in _candidates)
        {
            var button = actor.Cell.Object.Get<Button>()!;

            // The selected stay bright while they cannot be tapped.
            (button.Action, button.ShadesStates) = (() => Toggle(actor), false);
        }

        Grid.Offset = 0;
        ShowStep(EASYUP_TYPE.LIST);
    }

    public override void OnHide(float duration = 0, Action<UiBase>? finished = null)
    {
        ClearContent();
        base.OnHide(duration, finished);
    }

    /// <summary>Sets the target, its price and the step size for the actors that are selected now.</summary>
    protected abstract void OnLoadSetUp();

    protected abstract void Plus();

    protected abstract void Minus();

    protected abstract void Max();

    protected abstract void TurnUnit(int direction);

    protected abstract void ShowCost(Price cost);

    /// <summary>What the level-up button does while the target can be paid.</summary>
    protected abstract void OnClickLevelUp();

    /// <summary>Shows a target with its price, the levels before and after on the cells, and the button that fits.</summary>
    protected void ShowTarget(int level, Price cost)
    {
        if (level != TargetLevel)
        {
            Sounds.Play("ui.notch");
            txt_TargetLv.Object.Get<UiClips>()!.Play(ClipSet.Hit);
        }

        TargetLevel = level;
        ShowCost(cost);
        UpdateCell();
        CheckLevelUpButtonStatus(BulkPrices.CanBeBought(cost));
    }

    private static ButtonInfo CloseButton() => new(Words.Of("LAB_LEVELUPWIZARD_POPUP_BUTTON_CLOSE"));

    private static ButtonInfo NextButton(Action? action, string refusal) =>
        Forward(Words.Of("LAB_LEVELUPWIZARD_POPUP_BUTTON_NEXT"), action, refusal);

    /// <summary>The right button of the box. Without an action it is dimmed, and says why.</summary>
    private static ButtonInfo Forward(string name, Action? action, string refusal) =>
        new(name, action) { isConfirmButton = true, closeAfterAction = false, isDimmed = action is null, disableMessage = refusal };

    private void ClearContent()
    {
        _candidates.ForEach(actor => actor.Cell.Object.Destroy());
        _candidates.Clear();
        _selected.Clear();
        ClearResults();
        LayOut(EASYUP_TYPE.LIST);
    }

    private void LayOut(EASYUP_TYPE step)
    {
        _step = step;
        trs_Choice.SetActive(step != EASYUP_TYPE.RESULT);
        trs_EasyUp_Results.SetActive(step == EASYUP_TYPE.RESULT);
        trs_SetUp.SetActive(step == EASYUP_TYPE.SETUP);
        trs_Mascot.SetActive(step != EASYUP_TYPE.SETUP);
    }

    private void ShowStep(EASYUP_TYPE step)
    {
        var isSetUp = step == EASYUP_TYPE.SETUP;

        LayOut(step);
        Describe(isSetUp ? Words.Of("LAB_LEVELUPWIZARD_POPUP_DESC_STEP_2", Roster.Word) : ChooseActors);
        txt_Step_Tip.Text = Words.Of($"LAB_LEVELUPWIZARD_POPUP_TIP_DESC_STEP_{(isSetUp ? 2 : 1)}", Roster.Word);
        txt_Step_Tip.SetActive(isSetUp ? HasTips : IsAnybodyLeft);

        if (isSetUp)
            OnLoadSetUp();
        else
            CheckNextButtonStatus();

        UpdateCell();
    }

    private void Describe(string step) => txt_TitleDesc.Text = HasTips ? step : ChooseActors;

    private void Toggle(Candidate actor)
    {
        if (actor.IsMaxLevel && GuardsSelection)
        {
            Refusal.Toast(Words.Of("LAB_LEVELUPWIZARD_POPUP_SYSMSG_CANNOTSELECTBYMAXLEVEL", Roster.Word));
            return;
        }

        if (!_selected.Remove(actor))
            _selected.Add(actor);

        // A change during the second step makes its target and price stale.
        ShowStep(_step == EASYUP_TYPE.SETUP && _selected.Count > 0 ? EASYUP_TYPE.SETUP : EASYUP_TYPE.LIST);
    }

    private void UpdateCell()
    {
        var isSetUp = _step == EASYUP_TYPE.SETUP;

        foreach (var actor in _candidates)
        {
            var isSelected = actor.Cell.IsOnlySelected = _selected.Contains(actor);
            var isDimmed = isSetUp ? !isSelected : actor.IsMaxLevel && GuardsSelection;

            actor.Cell.DisabledCell = (isDimmed, !isSetUp || (isSelected && !GuardsSelection));
            actor.Cell.ActiveEasyUp = (isSetUp && isSelected && actor.Level < TargetLevel, TargetLevel);
        }
    }

    private void CheckNextButtonStatus() => m_PopupParent.SetBtnAction(
        [CloseButton(), NextButton(_selected.Count > 0 ? () => ShowStep(EASYUP_TYPE.SETUP) : null, ChooseActors)]);

    private void CheckLevelUpButtonStatus(bool isPayable) => m_PopupParent.SetBtnAction(
    [
        new(Words.Of("LAB_LEVELUPWIZARD_POPUP_BUTTON_BACK"), () => ShowStep(EASYUP_TYPE.BACK)) { closeAfterAction = false },
        Forward(
            Words.Of("LAB_LEVELUPWIZARD_POPUP_BUTTON_LEVELUP"),
            isPayable ? OnClickLevelUp : null,
            Words.Of("LAB_LEVELUPWIZARD_POPUP_SYSMSG_CANNOTLEVELUP_MORETHANCURRENTVALUE")),
    ]);
}
