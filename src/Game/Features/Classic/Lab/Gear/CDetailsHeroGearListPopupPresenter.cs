using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Lab;

public sealed class CDetailsHeroGearListPopupConfig : CPopupConfig
{
    public long heroIdx;
    public HERO_GEAR_CATEGORY_TYPE_12 category;
}

public interface IDetailsHeroGearListPopupView : IPopupView
{
    GearGrid Grid { get; }
}

public sealed class CDetailsHeroGearListPopupView : FadingPopupView, IDetailsHeroGearListPopupView
{
    private GearGrid trs_Grid = null!;

    public GearGrid Grid => trs_Grid;
}

/// <summary>The gear of one category for one hero, on that hero's page or as a popup. A tap shows the card of a gear.</summary>
public sealed class CDetailsHeroGearListPopupPresenter : CPopupPresenter<IDetailsHeroGearListPopupView>, IClickHandler
{
    private CUserHeroVO? m_CurrentHeroVO;
    private CLabHeroDetailPanelPresenter? m_HeroManager;

    private static CUserInfo User => CUserInfo.Instance;

    private long HeroIdx => m_CurrentHeroVO?.HeroIdx ?? 0;

    public static void Open(CDetailsHeroGearListPopupConfig config) => CPopupModel.Current.Open<CDetailsHeroGearListPopupPresenter>(
        PopupTag.LabDetailsHeroGearList, PopupOptions.Additive, initTransform: false, config: config);

    /// <summary>Replaces the former hero and category; the sort stays.</summary>
    public void Setup(CLabHeroDetailPanelPresenter heroManager, CUserHeroVO heroVO, ITEM_MOUNT_CATEGORY_TYPE type)
    {
        ClearDisposable();
        m_HeroManager = heroManager;
        Follow(heroVO, type);
    }

    public void OnLoadList()
    {
        var grid = View.Grid;

        grid.Show(grid.Order.GearsFor(HeroIdx, grid.GearTabMenu), (cell, gear) =>
        {
            cell.Setup(gear, MenuOf(gear));
            cell.ObserveClickCell().Subscribe(_ => Inspect(gear)).AddTo(cell);
        });
    }

    public void OnClick(PointerEvent pointer) => View.Grid.ClearMenuOfListCells();

    protected override void Init()
    {
        var config = GetConfig<CDetailsHeroGearListPopupConfig>();
        var category = (ITEM_MOUNT_CATEGORY_TYPE)config.category;

        Follow(User.GetUserHero(config.heroIdx), category == ITEM_MOUNT_CATEGORY_TYPE.NONE ? ITEM_MOUNT_CATEGORY_TYPE.WEAPON : category);
    }

    private void Follow(CUserHeroVO? hero, ITEM_MOUNT_CATEGORY_TYPE category)
    {
        (m_CurrentHeroVO, View.Grid.GearTabMenu) = (hero, category);
        View.Grid.Changed.Merge(User.ObserveUpdateUserHeroGear.AsUnitObservable()).Subscribe(_ => OnLoadList()).AddTo(this);
        OnLoadList();
    }

    private HeroGearCellMenuMask MenuOf(CUserHeroGearVO gear) =>
        HeroGearCellMenuMask.Info | User.GetUserHeroGearByHeroIdxAndCategory(HeroIdx, gear.Category) switch
        {
            null => HeroGearCellMenuMask.Equip,
            var worn => worn == gear ? 0 : HeroGearCellMenuMask.Change,
        };

    private void Inspect(CUserHeroGearVO gear)
    {
        View.Grid.Frame(gear.HgearIdx);

        if (m_HeroManager is not { } page)
        {
            CHeroGearInfoPopupPresenter.Open(new() { HeroGearVO = gear, HeroIdx = HeroIdx }, PopupOptions.Additive);
            return;
        }

        page.SwitchRightInfoUI = false;
        page.ObserveGetGeatDetailUI().Setup(gear, m_CurrentHeroVO, () => page.SwitchRightInfoUI = true);
    }
}
