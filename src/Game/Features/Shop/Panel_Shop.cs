using Kav.Features.Lobby;
using Kav.Ui.Hud;

namespace Kav.Features.Shop;

/// <summary>The shop as the lobby opens it: a panel like the others, under the top bar.</summary>
public sealed class Panel_Shop : UiBase
{
    private SceneObject trs_Shop = null!;

    private static UiManager Ui => UiManager.Instance;

    public static Panel_Shop Open()
    {
        var shop = Ui.OpenPanel<Panel_Shop>();

        Ui.SetHUD(new Data_PanelMainHud
        {
            isBack = true,
            isOption = true,
            isHome = true,
            contentType = ContentType.Shop,
            title = Words.Of("SHOP_TITLE"),
            resources = [HUD_RESOURCE_TYPE.Minerals, HUD_RESOURCE_TYPE.FuelsWithTimer],
            actBack = BackToLobby,
        });

        return shop;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        trs_Shop.GetOrAdd<CShopPanelPresenter>().Setup(CConstants.BelowHudPanelTag.Shop, new CShopPanelConfig { IsUnderTopBar = true });
    }

    private static void BackToLobby() => Panel_LobbyNew.ReturnFrom(nameof(Panel_Shop));
}

/// <summary>Leads from the lobby into the shop.</summary>
internal sealed class ShopDoor : ILobbyDoor
{
    public ContentType Content => ContentType.Shop;

    public bool IsPanel => true;

    public string Note => Words.Of("SHOP_CARD_NOTE");

    // The cards stay until the shop has faded in over them.
    public async Task Enter(Data_PanelLobbyNew? wish) =>
        await Panel_Shop.Open().DelaySeconds(UiManager.Instance.fadeDuration, Clock.Unscaled);
}
