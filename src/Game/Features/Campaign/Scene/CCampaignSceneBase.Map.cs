using Engine.Assets.Downloads;
using Engine.Assets.Pictures;
using static Kav.Features.Campaign.CampaignStageInfo;
using static Kav.UserData.CONFIRMATION_TYPE;

namespace Kav.Features.Campaign;

// Builds the map from the stage model, and notes what the appear sequence will have to play.
public sealed partial class CCampaignSceneBase
{
    private const string BackgroundFolder = "Assets/AddressableResources/Campaign/Prefabs/BG";
    private const int SpaceWithSmallLock = 87100004;

    // The scene's template sets these seven; the texts are addresses of templates.
    [TemplateMember] private Dictionary<STAGE_TYPE, string> m_StageBaseList = [];
    [TemplateMember] private string m_RewardTooltipTemplate = "";
    [TemplateMember] private string m_PinTemplate = "";
    [TemplateMember] private string m_HardIconTemplate = "";
    [TemplateMember] private Dictionary<STAGE_BG_TYPE, Picture> m_StageBGList = [];
    [TemplateMember] private Dictionary<STAGE_BG_TYPE, Color> m_StageColorList = [];
    [TemplateMember] private Dictionary<CAMPAIGN_MAP_OBJECT_TYPE_13, string> m_ObjectList = [];

    private readonly OrderedDictionary<int, CCampaignStagePresenter> m_StageList = [];
    private readonly Dictionary<int, CCampaignMap_RewardTooltipPresenter> m_StageRewardList = [];
    private readonly Dictionary<int, CCampaignMap_HardIconPresenter> m_StageHardIconList = [];
    private CampaignMapGround _ground = null!;
    private CCampaignStageLockPresenter? m_StageLockPrst;
    private CCampaignStageObjectPresenter? m_CrackObjectPrst;

    /// <summary>The address of the template that is a planet's <see cref="CampaignMapGround"/>.</summary>
    public static string GroundOf(int spaceId) => $"{BackgroundFolder}/{spaceId}.prefab";

    public static STAGE_BG_TYPE GetStageBGTypeByInfo(CampaignStageInfo info) =>
        info.state == BlockState.HIDE ? STAGE_BG_TYPE.EMPTY
        : info.stageType == CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE ? STAGE_BG_TYPE.SPECIAL
        : info.isAdventure ? STAGE_BG_TYPE.ADVENTURE
        : STAGE_BG_TYPE.ON;

    /// <summary>The reward that a stage's bubble promises; null once that has been won.</summary>
    public static CampaignStageReward13Data? GetTooltipRewardInfo(CampaignStageInfo stageInfo)
    {
        var cleared = User.GetUserClearedStage(stageInfo.stageId);
        var rows = Tables.CampaignStageRewardTable13.FindByStageId(stageInfo.stageId);

        if (stageInfo.isAdventure)
        {
            return Array.Find(rows, row => row.category >= CAMPAIGN_REWARD_CATEGORY_13.MISSION1
                && cleared?.ClearedMissions.Contains(row.category - CAMPAIGN_REWARD_CATEGORY_13.MISSION1 + 1) != true);
        }

        return Array.Find(rows, row => row.is_tooltip) is { } shown
            && (cleared is null || cleared.ClearLv <= shown.category - CAMPAIGN_REWARD_CATEGORY_13.NORMAL1) ? shown : null;
    }

    public async Task SetCampaignMapAsync()
    {
        if (Config is not { } config)
            return;

        (m_CurrentSpaceId, m_CampaignStageModel) = (config.spaceId, new CampaignStageModel());
        m_CampaignStageModel.SetupCampaignStage(m_CurrentSpaceId);
        CModelManager.Instance.Remove<CampaignStageModel>();
        CModelManager.Instance.Add(m_CampaignStageModel);

        await OpenMapPanel();

        var background = GroundOf(m_CurrentSpaceId);
        await AssetDownloads.Current.Download(background).Task.For(this);
        _ground = Template.Instantiate<CampaignMapGround>(background, uiPanel.trs_MapScroll);
        _ground.Setup(m_CampaignStageModel);

        PlaceStages();
        SetTweenFinderMove(GetScrollPosByStageId(m_CurrentFinderId.Value, Centre), 0);
        PlaceObjects();
        HoldBackOpenedStages();
        PlaceLock();
    }

