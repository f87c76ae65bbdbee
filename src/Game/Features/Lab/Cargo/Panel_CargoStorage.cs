using Kav.Features.Lab.Rules;
using Kav.Ui.Hud;
using Ondrel;
using static Kav.Framework.CConstants;

namespace Kav.Features.Lab.Cargo;

/// <summary>What the storage grid opens on.</summary>
public sealed class Data_PanelCargoStorage : ISetData
{
    /// <summary>NONE lists all gear.</summary>
    public ITEM_MOUNT_CATEGORY_TYPE category;

    /// <summary>The gear to select; without one, the first of the list.</summary>
    public CUserHeroGearVO? hGearVO;

    /// <summary>The hero whose gear comes first, when opened from the lab; 0 for none.</summary>
    public long hero_idx;

    /// <summary>Cargo or LabHeroDetail; None keeps the last.</summary>
    public BelowHudPanelTag parent_panel;
}

/// <summary>The grid of the player's gear or stores. It lies inside a <see cref="GearPanel"/>, which shows what is picked in it.</summary>
public sealed partial class Panel_CargoStorage : UiBase
{
    /// <summary>Shown only in the lab, whose panel says what it does.</summary>
    public Button btn_Close_Gear = null!;

    private readonly List<GridModel_CargoStorageCell> m_CurrentModels = [];
    private BelowHudPanelTag parent = BelowHudPanelTag.Cargo;
    private long m_SelectedGearIdx;
    private long m_SelectedHeroIdx;
    private bool _hasCells;

    private GenericRecyclingGrid svg_ItemList = null!;
    private SceneObject trs_NoItem = null!;
    private Label txt_NoItem = null!;

    public IReadOnlyList<GridModel_CargoStorageCell> CurrentModels => m_CurrentModels;

    /// <summary>The gear that the next list selects; 0 for its first.</summary>
    public long SelectedGearIdx
    {
        set => m_SelectedGearIdx = value;
    }

    public bool VisibleNoDataUI
    {
        set
        {
            svg_ItemList.SetActive(!value);
            trs_NoItem.SetActive(value);
        }
    }

    /// <summary>The gear chosen for breaking down, while that is what taps do.</summary>
    internal BreakdownHeap? Heap => Menu == CargoMenuType.DECOMPOSITION ? CargoHost!.Heap : null;

    private static CUserInfo User => CUserInfo.Instance;

    private GearPanel Host => field ??= Object.InParents<GearPanel>()!;

    private Panel_Cargo? CargoHost => Host as Panel_Cargo;

    private CargoMenuType Menu => CargoHost is { } cargo ? cargo.CargoMenu : CargoMenuType.GEARS;

    private GridModel_CargoStorageCell? Selected => m_CurrentModels.Find(model => model.isSelected);

    public override void SetData(ISetData data)
    {
        var wish = (Data_PanelCargoStorage)data;

        if (wish.parent_panel != BelowHudPanelTag.None)
            parent = wish.parent_panel;

        var isInLab = parent == BelowHudPanelTag.LabHeroDetail;

        ClearDisposable();
        (m_SelectedGearIdx, m_SelectedHeroIdx) = (wish.hGearVO?.HgearIdx ?? 0, isInLab ? wish.hero_idx : 0);
        btn_Close_Gear.SetActive(isInLab);
        PrepareGrid();
        SetUpControls(wish.category);

        Host.ObserveUpdateTargetGear().Subscribe(gearIdx => Reload(gearIdx, resetScroll: false)).AddTo(this);
        User.ObserveUpdateUserHeroGear.Subscribe(_ => FollowGear()).AddTo(this);
        User.ObserveUpdateUserHeroGearAll.Subscribe(_ => FollowGear()).AddTo(this);
        User.ObserveUpdateUserMaterialItem.Subscribe(_ => FollowStores()).AddTo(this);

        if (Menu == CargoMenuType.MISC)
            OnLoadMiscList();
        else
            OnLoadList();

        // Only the first list keeps to it: the next one begins with its own first gear, unless the player has picked another.
        m_SelectedGearIdx = 0;
    }

    /// <summary>Lists the gear of the chosen category in the chosen order. Without the wished-for gear, none is selected.</summary>
    /// <param name="resetScroll">False for the same list after a change: it keeps its place, and the selected gear stays in sight.</param>
    public void OnLoadList(bool resetScroll = true)
    {
        var wasInSight = !resetScroll && IsInSight(m_SelectedGearIdx);
        var gears = GearOrder.Sort(GearOrder.Filter(User.UserHeroGears, m_CurrentCategory), m_CurrentSort, m_CurrentOrder);

        if (m_SelectedHeroIdx != 0)
            gears = GearOrder.WornFirst(gears, m_SelectedHeroIdx);

        InvisibleUIForMisc = false;
        Fill(gears.Select(gear => new GridModel_CargoStorageCell(this) { hGearVO = gear }), resetScroll);

        if (Menu == CargoMenuType.DECOMPOSITION)
            return;

        Host.VisibleInfoPanelUI = m_CurrentModels.Count > 0;

        if (m_CurrentModels.Find(model => m_SelectedGearIdx == 0 || model.hGearVO!.HgearIdx == m_SelectedGearIdx) is { } shown)
        {
            if (wasInSight && !IsInSight(m_SelectedGearIdx))
                svg_ItemList.ScrollTo(m_CurrentModels.IndexOf(shown));

            SelecteItem(shown);
            Host.UpdateGearInfo(shown.hGearVO!, isUpdate: false, isChange: false);
        }
    }

