using Game.Tests.Screens;

namespace Soak.Screens;

/// <summary>The other side of <see cref="ImpatientProof"/>: what keeps unmeant presses away must not cost a brisk player his own.</summary>
public sealed class BriskProof : IProof
{
    private const double LongestWait = 1.2;

    public string Name => "brisk";

    public string Summary => "[errand]...  Whoever means every press, two to six times a second, is never kept waiting much over a second.";

    public bool Run(string[] arguments)
    {
        var longest = 0.0;
        var (presses, lost) = (0, 0);

        foreach (var errand in BriskPlayer.Errands.Keys.Where(name => arguments.Length == 0 || arguments.Contains(name)))
        {
            for (var pace = 2; pace <= 6; pace++)
            {
                foreach (var usesEnter in (bool[])[false, true])
                {
                    using var player = new BriskPlayer(pace, usesEnter);

                    player.Do(errand);
                    (presses, lost, longest) = (presses + player.Presses, lost + player.Lost, Math.Max(longest, player.LongestWait.Seconds));
                    Console.WriteLine($"{errand,-10} {pace} a second, by {(usesEnter ? "mouse and Enter" : "mouse"),-15} "
                        + $"{player.Lost,3} of {player.Presses,3} lost, {player.LongestWait.Seconds:F2} s for {player.LongestWait.Button}");
                }
            }
        }

        Console.WriteLine($"{lost} of {presses} presses did nothing; the longest wait took {longest:F2} s.");
        return longest <= LongestWait;
    }
}
