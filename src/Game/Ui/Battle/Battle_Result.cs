using Kav.Battle.Scene;
using Kav.Features.Campaign;
using Kav.Features.Tutorial;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

/// <summary>The end of a battle: what was earned and why, or what might help next time, and the ways on.</summary>
public sealed partial class Battle_Result : UiBase
{
    private const string Star = "star/on";
    private const int MostStars = 3;
    private const int TipsShown = 3;
    private const int TipsKnown = 10;
    private const int VictorySayings = 5;
    private const float RewardsSideBySide = 6;

    private SceneObject trs_BGWin = null!;
    private SceneObject trs_BGDefeat = null!;
    private SceneObject trs_victoryLeft = null!;
    private SceneObject trs_victoryRight = null!;
    private SceneObject trs_defeatLeft = null!;
    private SceneObject trs_defeatRight = null!;
    private SceneObject trs_defeatNormal = null!;
    private SceneObject trs_noRewardText = null!;
    private SceneObject trs_rewards = null!;
    private Image tex_winChar = null!;
    private Image tex_winPersona = null!;
    private Label txt_victoryStageName = null!;
    private Label txt_defeatStageName = null!;
    private Label txt_summary = null!;
    private Label txt_reason = null!;
    private Label txt_dialogue = null!;
    private Label txt_clearTime = null!;
    private Label txt_ScoreBar = null!;
    private Label txt_ScoreDesc = null!;
    private Slider sld_Score = null!;
    private Button trs_RetryBtn = null!;
    private Button trs_ExitBtn = null!;
    private Button trs_NextStageBtn = null!;
    private ScrollItemContainer<ScrollItem_starItem> stm_starItem = null!;
    private ScrollItemContainer<ScrollItem_normalMissionItem> stm_normalMissionItem = null!;
    private ScrollItemContainer<ScrollItem_rewardItem> stm_rewardItem = null!;
    private ScrollItemContainer<ScrollItem_toolTipItem> stm_toolTipItem = null!;

    private Data_BattleResult data = null!;

    private static ClientStringTable Strings => Tables.ClientStringTable;

    public static string ConvertSecondsToTimeString(int seconds) => $"{seconds / 60:00}:{seconds % 60:00}";

    /// <summary>There must be a next stage, with a star still to win.</summary>
    public static bool CheckEnableNextStageBtn(int stageId) =>
        CampaignRoad.After(stageId) is { } next && CUserInfo.Instance.GetUserClearedStage(next.stage_id) is not { ClearLv: >= MostStars };

    public override void SetData(ISetData record)
    {
        data = (Data_BattleResult)record;
        var stage = Tables.CampaignStageTable13.Require(data.stageID);
        txt_victoryStageName.Text = txt_defeatStageName.Text = BattleWords.HeadingOf(stage);

        foreach (var block in (SceneObject[])[trs_BGWin, trs_victoryLeft, trs_victoryRight])
            block.SetActive(data.IsWin);

        foreach (var block in (SceneObject[])[trs_BGDefeat, trs_defeatLeft, trs_defeatRight])
            block.SetActive(!data.IsWin);

        trs_NextStageBtn.Object.SetActive(data.IsWin && CheckEnableNextStageBtn(data.stageID));
        trs_RetryBtn.Object.SetActive(!data.IsWin || data.starCnt < MostStars);

        if (data.IsWin)
            ShowVictory(stage);
        else
            ShowDefeat();

        EntryTutorialManager.Instance.OnBattleResultPopup(this).Forget();
    }

    public override void OnEscape() => data.onExitClicked();

    internal static string MedalOf(int missionIndex) =>
        missionIndex switch { 1 => "icon/medal_bronze", 2 => "icon/medal_silver", _ => "icon/medal_gold" };

    protected override void OnCreated()
    {
        base.OnCreated();
        trs_ExitBtn.Clicked.Subscribe(_ => data.onExitClicked()).AddTo(this);
        trs_NextStageBtn.Clicked.Subscribe(_ => data.onNextClicked()).AddTo(this);
        trs_RetryBtn.Clicked.Subscribe(_ => Retry()).AddTo(this);
    }

    private void Retry()
    {
        EntryTutorialManager.Instance.OnBattleResultRetryBtnClicked(out var proceed);

        if (proceed)
            data.onRetryClicked();
    }

