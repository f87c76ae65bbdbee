using Game.Tests.Journey;
using Game.Tests.Screens;
using Kav;
using Kav.DevTools;
using Kav.Features.Campaign;
using Kav.Features.Tutorial;
using Kav.MockServer;
using TestServer;
using static TestServer.Mishap;

namespace Game.Tests.Online;

/// <summary>One way in which a server fails a request, after which it is well again.</summary>
internal sealed record Trouble(string Name, Action<GameServer, string> Strike)
{
    private static readonly (Mishap Mishap, int Times)[] Mishaps =
    [
        (Broken, 1), (Broken, 3), (Silent, 1), (Silent, 3), (Cut, 1), (Gibberish, 1), (Nulls, 1), (Foreign, 1), (Foreign, 3), (Expired, 1),
        (Restarted, 1), (Conflict, 1),
    ];

    private static readonly int[] Codes = [30, 50, 51, 600, 721, 722, 8888, 9999];

    public static IReadOnlyList<Trouble> All { get; } =
    [
        .. Mishaps.Select(one => new Trouble($"{one.Mishap}*{one.Times}", (server, step) => server.Spoil(step, one.Mishap, one.Times))),
        .. Codes.Select(code => new Trouble($"code {code}", (server, step) => server.Script(step, $$"""{"err":{{code}}}"""))),
    ];

    /// <summary>
    /// Sends a player with a stocked save on an errand, in which one request fails. Afterwards a new login must bring what the client has
    /// shown and what was won. Answers the steps that were asked of the server.
    /// </summary>
    /// <exception cref="InvalidOperationException">Something is lost, or the player does not get back to the lobby.</exception>
    public static string[] Meet(string errand, string step = "", Trouble? trouble = null)
    {
        using var server = new GameServer { SharesOfflineSave = true, Zone = { ["static_server_prefix"] = "" } };
        var password = server.AddAccount(OnlineGame.UserId);

        using var traveller = new Traveller(seed: 1)
        {
            Prepare = () =>
            {
                WriteSave(isBeforeAdventure: errand == "adventure");
                server.Connect();
                CUserInfo.Instance.SetPrefAccount(PLATFORM_TYPE.GUEST, OnlineGame.UserId, password);
                EntryTutorialManager.Instance.SkipsUnasked = true;
            },
        };

        traveller.Begin();
        server.Requests.Clear();
        trouble?.Strike(server, step);

        if (!traveller.Try(errand) && trouble is null)
            throw new InvalidOperationException($"'{errand}' leads nowhere even where nothing fails.");

        string[] asked = [.. server.Requests.Select(request => request.Step).Distinct().Except(["action-log", "cli-comm-log"])];

        server.Recover();
        traveller.Prove();
        return asked;
    }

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
