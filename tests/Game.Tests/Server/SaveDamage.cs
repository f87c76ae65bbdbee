using System.Text;
using System.Text.Json.Nodes;
using Kav;
using Kav.DevTools;
using Kav.MockServer;

namespace Game.Tests.Server;

/// <summary>Spoils saves as accidents and mischief do, and plays on whatever the login makes of them.</summary>
public static class SaveDamage
{
    private static readonly string[] Poisons =
        ["null", "-1", "0", "2147483647", "9223372036854775807", "1e300", "\"x\"", "[]", "[null]", "{}", "true"];

    /// <summary>Answers of how many spoiled saves the file was kept aside; the others were played on as they were.</summary>
    /// <exception cref="InvalidOperationException">
    /// A login failed, a file was lost, or the server stumbled over what it had accepted.
    /// </exception>
    public static int Try(int count, int seed)
    {
        using var game = new HeadlessGame(seed);
        new SeededPlayer(game, seed).Play(commands: 150);

        var (sound, dice, setAside) = (File.ReadAllBytes(game.SavePath), new Dice(seed), 0);
        using var log = new LogRecorder();
        CGameNetwork.Instance.Notices = new RecordedNotices();

        for (var attempt = 0; attempt < count; attempt++)
        {
            var (spoiled, how) = Spoil(sound, dice);
            File.WriteAllBytes(game.SavePath, spoiled);
            OfflineSession.LogIn();
            LookAround(game);

            if (log.Errors is [var error, ..])
                throw new InvalidOperationException($"{how}: {error}");

            if (new[] { ".damaged", MockDatabase.UnmendedSuffix }.Select(ending => game.SavePath + ending).FirstOrDefault(File.Exists)
                is not { } kept)
                continue;

            if (!File.ReadAllBytes(kept).AsSpan().SequenceEqual(spoiled))
                throw new InvalidOperationException($"{how}: the file was not kept as it was.");

            File.Delete(kept);
            setAside++;
        }

        return setAside;
    }

    private static (byte[] Bytes, string How) Spoil(byte[] sound, Dice dice)
    {
        var place = dice.Range(0, sound.Length);

        if (dice.Chance(0.1))
            return (sound[..place], $"cut at {place}");

        if (dice.Chance(0.1))
            return ([.. sound[..place], (byte)dice.Range(0, 256), .. sound[(place + 1)..]], $"byte {place} changed");

        var root = JsonNode.Parse(sound)!;
        var (victim, poison) = (dice.Pick(Descendants(root).ToList()), dice.Pick(Poisons));
        var how = $"{victim.GetPath()} = {poison}";

        victim.ReplaceWith(JsonNode.Parse(poison));
        return (Encoding.UTF8.GetBytes(root.ToJsonString()), how);
    }

    private static IEnumerable<JsonNode> Descendants(JsonNode node) =>
        (node is JsonObject members ? members.Select(member => member.Value) : node as JsonArray ?? [])
        .OfType<JsonNode>().SelectMany(child => Descendants(child).Prepend(child));

    private static void LookAround(HeadlessGame game)
    {
        game.Send(new CGetLobbyInfoProtocolParameter());
        game.Send(new CGetMailListProtocolParameter());
        game.Send(new CAttendanceProtocolParameter());
        game.Send(new CGetScannerListProtocolParameter());
        game.Send(new CGetNextScanProtocolParameter { totalBet = 1 });
        game.Send(new CGetLevelUpRewardProtocolParameter());
        game.Send(new CGetBattleSquadListProtocolParameter());
        game.Send(new CGetFabricatorInfoProtocolParameter());
        game.Send(new CReportEndBattleProtocolParameter
        {
            stage_id = 18100009,
            clear_lv = 3,
            battle_score = 9,
            result = CReportEndBattleProtocolParameter.Win,
        });
    }
}
