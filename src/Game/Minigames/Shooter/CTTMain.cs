using Engine.Graphics;
using Engine.Physics;
using Kav.Sound;

namespace Kav.Minigames.Shooter;

/// <summary>The root of the arena shooter: it sets up the sea, counts the round in and follows the stage's waves.</summary>
public sealed partial class CTTMain : Singletone<CTTMain>
{
    private const int ReadySeconds = 4;
    private const string MovingSound = "snd_player_control_loop";

    private MiniGameSoundBase _sounds = null!;
    private MiniGamePause _pause = null!;
    private Moment _ready;
    private bool isFirstTouch;

    public ShooterScene Values { get; private set; } = null!;

    public TTStageData ttStageData { get; set; } = null!;

    public StageData StageData => ttStageData.StageOf(MiniGameRound.Mode, MiniGameRound.Zone);

    public WaveData WaveData => StageData.waveDataList[StageData.WaveAt(Hud.GetCurrentIncreaseTime())];

    public int currentWaveIdx { get; private set; }

    /// <summary>Whether the count-in is over.</summary>
    public bool isGameStart { get; private set; }

    public bool isGameEnd { get; private set; }

    public bool IsPlaying => isGameStart && !isGameEnd;

    public FlatWorld World { get; private set; } = null!;

    public SeaEffects Effects { get; private set; } = null!;

    public SeaCamera Camera { get; private set; } = null!;

    public MiniGameHudNew Hud { get; private set; } = null!;

    public SeaPanel Panel { get; private set; } = null!;

    /// <summary>The box that the hero and the mission objects stay in. Monsters swim through its walls.</summary>
    public BoxCollider Arena { get; private set; } = null!;

    public CTTHero heroMain { get; private set; } = null!;

    public CTTMonsterManager monsterManager { get; private set; } = null!;

    public CTTItemSpawner itemSpawner { get; private set; } = null!;

    public CTTJoyPad joyPad => Panel.JoyPad;

    public SceneObject itemParent { get; private set; } = null!;

    public SceneObject monsterParent { get; private set; } = null!;

    /// <summary>The items that monsters have dropped.</summary>
    public Flock<CTTItem> nomalItemList { get; private set; } = null!;

    /// <summary>The speed that a force gives a mass in the one fixed step for which it pushes.</summary>
    public static float SpeedAfterPush(float force, float mass) => force * Time.FixedSeconds / mass;

    /// <summary>Starts a round that is played alone afresh.</summary>
    public static void ResetGame() => GameLoop.Current.Post(() => CMiniGameLoader.LoadAlone());

    /// <param name="place">Where in the world it is heard from, if not from the middle.</param>
    public void PlaySound(string name, Vector3? place = null, float semitones = 0) =>
        _sounds.PlaySoundByName(name, isLoop: false, semitones, place is { } given ? Sounds.PanOf(given) : 0);

    public void PlaySoundLimit(string name) => _sounds.PlaySoundLimitByName(name);

    protected override void OnCreated()
    {
        base.OnCreated();
        (Values, ttStageData) = (ShooterScene.Load(), TTStageData.Load());
        _sounds = Object.Add(new MiniGameSoundBase { Sounds = Values.Sounds });
        Panel = MiniGameRound.AddScreen(SeaPanel.Address, Object).Get<SeaPanel>()!;
        Hud = MiniGameRound.AddScreen(MiniGameHudNew.Address, Object).Get<MiniGameHudNew>()!;
        _pause = Object.Add(new MiniGamePause { Button = Hud.btn_Pause });
        SetWorld();
        SetTimer();
        SetMiniGameHudNew();

        _pause.GaveUp += () => GameEnd(isCrashEnd: false).Forget();
        _pause.IsPaused.Subscribe(OnPaused).AddTo(this);
        _sounds.PlayMusic();
        _ready = Moment.Now;
    }

    protected override void OnUpdate()
    {
        if (isGameEnd)
            return;

        if (!isGameStart)
            Ready();

        HandleInput();
    }

    protected override void OnFixedStep()
    {
        if (IsPlaying)
            CheckWave();
    }

