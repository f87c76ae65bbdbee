using Kav.App;
using Kav.Ui.Hud;
using static Kav.Framework.CConstants;

namespace Kav.Features.Shop;

/// <summary>How the shop is opened.</summary>
public sealed class CShopPanelConfig : CBelowHudPanelConfig
{
    /// <summary>The top bar gives the way back and the counters, so the shop hides its own and leaves the HUDs alone.</summary>
    public bool IsUnderTopBar { get; init; }
}

/// <summary>The shop: every product with its price, each bought with one press.</summary>
public sealed class CShopPanelPresenter : CBelowHudPanelPresenter<IShopPanelView>, IBackKeyHud
{
    private bool m_IsActiveMainHUD;
    private bool m_IsActiveSubHUD;

    private static UIHUDManager Huds => UIHUDManager.Instance;

    /// <summary>Only reaches the shop that has its own bar.</summary>
    public void OnEscape() => OnBack();

    protected override void Init()
    {
        var hasOwnBar = View.HasOwnBar = !GetConfig<CShopPanelConfig>().IsUnderTopBar;

        if (hasOwnBar)
        {
            (m_IsActiveMainHUD, m_IsActiveSubHUD) = (Huds.IsActiveMainHUD, Huds.IsActiveSubHUD);
            Huds.SetActiveMainHUD(false);
            Huds.SetActiveCustomHUD(false);
        }

        foreach (var product in ShopOffers.Products)
        {
            var cell = View.InstantiateProductUI().GetOrAdd<CShopProductPresenter>();

            cell.Setup(product);
            cell.ObservePurchase().Subscribe(bought => OnPurchase(bought).Forget()).AddTo(this);
        }

        View.OnClickBackAsObservable().Subscribe(_ => OnBack()).AddTo(this);
        CUserInfo.Instance.Minerals.Subscribe(amount => View.Minerals = amount).AddTo(this);
        CUserInfo.Instance.Fuels.Subscribe(amount => View.Fuels = amount).AddTo(this);
    }

    private async Task OnPurchase(CShopProductPresenter cell)
    {
        if (ShopOffers.DearShare(cell.ProductData) is { } share && !await AskToSpend(cell.ProductData, share).For(this))
            return;

        using var busy = EventSystemScope.Lock();
        cell.View.EnableButton = false;

        try
        {
            if (await ShopOffers.Buy(cell.ProductData).For(this) is { } receipt)
                Confirm(receipt);
        }
        finally
        {
            cell.View.EnableButton = true;
        }
    }

    private static Task<bool> AskToSpend(ProductTable12Data product, float share)
    {
        var question = Words.Of(
            "SHOP_DEAR_POPUP_DESC_1", product.payment_qty, ResourceBundle.GetRewardName(product.payment_type), (int)(100 * share), product.name);

        return SystemDialogs.Ask("SHOP_DEAR_POPUP", "BUY", "CANCEL", question);
    }

    // The goods reach their counter once the window no longer covers it.
    private static void Confirm(CPurchaseProductProtocolResponse receipt)
    {
        var bought = new CShopSuccessPopupConfig((USER_RESOURCE_TYPE_12)receipt.purchase_type, receipt.purchase_qty);

        if (CPopupModel.Current.Open<CShopSuccessPopupPresenter>(PopupTag.Shop_Success, config: bought) is { } popup)
            popup.ObserveOkay().Take(1).Subscribe(_ => TakeGoods()).AddTo(popup);
        else
            TakeGoods();

        void TakeGoods() => CUserInfo.Instance.HandOver(receipt.purchase_type, receipt.purchase_qty);
    }

    private void OnBack()
    {
        CBelowHudPanelModel.Current.CloseActive();
        Huds.SetActiveMainHUD(m_IsActiveMainHUD);
        Huds.SetActiveCustomHUD(m_IsActiveSubHUD);
    }
}

public interface IShopPanelView
{
    bool HasOwnBar { set; }

    long Minerals { set; }

    long Fuels { set; }

    SceneObject InstantiateProductUI();

    Observable<Unit> OnClickBackAsObservable();
}

/// <summary>The shop's stall and its grid of products.</summary>
public sealed class CShopPanelView : CBelowHudPanelView, IShopPanelView
{
    private ScrollView m_ProductContainer = null!;
    private SceneObject m_ProductTemplate = null!;
    private Button m_BackButton = null!;
    private Label m_MineralsText = null!;
    private Label m_FuelsText = null!;
    private SceneObject trs_OwnBar = null!;

    public bool HasOwnBar { set => trs_OwnBar.SetActive(value); }

    public long Minerals { set => m_MineralsText.SetAmount(value); }

    public long Fuels { set => m_FuelsText.SetAmount(value); }

    public SceneObject InstantiateProductUI() => InstantiateUI(m_ProductTemplate, m_ProductContainer.Content.Object);

    public Observable<Unit> OnClickBackAsObservable() => m_BackButton.Clicked;
}
