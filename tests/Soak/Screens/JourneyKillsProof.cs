using Game.Tests.Journey;
using Kav.DevTools;

namespace Soak.Screens;

/// <summary>Travels from the first start towards the last stage, again and again, while the game is killed on the way.</summary>
public sealed class JourneyKillsProof : IProof
{
    private const int FramesPerKill = 6000;
    private const int LastDay = 16;

    public string Name => "journey-kills";

    public string Summary => "[kills=1000] [first=1] [diary]  A kill at any moment, also while saving, loses nothing that the player had won.";

    public bool Run(string[] arguments)
    {
        var numbers = arguments.Where(word => word != "diary").Select(int.Parse).ToList();
        var kills = numbers.ElementAtOrDefault(0) is > 0 and var wanted ? wanted : 1000;
        var (done, failures) = (new SortedDictionary<string, int>(), 0);

        for (var seed = Math.Max(numbers.ElementAtOrDefault(1), 1); done.Values.Sum() < kills; seed++)
        {
            using var traveller = new Traveller(seed)
            {
                FramesPerKill = FramesPerKill,
                Diary = arguments.Contains("diary") ? deed => Console.WriteLine($"    {Time.UtcNow:HH:mm:ss} {deed}") : null,
            };

            var left = kills - done.Values.Sum();

            try
            {
                traveller.Travel(() => traveller.Kills.Values.Sum() >= left || HasWon(), LastDay);
            }
            catch (Exception broken) when (broken is InvalidOperationException or TimeoutException)
            {
                Console.WriteLine(broken.Message);
                failures++;
            }

            foreach (var (moment, count) in traveller.Kills)
                done[moment] = done.GetValueOrDefault(moment) + count;

            Console.WriteLine($"seed {seed}: {traveller.Kills.Values.Sum()} kills by day {traveller.Day}");
        }

        Console.WriteLine($"{done.Values.Sum()} kills ({string.Join(", ", done.Select(kind => $"{kind.Value} {kind.Key}"))})");
        Console.WriteLine($"{failures} journeys broken");
        return failures == 0;

        static bool HasWon() => CUserInfo.Instance.HasUserClearedStage(OfflineSession.StageNumbered("4-9"));
    }
}
