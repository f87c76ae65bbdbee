using Kav.Features.Lobby;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.Classic.Lab;

public interface ILabHudView
{
    string Title { set; }

    long Minerals { set; }

    long Fuels { set; }

    Observable<Unit> OnClickBackAsObservable();

    Observable<Unit> OnClickShopAsObservable();

    Observable<Unit> OnClickHomeAsObservable();
}

public sealed class CLabHudView : View, ILabHudView, IBackKeyHud
{
    [Child("btn_Back")]
    private Button m_BackButton = null!;

    [Child("btn_Home")]
    private Button m_HomeButton = null!;

    [Child("btn_Shop")]
    private Button m_ShopButton = null!;

    [Child("txt_Title")]
    private Label m_Title = null!;

    [Child("trs_Minerals/txt_Value")]
    private Label m_Minerals = null!;

    [Child("trs_Fuels/txt_Value")]
    private Label m_Fuels = null!;

    public string Title { set => m_Title.Text = value; }

    public long Minerals { set => m_Minerals.SetAmount(value); }

    public long Fuels { set => m_Fuels.SetAmount(value); }

    public Observable<Unit> OnClickBackAsObservable() => m_BackButton.Clicked;

    public Observable<Unit> OnClickShopAsObservable() => m_ShopButton.Clicked;

    public Observable<Unit> OnClickHomeAsObservable() => m_HomeButton.Clicked;

    public void OnEscape() => m_BackButton.Click();
}

/// <summary>The lab's top bar: a title, minerals and fuel, and three buttons whose meaning is left to whoever opened it.</summary>
public sealed class CLabHudPresenter : CComponentPresenter<ILabHudView>
{
    public static CLabHudPresenter? Current => CPopupModel.GetUIHUD().InChildren<CLabHudPresenter>(includeInactive: true);

    /// <summary>Puts it up in place of the main HUD, until <see cref="UIHUDManager.RemoveSubHudView"/>.</summary>
    public static CLabHudPresenter Open()
    {
        var hud = Template.Instantiate<CLabHudPresenter>(LabScreens.AddressOf("UI_LabHud"), CPopupModel.GetUIHUD());

        UIHUDManager.Instance.AddSubHudView(hud.Object);
        hud.Setup("Lab");
        return hud;
    }

    public void Setup(string title)
    {
        CUserInfo.Instance.Minerals.Subscribe(amount => View.Minerals = amount).AddTo(this);
        CUserInfo.Instance.Fuels.Subscribe(amount => View.Fuels = amount).AddTo(this);
        SetHudTitle(title);
    }

    public void SetHudTitle(string title) => View.Title = title;

    public Observable<Unit> ObserveActionBack() => View.OnClickBackAsObservable();

    public Observable<Unit> ObserveActionHome() => View.OnClickHomeAsObservable();

    public Observable<Unit> ObserveActionShop() => View.OnClickShopAsObservable();
}
