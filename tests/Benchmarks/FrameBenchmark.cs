using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using Engine.Graphics;
using Engine.Hosting;
using Engine.Ui;

namespace Benchmarks;

/// <summary>What one frame of a scene costs the processor, draw lists included: quickly, or thoroughly under BenchmarkDotNet.</summary>
[MemoryDiagnoser]
public abstract class FrameBenchmark(string name) : IQuickBenchmark
{
    private const int Rounds = 9;
    private const int FramesInRound = 100;

    private static readonly TimeSpan WarmUp = TimeSpan.FromSeconds(1);

    private readonly DrawList _ui = new();
    private readonly WorldDrawList _world = new();
    private GameLoop _loop = null!;

    /// <summary>For a scene whose pools take long to reach their size: the frames that are played before the quick measuring.</summary>
    protected virtual int SettlingFrames => 0;

    [GlobalSetup]
    public void Start()
    {
        _loop = new GameLoop();
        Build();
    }

    [GlobalCleanup]
    public void Stop() => _loop.Dispose();

    [Benchmark]
    public void Frame()
    {
        Drive();
        _loop.Tick(Pilot.FrameSeconds);
        _ui.Build();

        if (Camera.Main is { } camera)
            _world.Fill(camera.View, VisibleWorld.Current.Visuals);
    }

    public IEnumerable<Reading> Measure()
    {
        Start();

        for (var frame = 0; frame < SettlingFrames; frame++)
            Frame();

        for (var began = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(began) < WarmUp;)
            Round();

        var times = new double[Rounds];
        var bytes = GC.GetAllocatedBytesForCurrentThread();

        for (var round = 0; round < Rounds; round++)
            times[round] = Round();

        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Stop();

        // The median, since other programs share the machine.
        return [new Reading(name, times.Order().ElementAt(Rounds / 2), "us"),
            new Reading($"{name}_bytes_per_frame", bytes / (Rounds * FramesInRound), "B")];
    }

    /// <summary>Makes the scene in the current loop.</summary>
    protected abstract void Build();

    /// <summary>Does what a player or the game would before each frame.</summary>
    protected virtual void Drive()
    {
    }

    private double Round()
    {
        var began = Stopwatch.GetTimestamp();

        for (var frame = 0; frame < FramesInRound; frame++)
            Frame();

        return Stopwatch.GetElapsedTime(began).TotalMicroseconds / FramesInRound;
    }
}
