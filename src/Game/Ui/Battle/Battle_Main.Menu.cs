using Kav.Battle.Scene;

namespace Kav.Ui.Battle;

// The options and the pause.
public sealed partial class Battle_Main
{
    private const int FastSpeedIdx = 1;

    private SceneObject trs_topRightMenu = null!;
    private SceneObject sp_Lock_auto = null!;
    private SceneObject sp_Lock_skip = null!;
    private SceneObject sp_Lock_speed = null!;
    private SceneObject sp_Lock_dpad = null!;
    private SceneObject sp_Lock_pause = null!;
    private Toggle tgl_auto = null!;
    private Toggle tgl_skip = null!;
    private Toggle tgl_speed = null!;
    private Toggle tgl_dpad = null!;
    private Button btn_pause = null!;

    private static CUserInfo User => CUserInfo.Instance;

    private static bool AreOptionsOpen => ContentManager.Instance.IsOpenedContent(CONTENT_OPEN_TYPE.BATTLE_MODE);

    private void InitMenu()
    {
        ShowPreferences();
        InitOption(tgl_auto, sp_Lock_auto, User.SetPrefBattleEnableAutoPersonaSkill);
        InitOption(tgl_skip, sp_Lock_skip, isOn => User.PrefBattleSkipPersonaCutScene = isOn);
        InitOption(tgl_speed, sp_Lock_speed, _ => _battle.ToggleGameSpeed());

        tgl_dpad.SetSilently(User.PrefBattleUseDPad);
        tgl_dpad.Values.Subscribe(SwitchMode).AddTo(this);
        tgl_dpad.Changed.Subscribe(_ => PlayDeckAppear()).AddTo(this);

        var isLesson = _battle.Lesson is not null;

        tgl_dpad.Interactable = btn_pause.Interactable = !isLesson;
        sp_Lock_dpad.SetActive(isLesson);
        sp_Lock_pause.SetActive(isLesson);
        Observable.Merge(tgl_dpad.Pressed, btn_pause.Pressed).Where(_ => isLesson).Subscribe(_ => ExplainLesson()).AddTo(this);
        btn_strategy.Action = OpenTactics;
        btn_pause.Clicked.Subscribe(_ => OnPause()).AddTo(this);
    }

    private void ShowPreferences()
    {
        tgl_auto.SetSilently(User.PrefBattleEnableAutoPersonaSkill);
        tgl_skip.SetSilently(User.PrefBattleSkipPersonaCutScene);
        tgl_speed.SetSilently(User.PrefNewBattleSpdIdx == FastSpeedIdx);
    }

    private void InitOption(Toggle toggle, SceneObject padlock, Action<bool> change)
    {
        var isOpen = BattleTestMode.IsOn || AreOptionsOpen;
        toggle.Interactable = isOpen;
        padlock.SetActive(!isOpen);

        toggle.Changed.Subscribe(change).AddTo(this);
        toggle.Pressed.Where(_ => !isOpen).Subscribe(_ => ExplainLock()).AddTo(this);
    }

    private static void ExplainLock()
    {
        var rule = Tables.ContentOpenTable.FindByContentType(CONTENT_OPEN_TYPE.BATTLE_MODE);

        if (Tables.CampaignStageTable13[rule?.condition_value ?? 0] is { } stage)
            UiManager.Instance.ToastMessageOnceInDuration(Words.Of("BATTLE_LOCKED", stage.title3));
    }

    private static void ExplainLesson()
    {
        if (Tables.CampaignStageTable13[Tables.ConfigTable12.Data.tutorial_stage_list[^1]] is { } last)
            UiManager.Instance.ToastMessageOnceInDuration(Words.Of("BATTLE_LESSON", last.title3));
    }

    private void UpdateMenu()
    {
        trs_topRightMenu.SetActive(_hasStarted && !_hasSpotlight);
        UpdateTacticsButton(trs_topRightMenu.ActiveSelf);
    }

    private void OnPause()
    {
        if (!btn_pause.Interactable)
            ExplainLesson();
        else if (Time.Scale > 0)
            UiManager.Instance.OpenPopup<Popup_BattlePause>(new Data_PopupBattlePause(stageID, advStageID, Exits));
    }
}
