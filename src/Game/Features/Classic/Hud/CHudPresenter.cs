/*
 * Binds the player's data to the older HUD's widgets and its buttons to the profile popup and the
 * shop. Setup makes every subscription and ties it to this presenter, then hands the HUD to the
 * panel model, which can drive its back button and regions through IMainHud. Minerals and fuel
 * pass through rolling counters, while the other values go straight to the view.
 */
using Kav.App;
using Kav.Ui.Hud;

namespace Kav.Features.Classic.Hud;

/// <summary>The older main HUD: who the player is, their minerals and fuel, and the way back from a tagged panel.</summary>
public sealed class CHudPresenter : CComponentPresenter<IHudView>, IMainHud
{
    /// <summary>
    /// Made on first use, because its callback needs this presenter's View, which a field
    /// initializer could not refer to.
    /// </summary>
    private RollingCounter Minerals => field ??= new(this, amount => View.Minerals = amount);

    private RollingCounter Fuels => field ??= new(this, amount => View.Fuels = amount);

    public void Setup()
    {
        var user = CUserInfo.Instance;

        user.NicknameAsOnChangeObservable.Subscribe(name => View.UserName = name).AddTo(this);
        user.PhotourlAsOnChangeObservable.Subscribe(photo => View.PhotoUrl = photo).AddTo(this);
        user.VIPLevel.Subscribe(level => View.VipLevel = level).AddTo(this);
        user.Level.Subscribe(level => View.UserLevel = level).AddTo(this);
        user.Minerals.Subscribe(OnChageMinerals).AddTo(this);
        user.Fuels.Subscribe(OnChageFuels).AddTo(this);

        View.OnClickProfileAsObservable().Subscribe(_ => OnOpenProfileShop()).AddTo(this);
        View.OnClickFuelsShopAsObservable().Subscribe(_ => OnOpenFuelsShop()).AddTo(this);
        // Comes last, so the panel model receives a HUD whose values and buttons are already
        // bound.
        CBelowHudPanelModel.Current.Setup(this);
    }

    /// <summary>
    /// Every click yields true; the value carries no further state.
    /// </summary>
    public Observable<bool> ObserveActionBack() => View.OnClickBackAsObservable().Select(_ => true);

    public void OnChageMinerals(long minerals) => Minerals.Show(minerals);

    public void OnChageFuels(long fuels) => Fuels.Show(fuels);

    public void OnOpenProfileShop() => CLobbyProfilePopupPresenter.Open();

    public void OnOpenFuelsShop() => ClassicWays.OpenShop();

    public void SetActiveHud(bool active) => View.SetActiveHud(active);

    public void SetActiveBackButton(bool active) => View.ActiveBack = active;

    public void SetEnableBack(bool enabled) => View.EnableBack = enabled;

    public void SetActiveRegion(HudRegion region, bool active) => View.SetActiveRegion(region, active);
}
