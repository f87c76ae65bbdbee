using Kav.Sound;
using static Kav.UserData.CONFIRMATION_TYPE;

namespace Kav.Features.Campaign;

// What a first win has changed, played once. Each record is removed before its part plays, so no restart plays it again.
public sealed partial class CCampaignSceneBase
{
    private const int MillisecondsPerDelay = 100;

    private readonly List<CCampaignStagePresenter> m_OpenStageList = [];
    private CampaignLockState m_UnLockSpace;
    private CCampaignStageObjectPresenter? m_PlayObject;
    private CCampaignStagePresenter? m_PlayObjectStage;
    private int openedSpaceId;
    private bool isShowStageUnlockNotice;
    private CCampaignStagePresenter? _pressedEarly;
    private bool _isHurried;

    /// <summary>Whether the appear sequence is running.</summary>
    public bool isPlayNow { get; private set; }

    /// <param name="delay">In tenths of a second.</param>
    public async Task StartPlayAnimationWithDelay(float delay)
    {
        await Pause((int)(delay * MillisecondsPerDelay));
        await StartPlayAnimation();
    }

    public async Task StartPlayAnimation()
    {
        var firstWin = CAMPAIGN_STAGE_CLEAR.Value();

        try
        {
            // On a first visit the guide lies over the map.
            await this.Until(() => !Screens.HasOpenPopups);
            await PlayFirstVisitComic(firstWin);
            uiPanel.ShowPlaceBtn(false);
            isPlayNow = true;

            await Locked(AnnounceSpaces, BreakLock);
            await AnnounceScanners();
            _isHurried = false;
            await Locked(PlayChangedObject, () => PlayOpenedStages(firstWin));
        }
        finally
        {
            isPlayNow = false;

            if (this != null && uiPanel != null)
                ShowAsItStands();
        }

        _pressedEarly?.Select();
        _pressedEarly = null;
    }

    // The sequence holds the input. A press hurries its last part, and one on a stage leads there at the end.
    private void NoteEarlyPress()
    {
        if (!InputState.Current.WasPressed())
            return;

        _isHurried = true;
        _pressedEarly = HitTest.Top(InputState.Current.Pointer)?.InParents<CCampaignStagePresenter>();
    }

    private static async Task Locked(params Func<Task>[] steps)
    {
        using var busy = EventSystemScope.Lock();

        foreach (var step in steps)
            await step();
    }

    private async Task Pause(int milliseconds) => await this.Delay(milliseconds, Clock.Scaled);

    /// <summary>A pause that ends when the player presses.</summary>
    private async Task Beat(int milliseconds)
    {
        var end = Time.Scaled + milliseconds / 1000.0;
        await this.Until(() => _isHurried || Time.Scaled >= end);
    }

    /// <summary>Leaves the map ready for the player, whether the sequence has ended, has failed or is not played on this visit.</summary>
    private void ShowAsItStands()
    {
        foreach (var stage in m_OpenStageList)
        {
            stage.SetTxtColor(m_StageColorList[STAGE_BG_TYPE.ON]);
            stage.PlayStageAnimation("idle");
            stage.ShowInfo(true);
            ShowCompanions(stage, true);
            _ground.LightRoadTo(stage.StageId, isSeen: false);
        }

        m_OpenStageList.Clear();
        m_CampaignScrollBeforePos = Math.Round(ScrollPosition * Hundredths);
        uiPanel.SetWarpButtonVisible(true);
        uiPanel.ShowNextStage(CCampaignUtils.SuggestStage(m_CurrentSpaceId));
        SetCurrentPlayableStagePin();
    }

    private async Task PlayFirstVisitComic(int stageId)
    {
        if (!HasCutScene(stageId, CUT_EVENT_APPEAR_TYPE_13.CAMPAIGN_MAP_FIRST_ENTER))
            return;

        CAMPAIGN_STAGE_CLEAR.Remove(stageId);
        m_CutSceneManager = await PlayCampaignCutScene(stageId, CUT_EVENT_APPEAR_TYPE_13.CAMPAIGN_MAP_FIRST_ENTER, skip: false);
        DestroyCutSceneManager();
    }

