using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

/// <param name="advStageID">The adventure's node, or -1.</param>
public sealed record Data_PopupBattlePause(int stageID, int advStageID, IBattleExits? Exits) : ISetData;

/// <summary>Stops the battle, tells what it takes to win it, and offers the ways out.</summary>
public sealed class Popup_BattlePause : UiPopup
{
    private Button btn_Background = null!;
    private Button btn_Close = null!;
    private Button btn_Resume = null!;
    private Button btn_battleReport = null!;
    private Button btn_retry = null!;
    private Button btn_endBattle = null!;
    private Button btn_SaveandExit = null!;
    private Label txt_stage = null!;
    private Label txt_goal = null!;
    private Label txt_keys = null!;
    private ScrollItemContainer<Condition> stm_condition = null!;

    private Data_PopupBattlePause data = null!;
    private bool _isPaused;
    private long _openedInFrame;

    public override void SetData(ISetData record)
    {
        var battle = BattleManager.Instance;
        var heroes = battle.HeroBySlotList.Count(hero => hero != null);
        (data, _isPaused, _openedInFrame) = ((Data_PopupBattlePause)record, true, Time.Frame);

        battle.PauseTimer();
        SoundManager.Instance.PushMusic(MusicState.Quiet);

        txt_stage.Text = Tables.CampaignStageTable13[data.stageID] is { } stage ? BattleWords.HeadingOf(stage) : "";
        txt_keys.Text = Words.Of(CUserInfo.Instance.PrefBattleUseDPad ? "BATTLE_KEYS_PAD" : "BATTLE_KEYS");
        btn_retry.Interactable = btn_endBattle.Interactable = data.Exits is not null;
        btn_SaveandExit.SetActive(
            data.Exits is not null && Tables.CampaignAdvStageTable13[data.advStageID] is { adv_type: not CAMPAIGN_ADV_STAGE_TYPE_13.START });
        txt_goal.Text = BattleWords.GoalOf(battle);

        if (data.advStageID < 0)
        {
            // A hero alone has all the stars for winning.
            var first = heroes == 1 ? Limits.MostStars : 1;
            stm_condition.Init(() => Limits.MostStars - first + 1, (index, row) => row.Show(first + index, heroes));
        }
        else
        {
            var missions = Tables.CampaignAdvStageMissionTable13.FindByStageId(data.stageID);
            stm_condition.Init(() => missions.Length, (index, row) => row.Show(missions[index]));
        }

        stm_condition.Refresh();
    }

    public override Task OnPopupEscapeAsync(Action<UiBase>? finished = null)
    {
        LetBattleGoOn();
        return base.OnPopupEscapeAsync(finished);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_battleReport.Action = () => Popup_BattleReport.Create();
        Observable.Merge(btn_Close.Clicked, btn_Resume.Clicked, btn_Background.Clicked).Subscribe(_ => Resume()).AddTo(this);
        btn_retry.Clicked.Subscribe(_ => GiveUp("BATTLE_RETRY", "Warning_PopUP_InGame_01", data.Exits!.OnRetryClicked)).AddTo(this);
        btn_endBattle.Clicked.Subscribe(_ => GiveUp("BATTLE_END", "Warning_PopUP_InGame_02", data.Exits!.OnExitClicked)).AddTo(this);
        btn_SaveandExit.Clicked.Subscribe(_ =>
            Confirm("ADVENTURE_SAVE_AND_EXIT", Words.Of("Warning_PopUP_InGame_03"), data.Exits!.OnSaveAndExitClicked)).AddTo(this);
    }

    // The lobby's cards and the tactics are chosen by the arrows too.
    protected override void OnUpdate()
    {
        var input = InputState.Current;
        var step = (input.WasStruck(Key.Down) || input.WasStruck(Key.Right) ? 1 : 0)
            - (input.WasStruck(Key.Up) || input.WasStruck(Key.Left) ? 1 : 0);

        if (step != 0 && UiManager.Instance.TopPopup == this && !InputLock.Current.IsLocked)
            UiManager.Instance.FrameNext(step);
    }

    // Late, so that the HUD does not take the same stroke for a new pause.
    protected override void OnLateUpdate()
    {
        if (InputState.Current.WasPressed(Key.Space) && Time.Frame > _openedInFrame
            && !UiManager.Instance.HasOpenedSystemPopup(Popup_MessageBox.Key) && UiManager.Instance.GetPopup<Popup_BattleReport>() == null)
            Resume();
    }

    private void Resume()
    {
        if (LetBattleGoOn())
            UiManager.Instance.ClosePopupWithFade(this);
    }

    /// <summary>Lets the battle go on; false if it does already.</summary>
    private bool LetBattleGoOn()
    {
        if (!_isPaused)
            return false;

        _isPaused = false;
        SoundManager.Instance.PopMusic();
        BattleManager.Instance.ResumeTimer();
        return true;
    }

    // Where there is a run to save, the other two ways out throw it away.
    private void GiveUp(string titleKey, string questionKey, Action leave)
    {
        if (btn_SaveandExit.Object.ActiveSelf)
            Confirm(titleKey, $"{Words.Of(questionKey)}\n{Words.Of("ADVENTURE_GIVE_UP_WARNING")}", leave, isLoss: true);
        else
            Confirm(titleKey, Words.Of(questionKey), leave);
    }

    private static void Confirm(string titleKey, string question, Action leave, bool isLoss = false)
    {
        var yes = new ButtonInfo(Words.Of("Warning_PopUP_InGame_Common_Button_01"), leave) { isLoss = isLoss };
        var no = new ButtonInfo(Words.Of("Warning_PopUP_InGame_Common_Button_02"));

        UiManager.Instance.DisplayDialog(new MessageBoxInfo(Words.Of(titleKey), question, MessageBoxInfo.UsualSize, yes, no));
    }

    private sealed class Condition : ScrollItemBase
    {
        private UiRect trs_marks = null!;
        private Image sp_star1 = null!;
        private Image sp_star2 = null!;
        private Image sp_star3 = null!;
        private Label txt_name = null!;

        public void Show(int stars, int heroes) => Show(stars, Tables.ClientStringTable.GetBattleStarConditionString(heroes, stars));

        public void Show(CampaignAdvStageMissionTable13Data mission)
        {
            Show(1, mission.short_term);
            sp_star1.Show(Battle_Result.TrophyOf(mission.index));
            trs_marks.Width = sp_star1.Rect.Width;
        }

        private void Show(int marks, string text)
        {
            sp_star2.Object.SetActive(marks > 1);
            sp_star3.Object.SetActive(marks > 2);
            txt_name.Text = text;
        }
    }
}
