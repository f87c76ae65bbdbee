using Game.Tests;
using Game.Tests.Online;
using Game.Tests.Server;
using TestServer;

namespace Soak.Server;

/// <summary>Lets seeded players play for a long time, against the offline server or over HTTP.</summary>
public sealed class PlayerProof : IProof
{
    public string Name => "player";

    public string Summary => "[seeds=3] [commands=2000] [http]  After every command of a random player, the client equals a fresh login.";

    public bool Run(string[] arguments)
    {
        var seeds = int.Parse(arguments.ElementAtOrDefault(0) ?? "3");
        var commands = int.Parse(arguments.ElementAtOrDefault(1) ?? "2000");
        HashSet<Type> unplayed = [];

        for (var seed = 1; seed <= seeds; seed++)
        {
            using var game = new HeadlessGame(seed);
            var player = new SeededPlayer(game, seed);

            if (seed == 1)
                unplayed.UnionWith(CGameNetwork.Instance.Protocols.Select(command => command.ParameterType));

            // Every other player is rich, and so gets to the top levels and the last rewards.
            if (seed % 2 == 0)
                Endow(game);

            using var server = arguments.Contains("http") ? new GameServer { SharesOfflineSave = true } : null;

            if (server is not null)
                game.GoOnline(server);

            player.Play(commands);

            if (server?.Complaints is [var complaint, ..])
                throw new InvalidOperationException(complaint);

            unplayed.ExceptWith(player.Succeeded);

            Console.WriteLine($"seed {seed}: {player.CommandCount} commands, {player.RefusalCount} refused; "
                + $"captain level {game.User.Level}, {game.User.UserClearedStages.Count} stages, "
                + $"{game.User.UserHeroes.Count} heroes, {game.User.UserHeroGears.Count} gears");
        }

        Console.WriteLine($"never played: {string.Join(' ', unplayed.Select(type => type.Name.Replace("ProtocolParameter", "")))}");
        return true;
    }

    private static void Endow(HeadlessGame game)
    {
        foreach (var type in (int[])[1, 2, 3, 4, 6, 9])
            game.Give((USER_RESOURCE_TYPE_12)type, 5_000_000);

        foreach (var item in Tables.ItemData2Table.Values.Where(item => item.item_type == (int)ITEM_PROPERTY_TYPE.ETC))
            game.Give(USER_RESOURCE_TYPE_12.MaterialItem, 300, item.id);
    }
}
