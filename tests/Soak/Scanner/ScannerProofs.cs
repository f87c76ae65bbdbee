using Game.Tests.Scanner;
using Kav.ScanRules;

namespace Soak.Scanner;

/// <summary>Plays many scans through the real scene, and audits each.</summary>
public sealed class ScansProof : IProof
{
    private const int ScansPerPlayer = 500;
    private const int ScansPerJackpot = 250;

    public string Name => "scans";

    public string Summary => "[scans=10000]  At all bets the window shows the server's symbols and lines, and the counters its amounts.";

    public bool Run(string[] arguments)
    {
        var count = int.Parse(arguments.ElementAtOrDefault(0) ?? "10000");
        var (faulty, lines, scatters, jackpots) = (0, 0, 0, 0);

        foreach (var (seed, scans) in Enumerable.Range(0, count).Chunk(ScansPerPlayer).Index())
        {
            using var visit = new ScannerVisit(seed, server => server.User.fuels = ScansPerPlayer * ScanSpaceSimulator.HighestBet);

            foreach (var scan in scans)
            {
                visit.SetBetStep(scan % ScanSpaceSimulator.BetList.Count);
                visit.Model.ForceJackpot = scan % ScansPerJackpot == seed;

                var faults = ScanAudit.OfOneScan(visit);
                var result = visit.Model.Scan_Result!;
                faults.ForEach(fault => Console.WriteLine($"scan {scan}: {fault}"));
                visit.Log.Clear();

                faulty += Math.Sign(faults.Count);
                lines += result.linePayouts.Length;
                scatters += result.scatterPayouts is null ? 0 : 1;
                jackpots += result.scanState.forceJackpot ? 1 : 0;
            }
        }

        Console.WriteLine($"{faulty} of {count} scans were faulty. They held {lines} lines, {scatters} scatters and {jackpots} jackpots.");
        return faulty == 0;
    }
}

/// <summary>Leaves the scanner on auto spin, and weighs the heap every ten minutes of game time.</summary>
public sealed class AutoSpinProof : IProof
{
    private const int MinutesPerWeighing = 10;
    private const long MostGrowth = 64 * 1024;

    public string Name => "autospin";

    public string Summary => "[minutes=120]  Auto spin leaves memory flat.";

    public bool Run(string[] arguments)
    {
        var minutes = int.Parse(arguments.ElementAtOrDefault(0) ?? "120");
        using var visit = new ScannerVisit(prepare: server => server.User.fuels = 100_000);
        List<long> heaps = [];

        for (var minute = MinutesPerWeighing; minute <= minutes; minute += MinutesPerWeighing)
        {
            Spin(visit, until: Time.Unscaled + MinutesPerWeighing * 60);
            visit.Log.Clear();
            heaps.Add(GC.GetTotalMemory(forceFullCollection: true));
            Console.WriteLine($"minute {minute}: {heaps[^1] / 1024} KB after {visit.Game.Server.User.scan_spin_count} scans");
        }

        // Rare wins load their pictures and sounds when they first come up, so only the second half is judged.
        return heaps[^1] - heaps[heaps.Count / 2 - 1] < MostGrowth;
    }

    private static void Spin(ScannerVisit visit, double until)
    {
        while (Time.Unscaled < until)
        {
            if (visit.Model.IsIdle && visit.Game.User.IsLevelUp)
                visit.Pilot.Tap("\"Collect\"");
            else if (visit.Model.IsIdle && !visit.Button.AUTO)
                visit.Press(seconds: 1);

            visit.Pilot.Run(1);
        }
    }
}
