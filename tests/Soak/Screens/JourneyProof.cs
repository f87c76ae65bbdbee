using Game.Tests.Journey;
using Kav.DevTools;

namespace Soak.Screens;

/// <summary>Plays the whole game by taps and keys, and prints its pace beside the one that it was designed for.</summary>
public sealed class JourneyProof : IProof
{
    private const int EarliestEnd = 7;
    private const int LatestEnd = 21;
    private const int FirstHourMinutes = 60;
    private const int MinutesToMeetGames = 180;
    private const int FewestGames = 4;
    private const double MostLostOfNormal = 0.25;
    private const string LastStage = "4-9";

    private static readonly Dictionary<int, Plan> PlanByMinute = new()
    {
        [10] = new(10, "1-3"),
        [20] = new(11, "1-5"),
        [45] = new(14, "1-8"),
        [60] = new(18, "2-1"),
        [120] = new(21, "2-4"),
        [180] = new(22, "2-4"),
        [300] = new(24, "2-5"),
    };

    private static readonly Dictionary<int, Plan> PlanByDay = new()
    {
        [1] = new(24, "2-5"),
        [2] = new(30, "2-8"),
        [3] = new(34, "3-3"),
        [5] = new(39, "3-7"),
        [7] = new(45, "4-2"),
        [10] = new(51, "4-6"),
        [12] = new(56, LastStage),
        [13] = new(56, LastStage),
        [14] = new(59, LastStage),
    };

    public string Name => "journey";

    public string Summary => "[seed=1] [diary]  A newcomer reaches the end by taps and keys alone, in one to three weeks, and gains on each day.";

    public bool Run(string[] arguments)
    {
        var (yesterday, faults) = ((Standing?)null, new List<string>());

        using var traveller = new Traveller(int.Parse(arguments.ElementAtOrDefault(0) ?? "1"))
        {
            Diary = arguments.Contains("diary") ? deed => Console.WriteLine($"    {Time.UtcNow:HH:mm:ss} {deed}") : null,
            MinutePassed = (minutes, standing) =>
            {
                Print($"{minutes} min", standing, 0, PlanByMinute[minutes]);

                // One unlucky player's pace is no fault of the game.
                if (minutes <= FirstHourMinutes && !PlanByMinute[minutes].IsWithinAThirdOf(standing))
                    Console.WriteLine($"  (minute {minutes} is more than a third off the plan)");

                if (minutes == MinutesToMeetGames && standing.Games < FewestGames)
                    Console.WriteLine($"  (three hours have met only {standing.Games} minigames)");
            },
            DayPassed = (day, standing) =>
            {
                Print($"day {day}", standing, yesterday?.FuelBurned ?? 0, PlanByDay.GetValueOrDefault(day));

                if (standing.Growth == yesterday?.Growth)
                    faults.Add($"Day {day} brought no new stage and no level.");

                yesterday = standing;
            },
        };

        Console.WriteLine("         level  stage  captain  scanner  stars  games   fuel  | planned");
        var hasWon = traveller.Travel(() => CUserInfo.Instance.HasUserClearedStage(OfflineSession.StageNumbered(LastStage)), LatestEnd);

        Console.WriteLine(string.Join(", ", traveller.Deeds.Select(deed => $"{deed.Key} {deed.Value}")));
        Console.WriteLine(string.Join(", ", traveller.Foretold.Select(word => $"{word.Key}: {word.Value.Won} won, {word.Value.Lost} lost")));

        var (won, lost) = traveller.Foretold.GetValueOrDefault(StageInfoUtil.GetDifficultyInfo(STAGE_DIFFICULTY.EASY).Text);

        if (lost > MostLostOfNormal * (won + lost))
            faults.Add("Fights that the bridge calls normal are lost too often.");

        traveller.Overflows.ToList().ForEach(label => Console.WriteLine($"Too long: {label}"));
        faults.ForEach(Console.WriteLine);
        Console.WriteLine(hasWon ? $"Lord Curfew fell on day {traveller.Day}" : $"Lord Curfew still stands on day {traveller.Day}");
        return hasWon && traveller.Day >= EarliestEnd && faults.Count == 0;
    }

    private static void Print(string when, Standing now, long burnedBefore, Plan? plan) => Console.WriteLine(
        $"{when,-8}{now.HeroLevel,6}{now.Stage,7}{now.CaptainLevel,9}{now.ScannerLevel,9}{now.Stars,7}{now.Games,7}{now.FuelBurned - burnedBefore,7}"
        + $"  | {plan?.HeroLevel,2}  {plan?.Stage}");

    /// <summary>The hero level and the stage that the balance aims at for some moment.</summary>
    private sealed record Plan(int HeroLevel, string Stage)
    {
        public bool IsWithinAThirdOf(Standing real) => IsNear(real.HeroLevel, HeroLevel) && IsNear(Place(real.Stage), Place(Stage));

        private static bool IsNear(int real, int planned) => 3 * Math.Abs(real - planned) <= planned;

        private static int Place(string number) => 1 + Tables.CampaignStageTable13.Values
            .Where(stage => stage.stage_type != CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE).ToList().FindIndex(stage => stage.title3 == number);
    }
}
