using Kav.Features.Classic.Hud;
using Kav.Ui.Hud;

namespace Kav.Features.Classic.Lab;

/// <summary>What the lab HUD's presenter needs of its widgets.</summary>
public interface ILabHudView : IRoomHudView;

/// <summary>The widgets of the lab's top bar.</summary>
public sealed class CLabHudView : RoomHudView, ILabHudView;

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