    private async Task OpenMapPanel()
    {
        var data = new Data_PanelCampaignMap { spaceId = m_CurrentSpaceId };

        uiPanel = (Panel_CampaignMap)await Screens.OpenPanelAsync(nameof(Panel_CampaignMap), data: data).For(this);
        m_CurrentFinderId.Value = m_CampaignStageModel.CurrentPlayableStageId;
        m_CurrentFinderId.Skip(1).Subscribe(stageId => ScrollToStage(stageId).Forget()).AddTo(uiPanel);
        openedSpaceId = Math.Max(WARP_OPEN_SPACE_NOTICE.Value(), 0);

        if (openedSpaceId != 0)
            uiPanel.SetWarpButtonVisible(false);
        else
            uiPanel.SetWarpButtonAnimation();

        uiPanel.ObserveMapPlace().Subscribe(_ => ReturnToPlayableStage()).AddTo(this);
        uiPanel.ObserveFinder().Subscribe(StageFinder).AddTo(uiPanel);
        uiPanel.ObserveClosedWarp().Subscribe(_ => PlayCampaignBGM()).AddTo(uiPanel);
        uiPanel.ObserveEnterStage().Subscribe(stageId => m_StageList.GetValueOrDefault(stageId)?.Select()).AddTo(uiPanel);

        if (Tables.CampaignStageTable13[m_CampaignStageModel.CurrentPlayableStageId] is { } stage
            && Tables.CampaignEpisodeTable13[stage.episode_id] is { } episode && Tables.CampaignSpaceTable13[episode.space_id] is { } space)
            uiPanel.SetStageInfo(space.title, episode.title);
    }

    private void PlaceStages()
    {
        var isBehindCrack = false;

        foreach (var (index, info) in m_CampaignStageModel.CampaignStages.Values.Index())
        {
            if (_ground.StageSlot(index + 1) is not { } slot)
                continue;

            PlaceStage(info, slot);
            isBehindCrack |= User.Ge.CurrentValue < info.requiredGe;

            if (info.state == BlockState.HIDE || GetTooltipRewardInfo(info) is not { } reward)
                continue;

            var tooltip = Template.Instantiate<CCampaignMap_RewardTooltipPresenter>(m_RewardTooltipTemplate, slot.Parent);
            StandOn(slot, tooltip.Object);
            tooltip.Setup(reward);
            tooltip.SetActive(!isBehindCrack);
            m_StageRewardList.Add(info.stageId, tooltip);
        }
    }

    private void PlaceStage(CampaignStageInfo info, SceneObject slot)
    {
        var (look, isSpecial) = (GetStageBGTypeByInfo(info), info.stageType == CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE);
        var kind = isSpecial ? STAGE_TYPE.SPECIAL : info.isAdventure ? STAGE_TYPE.ADVENTURE : STAGE_TYPE.NORMAL;
        var stage = Template.Instantiate<CCampaignStagePresenter>(m_StageBaseList[kind], slot);

        stage.Setup(info, m_StageBGList[look], m_StageColorList[look]);
        stage.ObserveOpenBridge().Subscribe(stageId => OpenBridge(stageId).Forget()).AddTo(uiPanel);
        m_StageList.Add(info.stageId, stage);

        if (info.state == BlockState.HIDE)
            stage.SetActive(!isSpecial);
        else if (info.isHard)
            m_StageHardIconList.Add(info.stageId, Template.Instantiate<CCampaignMap_HardIconPresenter>(m_HardIconTemplate, stage.Object));
    }

