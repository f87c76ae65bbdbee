/*
 * Opens the campaign map at chosen points of progress, and the warp panel and stage summary beside
 * it. Earlier stages are won straight in the server's records, while the latest win goes through
 * the client as a normal report.
 */
using Kav.Features.Campaign;

namespace Kav.DevTools.Samples;

/// <summary>The map as a player finds it who has won the stages up to one, that last win still to be shown.</summary>
internal class MapSample(string key, string justWon) : IScreenSample
{
    public MapSample() : this("panel_campaignmap", "1-6") { }

    public string Key => key;

    public async Task Open()
    {
        var stageId = OfflineSession.StageNumbered(justWon);

        OfflineSession.WinUpTo(stageId - 1);
        // Sent as a request rather than through WinUpTo, which only has the client read the
        // records anew; this way the client handles the win itself.
        OfflineSession.SendAtOnce(
            new CReportEndBattleProtocolParameter { stage_id = stageId, clear_lv = 2, result = CReportEndBattleProtocolParameter.Win });
        LabPlayers.SkipGuides();
        // The planet is read after the report, so it takes that win into account.
        CSceneModel.Current.SetNextScene(SceneType.Campaign, new CCampaignSceneConfig { spaceId = CUserInfo.Instance.CurrentSpaceId });
        await CSceneModel.Current.Switching;
    }
}

internal sealed class CrackMapSample() : MapSample("map_crack", "1-8");

internal sealed class LampMapSample() : MapSample("map_lamp", "1-9");

internal sealed class ScannerMapSample() : MapSample("map_kilnmar", "2-2");

internal sealed class SkerryMapSample() : MapSample("map_low_skerry", "3-4");

internal sealed class LastbellMapSample() : MapSample("map_lastbell", "4-4");

internal sealed class WarpSample() : ScreenSample("panel_warp", () =>
{
    OfflineSession.WinUpTo(OfflineSession.StageNumbered("2-4"));
    /// <summary>
    /// Changed on the client alone, and after WinUpTo, which has the client read the user again.
    /// </summary>
    CUserInfo.Instance.SetTrophies(0);
    UiManager.Instance.OpenPanel<Panel_Warp>(new Data_PanelWarp());
});

internal sealed class SummarySample() : ScreenSample("piece_summary", () =>
    Piece_Summary.Open("1-7 The Long Stair", Words.Of($"EPIC_SUMMERY_{OfflineSession.StageNumbered("1-7")}")));
