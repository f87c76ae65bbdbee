using Game.Tests.Tutorial;

namespace Soak.Screens;

/// <summary>Sends many unruly newcomers through both tutorials.</summary>
public sealed class TutorialProof : IProof
{
    public string Name => "tutorial";

    public string Summary => "[seeds=200] [first=1]  Random input, defeats and restarts never leave the tutorial stuck, stopped or dark.";

    public bool Run(string[] arguments)
    {
        var seeds = int.Parse(arguments.ElementAtOrDefault(0) ?? "200");
        var first = int.Parse(arguments.ElementAtOrDefault(1) ?? "1");
        var (mishaps, failures) = (new List<string>(), 0);

        foreach (var seed in Enumerable.Range(first, seeds))
        {
            using var pupil = new UnrulyPupil(seed);

            try
            {
                pupil.Play();
            }
            catch (Exception broken) when (broken is InvalidOperationException or TimeoutException)
            {
                Console.WriteLine($"seed {seed} ({string.Join(", ", pupil.Story)}): {broken.Message}");
                failures++;
            }

            mishaps.AddRange(pupil.Story);
        }

        foreach (var (mishap, count) in mishaps.Order().CountBy(mishap => mishap))
            Console.WriteLine($"{count,4} {mishap}");

        Console.WriteLine($"{failures} of {seeds} runs broke the tutorial.");
        return failures == 0;
    }
}
