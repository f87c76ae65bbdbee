/*
 * Gives the older screens shared one-call routes to the shop panel, the campaign map of the
 * player's current space, and the scanner's door; the two scene changes are started without being
 * awaited.
 */
using Kav.Features.Campaign;
using Kav.Features.Shop;

namespace Kav.Features.Classic;

/// <summary>The ways that several of the older screens offer.</summary>
internal static class ClassicWays
{
    public static CShopPanelPresenter OpenShop() => CBelowHudPanelModel.Current.Open<CShopPanelPresenter>(CConstants.BelowHudPanelTag.Shop);

    public static void GoToCampaign() =>
        CSceneModel.Current.MoveToCampaignScene(new CCampaignSceneConfig { spaceId = CUserInfo.Instance.CurrentSpaceId }, true).Forget();

    public static void GoToCollection() => new Features.Scanner.ScannerDoor().Enter(null).Forget();
}
