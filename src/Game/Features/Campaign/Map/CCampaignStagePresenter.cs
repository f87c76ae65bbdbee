using Engine.Assets.Pictures;
using Kav.Assets;
using Kav.Features.Tutorial;
using Kav.Sound;
using static Kav.Features.Campaign.CampaignStageInfo;

namespace Kav.Features.Campaign;

/// <summary>One stage on the map: its plate, its stars, and the step to the bridge.</summary>
public sealed partial class CCampaignStagePresenter : Presenter<ICampaignStageView>
{
    private const int AppearMilliseconds = 1000;
    private const int SelectMilliseconds = 300;
    private const int DebugTextSize = 60;

    private readonly Subject<int> m_OnOpenBridge = new();
    private CampaignStageInfo m_StageInfo = null!;

    public int StageId => m_StageInfo.stageId;

    public BlockState StageState => m_StageInfo.state;

    private static CUserInfo User => CUserInfo.Instance;

    private static bool IsTutorial => EntryTutorialManager.Instance.IsDoingTutorial;

    // A developer's aid that wins stages without a battle. The setting is a plain file, so a player's build ignores it.
    private static bool WinsOnTouch => Const.IsInternalBuild && User.PrefDebugCampaignStageSelectClear;

    public Observable<int> ObserveOpenBridge() => m_OnOpenBridge;

    public void Setup(CampaignStageInfo info, Picture bgSprite, Color txtColor)
    {
        var (stage, isShown) = (Tables.CampaignStageTable13.Require(info.stageId), info.state != BlockState.HIDE);

        m_StageInfo = info;
        View.SetBgImage(bgSprite);
        SetTxtColor(txtColor);
        (View.NumTxt, View.ShowNumTxt, View.IsGoal) = (stage.title3, true, info.stageType == CAMPAIGN_STAGE_TYPE_13.GOAL);
        View.IsOpen = isShown || WinsOnTouch;
        PlayStageAnimation(isShown ? "idle" : "Empty");
        ShowStageOnEff(true);

        if (isShown && info.isAdventure)
            (View.TitleTxt, View.ShowTitleTxt) = (stage.title, true);

        ShowGrade();
        View.OnClickStageAsObservable().Subscribe(_ => Select()).AddTo(this);

        if (User.PrefDebugShowCharId)
            CUIFunc.AddDebugText(View.DebugTxt, $"{StageId}", 0, DebugTextSize);
    }

    public void ShowGrade()
    {
        if (StageState != BlockState.HIDE && !IsTutorial)
            View.SetGradeMark(m_StageInfo.isAdventure, m_StageInfo.grade);
    }

    public void ShowStageOnEff(bool show) => View.OnEff = show && StageState == BlockState.ON;

    public void ShowInfo(bool show)
    {
        ShowStageOnEff(show);
        View.ShowGradeMark(show);
    }

    public void ShowFindNotice(bool show) => View.ShowFindNotice = show;

    public void PlayStageAnimation(string ani) => View.PlayAnimation(ani);

    public void SetTxtColor(Color txtColor) => View.SetTxtColor(txtColor);

    public async Task AppearStage()
    {
        PlayStageAnimation("Open");
        Sounds.Play("ui.new");

        if (IsTutorial)
            return;

        await this.Delay(AppearMilliseconds, Clock.Scaled);
        ShowInfo(true);
    }

    /// <summary>What a touch on the stage does.</summary>
    public void Select()
    {
        if (StageState == BlockState.HIDE && !WinsOnTouch)
            return;

        PlayStageAnimation("Select");
        EntryTutorialManager.Instance.OnCampaignStageSelected(out var proceed);

        if (!proceed)
            return;

        if (!WinsOnTouch)
            GoToBridge().Forget();
        else if (User.PrefDebugCampaignStageClearLV is >= 1 and <= Limits.MostStars and var stars)
            ReportWin(stars);

        User.ClearLobbyDestContent();
    }

    public async Task GoToBridge()
    {
        using var busy = EventSystemScope.Lock();
        await this.Delay(SelectMilliseconds, Clock.Scaled);

        if (User.Ge.CurrentValue >= m_StageInfo.requiredGe)
            m_OnOpenBridge.OnNext(StageId);
    }

    protected override void OnCreated() => Object.GetOrAdd<CCampaignObjectVisibleController>();

    private void ReportWin(int stars) => CGameNetwork.Instance
        .Send(
            new CReportEndBattleProtocolParameter { stage_id = StageId, result = CReportEndBattleProtocolParameter.Win, clear_lv = stars })
        .Forget();
}
