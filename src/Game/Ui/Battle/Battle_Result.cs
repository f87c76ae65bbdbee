using Kav.Battle.Scene;
using Kav.Features.Campaign;
using Kav.Features.Lobby;
using Kav.Features.Scanner;
using Kav.Features.Tutorial;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

/// <summary>The end of a battle: what was earned and why, or what might help next time, and the ways on.</summary>
public sealed partial class Battle_Result : UiBase
{
    private const string Star = "star/on";
    private const int VictorySayings = 5;
    private const float RewardsSideBySide = 6;

    public SceneObject trs_ExitBtn = null!;
    public Button btn_gotoLab = null!;
    public Button btn_gotoScanner = null!;

    private SceneObject trs_BGWin = null!;
    private SceneObject trs_BGDefeat = null!;
    private SceneObject trs_victoryLeft = null!;
    private SceneObject trs_victoryRight = null!;
    private SceneObject trs_defeatLeft = null!;
    private SceneObject trs_defeatRight = null!;
    private SceneObject trs_noRewardText = null!;
    private SceneObject trs_rewards = null!;
    private Image tex_winChar = null!;
    private Image tex_winPersona = null!;
    private Label txt_victoryStageName = null!;
    private Label txt_defeatStageName = null!;
    private Label txt_summary = null!;
    private Label txt_dialogue = null!;
    private Label txt_clearTime = null!;
    private Label txt_standing = null!;
    private SceneObject trs_RetryBtn = null!;
    private SceneObject trs_NextStageBtn = null!;
    [Child("trs_ExitBtn/Hologram")] private Button _exit = null!;
    [Child("trs_RetryBtn/Hologram")] private Button _retry = null!;
    [Child("trs_NextStageBtn/Hologram")] private Button _next = null!;
    private ScrollItemContainer<ScrollItem_starItem> stm_starItem = null!;
    private ScrollItemContainer<ScrollItem_normalMissionItem> stm_normalMissionItem = null!;
    private ScrollItemContainer<ScrollItem_rewardItem> stm_rewardItem = null!;

    private Data_BattleResult data = null!;

    public static string ConvertSecondsToTimeString(int seconds) => $"{seconds / 60:00}:{seconds % 60:00}";

    /// <summary>There must be a next stage, with a star still to win.</summary>
    public static bool CheckEnableNextStageBtn(int stageId) =>
        CampaignRoad.After(stageId) is { } next
        && CUserInfo.Instance.GetUserClearedStage(next.stage_id) is not { ClearLv: >= Limits.MostStars };

    public override void SetData(ISetData record)
    {
        data = (Data_BattleResult)record;
        var stage = Tables.CampaignStageTable13.Require(data.stageID);
        txt_victoryStageName.Text = txt_defeatStageName.Text = BattleWords.HeadingOf(stage);

        foreach (var block in (SceneObject[])[trs_BGWin, trs_victoryLeft, trs_victoryRight])
            block.SetActive(data.IsWin);

        foreach (var block in (SceneObject[])[trs_BGDefeat, trs_defeatLeft, trs_defeatRight])
            block.SetActive(!data.IsWin);

        trs_NextStageBtn.SetActive(data.IsWin && CheckEnableNextStageBtn(data.stageID));
        trs_RetryBtn.SetActive(!data.IsWin || data.starCnt < Limits.MostStars);
        Offer(btn_gotoLab, CONTENT_OPEN_TYPE.LAB, CampaignRoad.CanSquadGrow);
        Offer(btn_gotoScanner, CONTENT_OPEN_TYPE.SCANNER, CSceneModel.Current.CanEnter(SceneType.Collection));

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
        _exit.Clicked.Subscribe(_ => data.onExitClicked()).AddTo(this);
        _next.Clicked.Subscribe(_ => data.onNextClicked()).AddTo(this);
        _retry.Clicked.Subscribe(_ => Retry()).AddTo(this);

        btn_gotoLab.Action = () => GoTo(
            SceneType.Lobby, new CLobbySceneData { destContent = ContentType.Lab, entryContent = ContentType.Battle });
        btn_gotoScanner.Action = () => GoTo(SceneType.Collection, new CCollectionSceneConfig { fromLobby = true });
    }

    private static void Offer(Button way, CONTENT_OPEN_TYPE place, bool exists)
    {
        way.Object.SetActive(exists);
        way.Interactable = ContentManager.Instance.IsOpenedContent(place);
    }

    private static void GoTo<TParam>(SceneType scene, TParam param)
        where TParam : class
    {
        BattleManager.Instance.AbortGameAndCleanup();
        CSceneModel.Current.SetNextScene(scene, param);
    }

    private void Retry()
    {
        EntryTutorialManager.Instance.OnBattleResultRetryBtnClicked(out var proceed);

        if (proceed)
            data.onRetryClicked();
        else
            OnHide();
    }

    private void ShowVictory(CampaignStage13Data stage)
    {
        txt_summary.Text = BattleWords.SummaryOf(stage);
        txt_clearTime.Text = ConvertSecondsToTimeString(data.clearTime);
        txt_standing.SetPair(data.HeroesStanding, "/", data.heroParticipantCnt);
        txt_dialogue.Text = Words.Of($"IN_GAME_REWARD_VICTORY_TIP_{Dice.Effects.Range(0, VictorySayings) + 1}");
        tex_winChar.Show($"bust/{Tables.HeroBasicTable.Require(data.Champion.heroId).victory}");
        tex_winPersona.Show($"bust/{Tables.PersonaBasicTable.Require(data.Champion.personaId).victory}");

        var feats = data.isAdventure ? Missions() : StarConditions();
        Fill(stm_starItem, feats, (star, feat) => star.Show(feat));

        var isAlone = data is { isAdventure: false, heroParticipantCnt: 1 };
        var lines = isAlone ? [feats[^1] with { Text = Words.Of("BATTLE_WON_ALONE") }] : feats;
        Fill(stm_normalMissionItem, lines, (row, feat) => row.Show(feat));
        Fill(stm_rewardItem, data.rewardList, (cell, reward) => cell.Show(reward));

        trs_noRewardText.SetActive(data.rewardList.Count == 0);
        trs_rewards.LocalScale = new Vector3(Math.Min(1, RewardsSideBySide / Math.Max(data.rewardList.Count, 1)));
        Reveal(feats);
    }

    private List<Feat> StarConditions() => [.. Enumerable.Range(1, Limits.MostStars).Select(star => new Feat(
        star, Tables.ClientStringTable.GetBattleStarConditionString(data.heroParticipantCnt, star),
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
