using Kav.Ui.Hud;

namespace Kav.Features.Classic.Hud;

/// <summary>What the presenter of a room's top bar needs of its widgets.</summary>
public interface IRoomHudView
{
    string Title { set; }

    long Minerals { set; }

    long Fuels { set; }

    Observable<Unit> OnClickBackAsObservable();

    Observable<Unit> OnClickHomeAsObservable();

    Observable<Unit> OnClickShopAsObservable();
}

/// <summary>The widgets of a room's top bar: a title, minerals and fuel, back, home and shop. The back key presses back.</summary>
public abstract class RoomHudView : View, IRoomHudView, IBackKeyHud
{
    [Child("btn_Back")]
    private Button m_BackButton = null!;

    [Child("btn_Home")]
    private Button m_HomeButton = null!;

    [Child("btn_Shop")]
    private Button m_ShopButton = null!;

    [Child("txt_Title")]
    private Label m_Title = null!;

    [Child("txt_Minerals")]
    private Label m_Minerals = null!;

    [Child("txt_Fuels")]
    private Label m_Fuels = null!;

    public string Title { set => m_Title.Text = value; }

    public long Minerals { set => m_Minerals.SetAmount(value); }

    public long Fuels { set => m_Fuels.SetAmount(value); }

    public Observable<Unit> OnClickBackAsObservable() => m_BackButton.Clicked;

    public Observable<Unit> OnClickHomeAsObservable() => m_HomeButton.Clicked;

    public Observable<Unit> OnClickShopAsObservable() => m_ShopButton.Clicked;

    public void OnEscape() => m_BackButton.Click();
}
