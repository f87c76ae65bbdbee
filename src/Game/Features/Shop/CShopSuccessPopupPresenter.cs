using Kav.Sound;

namespace Kav.Features.Shop;

/// <summary>What has been bought.</summary>
public sealed class CShopSuccessPopupConfig(USER_RESOURCE_TYPE_12 type, int quantity) : CPopupConfig
{
    public USER_RESOURCE_TYPE_12 Type => type;

    public int Quantity => quantity;
}

/// <summary>Confirms a purchase, until the player takes the goods.</summary>
public sealed class CShopSuccessPopupPresenter : CPopupPresenter<IShopSuccessPopupView>
{
    private readonly Subject<CShopSuccessPopupPresenter> m_OnOkay = new();

    public Observable<CShopSuccessPopupPresenter> ObserveOkay() => m_OnOkay;

    protected override void Init()
    {
        if (Config is CShopSuccessPopupConfig bought)
            View.ShowGoods(bought.Type, bought.Quantity);

        Sounds.Play("ui.buy");
        View.OnClickOkayAsObservable().Subscribe(_ => m_OnOkay.OnNext(this)).AddTo(this);
    }
}

public interface IShopSuccessPopupView : IPopupView
{
    void ShowGoods(USER_RESOURCE_TYPE_12 type, int quantity);

    Observable<Unit> OnClickOkayAsObservable();
}

/// <summary>The window that shows the goods of a purchase.</summary>
public sealed class CShopSuccessPopupView : FadingPopupView, IShopSuccessPopupView
{
    private Button m_SuccessOkayButton = null!;
    private Image tex_Goods = null!;
    private Label txt_Quantity = null!;
    private Label txt_Goods = null!;

    public void ShowGoods(USER_RESOURCE_TYPE_12 type, int quantity)
    {
        tex_Goods.Picture = RewardUtil.GetRewardThumbnail((int)type, 0);
        (txt_Quantity.Text, txt_Goods.Text) = ($"+{quantity:N0}", ResourceBundle.GetRewardName(type));
    }

    public Observable<Unit> OnClickOkayAsObservable() => m_SuccessOkayButton.Clicked;
}
