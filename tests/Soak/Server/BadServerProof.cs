using Game.Tests.Online;
using TestServer;

namespace Soak.Server;

/// <summary>Has a server fail in every way it knows: at every step of the login, for every command, and then at random.</summary>
public sealed class BadServerProof : IProof
{
    private const int CommandsAtOnce = 16;

    public string Name => "bad-server";

    public string Summary => "[replies=10000] [seed=1]  After any bad reply the player is told and gets back to the lobby, account whole.";

    public bool Run(string[] arguments)
    {
        var replies = int.Parse(arguments.ElementAtOrDefault(0) ?? "10000");
        var dice = new Dice(int.Parse(arguments.ElementAtOrDefault(1) ?? "1"));
        var (mishaps, trials) = (Enum.GetValues<Mishap>(), 0);

        using var ordeal = new Ordeal(dice.Range(0, int.MaxValue));

        // Everything that the game can log is made, to be searched for secrets.
        Log.PrintFrom = LogLevel.Info;
        Console.SetError(TextWriter.Null);

        try
        {
            foreach (var mishap in mishaps)
            {
                foreach (var step in Ordeal.LoginSteps)
                    Count(() => ordeal.LogIn(step, mishap, Ordeal.Always));

                foreach (var commands in Ordeal.Commands.Chunk(CommandsAtOnce))
                    Count(() => ordeal.Send(commands, mishap, Ordeal.Always));

                ordeal.Fight();
                Console.WriteLine($"{mishap} everywhere: {ordeal.Server.SpoiltReplies} bad replies so far");
            }

            while (ordeal.Server.SpoiltReplies < replies)
            {
                // Holes come in the most shapes.
                var mishap = dice.Chance(0.2) ? Mishap.Holes : dice.Pick(mishaps);
                var times = dice.Pick([1, 2, Ordeal.Always]);
                var count = dice.Pick([1, CommandsAtOnce, 2 * CommandsAtOnce]);
                int[] commands = [.. Ordeal.Commands.OrderBy(_ => dice.NextDouble()).Take(count)];

                Count(dice.Chance(0.15)
                    ? () => ordeal.LogIn(dice.Pick(Ordeal.LoginSteps), mishap, times)
                    : () => ordeal.Send(commands, mishap, times));
            }
        }
        catch (Exception fault) when (fault is InvalidOperationException or TimeoutException)
        {
            Console.WriteLine($"After {ordeal.Server.SpoiltReplies} bad replies: {fault}");
            return false;
        }

        Console.WriteLine($"{ordeal.Server.SpoiltReplies} bad replies in {trials} trials, {ordeal.Dialogs} dialogs, none stuck");
        return true;

        void Count(Action trial)
        {
            trial();
            trials++;
        }
    }
}
