using Game.Tests.Online;
using Game.Tests.Screens;
using Kav.DevTools;
using Soak.Screens;
using TestServer;

namespace Soak.Server;

/// <summary>Lets monkeys play the real screens, half-way through the game, on a server whose replies keep going wrong.</summary>
public sealed class OnlineMonkeyProof : MonkeyProof
{
    private const int MovesPerMood = 20;

    public override string Name => "online-monkey";

    protected override string Claim => "No screen breaks or stays locked over a reply that is lost or has holes.";

    protected override void Play(int seed, int moves)
    {
        var dice = new Dice(seed);
        using var server = new GameServer(seed) { SharesOfflineSave = true };

        server.Zone["static_server_prefix"] = "";

        Watch(new Monkey(seed, Prepare), PlayThroughMishaps);
        Console.WriteLine($"{server.SpoiltReplies} bad replies");

        if (server.Complaints.Count > 0)
            throw new InvalidOperationException($"Seed {seed}: {string.Join('\n', server.Complaints)}");

        void Prepare()
        {
            StockedSave.Write(SampleSave.Middle);
            server.Connect();
        }

        void PlayThroughMishaps(Monkey monkey)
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
    }
}
