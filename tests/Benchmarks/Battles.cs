using System.Diagnostics;
using Kav.Battle.Scene;
using Kav.DevTools.Battles;

namespace Benchmarks;

/// <summary>A frame of five heroes against forty monsters.</summary>
public class BattleFrame() : FrameBenchmark("battle_5_v_40")
{
    private const int FramesToFullSwing = 60 * 60;

    protected override void Build()
    {
        Brawl.Start(monsters: 40);

        for (var frame = 0; frame < FramesToFullSwing; frame++)
            Frame();
    }
}

/// <summary>How many times faster than it is watched a boss stage is fought without a window, its set-up included.</summary>
public sealed class BattleHeadless : IQuickBenchmark
{
    private const int WardenDamper = 18100009;
    private const int WarmUp = 15;
    private const int Rounds = 9;

    public IEnumerable<Reading> Measure()
    {
        Tables.LoadPackaged();
        using var loop = new GameLoop();
        var squads = ExpectedSquads.Load();
        var speeds = Enumerable.Range(1, WarmUp + Rounds).Select(Fight).ToList();

        return [new Reading("battle_headless", speeds.Skip(WarmUp).Order().ElementAt(Rounds / 2), "x")];

        double Fight(int seed)
        {
            var began = Stopwatch.GetTimestamp();
            var config = new CBattleSceneConfig { StageId = WardenDamper, heroesInfoArr = squads.For(WardenDamper), Seed = seed };
            return new BareBattle(config).Finish().ShownSeconds / Stopwatch.GetElapsedTime(began).TotalSeconds;
        }
    }
}
