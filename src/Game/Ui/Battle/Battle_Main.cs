using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Sound;

namespace Kav.Ui.Battle;

/// <summary>All that lies over a running battle. It only watches the fight, until the player aims a skill or pauses.</summary>
public sealed partial class Battle_Main : UiBase, IBattleScreen, IUsesSpace
{
    internal const float FadeSeconds = 0.2f;
    private const int None = -1;

    private SceneObject trs_hud = null!;
    private SceneObject trs_start = null!;
    private SceneObject trs_blocker = null!;

    private int stageID = None;
    private int advStageID = None;
    private bool didClearStageBefore;
    private BattleManager _battle = null!;
    private Battle_BossWarning _bossWarning = null!;
    private Battle_BossSpawnCamera _bossEntrance = null!;
    private Battle_PersonaSkillCamera _personaCutIn = null!;
    private bool _hasStarted;
    private bool _pausesAtStart;
    private bool _makesWayForPersona;

    /// <summary>The battle's HUD; null outside a battle.</summary>
    public static Battle_Main? Instance => BattleScreen.Current as Battle_Main;

    /// <summary>Where the pause menu leads. Without them it only resumes.</summary>
    public IBattleExits? Exits { get; set; }

    /// <summary>The HUD is faded out for a set piece.</summary>
    private bool MakesWay => _makesWayForPersona || _personaCutIn.IsPlaying || _bossWarning.IsPlaying || _bossEntrance.IsPlaying;

    private bool IsPlaying => _battle.State == BattleManager.GameState.Playing;

    private bool IsOver => _battle.State is BattleManager.GameState.Win or BattleManager.GameState.Lose;

    /// <param name="stageId">Of an adventure, the stage on which it stands.</param>
    /// <param name="advStageID">The adventure's node, or -1.</param>
    /// <param name="didClearStageBefore">Whether the player has won it before.</param>
    public void InitWithStageID(int stageId, int advStageID, bool didClearStageBefore)
    {
        (stageID, this.advStageID, this.didClearStageBefore) = (stageId, advStageID, didClearStageBefore);
        Init();
    }

    /// <summary>Prepares the HUD of a trial battle that is no stage.</summary>
    public void InitWithTestScene() => Init();

    public void Hide() => OnHide();

    public void Visualize()
    {
        OnShow(FadeSeconds);
        PlayDeckAppear();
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

    public void BlockTouchEvent() => trs_blocker.SetActive(true);

    public void UnBlockTouchEvent() => trs_blocker.SetActive(false);

    public void SetHudVisible(bool visible) => _makesWayForPersona = !visible;

    public void ShowPersonaCutIn(CharacterEntity? hero, string model, float seconds) => _personaCutIn.Play(hero, model, seconds);

    public void ShowOverlay(string address, float seconds)
    {
        if (PoolingManager.Instance.LoadAssetObject(address, Object, PoolingType.UI) is { } overlay)
            (overlay.isAutoDestroy, overlay.Time) = (true, seconds);
    }

    public override void OnHide(float duration = 0, Action<UiBase>? finished = null)
    {
        // Nobody could end it any more, and the battle would stand still for good.
        if (_aim is not null)
            EndAim(cast: false);

        EndTutorialIndicator();
        base.OnHide(duration, finished);
    }

    public override void OnEscape()
    {
        if (_aim is not null && MayPutBack)
            EndAim(cast: false);
        else if (_aim is null && _hasStarted && !IsOver)
            OnPause();
        else
            _pausesAtStart = !_hasStarted;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();

        if (_battle != null)
            ShowPreferences();
    }

    protected override void OnUpdate()
    {
        if (_battle == null)
            return;

        UpdateStatus();
        UpdateMissions();
        UpdatePad();
        UpdateAiming();
        UpdateMenu();

        // A battle that the player is being led out of still starts behind the loading screen. A pause there would hold up the way out.
        if (_pausesAtStart && _hasStarted && !InputLock.Current.IsLocked)
        {
            _pausesAtStart = false;
            OnPause();
        }

        Fade(trs_hud, shown: !MakesWay);
        Fade(trs_status, shown: !_hasSpotlight);

        // A click on the field casts the aimed skill, and must not also reach a card.
        if (!IsPlaying || (_aim is not null && _grip != Grip.Pad))
            BlockTouchEvent();
        else
            UnBlockTouchEvent();
    }

    private static void Fade(SceneObject block, bool shown)
    {
        var group = block.GetOrAdd<UiGroup>();
        group.Alpha += (shown ? Time.UnscaledDelta : -Time.UnscaledDelta) / FadeSeconds;
        group.TakesTouches = shown;
    }

    private void Init()
    {
        _battle = BattleManager.Instance;
        BattleScreen.Current = this;

        InitDecks();
        InitPad();
        InitMenu();
        InitStatus();
        SetupMission();
        InitCutIns();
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
}

/// <summary>The ways out of a battle.</summary>
public interface IBattleExits
{
    void OnRetryClicked();

    void OnExitClicked();

    void OnSaveAndExitClicked();
}
