namespace Engine.Loop;

/// <summary>One whole engine, without window or sound. A host or a test makes one and calls <see cref="Tick"/> for each frame.</summary>
public sealed partial class GameLoop : ILifetime, IDisposable
{
    private static GameLoop? _current;

    private readonly List<Action>[] _phases = [.. Enum.GetValues<FramePhase>().Select(_ => new List<Action>())];
    private readonly MainThread _mainThread = new();
    private readonly SynchronizationContext? _outerContext;
    private bool _ticking;

    /// <summary>Starts a clean engine and makes it the current one. An earlier one is ended first.</summary>
    /// <param name="time">Real time and the date. Without one they move only with the frames.</param>
    /// <param name="dataFolder">Where settings and saves are kept. Without one they last as long as this loop.</param>
    public GameLoop(TimeProvider? time = null, int seed = 0, string? dataFolder = null)
    {
        _current?.Dispose();
        _current = this;
        _outerContext = SynchronizationContext.Current;
        ClaimThread();

        Clocks = new Clocks(time ?? new ManualTime());
        Scenes = new SceneManager(Graveyard);
        Waits = new WaitScheduler(Clocks);
        Tweens = new TweenScheduler(Clocks);
        RulesDice = new Dice(seed);
        EffectsDice = new Dice(~seed);
        Provide(dataFolder is null ? new DataFolder() : new DataFolder(dataFolder));
        Streams.BecomeDefault();
    }

    public static GameLoop Current => _current ?? throw new InvalidOperationException("No engine runs: make a GameLoop first.");

    public static bool IsRunning => _current is not null;

    public bool IsAlive { get; private set; } = true;

    public SceneManager Scenes { get; }

    internal Clocks Clocks { get; }

    internal HookLists Hooks { get; } = new();

    internal Graveyard Graveyard { get; } = new();

    internal WaitScheduler Waits { get; }

    internal TweenScheduler Tweens { get; }

    internal LoopFrames Streams { get; } = new();

    internal Value<Ui.Area> CanvasBounds { get; } = new(Ui.Canvas.Core);

    internal Dice RulesDice { get; }

    internal Dice EffectsDice { get; }

    /// <summary>Calls <paramref name="work"/> in that phase of every frame from now on.</summary>
    public void On(FramePhase phase, Action work) => _phases[(int)phase].Add(work);

    /// <summary>Runs <paramref name="work"/> on the main loop with the next awaited work. Any thread may call this.</summary>
    public void Post(Action work) => _mainThread.Post(static state => ((Action)state!)(), work);

    /// <summary>Makes every <c>await</c> on this thread resume on this loop, as the constructor and each frame do.</summary>
    public void ClaimThread() => SynchronizationContext.SetSynchronizationContext(_mainThread);

    /// <summary>Runs one frame. More than 0.2 s count as 0.2 s on every clock but real time.</summary>
    public void Tick(float deltaSeconds)
    {
        ObjectDisposedException.ThrowIf(!IsAlive, this);

        if (_ticking)
            throw new InvalidOperationException("Tick was called from inside a frame; await this.NextFrame() instead.");

        _ticking = true;
        ClaimThread();
        Clocks.BeginFrame(deltaSeconds);

        Hooks.StartNewcomers();
        Run(FramePhase.Input);
        Run(FramePhase.UiEvents);

        while (Clocks.BeginFixedStep())
        {
            Hooks.Run(Hook.FixedStep);
            Resume(Beat.FixedStep);
            Run(FramePhase.FixedPhysics);
            Run(FramePhase.FixedEnd);
        }

        while (Clocks.BeginStep())
            Step();

        Hooks.Run(Hook.Update);
        Streams.Run();
        _mainThread.RunPosted();
        Resume(Beat.Frame);
        Run(FramePhase.FramePhysics);
        Run(FramePhase.Animation);
        Hooks.Run(Hook.LateUpdate);
        Run(FramePhase.Layout);
        Waits.Run(Beat.EndOfFrame);
        Run(FramePhase.EndOfFrame);
        Graveyard.Release();
        Run(FramePhase.Draw);
        _ticking = false;
    }

    /// <summary>Tells all components that the program ends, destroys them, calls off all waits and disposes the services.</summary>
    public void Dispose()
    {
        if (!IsAlive)
            return;

        ClaimThread();
        AnnounceQuit();
        Scenes.Clear();
        IsAlive = false;
        Waits.CancelAll();
        DisposeServices();

        _current = null;
        SynchronizationContext.SetSynchronizationContext(_outerContext);
    }

    // Whatever a step starts or destroys is settled within it, so the next step finds the same world however frames fall.
    private void Step()
    {
        var destroyedEarlier = Graveyard.Count;

        Hooks.Run(Hook.Step);
        Resume(Beat.Step);
        Run(FramePhase.StepAnimation);
        Run(FramePhase.StepPhysics);
        Hooks.Run(Hook.LateStep);
        Hooks.StartNewcomers();
        Graveyard.Release(destroyedEarlier);
    }

    private void Resume(Beat beat)
    {
        Waits.Run(beat);
        Tweens.Run(beat);
    }

    private void Run(FramePhase phase)
    {
        var works = _phases[(int)phase];

        for (var index = 0; index < works.Count; index++)
            Log.Guard(works[index]);
    }
}
