using System.Text.Json.Nodes;

namespace TestServer;

/// <summary>
/// What a game server expects of each request. It is written out by hand and shares nothing with the client, so that a name which the
/// client changes is found out here and not on a real server.
/// </summary>
public static class Protocol
{
    public const string Marker = "x-kav-response-server";

    private const string Account = "userid password platform_type device_id";

    /// <summary>The members of each command's "data", beside "useridx".</summary>
    public static IReadOnlyDictionary<int, string> Commands { get; } = new Dictionary<int, string>
    {
        [3] = "",
        [5] = "",
        [21] = "",
        [22] = "",
        [23] = "",
        [24] = "",
        [25] = "nickname",
        [26] = "profile_id",
        [27] = "",
        [28] = "",
        [29] = "content_id",
        [30] = "content_id is_exposed",
        [31] = "pid",
        [32] = "os_type",
        [37] = "fabricator_idx",
        [38] = "",
        [51] = "hero_idx heroname",
        [52] = "hero_idx amount",
        [53] = "persona_idx amount",
        [54] = "hgear_idx consume_hgears_idx",
        [55] = "pgear_idx amount",
        [56] = "persona_idx pskill_idx amount",
        [57] = "hero_idx target_level",
        [58] = "persona_idx target_level",
        [60] = "changed_hero_list",
        [61] = "hero_idx persona_idx is_mount",
        [62] = "hero_idx hgear_idx hgears_idx is_mount is_auto",
        [64] = "hgears_idx",
        [65] = "hgear_idx is_lock",
        [66] = "item_id",
        [67] = "item_id item_qty reward_id",
        [68] = "persona_idx",
        [69] = "persona_idx",
        [80] = "",
        [81] = "mail_id",
        [82] = "mail_id",
        [101] = "",
        [102] = "object_id scan_id",
        [103] = "scan_id collection_id result_stat result_log",
        [104] = "scan_id reward_idx",
        [105] = "scan_id collection_id",
        [106] = "event_id",
        [107] = "board_id position",
        [108] = "event_id",
        [301] = "scan_id collection_id",
        [302] = "totalBet predictionArray eventReelArray forceJackpot",
        [401] = "formation_idx heroes_idx sskill_idx",
        [501] = "stage_id",
        [502] = "stage_id clear_lv result killed_monsters stage_remaintime battle_score isAuto hero_end_reports battle_pivot_data_info",
        [503] = "save_data",
        [504] = "",
        [505] = "",
        [506] = "",
        [507] = "stage_id difficulty",
        [601] = "space_id",
        [602] = "stage_id",
        [612] = "stage_id",
        [701] = "platform_type platform_token device_id",
        [702] = "platform_type platform_token",
        [703] = "platform_type platform_token device_id",
        [704] = "platform_type platform_token device_id",
        [705] = "",
        [801] = "",
        [20150803] = "code",
        [20171024] = "code",
        [20230615] = "source",
    };

    /// <summary>The members of the JSON that is posted to each path.</summary>
    private static Dictionary<string, string> Posts { get; } = new()
    {
        ["/routing"] = "version os_type",
        ["/api-server/routing"] = "version os_type",
        ["/auth/register"] = "platform_type platform_token device_id",
        ["/auth/before"] = $"{Account} is_new os_type",
        ["/auth/login"] = $"{Account} is_new os_type adflag appsflyerId",
        ["/auth/reset"] = Account,
        ["/auth/gdpr"] = $"{Account} useridx is_gdpr",
        ["/command"] = "cmd seq data",
        ["/action-log"] = "useridx ipaddress facebookid category category_info action action_info staytime isplaynow coin",
        ["/cli-comm-log"] = "userid ipaddress cmd category errcode latency",
    };

    /// <summary>The members of the records that stand inside a command's data, by the member that holds them.</summary>
    private static Dictionary<string, string> Records { get; } = new()
    {
        ["killed_monsters"] = "monster_id count",
        ["hero_end_reports"] = "heroIdx remainingHP givDmgSum gotDmgSum givHealSum",
        ["battle_pivot_data_info"] = "stage_id pivot_row_atk pivot_row_def pivot_row_acc pivot_row_eva",
    };

    /// <summary>All that is wrong with a request for anything but a file.</summary>
    public static IEnumerable<string> Faults(Request request)
    {
        var (method, headers) = request.Path switch
        {
            "/auth/refresh" => ("GET", "Refresh X-KAV-Device-Id"),
            "/command" => ("POST", "Content-Type Authorization X-Kav-Device-Id X-KAV-App-Version X-KAV-Os-Type"),
            "/action-log" or "/cli-comm-log" => ("POST", "Content-Type Authorization"),
            _ => ("POST", "Content-Type"),
        };

        List<string?> faults =
        [
            Differ("method", method, [request.Method]),
            Differ("headers", headers, request.Headers.Keys.Except(["Host", "Content-Length", "Accept-Encoding"])),
        ];

        if (Posts.TryGetValue(request.Path, out var members))
            faults.AddRange(Differ("type", "application/json", [request["Content-Type"] ?? ""]), Differ("body", members, request.Json));
        else if (request.Path == "/node-server/user-error-report")
            faults.Add(Differ("form", "device_id version stack_trace", request.Body.Split('&').Select(field => field.Split('=')[0])));
        else if (request.Path != "/auth/refresh")
            faults.Add("no such path");

        if (request.Path == "/command")
            faults.AddRange(CommandFaults(request));

        return faults.OfType<string>().Select(fault => $"{request.Path} {request.Json["cmd"]}: {fault}");
    }

    private static IEnumerable<string?> CommandFaults(Request request)
    {
        var data = request.Json["data"]!.AsObject();

        yield return Differ("system", "2", [request["X-KAV-Os-Type"] ?? ""]);
        yield return Commands.TryGetValue((int)request.Json["cmd"]!, out var members)
            ? Differ("data", $"useridx {members}", data)
            : "no such command";

        foreach (var (name, value) in data)
        {
            foreach (var record in (value is JsonArray list ? list.AsEnumerable() : [value]).OfType<JsonObject>())
                yield return Differ(name, Records.GetValueOrDefault(name, ""), record);
        }
    }

    private static string? Differ(string what, string expected, JsonObject record) =>
        Differ(what, expected, record.Select(member => member.Key));

    private static string? Differ(string what, string expected, IEnumerable<string> found) =>
        found.Order().SequenceEqual(expected.Split(' ', StringSplitOptions.RemoveEmptyEntries).Order())
            ? null
            : $"{what} should be '{expected}', not '{string.Join(' ', found)}'";
}
