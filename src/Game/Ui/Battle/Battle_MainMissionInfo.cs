using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

/// <summary>One line of the battle's HUD: the stage's goal or an adventure's mission, with a box that lists what it gives.</summary>
public sealed class Battle_MainMissionInfo : Component
{
    private static readonly Color ClearedColor = Color.FromRgb(0xFFEB04);

    public Button itemInfoBtn = null!;
    public Button missionFoldBtn = null!;

    private Toggle trophyToggle = null!;
    private Image sp_trophy = null!;
    private Image sp_trophyShadow = null!;
    private SceneObject sp_goal = null!;
    private Label missionText = null!;
    private Label missionCntText = null!;
    private SceneObject itemInfoGO = null!;
    private ScrollItemContainer<Reward> stm_itemSample = null!;
    private IDisposable? onMissionNotifyDisposable;
    private AdvStageMissionInfo? runtimeMissionData;
    private int stageID;
    private int _starsBefore;

    public void InitWithNormalStage(int stageID, bool didClearStageBefore)
    {
        _starsBefore = didClearStageBefore ? CUserInfo.Instance.GetUserClearedStage(stageID)?.ClearLv ?? 0 : 0;
        Begin(stageID, null, BattleWords.GoalOf(BattleManager.Instance));
    }

    public void InitWithAdventureStage(int stageID, AdvStageMissionInfo runtimeMissionData)
    {
        var trophy = Battle_Result.TrophyOf(runtimeMissionData.mission.index);

        Begin(stageID, runtimeMissionData, runtimeMissionData.mission.short_term);
        sp_trophy.Show(trophy);
        sp_trophyShadow.Show(trophy);
        onMissionNotifyDisposable = runtimeMissionData.OnChangedObservable.Subscribe(_ => ShowProgress());
    }

    public void InitWithTestMode()
    {
        Begin(0, null, "TestMode");
        itemInfoBtn.SetActive(false);
    }

    public void Refresh()
    {
        if (runtimeMissionData is not null)
            InitWithAdventureStage(stageID, runtimeMissionData);
    }

    public void SetRightBtnAsDropDown() => ShowFoldButton(true);

    public void SetRightBtnAsInfoBtn() => ShowFoldButton(false);

    public void PlayCleared() => trophyToggle.Object.Get<UiClips>()!.Play(ClipSet.Hit);

    protected override void OnCreated() => itemInfoBtn.Action = ShowRewards;

    protected override void OnDestroyed() => onMissionNotifyDisposable?.Dispose();

    private void Begin(int stageId, AdvStageMissionInfo? mission, string text)
    {
        onMissionNotifyDisposable?.Dispose();
        (stageID, runtimeMissionData, missionText.Text) = (stageId, mission, text);
        itemInfoGO.SetActive(false);
        sp_goal.SetActive(mission is null);
        trophyToggle.SetActive(mission is not null);
        ShowProgress();
    }

    private void ShowProgress()
    {
        trophyToggle.IsOn = runtimeMissionData is { cleared: true };
        missionText.Color = trophyToggle.IsOn ? ClearedColor : Theme.Current.Color("text");
        missionCntText.SetActive(runtimeMissionData is { mission.clear_condition: ADV_STAGE_CLEAR_CONDITION_TYPE_13.KILL_MONSTERS });

        if (runtimeMissionData is { mission.num: var needed } progress)
            missionCntText.SetPair(progress.cleared ? needed : progress.mobKillCnt, "/", needed);
    }

    private void ShowFoldButton(bool isFolded)
    {
        missionFoldBtn.SetActive(isFolded);
        itemInfoBtn.SetActive(!isFolded);
    }

    // Filled at each opening, since the lines trade their missions when one is cleared.
    private void ShowRewards()
    {
        var rows = Tables.CampaignStageRewardTable13.FindByStageId(stageID)
            .Where(row => runtimeMissionData is null || row.category == BattleWords.RewardCategoryOf(runtimeMissionData.mission.index))
            .ToList();

        itemInfoGO.SetActive(rows.Count > 0);
        AnyScreenInputCatcher.Instance.PutAwayAtNextInput(itemInfoGO);
        stm_itemSample.Init(() => rows.Count, (index, item) =>
        {
            var stars = Math.Min(rows[index].category - CAMPAIGN_REWARD_CATEGORY_13.NORMAL1 + 1, Limits.MostStars);

            item.Show(rows[index], runtimeMissionData is null ? stars : 0, runtimeMissionData?.beforeCleared ?? stars <= _starsBefore);
        });
        stm_itemSample.Refresh();
    }

    private sealed class Reward : ScrollItemBase
    {
        private Image sp_Reward = null!;
        private Label txt_Count = null!;
        private SceneObject trs_Cleared = null!;
        private SceneObject rootStartHori = null!;

        public void Show(CampaignStageReward13Data row, int stars, bool isObtained)
        {
            var type = (int)RewardUtil.ComesAs(row.reward_type, row.reward_uid, isObtained);
            RewardUtil.SetRewardInfo(sp_Reward, txt_Count, type, row.reward_uid, row.qty);
            trs_Cleared.SetActive(isObtained);
            rootStartHori.SetActive(stars > 0);

            foreach (var (index, star) in rootStartHori.Children.Index())
                star.SetActive(index < stars);
        }
    }
}
