using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Ui.Hud;
using static Kav.Ui.Battle.Data_BattleResult;

namespace Kav.Ui.Battle;

// After a victory: an ordinary stage's stars or an adventure's trophies, what each was for, and the rewards.
public sealed partial class Battle_Result
{
    private SceneObject trs_winChar = null!;
    private SceneObject trs_leftStarRoot = null!;
    private SceneObject trs_leftTrophyRoot = null!;
    private SceneObject trs_noRewardText = null!;
    private SceneObject trs_itemInfoRoot = null!;
    private Image tex_winChar = null!;
    private Image tex_winPersona = null!;
    private Label txt_summary = null!;
    private Label txt_dialogue = null!;
    private Label txt_clearTime = null!;
    private Label txt_standing = null!;
    private ScrollItemContainer<ScrollItem_starItem> stm_starItem = null!;
    private ScrollItemContainer<ScrollItem_trophyItem> stm_trophyItem = null!;
    private ScrollItemContainer<ScrollItem_normalMissionItem> stm_normalMissionItem = null!;
    private ScrollItemContainer<ScrollItem_advMissionItem> stm_advMissionItem = null!;
    private ScrollItemContainer<ScrollItem_rewardItem> stm_rewardItem = null!;
    private ScrollItemContainer<ScrollItem_itemInfo> stm_itemInfo = null!;

    private static SpawnHeroInfo? AnySurvivor() =>
        BattleManager.Instance is { } battle && battle.TotalHeroList.FindAll(hero => hero.IsAlive) is [_, ..] standing
            ? battle.SpawnHeroInfoArr.ElementAtOrDefault(Dice.Effects.Pick(standing).heroIdx)
            : null;

    private void ShowVictory(CampaignStage13Data stage)
    {
        var champion = data.Champion ?? AnySurvivor();

        txt_summary.Text = BattleWords.SummaryOf(stage);
        txt_clearTime.Text = ConvertSecondsToTimeString(data.clearTime);
        txt_standing.SetPair(data.HeroesStanding, "/", data.heroParticipantCnt);
        txt_dialogue.Text = Sayings.Next("IN_GAME_REWARD_VICTORY_TIP");
        tex_winChar.Picture = UiUtil.LoadTexture($"bust/{Tables.HeroBasicTable[champion?.heroId ?? 0]?.victory}")
            ?? UiUtil.LoadTexture("mascot/blazing");
        tex_winPersona.Picture = UiUtil.LoadTexture($"bust/{Tables.PersonaBasicTable[champion?.personaId ?? 0]?.victory}");
        trs_leftStarRoot.SetActive(!data.isAdventure);
        trs_leftTrophyRoot.SetActive(data.isAdventure);
        trs_noRewardText.SetActive(data.rewardList.Count == 0);

        ShowStars(data.isAdventure ? [] : [.. Enumerable.Range(1, Limits.MostStars)]);
        ShowMissions(data.isAdventure ? data.missionList : []);
        Fill(stm_rewardItem, data.rewardList, (cell, reward) => cell.Show(reward));
        ShowAll(stm_normalMissionItem, false);
        ShowAll(stm_advMissionItem, false);
        ShowAll(stm_rewardItem, false);
    }

    private void ShowStars(List<int> stars)
    {
        // For a hero alone all three conditions are the same, and are told once. A story has only one.
        var onlyReason = Tables.CampaignStageBattleMapTable15[data.stageID] is { IsOnlyStory: true } ? Words.Of("BATTLE_HEARD_OUT")
            : data.heroParticipantCnt == 1 ? Words.Of("BATTLE_WON_ALONE")
            : null;

        Fill(stm_starItem, stars, (cell, star) => cell.Show(star));
        Fill(stm_normalMissionItem, onlyReason is null ? stars : [.. stars.TakeLast(1)], (row, star) => row.Show(
            star,
            onlyReason ?? Tables.ClientStringTable.GetBattleStarConditionString(data.heroParticipantCnt, star),
            isEarned: star <= data.starCnt,
            isNew: star > data.beforeStarCnt));
    }

    private void ShowMissions(List<MissionData> missions)
    {
        var rows = Tables.CampaignAdvStageMissionTable13.FindByStageId(data.stageID);

        Fill(stm_trophyItem, missions, (cell, mission) => cell.Show(mission.idx));
        Fill(stm_advMissionItem, missions, (row, mission) =>
        {
            row.Show(mission, rows.FirstOrDefault(each => each.index == mission.idx)?.short_term ?? "");
            row.btn_info.Action = () => ShowMissionRewards(mission.idx);
        });
    }

    private void ShowMissionRewards(int missionIndex)
    {
        var rewards = Tables.CampaignStageRewardTable13.FindByStageId(data.stageID)
            .Where(row => row.category == BattleWords.RewardCategoryOf(missionIndex)).ToList();

        trs_itemInfoRoot.SetActive(rewards.Count > 0);
        AnyScreenInputCatcher.Instance.PutAwayAtNextInput(trs_itemInfoRoot);
        Fill(stm_itemInfo, rewards, (cell, reward) => cell.Show(reward));
    }
}
