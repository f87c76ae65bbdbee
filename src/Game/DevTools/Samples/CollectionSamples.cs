using Kav.Features.Collection;
using Kav.Features.Scanner;
using Kav.ScanRules;

namespace Kav.DevTools.Samples;

/// <summary>The collection map with all scanners open, of which the first has these medals and tickets.</summary>
internal abstract class CollectionSample(string key, int tickets, params int[] medals) : IScreenSample
{
    private static readonly int[][] OtherMedals = [[3, 3, 2, 3, 2, 1, 1], [3, 2, 3, 1, 2, 1, 0], [2, 1, 0, 0, 0, 0, 0]];

    public string Key => key;

    public Task Open()
    {
        OfflineSession.Cheat(server =>
        {
            foreach (var (index, row) in Tables.ScannerTable.Values.Index())
            {
                var scanner = server.InsertUserScanner(row.scan_id);
                var others = (OtherMedals[(row.game_id + 2) % OtherMedals.Length], Math.Max(row.game_id, 1));

                (scanner.is_enabled, scanner.is_new) = ((int)CScanConstans.ScannerStatus.OPEN, index == OtherMedals.Length);
                (scanner.collection_stat, scanner.ticket_count) = index == 0 ? (medals, tickets) : others;
                scanner.collection_stat = [.. scanner.collection_stat];
                scanner.rw_stat = [.. scanner.rw_stat.Select((_, below) => scanner.collection_stat.Count(medal => medal > below))];
            }
        });

        Visited(CONTENT_BASE_TYPE.COLLECTION_MAP);
        CSceneModel.Current.SetNextScene(SceneType.Collection, Arrive());
        return CSceneModel.Current.Switching;
    }

    /// <summary>A place that was visited before shows no guide.</summary>
    public static void Visited(CONTENT_BASE_TYPE place)
    {
        OfflineSession.SendAtOnce(new CSetContentStatProtocolParameter { content_id = (int)place, is_exposed = true });
        OfflineSession.SendAtOnce(new CContentsOpenProtocolParameter { content_id = (int)place });
    }

    /// <summary>Prepares what else the visit needs, and answers what the player brings to the map.</summary>
    protected virtual CCollectionSceneConfig Arrive() => new() { fromLobby = true };
}

internal sealed class CollectionMapSample() : CollectionSample("UI_CollectionMap", tickets: 3, 3, 3, 2, 2, 1, 0, 0);

/// <summary>No ticket, while the scanner's event runs, which starts once the cargo is known.</summary>
internal sealed class NoTicketSample() : CollectionSample("collection_no_ticket", tickets: 0, 2, 1, 0, 0, 0, 0, 0)
{
    protected override CCollectionSceneConfig Arrive()
    {
        Visited(CONTENT_BASE_TYPE.CARGO);
        return base.Arrive();
    }
}

internal sealed class NewTicketSample() : CollectionSample("collection_new_ticket", tickets: 1, 0, 0, 0, 0, 0, 0, 0)
{
    protected override CCollectionSceneConfig Arrive() => new() { hasNewTicket = true };
}

/// <summary>Back from the last zone's minigame with all its medals, which fills the first reward.</summary>
internal sealed class NewMedalSample() : CollectionSample("collection_new_medal", tickets: 1, 3, 3, 2, 2, 1, 1, 3)
{
    private static readonly int[] CountsBefore = [6, 4, 2];

    protected override CCollectionSceneConfig Arrive()
    {
        CUserInfo.Instance.SetCurrentCollectionIdx(CCollectionZone.Count - 1);
        CountsBefore.CopyTo(CUserInfo.Instance.m_CurrentScannerRewardStatus, 0);
        return new() { hasNewMedal = true, newMedalStatus = (int)MedalType.Gold };
    }
}
