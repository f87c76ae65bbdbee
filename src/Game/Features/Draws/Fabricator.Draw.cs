using Kav.Features.Draws.Rules;
using Kav.Features.GrowthGoals;
using Kav.Features.Lobby;
using Kav.Sound;

namespace Kav.Features.Draws;

/// <summary>What the skip button of a draw cuts short.</summary>
public enum SkipPhase
{
    None,

    /// <summary>The machine's run.</summary>
    Actives,

    /// <summary>The reveal of the results.</summary>
    Result,
}

// A draw from the pull to the idle machine. Request and machine run side by side; the reveal waits for both.
public sealed partial class Fabricator
{
    private const int CollectStepMilliseconds = 50;
    private const int CollectEndMilliseconds = 800;

    private SkipPhase currentSkipPhase;
    private bool isSkip;
    private bool isShowResultPopup;

    /// <summary>The results of the running draw; empty until the server has answered.</summary>
    private List<FabricatorData> _records = [];

    private SceneObject resultPopup = null!;
    private SceneObject resultRemainMain = null!;
    private SceneObject collectBtnParent = null!;
    private SceneObject txt_GearHint = null!;
    private SceneObject sp_Waiting = null!;
    private FabricatorItemInfoPopup fabricatorItemInfoPopup = null!;

    [Child("btn_Collect")]
    private Button collectBtn = null!;

    [Child("btn_Skip")]
    private Button skipBtn = null!;

    [Child("trs_Collecting")]
    private List<SceneObject> collectBackFrontUI = null!;

    // These have an entry for each of the three tabs.
    [Child("trs_Run")]
    private List<FabricatorEvent> actives = null!;

    [Child("trs_Ground")]
    private List<SceneObject> results = null!;

    [Child("trs_Remain")]
    private List<SceneObject> resultRemainResource = null!;

    // These have an entry for each of the five draws.
    [Child("trs_Grid")]
    private List<SceneObject> resultGambles = null!;

    [Child("grp_Again")]
    private List<Group_Repurchase> repurchaseBtns = null!;

    private List<FabricatorResultItem>[] _slots = [];

    /// <summary>The grade of the running draw's best result; NONE until the server has answered.</summary>
    public ITEM_GRADE_TYPE BestRarity => _records.Select(record => record.RarityIn(selectedIndex)).DefaultIfEmpty().Max();

    private List<FabricatorResultItem> Slots => _slots[selectedIndex.Slot];

    /// <summary>Whether a press on a result tells more about it.</summary>
    private bool AreResultsOpen { set => Slots.ForEach(slot => slot.Object.Get<Button>()!.Interactable = value); }

    /// <summary>Starts the chosen draw.</summary>
    public void ActiveMachine()
    {
        if (preIdleIndex == PreIdleIndex.None)
            return;

        MascotAnnouncer.Dismiss();
        skipBtn.SetActive(true);
        actives[TabIndex].Object.SetActive(true);
        uiMachine.Object.SetActive(false);
        Ui.HideMainHUD();
        RunDraw(RequestResult).Forget();
    }

    /// <summary>Opens the result page, when the machine has run.</summary>
    public void SetResult()
    {
        ShowOnly(resultGambles, selectedIndex.Slot);
        ShowOnly(results, TabIndex);
        ShowOnly(resultRemainResource, TabIndex);
        resultPopup.SetActive(true);
        sp_Waiting.SetActive(true);
        isShowResultPopup = true;
    }

    private void BindResults()
    {
        _slots = [.. resultGambles.Select(grid => grid.AllInChildren<FabricatorResultItem>(includeInactive: true))];
        collectBtn.Action = () => CollectResult(again: SelectedIndex.None).Forget();
        skipBtn.Action = () => SetSkipOn().Forget();
        skipShowBtn.Action = () => SetSkipShow().Forget();

        foreach (var (slot, group) in repurchaseBtns.Index())
            group.btn_Again.Action = () => RepurchaseButtonClicked((SelectedIndex)(slot + 1));

        foreach (var (place, slot) in _slots.SelectMany(slots => slots.Index()))
            slot.Object.Get<Button>()!.Action = () => HandleButtonClick(place);
    }

    // However a draw goes wrong, the player gets the machine and the HUD back.
    private async Task RunDraw(Func<Task<bool>> takeResult)
    {
        var isRevealed = false;

        try
        {
            if (!await takeResult())
                return;

            await this.Until(() => isShowResultPopup);
            await Reveal();
            ShowChoices();
            isRevealed = true;
        }
        finally
        {
            if (!isRevealed && IsAlive)
                GiveUpDraw();
        }
    }

