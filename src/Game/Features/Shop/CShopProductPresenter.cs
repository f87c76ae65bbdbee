namespace Kav.Features.Shop;

/// <summary>One product of the shop: what it gives, how much of that the player has, and its price.</summary>
public sealed class CShopProductPresenter : Presenter<IShopProductView>
{
    private const float CentsInOne = 100;

    private readonly Subject<CShopProductPresenter> m_OnPurchase = new();

    public ProductTable12Data ProductData { get; set; } = null!;

    public Observable<CShopProductPresenter> ObservePurchase() => m_OnPurchase;

    public void Setup(ProductTable12Data product)
    {
        var user = CUserInfo.Instance;

        ProductData = product;
        (View.IconIndex, View.Quantity) = (product.icon_index, product.purchase_qty);
        View.Describe(product);

        if (!product.is_hot)
            View.QuantityColor = Color.White;

        if (product.payment_type == USER_RESOURCE_TYPE_12.Credit)
            View.FloatPrice = product.payment_qty / CentsInOne;
        else
            View.ResourcePrice = product.payment_qty;

        user.GetUserResourceReactive(product.purchase_type)?.Subscribe(amount => ShowStock(amount, product)).AddTo(this);
        user.GetUserResourceReactive(product.payment_type)?.Subscribe(_ =>
        {
            View.IsAffordable = ShopOffers.CanPay(product);
            View.DearShare = ShopOffers.DearShare(product);
        }).AddTo(this);
        View.OnClickPurchaseAsObservable().Subscribe(_ => m_OnPurchase.OnNext(this)).AddTo(this);
    }

    private void ShowStock(long amount, ProductTable12Data product)
    {
        var (after, tank) = (amount + product.purchase_qty, CUserInfo.Instance.CurrentFuelMaxChargingAmount.Value);

        if (product.purchase_type == USER_RESOURCE_TYPE_12.Fuels && after > tank)
            View.ShowOverfullTank(after, tank);
        else
            View.Owned = amount;
    }
}

public interface IShopProductView
{
    int IconIndex { set; }

    int Quantity { set; }

    Color QuantityColor { set; }

    /// <summary>A price in whole dollars.</summary>
    int Price { set; }

    /// <summary>A price in money, with its hundredths.</summary>
    float FloatPrice { set; }

    /// <summary>A price in one of the game's resources.</summary>
    int ResourcePrice { set; }

    bool EnableButton { set; }

    long Owned { set; }

    bool IsAffordable { set; }

    /// <summary>Warns of a price that would take most of what the player has; null for one that does not.</summary>
    float? DearShare { set; }

    /// <summary>Shows the product's name, the name of its goods, the sign of its currency, and whether it is hot.</summary>
    void Describe(ProductTable12Data product);

    /// <summary>In the place of what the player has: what the tank would hold, against what it should.</summary>
    void ShowOverfullTank(long fuel, long tank);

    Observable<Unit> OnClickPurchaseAsObservable();
}

/// <summary>The card of one product.</summary>
public sealed class CShopProductView : View, IShopProductView
{
    private Image m_IconImage = null!;
    private Label m_QuantityText = null!;
    private Button m_PurchaseButton = null!;
    private Label m_PriceText = null!;
    [TemplateMember] private Dictionary<int, string> m_IconTextures = null!;
    private Label txt_Name = null!;
    private Label txt_Goods = null!;
    private Label txt_Owned = null!;
    private Image tex_Payment = null!;
    private SceneObject trs_Hot = null!;
    private Label txt_Dear = null!;

    public int IconIndex
    {
        set
        {
            if (m_IconTextures.TryGetValue(value, out var address))
                m_IconImage.Show(address);
        }
    }

    public int Quantity { set => m_QuantityText.SetAmount(value); }

    public Color QuantityColor { set => m_QuantityText.Color = value; }

    public int Price { set => m_PriceText.Text = $"${value}"; }

    public float FloatPrice { set => m_PriceText.Text = $"{value:0.00}"; }

    public int ResourcePrice { set => m_PriceText.SetAmount(value); }

    public bool EnableButton { set => m_PurchaseButton.Interactable = value; }

    public long Owned { set => ShowStock(Words.Of("SHOP_OWNED", value), "faint"); }

    public bool IsAffordable { set => m_PriceText.Color = Theme.Current.Color(value ? "text" : "bad"); }

    public float? DearShare
    {
        set
        {
            m_PurchaseButton.SetRole(value is null ? ControlRole.Usual : ControlRole.Loss, "btn/steel");
            txt_Dear.SetActive(value is not null);
            txt_Dear.Text = value is { } share ? Words.Of("SHOP_DEAR", (int)(100 * share)) : "";
        }
    }

    public void ShowOverfullTank(long fuel, long tank) => ShowStock(Words.Of("SHOP_OVERFULL", fuel, tank), "warn");

    public void Describe(ProductTable12Data product)
    {
        (txt_Name.Text, txt_Goods.Text) = (product.name, ResourceBundle.GetRewardName(product.purchase_type));
        tex_Payment.Picture = RewardUtil.GetRewardThumbnail((int)product.payment_type, 0);
        trs_Hot.SetActive(product.is_hot);
    }

    public Observable<Unit> OnClickPurchaseAsObservable() => m_PurchaseButton.Clicked;

    private void ShowStock(string text, string colour) => (txt_Owned.Text, txt_Owned.Color) = (text, Theme.Current.Color(colour));
}

/// <summary>The labels of a product in a recycling list.</summary>
public sealed class ShopGridListItem : Component
{
    public Label? priceText;
    public Label? amountText;
    public Label? moreText;
}
