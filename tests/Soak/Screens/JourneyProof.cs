using Game.Tests.Journey;
using Kav.DevTools;

namespace Soak.Screens;

/// <summary>Plays the whole game by taps and keys, and prints its pace beside the one that it was designed for.</summary>
public sealed class JourneyProof : IProof
{
    private const int EarliestEnd = 10;
    private const int LatestEnd = 16;
    private const int LastDay = 30;

    // The hero level and the stage that the balance aims at.
    private static readonly Dictionary<int, string> PlanByMinute = new()
    {
        [10] = "10  1-3", [20] = "11  1-5", [45] = "14  1-8", [60] = "18  2-1", [120] = "21  2-4", [180] = "22  2-4", [300] = "24  2-5",
    };

    private static readonly Dictionary<int, string> PlanByDay = new()
    {
        [1] = "24  2-5", [2] = "30  2-8", [3] = "34  3-3", [5] = "39  3-7", [7] = "45  4-2", [10] = "51  4-6", [12] = "56  4-9",
        [13] = "56  4-9", [14] = "59  4-9",
    };

    public string Name => "journey";

    public string Summary => "[seed=1] [diary]  A newcomer reaches the end by taps and keys alone, in 10 to 16 days, and gains on each.";

    public bool Run(string[] arguments)
    {
        var (yesterday, emptyDays) = ((Standing?)null, new List<int>());

        using var traveller = new Traveller(int.Parse(arguments.ElementAtOrDefault(0) ?? "1"))
        {
            Diary = arguments.Contains("diary") ? deed => Console.WriteLine($"    {Time.UtcNow:HH:mm:ss} {deed}") : null,
            MinutePassed = (minutes, standing) => Print($"{minutes} min", standing, 0, PlanByMinute.GetValueOrDefault(minutes)),
            DayPassed = (day, standing) =>
            {
                Print($"day {day}", standing, yesterday?.FuelBurned ?? 0, PlanByDay.GetValueOrDefault(day));

                if (standing.Growth == yesterday?.Growth)
                    emptyDays.Add(day);

                yesterday = standing;
            },
        };

        Console.WriteLine("         level  stage  captain  scanner  stars   fuel  | planned");
        var hasWon = traveller.Travel(() => CUserInfo.Instance.HasUserClearedStage(OfflineSession.StageNumbered("4-9")), LastDay);

        Console.WriteLine(string.Join(", ", traveller.Deeds.Select(deed => $"{deed.Key} {deed.Value}")));
        traveller.Overflows.ToList().ForEach(label => Console.WriteLine($"Too long: {label}"));
        emptyDays.ForEach(day => Console.WriteLine($"Day {day} brought no new stage and no level."));
        Console.WriteLine(hasWon ? $"Lord Curfew fell on day {traveller.Day}" : $"Lord Curfew still stands on day {traveller.Day}");
        return hasWon && traveller.Day is >= EarliestEnd and <= LatestEnd && emptyDays.Count == 0;
    }

    private static void Print(string when, Standing now, long burnedBefore, string? plan) => Console.WriteLine(
        $"{when,-8}{now.HeroLevel,6}{now.Stage,7}{now.CaptainLevel,9}{now.ScannerLevel,9}{now.Stars,7}{now.FuelBurned - burnedBefore,7}"
        + $"  | {plan}");
}
