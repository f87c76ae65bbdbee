using Engine.Hosting;
using Kav.DevTools.Minigames;
using Kav.Minigames.Runner;

namespace Benchmarks;

/// <summary>The runner in the last zone's first phase, run without end, with a magnet drawing in every coin.</summary>
public class RunnerBusy() : FrameBenchmark("runner_busy")
{
    private const int Laps = 400;

    protected override void Build()
    {
        var pilot = new Pilot(GameLoop.Current);

        MiniGameEntry.Named("runner").StartAlone(mode: 0, zone: 6, PlayerSkill.Good);
        pilot.Frames();

        var (_, common, map) = RunnerGameManager.Instance.Stage;
        var lap = map.data[..common.targetSectorCount[0]];

        map.data.Clear();
        map.data.AddRange(Enumerable.Repeat(lap, Laps).SelectMany(sectors => sectors));
        common.targetSectorCount[0] = map.data.Count;

        // One lap fills the pools.
        pilot.Run(common.totalTime);
    }

    protected override void Drive()
    {
        RunnerUIManager.Instance.timerSec = 60;
        RunnerCharacterController.Instance.abilityMagnetic.Set(true, duration: 1);
    }
}
