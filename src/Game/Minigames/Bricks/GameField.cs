using Engine.Graphics;
using Engine.Physics;

namespace Kav.Minigames.Bricks;

/// <summary>The root of the brick-breaker: it sets up the field and leads one stage through its chain of states.</summary>
public sealed partial class GameField : Component
{
    private const float BorderThickness = 4;

    private bool _isQuit;

    public BricksScene Values { get; private set; } = null!;

    public InfoManager InfoManager { get; private set; } = null!;

    public int StageCode { get; private set; }

    public MissionData Mission { get; private set; } = null!;

    public FlatWorld World { get; private set; } = null!;

    public BricksEffects Effects { get; private set; } = null!;

    public SoundHelper SoundHelper { get; private set; } = null!;

    public BgManager BgManager { get; private set; } = null!;

    public Paddle Paddle { get; private set; } = null!;

    public Spawn Spawn { get; private set; } = null!;

    public HudPanel HudPanel { get; private set; } = null!;

    public HeartPanel HeartPanel => HudPanel.HeartPanel;

    public PlayTimer ReadyTimer { get; private set; } = null!;

    public float StartDelay => Values.StartDelay;

    /// <summary>The stage's whole time, in seconds.</summary>
    public float RemainingTime { get; set; }

    /// <summary>The state of the round; none before the first frame, and after the last state.</summary>
    public GameState? GameState { get; private set; }

    /// <summary>Whether the round is decided, and nothing on the field counts any more.</summary>
    public bool IsHalted { get; private set; }

    /// <summary>Whether the stage's own goal has been reached: the wall is down, or the boss beaten.</summary>
    public bool IsCleared => Mission.Mission switch
    {
        MissionKind.Clear => Spawn.BlockCount == 0,
        MissionKind.Boss => !Spawn.IsBossAlive,
        _ => false,
    };

    /// <summary>Whether play, once begun, cannot go on.</summary>
    public bool IsOver => IsHalted || IsCleared || HeartPanel.Life < 1 || HudPanel.PlayTimer.FlowTime == 0;

    private MiniGamePause Pause { get; set; } = null!;

    public void ExecuteState(GameState? state)
    {
        (GameState, _isQuit) = (state, state is null);

        if (_isQuit)
            CLogger.Log("Current state is Quit!");

        state?.PrintState();
        state?.ExecuteState(this);
    }

    public void Retry() => _isQuit = false;

    /// <summary>Ends play: the clock stops and all that flies is taken away, so that nothing scores or hurts after the end.</summary>
    public void Halt()
    {
        if (IsHalted)
            return;

        (IsHalted, Pause.IsAllowed, HudPanel.PlayTimer.IsWorking, HudPanel.ScoreCounter.IsInAHurry) = (true, false, false, true);
        DropAllBalls();
        Paddle.StandDown(isWinner: IsCleared);
        Spawn.StandDown();

        if (IsCleared)
            BgManager.FlashRoom();
    }

    protected override void OnCreated()
    {
        var data = BricksData.Load();

        (Values, InfoManager) = (data.Scene, new InfoManager(data, BricksStages.Load()));
        StageCode = InfoManager.CodeOf(MiniGameRound.Mode, MiniGameRound.Zone);
        CLogger.Log("Stage code is {0}", StageCode);
        Mission = InfoManager.GetMissionData(StageCode)!;
        World = FlatWorld.Create(Object, Values.PixelsPerUnit);
        World.Camera.StandsOnFloor = true;
        Effects = new BricksEffects(World);
        SoundHelper = new SoundHelper(Object.Add(new MiniGameSoundBase { Sounds = data.Sounds }));
        BgManager = Object.Add(new BgManager(this));
        HudPanel = MiniGameRound.AddScreen(HudPanel.Address, Object).Get<HudPanel>()!;
        ReadyTimer = Object.Add<PlayTimer>();
        Pause = Object.Add(new MiniGamePause { Button = HudPanel.btn_Pause });
        Spawn = new SceneObject(nameof(Spawn), Object).Add(new Spawn(this));
        Paddle = new SceneObject("Field_Paddle", Object).Add(new Paddle(this));
        AddBorders();
        AddMainBall();

        Pause.GaveUp += Halt;
        AttachPaddleEventHandler();
    }

    protected override void OnUpdate()
    {
        // A round that is decided in the very frame of a pause waits for the player, too.
        if (_isQuit || Pause.IsPaused.Value)
            return;

        if (GameState is null)
        {
            MiniGameSoundBase.ClearSfx();
            ExecuteState(new EnterState());
        }
        else if (GameState.CheckCondition(this))
        {
            ExecuteState(GameState.NextState());
        }

        if (GameState is not (EndState or ResultState) && MiniGameRound.TakeForcedMedal() is { } medal)
            Force(medal);
    }

    protected override void OnLateUpdate()
    {
        HudPanel.ShowRespawn(IsHalted ? 0 : Paddle.RespawnTime, World.Camera.WorldToCanvas(Paddle.GetOnYourMark()));
        HudPanel.ShowMood(
            IsHalted ? (Mission.MedalFor(HudPanel.ScoreCounter.Score) > 0 ? "mascot/blazing" : "mascot/smoking")
            : Paddle.IsRespawnFlag ? "mascot/smoking"
            : Spawn.Bullets.Live.Count > 0 ? "mascot/flickering"
            : BallCount >= 3 ? "mascot/blazing"
            : HeartPanel.Life == 1 ? "mascot/guttering"
            : "mascot/glowing");
    }

    private void Force(int medal)
    {
        var score = medal > 0 ? Mission.ScoreFor(medal) : HudPanel.ScoreCounter.Score;

        HudPanel.ScoreCounter.ResetScore(score);
        HudPanel.PlayTimer.ResetTimer();
        MiniGameRound.Record(medal, score);
        Halt();
    }

    // Thick, so that a ball that a new brick or the paddle shoves into one is put back on the field's side.
    private void AddBorders()
    {
        var (left, right, top, bottom) = Values.Borders;
        var (across, upright) = (right - left + 2 * BorderThickness, top - bottom + 2 * BorderThickness);

        Add("Border_Left", new(left - BorderThickness / 2, 0), new(BorderThickness, upright));
        Add("Border_Right", new(right + BorderThickness / 2, 0), new(BorderThickness, upright));
        Add("Border_Top", new(0, top + BorderThickness / 2), new(across, BorderThickness));
        Add("Border_Bottom", new(0, bottom - BorderThickness / 2), new(across, BorderThickness));

        void Add(string name, Vector2 place, Vector2 size) =>
            new SceneObject(name, Object) { Position = new(place, 0), Layer = Layers.Wall }.Add(new BoxCollider { Size = new(size, 1) });
    }
}
