using Kav.Assets;

namespace Kav.Minigames.Match3;

/// <summary>Hears of a step in a round of the match-3.</summary>
public delegate void GameStateEvents();

/// <summary>Leads one round of the match-3: it loads the level, builds its boards, keeps the score and runs the states.</summary>
public sealed partial class LevelManager : Singletone<LevelManager>, IUsesSpace
{
    /// <summary>Width of a square, in units of the world.</summary>
    public const float squareWidth = 1.2f;

    private const float TickGap = 0.11f;
    private const int Ticks = 4;
    private const float GoAt = 1.1f;
    private const float ReadySeconds = 1.6f;

    private Match3Data _data = null!;
    private MiniGamePause _pause = null!;
    private GameState GameStatus;
    private Moment _entered;
    private int timerCount;

    public event GameStateEvents? OnEnterGame;

    /// <summary>Raised when a level has been loaded, and for a reshuffle.</summary>
    public event GameStateEvents? OnLevelLoaded;

    public event GameStateEvents? OnWaitForTutorial;

    public event GameStateEvents? OnMenuPlay;

    public event GameStateEvents? OnMenuComplete;

    /// <summary>The player has pressed a piece.</summary>
    public event GameStateEvents? OnStartPlay;

    public event GameStateEvents? OnTurnEnd;

    public event GameStateEvents? OnCombo;

    public static LevelManager THIS => Instance;

    /// <summary>The number of the level to load.</summary>
    public int Match3GameStage { get; init; }

    /// <summary>Played in place of the numbered level from the next preparation on.</summary>
    public LevelData? GivenLevel { get; set; }

    public LevelData levelData { get; private set; } = null!;

    public List<FieldBoard> fieldBoards { get; } = [];

    /// <summary>The board that is being played.</summary>
    public FieldBoard field => fieldBoards[levelData.currentSublevelIndex];

    /// <summary>Counted from 1.</summary>
    public int CurrentSubLevel => levelData.currentSublevelIndex + 1;

    public int Score { get; private set; }

    public int winRewardAmount { get; private set; }

    public DebugSettings DebugSettings { get; set; } = new();

    public AdditionalSettings AdditionalSettings { get; set; } = null!;

    public CellarLooks Looks { get; private set; } = null!;

    public GameState gameStatus
    {
        get => GameStatus;
        set
        {
            (GameStatus, _entered) = (value, Moment.Now);
            Enter(value);
        }
    }

    /// <summary>Seconds since the state was entered.</summary>
    public float StateAge => _entered.Age;

    private static MiniGameHudNew Hud => MiniGameHudNew.Instance;

    private static MiniGameSoundBase Sounds => MiniGameSoundBase.Instance;

    public int GetLastSubLevel() => fieldBoards.Count;

    public void RestartLevel() => gameStatus = GameState.PrepareGame;

    protected override void OnCreated()
    {
        base.OnCreated();
        (_data, AdditionalSettings) = (Match3Data.Load(), Match3Data.Scriptable<AdditionalSettings>());
        winRewardAmount = Match3Data.Scriptable<WinReward>().winRewardAmount;

        if (Const.IsInternalBuild)
            DebugSettings = Match3Data.Scriptable<DebugSettings>();

        Object.Add(new MiniGameSoundBase { Sounds = _data.Sounds }).PlayMusic();
        Looks = Object.Add(new CellarLooks(this, _data));
        MiniGameRound.AddScreen(MiniGameHudNew.Address, Object);
        _pause = Object.Add(new MiniGamePause { Button = Hud.btn_Pause });
        _pause.GaveUp += GiveUp;
        _pause.IsPaused.Subscribe(OnPaused).AddTo(this);
        ListenTo(Object.Add(new InputHandler(Looks.World)));
        RestartLevel();
    }

    protected override void OnUpdate()
    {
        if (_pause.IsPaused.Value)
            return;

        RunTurn(Time.Delta);
        ReadKeys();

        switch (GameStatus)
        {
            case GameState.WaitForPopup: CountIn(); break;
            case GameState.Playing when !DragBlocked: AwaitMove(); break;
            case GameState.RegenLevel when StateAge >= RummageSeconds: ReGenLevel(); break;
            case GameState.ChangeSubLevel when StateAge >= OrientationGameCameraHandle.PanSeconds: gameStatus = GameState.Playing; break;
            case GameState.BombFailed when StateAge >= BombSeconds: gameStatus = GameState.GameOver; break;
        }

        ReadDeveloperKeys();
    }

