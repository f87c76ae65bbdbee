/*
 * Shows the bridge, where a squad is put together, along with its cells and popups. The full panel
 * first needs a history, so its sample wins stages, records a score, recruits heroes and opens the
 * content on the offline server before the panel loads. The smaller samples work with the heroes
 * the player already has.
 */
using Kav.Features.Bridge;

namespace Kav.DevTools.Samples;

/// <summary>The player's pairs: one picked, one deployed, one with its persona in front.</summary>
internal sealed class BridgeCellSample() : ScreenSample("griditem_bridgecell", () =>
{
    /// <summary>
    /// The index runs from 0 to 2 and sets both state and place: slots -1, 0 and 1, at x -320, 0
    /// and 320. A player with fewer pairs gets fewer cells.
    /// </summary>
    foreach (var (index, model) in GridModel_BridgeCell.OfLinkedHeroes().Take(3).Index())
    {
        var cell = Template.Instantiate<GridItem_BridgeCell>(GridItem_BridgeCell.Address, UiManager.Instance.dicCanvas[CanvasType.Panel]);

        (model.isDeployReady, model.slotIdx, model.isPersonaView) = (index == 0, index - 1, index == 2);
        // Placed before OnCellActive fills the cell from its model, whose flags are set by then.
        cell.Object.Get<UiRect>()!.AnchoredPosition = new Vector2((index - 1) * 320, 0);
        cell.OnCellActive(model);
    }
}), IPreview;

/// <summary>The bridge of a stage, for a player who has won the ones before it and owns nine heroes.</summary>
internal class BridgeSample(string key, string stageNumber) : IScreenSample
{
    private const int Heroes = 9;
    private const int Score = 248_120;

    public BridgeSample() : this(Panel_Bridge.Key, "1-6") { }

    public string Key => key;

    public Task Open()
    {
        var stageId = OfflineSession.StageNumbered(stageNumber);

        // Wins the stages with a lower id, so the stage itself stays open.
        OfflineSession.WinUpTo(stageId - 1);
        // Reports one of those wins again, now with a score and pivot data, which WinUpTo does not
        // give. The stage is found by taking 2 from the id, so it depends on how ids are numbered.
        OfflineSession.Cheat(server => server.EndBattle(new()
        {
            stage_id = stageId - 2, clear_lv = Limits.MostStars, result = CReportEndBattleProtocolParameter.Win, battle_score = Score,
            battle_pivot_data_info =
                new() { stage_id = stageId - 2, pivot_row_atk = 1, pivot_row_def = 1, pivot_row_acc = 1, pivot_row_eva = 1 },
        }));
        OfflineSession.Recruit(Heroes);
        OfflineSession.SendAtOnce(new CContentsOpenProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.BRIDGE });

        return UiManager.Instance.OpenPanel<Panel_Bridge>().SetDataAsync(new Data_PanelBridge { stageID = stageId });
    }
}

internal sealed class AdventureBridgeSample() : BridgeSample("panel_bridge_adventure", "1-7");

internal sealed class FilterWindowSample() : ScreenSample("popup_filterwindow", () => UiManager.Instance.OpenPopup<Popup_FilterWindow>());

internal sealed class BridgeTipSample() : ScreenSample("popup_bridgetip", () => UiManager.Instance.OpenPopup<Popup_BridgeTip>());

/// <summary>
/// Needs at least one linked hero, as it takes the first.
/// </summary>
internal sealed class DeploymentSample() : ScreenSample("popup_bridgedeployment", () =>
    UiManager.Instance.OpenPopup<Popup_BridgeDeployment>(
        new Data_PopupBridgeDeployment { model = GridModel_BridgeCell.OfLinkedHeroes()[0] }));
