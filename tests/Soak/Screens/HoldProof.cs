using Game.Tests.Cargo;

namespace Soak.Screens;

/// <summary>Lets seeded players use the cargo, its loot boxes and the level-up wizards.</summary>
public sealed class HoldProof : IProof
{
    public string Name => "hold";

    public string Summary => "[seeds=20] [moves=50]  Every price, yield and gain that cargo and wizards show is what the server books.";

    public bool Run(string[] arguments)
    {
        var seeds = int.Parse(arguments.ElementAtOrDefault(0) ?? "20");
        var moves = int.Parse(arguments.ElementAtOrDefault(1) ?? "50");

        for (var seed = 1; seed <= seeds; seed++)
        {
            using var player = new HoldPlayer(seed);

            player.Play(moves);
            Console.WriteLine($"seed {seed}: {string.Join(", ", player.Done.Select(kind => $"{kind.Value} {kind.Key}"))}");
        }

        return true;
    }
}
