using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Features.Adventure;
using Kav.Features.Campaign;
using Kav.Ui.Hud;

namespace Kav.Features.Bridge;

// What the stage asks and gives: power, elements, difficulty, stars or missions, and their rewards.
public sealed partial class Panel_Bridge
{
    private const float LockedSummaryAlpha = 160f / 255;

    private long demandBattlePower;

    [Child("grp_Reward")] private List<Group_Reward> list_Reward = [];
    [Child("grp_AdventureReward")] private List<Group_AdventureReward> list_AdventureReward = [];
    [Child("trs_Star")] private List<SceneObject> list_Star = [];
    [Child("trs_Trophy")] private List<SceneObject> list_Trophy = [];
    [Child("trs_AttributeOn")] private Dictionary<int, SceneObject> dic_AttributeOn = [];
    private ScrollItemContainer<ScrollItem_normalMission> stm_normalMission = new();
    private Label txt_TitleDesc = null!;
    private Label txt_StageCombatPower = null!;
    private SceneObject trs_GainStar = null!;
    private SceneObject trs_GainTrophy = null!;
    private SceneObject trs_NormalInfo = null!;
    private SceneObject trs_AdventureInfo = null!;
    private SceneObject trs_EpicTip = null!;
    private SceneObject trs_StageDifficulty = null!;
    private Image sp_Difficulty = null!;
    private Label txt_Difficulty = null!;
    private Button btn_Map = null!;
    private Button btn_Summary = null!;

    public STAGE_DIFFICULTY difficulty { get; private set; }

    private bool IsAdventure => CCampaignUtils.IsAdventure(stageId);

    private bool IsOnlyStory => Tables.CampaignStageBattleMapTable15[stageId] is { IsOnlyStory: true };

    private string? Summary => Words.Find($"EPIC_SUMMERY_{stageId}");

    /// <summary>How a stage will feel to a squad with this score; unknown until a battle has been won and measured.</summary>
    public static STAGE_DIFFICULTY GetDifficulty(int stageId, int battleScore) =>
        User.BattlePivotData is { } pivot && Tables.CampaignStageBattleMapTable15.ContainsKey(pivot.stage_id)
            ? BattleFormulaDebugRuntime.Package.PredictDifficulty(stageId, battleScore, pivot)
            : STAGE_DIFFICULTY.UNKNOWN;

    /// <summary>A stage's difficulty is settled once, when its bridge first opens on a squad that the server knows.</summary>
    public void UpdateDifficulty()
    {
        if (User.GetStageDifficulty(stageId) is null && Array.Find(squadList, IsEqualBattleSquad) is { } squad
            && GetDifficulty(stageId, squad.battle_score) is not STAGE_DIFFICULTY.UNKNOWN and var found)
        {
            CGameNetwork.Instance.SendUnasked(new CApplyStageDifficultyProtocolParameter { stage_id = stageId, difficulty = (int)found }).Forget();
            User.AddStageDifficultyData(stageId, found);
        }

        ApplyDifficultyToUI(User.GetStageDifficulty(stageId)?.difficulty ?? STAGE_DIFFICULTY.UNKNOWN);
    }

    public void ApplyDifficultyToUI(STAGE_DIFFICULTY difficulty)
    {
        this.difficulty = difficulty;
        ShowDifficulty();
    }

    // What the server keeps was settled by a squad that has grown or changed since, so the word is found anew for those who stand here now.
    private void ShowDifficulty()
    {
        if (!trs_StageDifficulty.ActiveSelf)
            return;

        var squad = BattleHeroFormationInput.Of(CBattleSceneConfig.GetSpawnHeroInfoByHeroIdxArr(Board.HeroIndexes));
        (txt_Difficulty.Text, sp_Difficulty.Color) = StageInfoUtil.GetDifficultyInfo(BattleFormula.ForetellDifficulty(stageId, squad));
    }

    public void OnClickMap()
    {
        CancelSelection();

        if (Summary is not null)
            Piece_MapInfo.Open(stageId);
    }

    public void OnClickSummary()
    {
        CancelSelection();

        if (!User.HasUserClearedStage(stageId))
            UiManager.Instance.ToastMessageOnceInDuration(Words.Of("STAGE_SELECT_BUTTON_SUMMARY_SYSMSG_REQUIRE_CLEAR"));
        else if (Summary is { } summary)
            Piece_Summary.Open(txt_TitleDesc.Text, summary);
    }

    private void BindStage()
    {
        btn_Map.Action = OnClickMap;
        btn_Summary.Action = OnClickSummary;
        stm_normalMission.Init(() => Limits.MostStars, null);
        stm_normalMission.Refresh();
    }

