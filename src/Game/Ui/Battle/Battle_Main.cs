using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Features.Tutorial;
using Kav.Sound;

namespace Kav.Ui.Battle;

/// <summary>All that lies over a running battle. It only watches the fight, until the player aims a skill or pauses.</summary>
public sealed partial class Battle_Main : UiBase, IBattleScreen
{
    private const float FadeSeconds = 0.2f;
    private const int FastSpeedIdx = 1;

    private SceneObject trs_hud = null!;
    private SceneObject trs_topRightMenu = null!;
    private SceneObject trs_start = null!;
    private SceneObject trs_blocker = null!;
    private SceneObject sp_Lock_auto = null!;
    private SceneObject sp_Lock_skip = null!;
    private SceneObject sp_Lock_speed = null!;
    private Toggle tgl_auto = null!;
    private Toggle tgl_skip = null!;
    private Toggle tgl_speed = null!;
    private Button btn_pause = null!;

    private BattleManager _battle = null!;
    private Data_PopupBattlePause _pause = null!;
    private Battle_BossWarning _bossWarning = null!;
    private Battle_BossSpawnCamera _bossEntrance = null!;
    private Battle_PersonaSkillCamera _personaCutIn = null!;
    private bool _hasStarted;
    private bool _makesWayForPersona;

    /// <summary>Null outside a battle.</summary>
    public static Battle_Main? Instance => BattleScreen.Current as Battle_Main;

    private bool IsPlaying => _battle.State == BattleManager.GameState.Playing;

    /// <param name="stageId">Of an adventure, the stage on which it stands.</param>
    /// <param name="advStageID">The adventure's node, or -1.</param>
    /// <param name="exits">Where the pause menu leads.</param>
    public void InitWithStageID(int stageId, int advStageID, IBattleExits exits)
    {
        (_battle, _pause) = (BattleManager.Instance, new Data_PopupBattlePause(stageId, advStageID, exits));
        BattleScreen.Current = this;

        InitMenu();
        InitDeck();
        InitStatus(stageId, advStageID);
        InitCutIns();
    }

    public void Hide() => OnHide();

    public void Visualize()
    {
        OnShow(FadeSeconds);
        modeNormalHeroCellList.ForEach(cell => cell.PlayAppear());
    }

    public void ShowStartText()
    {
        trs_start.SetActive(true);
        Sounds.Play("battle.start");
    }

    /// <summary>Takes the start banner away and brings the menu.</summary>
    public void HandOverToPlayer()
    {
        trs_start.SetActive(false);
        _hasStarted = true;
    }

    public void SetHudVisible(bool visible) => _makesWayForPersona = !visible;

    public void ShowPersonaCutIn(CharacterEntity hero) => _personaCutIn.Play(hero);

    public override void OnEscape()
    {
        if (_aim is not null)
            EndAim(cast: false);
        else
            OnPause();
    }

    protected override void OnUpdate()
    {
        if (_battle == null)
            return;

        UpdateStatus();
        UpdateAiming();
        UpdateHint();

        var makesWay = _makesWayForPersona || _personaCutIn.IsPlaying || _bossWarning.IsPlaying || _bossEntrance.IsPlaying;
        Fade(trs_hud, shown: !makesWay);
        Fade(trs_status, shown: _aim is null);
        trs_topRightMenu.SetActive(_hasStarted && _aim is null);
        trs_blocker.SetActive(!IsPlaying || _aim is not null || _battle.HasQueuedPersonaSkillUse());
    }

    private static void Fade(SceneObject block, bool shown)
    {
        var group = block.GetOrAdd<UiGroup>();
        group.Alpha += (shown ? Time.UnscaledDelta : -Time.UnscaledDelta) / FadeSeconds;
        group.TakesTouches = shown;
    }

    private void InitMenu()
    {
        var user = CUserInfo.Instance;
        InitOption(tgl_auto, sp_Lock_auto, user.PrefBattleEnableAutoPersonaSkill, user.SetPrefBattleEnableAutoPersonaSkill);
        InitOption(tgl_skip, sp_Lock_skip, user.PrefBattleSkipPersonaCutScene, isOn => user.PrefBattleSkipPersonaCutScene = isOn);
        InitOption(tgl_speed, sp_Lock_speed, user.PrefNewBattleSpdIdx == FastSpeedIdx, _ => _battle.ToggleGameSpeed());

        btn_pause.Interactable = !EntryTutorialManager.Instance.IsDoingTutorial;
        btn_pause.Clicked.Subscribe(_ => OnPause()).AddTo(this);
    }

    private void InitOption(Toggle toggle, SceneObject padlock, bool isOn, Action<bool> change)
    {
        var isOpen = BattleStageTestEnvironment.IsBattleSceneTestMode
            || ContentManager.Instance.IsOpenedContent(CONTENT_OPEN_TYPE.BATTLE_MODE);
        toggle.SetSilently(isOn);
        toggle.Interactable = isOpen;
        padlock.SetActive(!isOpen);

        toggle.Changed.Subscribe(change).AddTo(this);
        toggle.Pressed.Where(_ => !isOpen).Subscribe(_ => ExplainLock()).AddTo(this);
    }

    private static void ExplainLock()
    {
        var rule = Tables.ContentOpenTable.FindByContentType(CONTENT_OPEN_TYPE.BATTLE_MODE);

        if (Tables.CampaignStageTable13[rule?.condition_value ?? 0] is { } stage)
            UiManager.Instance.ToastMessageOnceInDuration(Tables.ClientStringTable.Get("BATTLE_LOCKED", stage.title3));
    }

    // Not as panels of their own: the back key must still find this one afterwards.
    private void InitCutIns()
    {
        _bossWarning = Prepare<Battle_BossWarning>();
        _bossEntrance = Prepare<Battle_BossSpawnCamera>();
        _personaCutIn = Prepare<Battle_PersonaSkillCamera>();

        _battle.BossWarned.Subscribe(_ => _bossWarning.PlayWarning()).AddTo(this);
        _battle.BossEntering.Subscribe(boss => _bossEntrance.PlaySpawnCamera(boss.Row.name)).AddTo(this);
        _battle.BossEntered.Subscribe(ShowBossHP).AddTo(this);

        T Prepare<T>() where T : BattleCutIn => Template.Instantiate($"ui/battle/{typeof(T).Name}", Object, active: false).Get<T>()!;
    }

    private void OnPause()
    {
        if (IsPlaying && btn_pause.Interactable)
            UiManager.Instance.OpenPopup<Popup_BattlePause>(_pause);
    }
}

/// <summary>The ways out of a battle.</summary>
public interface IBattleExits
{
    void OnRetryClicked();

    void OnExitClicked();
}
