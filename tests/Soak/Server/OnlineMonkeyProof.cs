using Game.Tests.Online;
using Game.Tests.Screens;
using Kav.DevTools;
using TestServer;

namespace Soak.Server;

/// <summary>Lets monkeys play the real screens, half-way through the game, on a server whose replies keep going wrong.</summary>
public sealed class OnlineMonkeyProof : IProof
{
    private const int MovesPerMood = 20;

    public string Name => "online-monkey";

    public string Summary => "[seeds=8] [moves=1500] [first=1]  No screen breaks or stays locked over a reply that is lost or has holes.";

    public bool Run(string[] arguments)
    {
        int[] numbers = [.. arguments.Select(int.Parse), .. ((int[])[8, 1500, 1]).Skip(arguments.Length)];
        var failed = Enumerable.Range(numbers[2], numbers[0]).Where(seed => !Survives(seed, moves: numbers[1])).ToList();

        Console.WriteLine($"{failed.Count} of {numbers[0]} runs broke the game.");
        return failed.Count == 0;
    }

    private static bool Survives(int seed, int moves)
    {
        var dice = new Dice(seed);
        using var server = new GameServer(seed) { SharesOfflineSave = true };

        server.Zone["static_server_prefix"] = "";

        using var monkey = new Monkey(seed, () =>
        {
            SampleSaves.Write(SampleSave.Middle);
            server.Connect();
        })
        {
            MindsOddities = false,
        };

        try
        {
            for (; moves > 0; moves -= MovesPerMood)
            {
                server.Recover();

                // A reply with holes mostly lets the player play on, so it can come more often than the others.
                foreach (var command in Protocol.Commands.Keys.Where(command => dice.Chance(command == 21 ? 0.05 : 0.3)))
                    server.Spoil($"{command}", dice.Chance(0.85) ? Mishap.Holes : dice.Pick(Enum.GetValues<Mishap>()), dice.Pick([1, 3]));

                monkey.Play(MovesPerMood);
            }
        }
        catch (InvalidOperationException broken)
        {
            Console.WriteLine(broken.Message);
            return false;
        }

        Console.WriteLine($"seed {seed}: {server.SpoiltReplies} bad replies, {monkey.Visited.Count} screens");
        server.Complaints.ForEach(Console.WriteLine);
        return server.Complaints.Count == 0;
    }
}
