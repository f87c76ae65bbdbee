using Engine.Graphics;
using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>The root of the runner: it builds the scene, sets up the stage, and turns progress into phases and the win.</summary>
public sealed class RunnerGameManager : Singletone<RunnerGameManager>, RunnerIObserver
{
    private const int LastPhase = 2;

    private static readonly E_Mode[] ModeOfType = [E_Mode.Normal, E_Mode.Collect, E_Mode.Boss, E_Mode.Escape];

    private readonly List<(RunnerIObservable Sender, RunnerIObserver Observer)> _attached = [];

    public E_Mode gameMode { get; set; }

    /// <summary>The stage's number, from 0.</summary>
    public int stageIndex { get; set; }

    /// <summary>
    /// Whether this is the developers' own scene. There the stage comes from the test start, and buttons lead on to the next one.
    /// </summary>
    public bool IsTestScene { get; set; }

    public int currentPhase { get; private set; }

    public RunnerSetup Setup { get; private set; } = null!;

    /// <summary>The stage is built from these in the first frame.</summary>
    public RunnerStages Stages { get; set; } = null!;

    public RunnerData Stage { get; private set; } = null!;

    public FlatWorld World { get; private set; } = null!;

    public RunnerEffects Effects { get; private set; } = null!;

    public static int TypeOf(E_Mode mode) => Array.IndexOf(ModeOfType, mode);

    public void Notify(RunnerIObservable observable)
    {
        if (observable is RunnerMapManager map)
        {
            PublishEventPhase(map);
            PublishEventWin(map, Stage.commonData.targetSectorCount);
        }
        else if (observable is RunnerCharacterController character && gameMode == E_Mode.Collect)
        {
            PublishEventWin(character, Stage.commonData.targetCoinCount);
        }
    }

    public void PublishEventPhase(RunnerIAdapter adapter)
    {
        var targets = Stage.commonData.targetSectorCount;

        if (currentPhase < targets.Length && adapter.GetCurrentTargetCount() > targets.SumTo(currentPhase) && ++currentPhase <= LastPhase)
            RunnerEventManager.Instance.Publish(E_Event.Phase);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        RunnerEventManager.Instance.BeginRun();
        (Setup, Stages) = (RunnerSetup.Load(), RunnerStages.Load());
        World = FlatWorld.Create(Object, pixelsPerUnit: 1);
        World.Focus = new Vector3(0, Setup.CameraHeight, 0);
        (World.Camera.StandsOnFloor, World.Camera.FieldOrders) = (true, ((int)RunnerDepth.Milestone, (int)RunnerDepth.Effect));
        World.Object.Add<RunnerShakeCamera>();
        Effects = new RunnerEffects(World);
        Object.Add(new MiniGameSoundBase { Sounds = Setup.Sounds });

        Add<RunnerSoundManager>();
        Add<RunnerResourceDepot>();
        Add<RunnerBgManager>();
        Add<RunnerMapManager>();
        Add<RunnerCharacterController>();
        Add<RunnerSupportEffectManager>();
        MiniGameRound.AddScreen(RunnerUIManager.Address, Object);
    }

    protected override void OnStarted()
    {
        ChooseStage();
        Stage = Stages.Build(gameMode, stageIndex, Setup);

        var (hud, map, character) = (RunnerUIManager.Instance, RunnerMapManager.Instance, RunnerCharacterController.Instance);

        hud.SetGameMode(gameMode);
        hud.SetConfigData(Stage.commonData);
        hud.SetStage(stageIndex, Stage.Title);
        map.SetGameMode(gameMode);
        map.SetConfigData(Stage.commonData);
        map.SetMapData(Stage.mapData);
        character.SetGameMode(gameMode);
        character.SetStartPoint(new Vector3(Setup.Hero.Start[gameMode], 0, 0));
        character.SetCommonData(Stage.commonData);
        RunnerBgManager.Instance.SetGameMode(gameMode);
        RunnerSupportEffectManager.Instance.SetGameMode(gameMode);

        Attach(character, RunnerBgManager.Instance, map, hud, this, RunnerSupportEffectManager.Instance);
        AddEnemy(character);
        Attach(map, hud, this);
        map.LoadData();
        RunnerEventManager.Instance.Publish(E_Event.Ready);
    }

    protected override void OnDisabled()
    {
        foreach (var (sender, observer) in _attached)
            sender.DetachObserver(observer);

        _attached.Clear();
    }

    private static void PublishEventWin(RunnerIAdapter adapter, int[] targets)
    {
        if (adapter.GetCurrentTargetCount() > targets.Sum())
            RunnerEventManager.Instance.Publish(E_Event.Win);
    }

    private void ChooseStage()
    {
        if (IsTestScene)
        {
            var choice = RunnerTestChoice.Find(this);

            CUserInfo.Instance.SetMiniGameType(TypeOf(choice.gameMode));
            CUserInfo.Instance.SetMiniGameStage(choice.stageIndex);
        }

        if (MiniGameRound.Mode is >= 0 and < MiniGameRound.Modes)
            gameMode = ModeOfType[MiniGameRound.Mode];

        stageIndex = MiniGameRound.Zone;
    }

    private void AddEnemy(RunnerCharacterController character)
    {
        if (gameMode == E_Mode.Boss)
        {
            var boss = Add<RunnerBossAIStrategy>();

            Add<RunnerBossMapManager>();
            boss.SetStartPosition(new Vector3(Setup.Smother.Home, 0));
            boss.SetAttackPosition([.. Setup.Smother.AttackPositions.Select(place => new Vector3(place, 0))]);
            boss.SetStage(stageIndex);
            boss.SetHp(Stage.commonData.targetBossHp.Sum());
            Attach(character, boss);
            Attach(boss, RunnerUIManager.Instance);
        }
        else if (gameMode == E_Mode.Escape)
        {
            var chaser = Add<RunnerMonsterAI>();

            chaser.SetStartPosition(new Vector3(Setup.Hound.Start, 0, 0));
            Attach(character, chaser);
        }
    }

    private void Attach(RunnerIObservable sender, params ReadOnlySpan<RunnerIObserver> observers)
    {
        foreach (var observer in observers)
        {
            _attached.Add((sender, observer));
            sender.AttachObserver(observer);
        }
    }

    private T Add<T>() where T : Component, new() => new SceneObject(typeof(T).Name, Object).Add<T>();

    /// <summary>One stage, ready to be played.</summary>
    /// <param name="Title">The key of its name.</param>
    public sealed record RunnerData(string Title, RunnerCommonData commonData, RunnerMapData mapData);
}
