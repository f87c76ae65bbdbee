using Kav.Features.Lab;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Lab;

/// <summary>The buttons below the card of the gear popup.</summary>
[Flags]
public enum HeroGearInfoPopupButtonMask
{
    None = 0,
    Remove = 1,
    Levelup = 2,
    Change = 4,
}

public sealed class CHeroGearInfoPopupConfig : CPopupConfig
{
    public CUserHeroGearVO HeroGearVO = null!;

    /// <summary>The hero for whom the gear is looked at; 0 for nobody.</summary>
    public long HeroIdx;

    public HeroGearInfoPopupButtonMask ButtonMask;
    public HERO_GEAR_CATEGORY_TYPE_12 Category;
}

public interface IHeroGearInfoPopupView : IPopupView
{
    CHeroGearInfoPanelPresenter HeroGearInfoPanel { get; }

    HeroGearInfoPopupButtonMask ButtonMask { set; }

    Observable<Unit> OnClickAsObservable(HeroGearInfoPopupButtonMask button);
}

public sealed class CHeroGearInfoPopupView : FadingPopupView, IHeroGearInfoPopupView
{
    [Child("trs_Card")]
    private CHeroGearInfoPanelPresenter m_HeroGearInfoPanelView = null!;

    [Child("btn_Action")]
    private Dictionary<HeroGearInfoPopupButtonMask, Button> _buttons = null!;

    public CHeroGearInfoPanelPresenter HeroGearInfoPanel => m_HeroGearInfoPanelView;

    public HeroGearInfoPopupButtonMask ButtonMask { set => _buttons.ForAll(button => button.Value.SetActive(value.HasFlag(button.Key))); }

    public Observable<Unit> OnClickAsObservable(HeroGearInfoPopupButtonMask button) => _buttons[button].Clicked;
}

/// <summary>The card of a gear as a popup, with the buttons that its opener asks for.</summary>
public sealed class CHeroGearInfoPopupPresenter : CPopupPresenter<IHeroGearInfoPopupView>
{
    public static void Open(CHeroGearInfoPopupConfig config, PopupOptions options) =>
        CPopupModel.Current.Open<CHeroGearInfoPopupPresenter>(PopupTag.LabHeroGearInfo, options, initTransform: false, config: config);

    protected override void Init()
    {
        var config = GetConfig<CHeroGearInfoPopupConfig>();

        View.ButtonMask = config.ButtonMask;

        // The card's close button is the popup's own.
        View.HeroGearInfoPanel.Setup(config.HeroGearVO, CUserInfo.Instance.GetUserHero(config.HeroIdx), close: () => { });

        On(HeroGearInfoPopupButtonMask.Remove, () => TakeOff(config).Forget());
        On(HeroGearInfoPopupButtonMask.Levelup, () => CHeroGearUpgradePopupPresenter.Open(config.HeroGearVO));

        On(HeroGearInfoPopupButtonMask.Change, () =>
        {
            ClosePopup();
            CDetailsHeroGearListPopupPresenter.Open(new() { heroIdx = config.HeroIdx, category = config.Category });
        });
    }

    private void On(HeroGearInfoPopupButtonMask button, Action action) =>
        View.OnClickAsObservable(button).Subscribe(_ => action()).AddTo(this);

    private async Task TakeOff(CHeroGearInfoPopupConfig config)
    {
        var gearIdx = config.HeroGearVO.HgearIdx;

        // The server reads only the list of gears.
        if (await this.ChangeGear(new() { hero_idx = config.HeroIdx, hgear_idx = gearIdx, hgears_idx = [gearIdx], is_mount = false }))
            ClosePopup();
    }
}