    private async Task<bool> RequestResult()
    {
        var stored = fabricatorResultData.Of(selectedIndex);
        var drawn = IsPreview ? stored.data : await _offers.Draw(selectedIndex).For(this);

        if (drawn is [])
            Refuse(IsSoldOut ? "SYSMSG_FABRICATOR_NOT_REMAINING_NEW_HEROES" : "SYSMSG_FABRICATOR_NOTHING_DRAWN");

        if (drawn is null or [])
            return false;

        _records = stored.data = [.. drawn.Take(Slots.Count)];

        if (!IsPreview)
            UnseenDraw.Remember(selectedIndex, _records);

        return true;
    }

    // A refusal means that the offers on the machine are not the server's any more.
    private void GiveUpDraw()
    {
        ResetUI();

        if (!CGameNetwork.Instance.IsEndingSession)
            RefreshOffers();
    }

    private async Task SetSkipOn()
    {
        await this.NextFrame();

        if (IsIdle)
            return;

        isSkip = true;
        skipBtn.SetActive(false);

        if (currentSkipPhase == SkipPhase.Actives)
            actives[TabIndex].Skip();
    }

    private void ShowChoices()
    {
        UnseenDraw.Forget();

        var left = resultRemainResource[TabIndex].InChildren<Label>(includeInactive: true)!;

        left.SetAmount(User.GetUserResource(selectedIndex.Currency));
        resultRemainMain.SetActive(true);
        collectBtnParent.SetActive(true);
        AreResultsOpen = selectedIndex.IsGear;
        txt_GearHint.SetActive(selectedIndex.IsGear);
        skipBtn.SetActive(false);

        foreach (var (slot, group) in repurchaseBtns.Index())
        {
            var draw = (SelectedIndex)(slot + 1);
            var isOffered = draw.Currency == selectedIndex.Currency && _offers.StateOf(draw) != OfferState.Unavailable;

            group.Show(isOffered, _offers.PriceOf(draw), _offers.CanDraw(draw));
        }
    }

    private void HandleButtonClick(int place) => fabricatorItemInfoPopup.ShowGearInfo(_records[place].idx);

    private void RepurchaseButtonClicked(SelectedIndex draw)
    {
        if (_offers.ObstacleTo(draw) is { } obstacle)
            Refuse(obstacle);
        else
            CollectResult(again: draw).Forget();
    }

    /// <param name="again">The draw that follows at once, without the lever; None leads back to the idle machine.</param>
    private async Task CollectResult(SelectedIndex again)
    {
        Ui.ClearAllToastMessages();
        collectBtnParent.SetActive(false);
        AreResultsOpen = false;
        collectBackFrontUI.ForEach(light => light.SetActive(true));
        Sounds.Play("ui.confirm");

        foreach (var slot in Slots.Take(_records.Count))
        {
            slot.Play("Out");
            Sounds.Play("reward.fly");
            await this.Delay(CollectStepMilliseconds, Clock.Scaled);
        }

        await this.Delay(CollectEndMilliseconds, Clock.Scaled);

        if (again == SelectedIndex.None)
        {
            ResetUI();
            return;
        }

        ResetResult();
        selectedIndex = again;
        ActiveMachine();
    }

    private void ResetResult()
    {
        SceneObject[] shown =
        [
            .. actives.Select(run => run.Object), .. collectBackFrontUI, .. _slots.SelectMany(slots => slots).Select(slot => slot.Object),
            resultPopup, resultRemainMain, collectBtnParent, skipBtn.Object, skipShowBtn.Object, personaStoneIntro, personaStoneFinish,
            fabricatorPersonaShow.Object, fabricatorHeroShow.Object,
        ];

        Array.ForEach(shown, part => part.SetActive(false));
        (_records, isShowResultPopup, isSkip, currentSkipPhase) = ([], false, false, SkipPhase.Actives);
    }

    private void ResetUI()
    {
        ResetResult();
        uiMachine.Object.SetActive(true);
        Ui.ShowMainHUD();
        fabricatorLeverController.Reset();
        (selectedIndex, _isLeftover) = (oldSelectedIndex, true);
        FallBackToSingle();
        ShowOffers();
    }

    // What a draw of ten has left may still pay for a single one.
    private void FallBackToSingle()
    {
        var single = selectedIndex - 1;

        if (selectedIndex.IsTen && !_offers.CanDraw(selectedIndex) && _offers.CanDraw(single))
            selectedIndex = single;
    }

    /// <summary>A button that draws again, whose price turns red when it cannot be paid.</summary>
    private sealed class Group_Repurchase
    {
        public Button btn_Again = null!;
        public Label txt_Price = null!;
        public Label txt_PriceRed = null!;

        public void Show(bool isOffered, int price, bool isAffordable)
        {
            btn_Again.Object.Parent!.SetActive(isOffered);
            txt_Price.Text = txt_PriceRed.Text = CMiscFunc.ChangeNumberToString(price);
            txt_Price.SetActive(isAffordable);
            txt_PriceRed.SetActive(!isAffordable);
        }
    }
}