    private void Enter(GameState state)
    {
        _kept = null;

        switch (state)
        {
            case GameState.PrepareGame: PrepareGame(); break;
            case GameState.Tutorial: StartTutorial(); break;
            case GameState.Playing: CheckPossibleCombines(); break;
            case GameState.ChangeSubLevel: ChangeSubLevel(); break;
            case GameState.BombFailed: StrikeCurfew(); break;
            case GameState.GameOver: ShowFailText().Forget(); break;
            case GameState.PreWinAnimations: PreWinAnimationsCor().Forget(); break;
            case GameState.Win: HandOver(); break;
        }
    }

    private void PrepareGame()
    {
        (Score, stars, timerCount, _isScoreFinal, _step, Chosen, Cursor, Tip) = (0, 0, 0, false, Step.Rest, null, null, null);
        _pause.IsAllowed = true;
        LoadLevel(DebugSettings is { AI: true, testLevel: > 0 } ? DebugSettings.testLevel : Match3GameStage);
        OnEnterGame?.Invoke();
        GenerateLevel();
        OnLevelLoaded?.Invoke();
        gameStatus = GameState.WaitForPopup;
    }

    private void LoadLevel(int currentLevel)
    {
        levelData = (GivenLevel ?? ScriptableLevelManager.LoadLevel(currentLevel)).DeepCopyForPlay();
        Hud.Reset();
        PrepareStars();
        SetTargetIcon();
    }

    private void PrepareStars() => Hud.SetTargetScore(levelData.star1, levelData.star2, levelData.star3);

    private void SetTargetIcon()
    {
        if (levelData.limitType == LIMIT.TIME)
            Hud.SetTimer(levelData.limit);
        else
            Hud.SetMoves(levelData.limit);
    }

    private void GenerateLevel()
    {
        var rules = new BoardRules(levelData, _data, AdditionalSettings, DebugSettings, Dice.Rules);

        fieldBoards.Clear();
        fieldBoards.AddRange(levelData.fields.Select(layout => new FieldBoard(layout, rules)));
        levelData.TargetCounters.AddRange(levelData.targets.Select(target => new TargetCounter(target, this))
            .Where(counter => counter.targetLevel.setCount == SetCount.Manually || counter.GetCount() > 0));
        Looks.ShowLevel();

        foreach (var board in fieldBoards)
        {
            board.Scored += AddScore;
            board.Taken += FulfillTarget;
            board.CreateField(Looks.AddBoard(board));
        }
    }

    private void CountIn()
    {
        // The cover of the scene change holds the input lock while it lifts, and would hide the count.
        if (timerCount == 0 && EventSystemManager.IsLock)
        {
            _entered = Moment.Now;
            return;
        }

        if (timerCount == 0)
            Looks.Words.ShowReady();

        if (timerCount < Ticks && StateAge >= timerCount * TickGap)
            SoundTimer();

        if (StateAge >= GoAt && Looks.Words.ShowGo())
            Sounds.PlaySoundByName("snd_go");

        if (StateAge >= ReadySeconds)
            GameStart();
    }

    private void SoundTimer() => Sounds.PlaySoundByName(++timerCount < Ticks ? "snd_countdown_1" : "snd_countdown_2");

    private void GameStart()
    {
        Looks.Words.HideAll();

        if (levelData.limitType == LIMIT.TIME)
            Hud.StartTimer();

        gameStatus = GameState.Playing;
    }

    private void ChangeSubLevel()
    {
        Chosen = Cursor = null;

        if (CurrentSubLevel == GetLastSubLevel())
            return;

        levelData.currentSublevelIndex++;
        Sounds.PlaySoundByName("snd_no_match");
    }

    private void OnPaused(bool isPaused)
    {
        if (GameStatus == (isPaused ? GameState.Playing : GameState.Pause))
            gameStatus = isPaused ? GameState.Pause : GameState.Playing;

        if (GameStatus != GameState.Map)
            Looks.ShowPause(isPaused);
    }

    private void AddScore(int points)
    {
        if (!_isScoreFinal)
            Hud.SetCurrentScore(Score += points);
    }

    private void FulfillTarget(Item item, Blast blast)
    {
        foreach (var counter in levelData.TargetCounters)
        {
            if (!counter.FulfillTarget(item))
                continue;

            field.Pay(counter.targetLevel.pays, blast);
            Looks.Collect(item, counter);
        }
    }
}
