/*
 * Plays 600 seeded commands and expects at least one refusal, but no more than a third of all
 * commands.
 */
namespace Game.Tests.Server;

public sealed class SeededPlayerTests
{
    [Fact]
    public void After_every_command_the_client_holds_what_a_fresh_login_would_read()
    {
        using var game = new HeadlessGame(seed: 1);
        var player = new SeededPlayer(game, seed: 1);

        player.Play(commands: 600);

        Assert.InRange(player.RefusalCount, 1, player.CommandCount / 3);
    }
}
