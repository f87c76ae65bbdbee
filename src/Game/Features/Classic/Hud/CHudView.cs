/*
 * Separates the older HUD's presenter from its widgets: the interface takes plain values and
 * offers clicks as streams, and the view writes them to labels, pictures and buttons. The view
 * holds no player data and makes no decisions beyond swapping the back button with the VIP level.
 * Visibility works on two levels, the whole HUD or a single region.
 */
using Kav.App;
using Kav.Ui.Hud;

namespace Kav.Features.Classic.Hud;

/// <summary>What the older main HUD's presenter needs of its widgets.</summary>
public interface IHudView
{
    int VipLevel { set; }

    /// <summary>The name of a hero's thumbnail.</summary>
    string PhotoUrl { set; }

    int UserLevel { set; }

    string UserName { set; }

    long Minerals { set; }

    long Fuels { set; }

    /// <summary>The back button takes the place of the VIP level.</summary>
    bool ActiveBack { set; }

    /// <summary>
    /// Governs only whether the back button can be pressed; whether it is seen is up to ActiveBack.
    /// </summary>
    bool EnableBack { set; }

    bool EnableShop { set; }

    Observable<Unit> OnClickProfileAsObservable();

    Observable<Unit> OnClickFuelsShopAsObservable();

    Observable<Unit> OnClickSettingsAsObservable();

    Observable<Unit> OnClickBackAsObservable();

    void SetActiveHud(bool isVisible);

    void SetActiveRegion(HudRegion region, bool active);
}

/// <summary>The widgets of the older main HUD.</summary>
public sealed class CHudView : View, IHudView
{
    /// <summary>
    /// Keyed by region, so that one part of the HUD can be switched without touching the others.
    /// </summary>
    [Child("trs_Region")]
    private Dictionary<HudRegion, SceneObject> m_HudRegionUIs = null!;

    [Child("trs_Vip")]
    private SceneObject m_VipUI = null!;

    [Child("txt_VipLevel")]
    private Label m_VipLevelText = null!;

    [Child("btn_Profile")]
    private Button m_ProfileButton = null!;

    [Child("tex_Photo")]
    private Image m_ProfileImage = null!;

    [Child("txt_Level")]
    private Label m_UserLevelText = null!;

    [Child("txt_UserName")]
    private Label m_UserNameText = null!;

    [Child("txt_Minerals")]
    private Label m_MineralsText = null!;

    [Child("txt_Fuels")]
    private Label m_FuelsText = null!;

    [Child("btn_FuelShop")]
    private Button m_FuelsShopButton = null!;

    [Child("btn_Settings")]
    private Button m_SettingsButton = null!;

    [Child("btn_Back")]
    private Button m_SubBackButton = null!;

    public int VipLevel { set => m_VipLevelText.SetAmount(value); }

    /// <summary>
    /// The value is turned into a picture by the profile dialog's own lookup, so the HUD and that
    /// dialog share one way of finding portraits.
    /// </summary>
    public string PhotoUrl { set => m_ProfileImage.Picture = ProfileDialog.Portrait(value); }

    public int UserLevel { set => m_UserLevelText.SetAmount(value); }

    public string UserName { set => m_UserNameText.Text = value; }

    /// <summary>
    /// Writes the given amount at once. The rolling is done by the presenter's counter, which calls
    /// this setter with the amounts to show.
    /// </summary>
    public long Minerals { set => m_MineralsText.SetAmount(value); }

    public long Fuels { set => m_FuelsText.SetAmount(value); }

    public bool ActiveBack
    {
        set
        {
            // Exactly one of the two is switched on: true shows the back button and hides the VIP
            // level, false does the reverse.
            m_SubBackButton.Object.SetActive(value);
            m_VipUI.SetActive(!value);
        }
    }

    /// <summary>
    /// The button stays visible when disabled and merely stops reacting.
    /// </summary>
    public bool EnableBack { set => m_SubBackButton.Interactable = value; }

    public bool EnableShop { set => m_FuelsShopButton.Interactable = value; }

    public Observable<Unit> OnClickProfileAsObservable() => m_ProfileButton.Clicked;

    public Observable<Unit> OnClickFuelsShopAsObservable() => m_FuelsShopButton.Clicked;

    public Observable<Unit> OnClickSettingsAsObservable() => m_SettingsButton.Clicked;

    public Observable<Unit> OnClickBackAsObservable() => m_SubBackButton.Clicked;

    /// <summary>
    /// Switches the HUD's root object, so all regions vanish with it while each keeps its own
    /// active flag for when the root returns.
    /// </summary>
    public void SetActiveHud(bool isVisible) => Object.SetActive(isVisible);

    /// <summary>
    /// A region that this HUD has no object for is passed over silently, so callers may name any
    /// region.
    /// </summary>
    public void SetActiveRegion(HudRegion region, bool active) => m_HudRegionUIs.GetValueOrDefault(region)?.SetActive(active);
}