    /// <summary>Lists the resources, then the materials, of which the player has any, and selects the first.</summary>
    public void OnLoadMiscList() => ListStores(keptItemId: null);

    /// <summary>Makes an entry the only selected one.</summary>
    public void SelecteItem(GridModel_CargoStorageCell model)
    {
        foreach (var entry in m_CurrentModels)
            entry.isSelected = entry == model;

        Redraw();
    }

    /// <summary>Draws the cells on the screen anew, and stays where it is.</summary>
    public void Redraw() => svg_ItemList.Refresh(m_CurrentModels.Count, resetScroll: false);

    internal void Pick(GridModel_CargoStorageCell entry)
    {
        if (entry.hGearVO is not { } gear)
        {
            SelecteItem(entry);
            CargoHost!.CheckItemType(entry);
        }
        else if (Menu == CargoMenuType.DECOMPOSITION)
        {
            CargoHost!.UpdateTargetList(gear, DECOMPOSITION_TYPE.ADD);
        }
        else
        {
            m_SelectedGearIdx = gear.HgearIdx;
            SelecteItem(entry);
            Host.UpdateGearInfo(gear, isUpdate: false, isChange: true);
        }
    }

    internal void TakeBack(GridModel_CargoStorageCell entry) => CargoHost!.UpdateTargetList(entry.hGearVO!, DECOMPOSITION_TYPE.REMOVE);

    private void PrepareGrid()
    {
        if (_hasCells)
            return;

        _hasCells = true;
        svg_ItemList.Init<GridItem_CargoStorageCell>(index => m_CurrentModels[index]);
    }

    private void Fill(IEnumerable<GridModel_CargoStorageCell> entries, bool resetScroll = true)
    {
        m_CurrentModels.Clear();

        foreach (var entry in entries)
        {
            entry.isLeft = m_CurrentModels.Count % svg_ItemList.Columns == 0;
            m_CurrentModels.Add(entry);
        }

        VisibleNoDataUI = m_CurrentModels.Count == 0;
        svg_ItemList.Refresh(m_CurrentModels.Count, resetScroll);
    }

    private bool IsInSight(long gearIdx) => svg_ItemList.Cells.Any(cell => m_CurrentModels[cell.Index].hGearVO?.HgearIdx == gearIdx);

    private void ListStores(int? keptItemId)
    {
        var resources = Tables.ConfigTable12.Data.cargo_show_resource_type.Select(number => new GridModel_CargoStorageCell(this)
        {
            itemType = MISC_ITEM_TYPE.USER_RESOURCE,
            resourceType = (USER_RESOURCE_TYPE_12)number,
            resourceQty = User.GetUserResource((USER_RESOURCE_TYPE_12)number),
        });

        var materials = User.UserMaterialItems.Where(item => item.Quantity > 0 && ItemLook.RowOf(item.ItemId) is not null)
            .Select(item => new GridModel_CargoStorageCell(this) { itemType = MISC_ITEM_TYPE.MATERIAL_ITEM, itemVO = item });

        m_SelectedGearIdx = 0;
        InvisibleUIForMisc = true;
        Fill(resources.Where(entry => entry.resourceQty > 0).Concat(materials), resetScroll: keptItemId is null);
        Host.VisibleInfoPanelUI = m_CurrentModels.Count > 0;

        if (m_CurrentModels.Count > 0)
            Pick(m_CurrentModels.Find(entry => keptItemId is not null && entry.itemVO?.ItemId == keptItemId) ?? m_CurrentModels[0]);
    }

    private void Reload(long selectedGearIdx, bool resetScroll = true)
    {
        m_SelectedGearIdx = selectedGearIdx;

        if (Menu != CargoMenuType.MISC)
            OnLoadList(resetScroll);
    }

    // A change may move the shown gear in the list, or take it away.
    private void FollowGear() =>
        Reload(Selected?.hGearVO is { } gear && User.UserHeroGears.Contains(gear) ? gear.HgearIdx : 0, resetScroll: false);

    private void FollowStores()
    {
        if (Menu == CargoMenuType.MISC)
            ListStores(Selected?.itemVO?.ItemId);
    }
}