    private void ShowVictory(CampaignStage13Data stage)
    {
        txt_summary.Text = BattleWords.SummaryOf(stage);
        txt_clearTime.Text = ConvertSecondsToTimeString(data.clearTime);
        txt_dialogue.Text = Strings.Get($"IN_GAME_REWARD_VICTORY_TIP_{Dice.Effects.Range(0, VictorySayings) + 1}");
        tex_winChar.Show($"bust/{Tables.HeroBasicTable.Require(data.Champion.heroId).victory}");
        tex_winPersona.Show($"bust/{Tables.PersonaBasicTable.Require(data.Champion.personaId).victory}");

        var feats = data.isAdventure ? Missions() : StarConditions();
        Fill(stm_starItem, feats, (star, feat) => star.Show(feat));

        // A hero alone has all the stars for the same thing.
        var lines = data is { isAdventure: false, heroParticipantCnt: 1 } ? feats[^1..] : feats;
        Fill(stm_normalMissionItem, lines, (row, feat) => row.Show(feat));
        Fill(stm_rewardItem, data.rewardList, (cell, reward) => cell.Show(reward));

        trs_noRewardText.SetActive(data.rewardList.Count == 0);
        trs_rewards.LocalScale = new Vector3(Math.Min(1, RewardsSideBySide / Math.Max(data.rewardList.Count, 1)));
        Reveal(feats);
    }

    private void ShowDefeat()
    {
        var tips = Enumerable.Range(1, TipsKnown)
            .Select(number => Strings[$"IN_GAME_REWARD_TOOL_TIP_{number:00}"]?.value).OfType<string>().ToList();

        Dice.Effects.Shuffle(tips);
        Fill(stm_toolTipItem, [.. tips.Take(TipsShown)], (row, tip) => row.txt_desc.Text = tip);

        txt_reason.Text = Strings.Get(data.result == BATTLE_STATE_TYPE_12.DefeatTimeout ? "BATTLE_DEFEAT_TIME" : "BATTLE_DEFEAT_FALLEN");
        trs_defeatNormal.SetActive(!data.isAdventure);

        // Trying again is now the main thing to do.
        trs_RetryBtn.Object.Get<Image>()!.Show("btn/gold");
        trs_RetryBtn.Label!.Color = Theme.Current.Color("ink");

        var percentLeft = Math.Max(1, (int)((1 - data.redundantScorePerc) * 100));
        txt_ScoreBar.Text = Strings.Get("STAGE_RESULT_DEFEAT_GUIDE_PROGRESS_BAR_TEST", percentLeft);
        txt_ScoreDesc.Text = Strings.Get("STAGE_RESULT_DEFEAT_GUIDE_DESCRIPTION", data.redundantLv);
        sld_Score.Value = data.redundantScorePerc;
    }

    private List<Feat> StarConditions() => [.. Enumerable.Range(1, MostStars).Select(star => new Feat(
        star, Strings.GetBattleStarConditionString(data.heroParticipantCnt, star),
        Star, star <= data.starCnt, star <= data.beforeStarCnt))];

    private List<Feat> Missions()
    {
        var rows = Tables.CampaignAdvStageMissionTable13.FindByStageId(data.stageID);

        return [.. data.missionList.Select(mission => new Feat(
            mission.idx, rows.First(row => row.index == mission.idx).short_term,
            MedalOf(mission.idx), mission.isCleared, mission.isBeforeCleared))];
    }

    private static void Fill<TItem, TRecord>(ScrollItemContainer<TItem> list, List<TRecord> records, Action<TItem, TRecord> show)
        where TItem : ScrollItemBase, new()
    {
        list.Init(() => records.Count, (index, item) => show(item, records[index]));
        list.Refresh();
    }

    /// <summary>A star's condition, or an adventure's mission.</summary>
    private sealed record Feat(int Number, string Text, string Mark, bool IsDone, bool WasDoneBefore)
    {
        /// <summary>An empty star, or the medal's shadow.</summary>
        public void ShowUnearned(Image place)
        {
            place.Show(Mark == Star ? "star/off" : Mark);
            place.Color = Mark == Star ? Color.White : Theme.Current.Color("raised");
        }
    }
}
