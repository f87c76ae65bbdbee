using Kav.Features.Bridge;

namespace Kav.DevTools.Samples;

/// <summary>The player's pairs: one picked, one deployed, one with its persona in front.</summary>
internal sealed class BridgeCellSample() : ScreenSample("griditem_bridgecell", () =>
{
    foreach (var (index, model) in GridModel_BridgeCell.OfLinkedHeroes().Take(3).Index())
    {
        var cell = Template.Instantiate<GridItem_BridgeCell>(GridItem_BridgeCell.Address, UiManager.Instance.dicCanvas[CanvasType.Panel]);

        (model.isDeployReady, model.slotIdx, model.isPersonaView) = (index == 0, index - 1, index == 2);
        cell.Object.Get<UiRect>()!.AnchoredPosition = new Vector2((index - 1) * 320, 0);
        cell.OnCellActive(model);
    }
});
