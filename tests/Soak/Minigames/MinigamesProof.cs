using Kav.DevTools.Minigames;
using Kav.Features.Scanner;
using Kav.Minigames;

namespace Soak.Minigames;

/// <summary>Lets the simple players of every minigame play all of its stages, and prints their medals.</summary>
public sealed class MinigamesProof : IProof
{
    private const double LeastBronzeShare = 0.9;

    private static readonly int[] FrameRates = [60, 144, 60, 30];

    public string Name => "minigames";

    public string Summary =>
        "[game=all] [rounds=20] [mode]  Every round ends without fault, a clumsy player takes bronze in the zones, and gold can be had.";

    private static IEnumerable<(int Mode, int Zone)> RequiredStages =>
        Enumerable.Range(0, MiniGameRound.Modes).SelectMany(mode => Enumerable.Range(0, MiniGameZones.Count).Select(zone => (mode, zone)));

    public bool Run(string[] arguments)
    {
        var games = arguments is [not "all" and var name, ..] ? [MiniGameEntry.Named(name)] : MiniGameEntry.All();
        var rounds = int.Parse(arguments.ElementAtOrDefault(1) ?? "20");
        int? onlyMode = arguments.Length > 2 ? int.Parse(arguments[2]) : null;
        var failures = 0;

        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(rounds);
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)(onlyMode ?? 0), (uint)MiniGameRound.Modes, "mode");
        Console.WriteLine($"Of {rounds} rounds, the per cent with bronze, silver and gold, and the middle score and seconds.");
        Console.WriteLine($"{"",-24}{string.Concat(Enum.GetNames<PlayerSkill>().Select(skill => $"{skill,-30}"))}");

        foreach (var game in games)
        {
            var stages = StagesOf(game);

            foreach (var (mode, zone) in RequiredStages.Except(stages))
            {
                Console.WriteLine($"{game.Name} has no mode {mode} zone {zone + 1}.");
                failures++;
            }

            foreach (var (mode, zone) in stages.Where(stage => onlyMode is null || stage.Mode == onlyMode))
                failures += Prove(game, mode, zone, rounds) ? 0 : 1;
        }

        Console.WriteLine($"{failures} stages failed.");
        return failures == 0;
    }

    private static List<(int Mode, int Zone)> StagesOf(MiniGameEntry game)
    {
        using var loop = new GameLoop();

        return [.. game.Stages];
    }

    private static bool Prove(MiniGameEntry game, int mode, int zone, int rounds)
    {
        var trials = Enum.GetValues<PlayerSkill>().ToDictionary(skill => skill, skill => Enumerable.Range(1, rounds)
            .Select(seed => MiniGameTrial.Play(game, mode, zone, skill, seed, FrameRates[seed % FrameRates.Length])).ToList());

        var faults = trials.SelectMany(player => player.Value.Index().Where(round => round.Item.Fault is not null)
            .Select(round => $"{player.Key}, seed {round.Index + 1}: {round.Item.Fault}")).ToList();

        if (mode == 0 && Share(trials[PlayerSkill.Clumsy], medal: 1) < LeastBronzeShare)
            faults.Add("The clumsy player misses bronze too often.");

        if (trials.Values.All(played => Share(played, MiniGameRound.Gold) == 0))
            faults.Add("Nobody reached gold.");

        Console.WriteLine($"{$"{game.Name} mode {mode} zone {zone + 1}",-24}{string.Concat(trials.Values.Select(Describe))}");
        faults.ForEach(fault => Console.WriteLine($"  {fault}"));
        return faults.Count == 0;
    }

    private static double Share(List<MiniGameTrial> played, int medal) =>
        (double)played.Count(round => round.Medal >= medal) / played.Count;

    private static string Describe(List<MiniGameTrial> played) =>
        string.Concat(Enumerable.Range(1, MiniGameRound.Gold).Select(medal => $"{Share(played, medal) * 100,3:0} "))
        + $"{played.Select(round => round.Score).Order().ElementAt(played.Count / 2),7} "
        + $"{played.Select(round => round.Seconds).Order().ElementAt(played.Count / 2),4:0} s    ";
}