    private void PlaceObjects()
    {
        var rows = m_CampaignStageModel.CampaignObjects.Values;
        var changing = rows.LastOrDefault(row => row.seq > 0 && row.AwaitsItsChange());

        foreach (var row in rows)
        {
            if (!m_ObjectList.TryGetValue(row.type, out var template) || _ground.ObjectSlot(row.map_block_no) is not { } slot)
                continue;

            slot.DestroyChildren();
            var placed = Template.Instantiate<CCampaignStageObjectPresenter>(template, slot);
            placed.Setup(row, row == changing);

            if (row == changing)
                (m_PlayObject, m_PlayObjectStage) = (placed, m_StageList.GetValueOrDefault(row.stage_id));

            if (CCampaignStageObjectPresenter.IsCrack(row.type))
                m_CrackObjectPrst = placed;
        }

        // The great lamp is lit with the embers that the planet's last stage sets free.
        if (changing?.type != CAMPAIGN_MAP_OBJECT_TYPE_13.ENERGY_RESPONSE)
            _ground.ShowLamp(isSeen: false);
    }

    private void HoldBackOpenedStages()
    {
        foreach (var stage in m_StageList.Values)
        {
            if (stage.StageState == BlockState.ON && m_CampaignStageModel.OpenStageIdList.Contains(stage.StageId))
            {
                stage.PlayStageAnimation("Empty");
                stage.SetTxtColor(m_StageColorList[STAGE_BG_TYPE.EMPTY]);
                stage.ShowInfo(false);
                ShowCompanions(stage, false);
                m_OpenStageList.Add(stage);
            }
            else if (stage.StageState != BlockState.HIDE)
            {
                _ground.LightRoadTo(stage.StageId, isSeen: false);
            }
        }
    }

    private void ShowCompanions(CCampaignStagePresenter stage, bool show)
    {
        m_StageHardIconList.GetValueOrDefault(stage.StageId)?.SetActive(show);
        m_StageRewardList.GetValueOrDefault(stage.StageId)?.SetActive(show);
    }

    private void PlaceLock()
    {
        var crack = Array.Find(
            Tables.CampaignMapObjectTable13.FindBySpaceId(m_CurrentSpaceId),
            row => CCampaignStageObjectPresenter.IsCrack(row.type) && row.required_ge > 0);

        m_UnLockSpace = CAMPAIGN_STAGE_UNLOCK.IsPending(m_CurrentSpaceId) ? CampaignLockState.UnLocking
            : User.Ge.CurrentValue < crack?.required_ge ? CampaignLockState.Lock
            : CampaignLockState.UnLock;

        CAMPAIGN_UNLOCK_NOTICE_CAMPAIGN.Remove(m_CurrentSpaceId);
        isShowStageUnlockNotice = CAMPAIGN_UNLOCK_NOTICE_CAMPAIGN.IsPending();

        if (isShowStageUnlockNotice)
            uiPanel.SetWarpButtonVisible(false);

        if (m_UnLockSpace == CampaignLockState.UnLock)
            return;

        m_CrackObjectPrst?.SetActive(false);

        if (_ground.LockSlot is not { } anchor)
            return;

        var template = m_CurrentSpaceId == SpaceWithSmallLock ? "UI_StageLock_Small" : "UI_StageLock";
        m_StageLockPrst = Template.Instantiate<CCampaignStageLockPresenter>($"{BackgroundFolder}/{template}.prefab", anchor);
        m_StageLockPrst.Setup(m_CurrentSpaceId, m_CampaignMapScrollRect.Rect.Width);
    }

    private static void StandOn(SceneObject slot, SceneObject mark) =>
        mark.Get<UiRect>()!.AnchoredPosition = slot.Get<UiRect>()!.AnchoredPosition;
}

/// <summary>The kinds of stage that have a template of their own.</summary>
public enum STAGE_TYPE
{
    NORMAL,
    ADVENTURE,
    SPECIAL,
}

/// <summary>The looks of a stage's plate.</summary>
public enum STAGE_BG_TYPE
{
    EMPTY,
    ON,
    ADVENTURE,
    SPECIAL,
}

/// <summary>How the part of a map behind its crack stands.</summary>
public enum CampaignLockState
{
    Lock,
    UnLock,
    UnLocking,
}