    private async Task AnnounceSpaces()
    {
        if (openedSpaceId > 0)
        {
            WARP_OPEN_SPACE_NOTICE.RemoveFirst();
            await ShowNoticePopup(
                ResourceBundle.GetStringTableWithValue("COMMON_SPACE_OPEN_TEXT", Tables.CampaignSpaceTable13[openedSpaceId]),
                "Warp_StageOpen");
            openedSpaceId = 0;
            await IntroduceWarpButton();
        }

        if (isShowStageUnlockNotice)
        {
            CAMPAIGN_UNLOCK_NOTICE_CAMPAIGN.RemoveFirst();
            isShowStageUnlockNotice = false;
            await IntroduceWarpButton();
        }
    }

    private async Task IntroduceWarpButton()
    {
        uiPanel.SetWarpButtonAnimationIntro();
        await Pause(1500);
        uiPanel.SetWarpButtonVisible(true);
        uiPanel.SetWarpButtonAnimation();
    }

    private async Task BreakLock()
    {
        if (m_UnLockSpace != CampaignLockState.UnLocking)
            return;

        m_UnLockSpace = CampaignLockState.UnLock;
        CAMPAIGN_STAGE_UNLOCK.Remove(m_CurrentSpaceId);
        uiPanel.SetWarpButtonAnimation();
        await Pause(500);
        SetTweenFinderMove(m_CampaignScrollLimitPos, ScrollSeconds);
        await Pause(800);
        m_StageLockPrst?.PlayUnLock();
        await Pause(500);
        m_CrackObjectPrst?.SetActive(true);
        await Pause(1500);
        m_StageLockPrst?.SetActive(false);
        m_CurrentFinderId.Value = m_CampaignStageModel.CurrentPlayableStageId;
        await Pause(500);
    }

    private async Task AnnounceScanners()
    {
        if (!CAMPAIGN_STAGE_SCANNER_NOTICE.IsPending())
            return;

        ShowScannerOpenPopup();

        // The back key closes the dialog without its button.
        await this.Until(() => isShowScannerOpenPopup || !Screens.HasOpenedSystemPopup(Popup_MessageBox.Key));
        await Locked(() => Pause(500));
    }

    private async Task PlayChangedObject()
    {
        if (m_PlayObject is not { } changed)
            return;

        m_PlayObject = null;
        CAMPAIGN_STAGE_RELATED_OBJECT.RemoveAll();

        if (m_PlayObjectStage is { } stage)
        {
            await Visit(stage);
            stage.PlayStageAnimation("Clear");
            Sounds.Play("ui.mission");
            await Beat(1000);
        }

        await Visit(changed);
        m_PlayObjectStage?.PlayStageAnimation("idle");
        changed.PlayAnimation();
        _ground.ShowLamp(isSeen: true);
        await Beat(500);
        m_CurrentFinderId.Value = m_CampaignStageModel.CurrentPlayableStageId;
        await Beat(500);

        Task Visit(Component mark)
        {
            SetTweenFinderMove(GetNormalizePosOnScroll(mark.Object, Centre), ScrollSeconds);
            return Beat(500);
        }
    }

    private async Task PlayOpenedStages(int firstWin)
    {
        if (m_OpenStageList.Count == 0)
            return;

        CAMPAIGN_STAGE_CLEAR.Remove(firstWin);
        await Beat(500);

        while (m_OpenStageList is [var stage, ..])
        {
            stage.SetTxtColor(m_StageColorList[STAGE_BG_TYPE.ON]);
            _ground.LightRoadTo(stage.StageId, isSeen: true);
            await stage.AppearStage();
            m_OpenStageList.RemoveAt(0);
            ShowCompanions(stage, true);
            m_StageRewardList.GetValueOrDefault(stage.StageId)?.PlayAnimator("Reward_In");
            await Beat(250);
        }

        await Beat(300);
    }
}
