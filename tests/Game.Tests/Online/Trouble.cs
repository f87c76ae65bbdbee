using Game.Tests.Journey;
using Game.Tests.Screens;
using Kav;
using Kav.DevTools;
using Kav.Features.Campaign;
using Kav.Features.Tutorial;
using Kav.Kept;
using Kav.MockServer;
using TestServer;
using static TestServer.Mishap;

namespace Game.Tests.Online;

/// <summary>One way in which a server fails a request, after which it is well again.</summary>
/// <param name="Lasts">It may also meet the next request.</param>
internal sealed record Trouble(string Name, Action<GameServer, string> Strike, bool Lasts = false)
{
    public const string Heartbeat = "3";

    /// <summary>So short that a fight sees one.</summary>
    private const int HeartbeatSeconds = 10;

    private const string OfAnother = """[{"Account":"other","Subject":"medal 1 1 3","Cmd":103,"Json":"{\u0022result_stat\u0022:3}"}]""";

    private static readonly (Mishap Mishap, int Times)[] Mishaps =
    [
        (Broken, 1), (Broken, 3), (Silent, 1), (Silent, 3), (Cut, 1), (Gibberish, 1), (Nulls, 1), (Foreign, 1), (Foreign, 3), (Expired, 1),
        (Restarted, 1), (Ended, 1), (Conflict, 1),
    ];

    /// <summary>What rooms ask or tell by themselves. No errand fails with that.</summary>
    private static readonly string[] Unasked = ["23", "28", "82", "506", "801"];

    private static readonly int[] Codes = [30, 50, 51, 600, 721, 722, 8888, 9999];

    public static IReadOnlyList<Trouble> All { get; } =
    [
        .. Mishaps.Select(one => new Trouble(
            $"{one.Mishap}*{one.Times}", (server, step) => server.Spoil(step, one.Mishap, one.Times), Lasts: one.Times > 1)),
        .. Codes.Select(code => new Trouble($"code {code}", (server, step) => server.Script(step, $$"""{"err":{{code}}}"""))),
    ];

    /// <summary>The server lets the player in, but takes no report for a while.</summary>
    public static Trouble Closed { get; } = new("closed", (server, step) =>
    {
        for (var tries = 0; tries < 6; tries++)
            server.Script(step, """{"err":50}""");
    });

    /// <summary>Two troubles that meet: an answer is lost before the server is restarted, or a login in place goes wrong.</summary>
    public static IReadOnlyList<Trouble> Pairs { get; } =
    [
        .. new[] { 1, 3 }.Select(times => new Trouble($"Silent*{times} and Restarted", (server, step) =>
        {
            server.Spoil(step, Silent, times);
            server.SpoilNext(step, Restarted, times: 1);
        })),
        .. All.Select(one => new Trouble($"Restarted and login {one.Name}", (server, step) =>
        {
            server.Spoil(step, Restarted, times: 1);
            one.Strike(server, "login");
        }, one.Lasts)),
    ];

    /// <summary>
    /// Sends a player with a stocked save on an errand, in which one request fails. Afterwards a new login must bring what the client has
    /// shown and what was won, and what another account has yet to report must still be there. Answers the steps that were asked of the
    /// server.
    /// </summary>
    /// <param name="errand">One, or several that are joined by a plus, as are their steps. The trouble strikes each of them.</param>
    /// <exception cref="InvalidOperationException">Something is lost, or the player does not get back to the lobby.</exception>
    public static string[] Meet(string errand, string step = "", Trouble? trouble = null)
    {
        using var server = new GameServer
        {
            SharesOfflineSave = true,
            HeartbeatInterval = HeartbeatSeconds,
            Zone = { ["static_server_prefix"] = "" },
        };
        var password = server.AddAccount(OnlineGame.UserId);

        using var traveller = new Traveller(seed: 1)
        {
            Prepare = () =>
            {
                WriteSave(isBeforeAdventure: errand == "adventure");

                if (!File.Exists(Unreported))
                    File.WriteAllText(Unreported, OfAnother);

                server.Connect();
                CUserInfo.Instance.SetPrefAccount(PLATFORM_TYPE.GUEST, OnlineGame.UserId, password);
                EntryTutorialManager.Instance.SkipsUnasked = true;
            },
        };

        traveller.Begin();
        server.Requests.Clear();

        foreach (var (one, where) in errand.Split('+').Zip(step.Split('+')))
        {
            trouble?.Strike(server, where);

            var mayFail = trouble is not null && !Unasked.Contains(where) && (where != Heartbeat || trouble.Lasts);

            if (!traveller.Try(one) && !mayFail)
                throw new InvalidOperationException($"'{one}' leads nowhere even where nothing fails that was asked for.");
        }

        string[] asked = [.. server.Requests.Select(request => request.Step).Distinct().Except(["action-log", "cli-comm-log"])];

        server.Recover();
        traveller.Prove();

        if (File.ReadAllText(Unreported) != OfAnother)
            throw new InvalidOperationException($"Reports were left, or another account's are lost: {File.ReadAllText(Unreported)}");

        return asked;
    }

    private static string Unreported => DataFolder.Current.PathOf(KeptRequests.FileName);

    private static void WriteSave(bool isBeforeAdventure)
    {
        if (!isBeforeAdventure)
            StockedSave.Write(SampleSave.Middle);
        else if (!File.Exists(DataFolder.Current.PathOf(MockDatabase.USERREPOSITORY_FILENAME)))
            SampleSaves.Write(SampleSave.Early, WinUpToAdventure);
    }

    private static void WinUpToAdventure(MockCommonServer server)
    {
        foreach (var stage in Tables.CampaignStageTable13.Keys.Order().TakeWhile(stage => !CCampaignUtils.IsAdventure(stage)))
            server.EndBattle(new() { stage_id = stage, clear_lv = Limits.MostStars, result = CReportEndBattleProtocolParameter.Win });

        foreach (var content in server.Records.userContentStatRepository.Values)
            content.is_opened = content.is_exposed = true;
    }
}
