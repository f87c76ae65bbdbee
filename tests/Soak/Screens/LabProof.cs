using Game.Tests.Lab;

namespace Soak.Screens;

/// <summary>Lets random players grow their squads on the lab's own screens.</summary>
public sealed class LabProof : IProof
{
    public string Name => "lab";

    public string Summary => "[seeds=10] [moves=300]  What the lab shows before a press is the server's after it, and the battle's.";

    public bool Run(string[] arguments)
    {
        var seeds = int.Parse(arguments.ElementAtOrDefault(0) ?? "10");
        var moves = int.Parse(arguments.ElementAtOrDefault(1) ?? "300");

        for (var seed = 1; seed <= seeds; seed++)
        {
            using var player = new RandomGrower(seed);
            player.Play(moves);
            var fighters = player.Fight();
            Console.WriteLine($"seed {seed}: {player.Bought} bought, {player.Refused} short, {player.Links} links, {fighters} fighters");
        }

        return true;
    }
}