    private void SetWorld()
    {
        World = FlatWorld.Create(Object, Values.PixelsPerUnit, isUpright: false);
        World.Camera.FieldOrders = (Depth.Wakes, Depth.Bursts);
        Effects = new SeaEffects(World);
        Arena = new SceneObject(nameof(Arena), Object) { Layer = Layers.Wall }
            .Add(new BoxCollider { Size = new Vector3(Values.Arena.X, 1, Values.Arena.Y) });
        Arena.Object.Add(new SeaLook(Values, Values.Waters[MiniGameRound.Zone], Arena.Object.Add(new CTTBoundsResizer(Arena))));

        (itemParent, monsterParent) = (new SceneObject("Items", Object), new SceneObject("Monsters", Object));
        nomalItemList = new(itemParent, "MonsterDropItem", () => new CTTItem(this, nomalItemList));
        heroMain = new SceneObject("Hero", Object) { Layer = Layers.Hero }.Add(new CTTHero(this));
        monsterManager = Object.Add(new CTTMonsterManager(this));
        itemSpawner = Object.Add(new CTTItemSpawner(this));
        Camera = Object.Add(new SeaCamera(World, heroMain.Object, Values));
    }

    private void SetTimer()
    {
        Hud.SetTimer(StageData.gameTime);
        Hud.OnTimerEnd.Subscribe(_ => GameEnd(isCrashEnd: false).Forget()).AddTo(this);

        if (StageData.gameMode == TTGameMode.TIME_SURVIVAL)
            Hud.CurrentIncreaseTime.Subscribe(_ => AddScore(1)).AddTo(this);
    }

    private void SetMiniGameHudNew()
    {
        Hud.LieOverField(Panel.CounterHook);
        Hud.SetTargetScore(bronzeScore, silverScore, goldScore);

        if (StageData.gameMode != TTGameMode.TIME_SURVIVAL)
            return;

        Hud.HideScore();
        Hud.SetMedalPosition(Words.Of("SHOOTER_TARGET_SECONDS"));
    }

    private void Ready()
    {
        var number = ReadySeconds - 1 - (int)_ready.Age;

        if (number < 0)
            InitGame();
        else if (Panel.readyAnimation.Show(number))
            PlaySound(number > 0 ? "snd_countdown_1" : "snd_countdown_2");
    }

    private void InitGame()
    {
        isGameStart = true;
        Panel.readyAnimation.Hide();
        heroMain.Init();
        monsterManager.Init();

        if (StageData.gameMode != TTGameMode.TIME_SURVIVAL)
            itemSpawner.StartItemSpawner();

        SetJoyPad();
        Hud.StartTimer();
    }

    private void SetJoyPad()
    {
        joyPad.SetStart();
        joyPad.ObserveChangeAngle().Subscribe(Steer).AddTo(this);
        joyPad.ObserveRelease().Subscribe(_ => LetGo()).AddTo(this);
    }

    private void Steer(float angle)
    {
        if (isGameEnd || Time.Scale < 1)
            return;

        heroMain.Move(isMove: true, angle);

        if (isFirstTouch)
            return;

        isFirstTouch = true;
        PlaySound("snd_player_control_start");
        _sounds.PlaySoundByName(MovingSound, isLoop: true);
    }

    private void LetGo()
    {
        if (!isGameEnd && !_pause.IsPaused.Value)
            PlaySound("snd_player_control_end");

        StopMoving();
    }

    private void StopMoving()
    {
        isFirstTouch = false;
        _sounds.StopSoundByName(MovingSound);
        heroMain.Move(isMove: false, 0);
    }

    private void OnPaused(bool isPaused)
    {
        joyPad.isOnSkillPopup = isPaused;

        if (isPaused)
            StopMoving();
    }

    // A wave whose successor has begun as well is passed over.
    private void CheckWave()
    {
        var latest = StageData.WaveAt(Hud.GetCurrentIncreaseTime());

        if (latest <= currentWaveIdx)
            return;

        currentWaveIdx = latest;
        monsterManager.OnWaveChanged();
    }
}