    private void ShowStage(CampaignStage13Data stage)
    {
        var (isAdventure, record) = (IsAdventure, User.GetUserClearedStage(stageId));
        var elements = CBridgeMonsterData.GetCountStageMonstersElement(stageId);
        var earned = Enumerable.Range(1, Limits.MostStars)
            .Select(number => isAdventure ? record?.ClearedMissions.Contains(number) ?? false : number <= record?.ClearLv).ToArray();

        demandBattlePower = stage.demand_bp;
        txt_TitleDesc.Text = string.Join(' ', new[] { stage.title, stage.title2, stage.title3 }.Where(title => title.Length > 0));
        txt_StageCombatPower.SetAmount(demandBattlePower);
        btn_Summary.Object.GetOrAdd<UiGroup>().Alpha = record is null ? LockedSummaryAlpha : 1;

        foreach (var (element, marker) in dic_AttributeOn)
            marker.SetActive(elements.ContainsKey((ELEMENT_TYPE_12)element));

        foreach (var normal in (SceneObject[])[trs_GainStar, trs_NormalInfo])
            normal.SetActive(!isAdventure);

        trs_StageDifficulty.SetActive(!isAdventure && !IsOnlyStory);

        foreach (var adventure in (SceneObject[])[trs_GainTrophy, trs_AdventureInfo, trs_EpicTip])
            adventure.SetActive(isAdventure);

        foreach (var (index, mark) in (isAdventure ? list_Trophy : list_Star).Index())
            mark.SetActive(earned[index]);

        SetRewardList(isAdventure, earned);
    }

    private void SetRewardList(bool isAdventure, bool[] earned)
    {
        var first = isAdventure ? CAMPAIGN_REWARD_CATEGORY_13.MISSION1 : CAMPAIGN_REWARD_CATEGORY_13.NORMAL1;
        var rewards = Tables.CampaignStageRewardTable13.FindByStageId(stageId).ToLookup(row => row.category - first);
        var missions = Tables.CampaignAdvStageMissionTable13.FindByStageId(stageId);

        for (var index = 0; index < earned.Length; index++)
        {
            if (isAdventure)
                list_AdventureReward[index].Show(missions.ElementAtOrDefault(index)?.short_term ?? "", rewards[index], earned[index]);
            else
                list_Reward[index].Show([.. rewards[index]], earned[index]);
        }
    }

    // What a star takes depends on how many heroes go.
    private void ShowStarConditions()
    {
        var heroes = IsOnlyStory ? 1 : DeployedCount;

        stm_normalMission.Foreach((index, row) =>
        {
            // A hero alone has all the stars for winning, and so has whoever only listens.
            var stars = heroes == 0 || (heroes == 1 && index > 0) ? 0 : heroes == 1 ? Limits.MostStars : index + 1;

            row.txt_name.Text = (heroes, index) switch
            {
                (0, 0) => Words.Of("STAGE_STARCHECK_00"),
                _ when stars == 0 => "",
                _ when IsOnlyStory => Words.Of("STAGE_STARCHECK_STORY"),
                _ => Tables.ClientStringTable.GetBattleStarConditionString(heroes, index + 1),
            };

            foreach (var (number, star) in row.trs_starRoot.Children.Index())
                star.SetActive(number < stars);
        });
    }

    /// <summary>The reward for one star of an ordinary stage.</summary>
    public sealed class Group_Reward
    {
        private SceneObject trs_Reward = null!;
        private Image sp_Reward = null!;
        private SceneObject trs_Pair = null!;
        private Image sp_Hero = null!;
        private Image sp_Persona = null!;
        private Label txt_Count = null!;
        private SceneObject trs_Cleared = null!;

        internal void Show(CampaignStageReward13Data[] rows, bool isCleared)
        {
            trs_Reward.SetActive(rows.Length > 0);
            trs_Cleared.SetActive(isCleared);

            if (rows is not [.., var last])
                return;

            var type = (int)RewardUtil.ComesAs(last.reward_type, last.reward_uid, isCleared);
            RewardUtil.SetRewardInfo(sp_Reward, txt_Count, type, last.reward_uid, last.qty);

            // Where a stage gives a hero, a persona comes after them.
            var hero = rows is [.., { reward_type: USER_RESOURCE_TYPE_12.Hero } before, _] ? before : null;

            trs_Pair.SetActive(hero is not null);
            sp_Reward.SetActive(hero is null);
            txt_Count.SetActive(hero is null);

            if (hero is not null)
                (sp_Hero.Picture, sp_Persona.Picture) = (RewardUtil.GetRewardThumbnail((int)hero.reward_type, hero.reward_uid), sp_Reward.Picture);
        }
    }

    /// <summary>One mission of an adventure, with all its rewards.</summary>
    public sealed class Group_AdventureReward
    {
        private Label txt_Mission = null!;
        private ScrollView sv_RewardList = null!;

        internal void Show(string mission, IEnumerable<CampaignStageReward13Data> rewards, bool isCleared)
        {
            txt_Mission.Text = mission;
            sv_RewardList.Content.Object.DestroyChildren();

            foreach (var row in rewards)
            {
                Template.Instantiate<GridItem_BridgeRewardCell>(GridItem_BridgeRewardCell.Address, sv_RewardList.Content.Object).SetData(
                    new Data_GridItemBridgeRewardCell
                    {
                        rewardType = row.reward_type, rewardUID = row.reward_uid, rewardCount = row.qty, isCleared = isCleared,
                    });
            }

            sv_RewardList.HorizontalPosition = 0;
            sv_RewardList.Draggable = sv_RewardList.Range > 0;
        }
    }

    /// <summary>The condition for one star.</summary>
    public sealed class ScrollItem_normalMission : ScrollItemBase
    {
        public SceneObject trs_starRoot = null!;
        public Label txt_name = null!;
    }
}
