using Kav.Battle.Scene;
using Kav.Features.Scanner;
using Kav.Features.Tutorial;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

/// <summary>The end of a battle: what was earned and why, or what might help next time, and the ways on.</summary>
public sealed partial class Battle_Result : UiBase
{
    public SceneObject trs_ExitBtn = null!;
    public Button btn_gotoLab = null!;
    public Button btn_gotoScanner = null!;

    private SceneObject trs_BGWin = null!;
    private SceneObject trs_BGDefeat = null!;
    private SceneObject trs_victoryLeft = null!;
    private SceneObject trs_victoryRight = null!;
    private SceneObject trs_defeatLeft = null!;
    private SceneObject trs_defeatRight = null!;
    private Label txt_victoryStageName = null!;
    private Label txt_defeatStageName = null!;
    private SceneObject trs_RetryBtn = null!;
    private SceneObject trs_NextStageBtn = null!;
    private Button btn_battleReport = null!;
    [Child("trs_ExitBtn/Hologram")] private Button _exit = null!;
    [Child("trs_RetryBtn/Hologram")] private Button _retry = null!;
    [Child("trs_NextStageBtn/Hologram")] private Button _next = null!;
    private Data_BattleResult data = null!;

    public UiRect RetryButton => _retry.Rect;

    public static string ConvertSecondsToTimeString(int seconds) => $"{seconds / 60:00}:{seconds % 60:00}";

    public static string FormatNumberInThreeDot(long number) => $"{number:#,##0}";

    /// <summary>The stage must lead to exactly one other, not in secret, and that one must have a star or mission left to win.</summary>
    public static bool CheckEnableNextStageBtn(CampaignStage13Data? stage) =>
        stage is { next_id: [> 0 and var next], next_hide: not 1 }
        && CUserInfo.Instance.GetUserClearedStage(next)?.Grade is not >= Limits.MostStars;

    /// <summary>
    /// The map keeps only one first win in mind, so whoever went from battle to battle past a comic that waits there would never see it.
    /// </summary>
    private static bool HasComicOnMap => Tables.CutEventTable13.FindByStageId(
        CConfirmationManager.Instance.GetConfirmationValueByType(nameof(CONFIRMATION_TYPE.CAMPAIGN_STAGE_CLEAR)),
        CUT_EVENT_APPEAR_TYPE_13.CAMPAIGN_MAP_FIRST_ENTER) is not null;

    private static CUserHeroVO? LeftBehind => IsOpen(CONTENT_OPEN_TYPE.LAB) ? CUserInfo.Instance.LeftBehind : null;

    /// <summary>
    /// Whoever could have one more hero along since this very victory hears of it on the bridge, which the way to the next stage
    /// would pass by.
    /// </summary>
    private bool HasIdleNewcomer =>
        data.rewardList.Exists(reward => reward.rewardType == USER_RESOURCE_TYPE_12.Hero) && LeftBehind is not null;

    public override void SetData(ISetData record)
    {
        data = (Data_BattleResult)record;

        var contents = ContentManager.Instance;
        var opened = contents.IsOpenedContentByCondition(CONTENT_OPEN_CONDITION.STAGE_CLEAR, data.stageID);
        var stage = Tables.CampaignStageTable13[data.stageID]
            ?? throw new InvalidDataException($"No stageId:{data.stageID} exist on table campaign_stage_table_1.3");

        haveOpenContent = contents.IsOpeningContent(CONTENT_OPEN_CONDITION.STAGE_CLEAR, opened);
        txt_victoryStageName.Text = txt_defeatStageName.Text = BattleWords.HeadingOf(stage);
        trs_BGWin.SetActive(data.IsWin);
        trs_victoryRight.SetActive(data.IsWin);
        trs_BGDefeat.SetActive(!data.IsWin);
        trs_defeatRight.SetActive(!data.IsWin);
        trs_itemInfoRoot.SetActive(false);
        trs_NextStageBtn.SetActive(data.IsWin && CheckEnableNextStageBtn(stage) && !HasComicOnMap && !HasIdleNewcomer);
        trs_RetryBtn.SetActive(!data.IsWin);
        btn_gotoLab.Interactable = contents.IsOpenedContent(CONTENT_OPEN_TYPE.LAB);
        btn_gotoScanner.Interactable = contents.IsOpenedContent(CONTENT_OPEN_TYPE.SCANNER);
        DressExit(isOnlyWayOn: data.IsWin && !trs_NextStageBtn.ActiveSelf);

        if (data.IsWin)
            ShowVictory(stage);
        else
            ShowDefeat();

        EntryTutorialManager.Instance.OnBattleResultPopup(this).Forget();
        PlayResultAnimationNew().Forget();
    }

    /// <summary>Takes away the other ways on, and the advice on what a newcomer has not met yet. A lesson's fight begins again at once.</summary>
    public void OfferOnlyRetry()
    {
        _retry.Label!.Text = Words.Of("BATTLE_RETRY");
        stm_toolTipItem.Count = 0;
        txt_ScoreDesc.Text = Words.Of("TUTORIAL_DEFEAT_ADVICE");

        foreach (var hidden in (ReadOnlySpan<SceneObject>)[trs_ExitBtn, btn_gotoLab.Object, btn_gotoScanner.Object, txt_tips.Object])
            hidden.SetActive(false);
    }

    /// <summary>At first the key only shows the rest, and what has opened: it may still have been meant for the battle or its story.</summary>
    public override void OnEscape()
    {
        if (IsShown && _isRevealed && !haveOpenContent)
            Leave(data.onExitClicked);
    }

    internal static string TrophyOf(int missionIndex) =>
        missionIndex switch { 1 => "icon/trophy_bronze", 2 => "icon/trophy_silver", _ => "icon/trophy_gold" };

    protected override void OnCreated()
    {
        base.OnCreated();
        _exit.Action = () => Leave(data.onExitClicked);
        _next.Action = () => Leave(data.onNextClicked);
        _retry.Action = () => Leave(Retry);
        btn_battleReport.Action = () => Popup_BattleReport.Create();
        btn_gotoLab.Action = () => GoTo(SceneType.Lobby, WayToLab());
        btn_gotoScanner.Action = GoToScanner;
    }

    // The battle is over, so the way back leads to the lobby.
    private static void GoToScanner()
    {
        CUserInfo.Instance.collectionFromLobby = true;
        GoTo(SceneType.Collection, new CCollectionSceneConfig { fromLobby = true });
    }

    private static void GoTo<TParam>(SceneType scene, TParam param) where TParam : class
    {
        BattleManager.Instance.AbortGameAndCleanup();
        CSceneModel.Current.SetNextScene(scene, param);
    }

    private static void Fill<TItem, TRecord>(ScrollItemContainer<TItem> list, List<TRecord> records, Action<TItem, TRecord> show)
        where TItem : ScrollItemBase, new()
    {
        list.Init(() => records.Count, (index, item) => show(item, records[index]));
        list.Refresh();
    }

    private void DressExit(bool isOnlyWayOn)
    {
        _exit.SetRole(isOnlyWayOn ? ControlRole.Main : ControlRole.Usual, "btn/dark");
        _exit.Label!.Color = Theme.Current.Color(isOnlyWayOn ? "ink" : "text");
    }

    private void Leave(Action way)
    {
        _reveal?.Dispose();
        OnHide();
        way();
    }

    private void Retry()
    {
        EntryTutorialManager.Instance.OnBattleResultRetryBtnClicked(out var proceed);

        if (proceed)
            data.onRetryClicked();
    }
}
