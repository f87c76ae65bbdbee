using System.Diagnostics;
using Engine.Hosting;
using Engine.Templates;
using Kav.DevTools.TestScenes;

namespace Soak.Scanner;

public sealed class SpinBatchProof : IProof
{
    // What the scanner is balanced for, at a bet of one fuel.
    private const double WinPercent = 47.3;
    private const double MineralsPerFuel = 94.4;

    public string Name => "spins";

    public string Summary => "The test view's ten million spins leave the frames running, and pay what the scanner is balanced for.";

    public bool Run(string[] arguments)
    {
        using var loop = new GameLoop();
        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.MOCK_LOCAL;

        var (pilot, frames) = (new Pilot(loop), new List<double>());
        var view = Template.Instantiate<TestSpaceScanView>(TestSpaceScanView.Address, Canvas.Create("Test").Object);
        pilot.RunUntil(() => view.IsReady, seconds: 3600);

        var batch = view.OnClickSimul();

        while (!batch.IsCompleted)
        {
            var start = Stopwatch.GetTimestamp();
            pilot.Frames();
            frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        var tally = pilot.Finish(batch);
        var minerals = (double)tally.Totals[(int)USER_RESOURCE_TYPE_12.Minerals] / tally.PaidSpins;
        frames.Sort();

        Console.WriteLine(string.Join('\n', tally.Report()));
        Console.WriteLine($"{minerals:F2} minerals a fuel. {frames.Count} frames in {frames.Sum() / 1000:F0} s: "
            + $"median {frames[frames.Count / 2]:F1} ms, longest {frames[^1]:F0} ms.");

        return Math.Abs(tally.WinPercent - WinPercent) < 0.2 && Math.Abs(minerals - MineralsPerFuel) < 1;
    }
}
