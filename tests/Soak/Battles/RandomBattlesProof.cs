using System.Diagnostics;
using Kav.DevTools.Battles;

namespace Soak.Battles;

/// <summary>Fights battle after battle in one loop, with squads that nobody has balanced.</summary>
public sealed class RandomBattlesProof : IProof
{
    private const int WarmUp = 100;
    private const long MostGrowth = 2 << 20;

    public string Name => "battles";

    public string Summary => "[COUNT] [FIRST SEED]  No unit leaves the field or stands dead alive, no wave freezes, memory stays flat.";

    public bool Run(string[] arguments)
    {
        var count = arguments.Length > 0 ? int.Parse(arguments[0]) : 2000;
        var first = arguments.Length > 1 ? int.Parse(arguments[1]) : 1;
        var (wins, failures, shown, warmMemory) = (0, 0, 0.0, long.MaxValue);

        Tables.LoadPackaged();
        using var loop = new GameLoop();
        using var log = new LogRecorder();
        var squads = ExpectedSquads.Load();
        var watch = Stopwatch.StartNew();

        for (var seed = first; seed < first + count; seed++)
        {
            try
            {
                CUserInfo.Instance.PrefBattleSkipPersonaCutScene = seed % 2 == 0;
                var outcome = RandomBattles.Fight(squads, seed);
                (wins, shown) = (wins + (outcome.IsWon ? 1 : 0), shown + outcome.ShownSeconds);

                if (log.Errors is [var error, ..])
                    throw new InvalidOperationException(error.Message);
            }
            catch (Exception fault) when (fault is InvalidOperationException or TimeoutException)
            {
                failures++;
                Console.WriteLine($"seed {seed}: {fault.Message}");
            }

            log.Clear();

            if (seed == first + WarmUp)
                warmMemory = GC.GetTotalMemory(forceFullCollection: true);
        }

        var growth = Math.Max(GC.GetTotalMemory(forceFullCollection: true) - warmMemory, 0);
        var speed = shown / watch.Elapsed.TotalSeconds;
        Console.WriteLine($"{count} battles, {wins} won, {failures} broken; {speed:F0} times real time; memory grew by {growth / 1024} KB");
        return failures == 0 && growth < MostGrowth;
    }
}
