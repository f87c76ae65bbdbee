using Kav.Features.Classic.Lab;
using Kav.Features.Lab.LootBoxes;
using Kav.Features.Lobby;

namespace Kav.Features.Classic.Cargo;

/// <summary>The player's gear and materials inside the lab list, with the card of the chosen one and the way to break gear down.</summary>
public sealed class CCargoListPresenter : CPopupPresenter<ICargoListView>, IClickHandler, ILobbyCargo
{
    private List<CCargoItemCellPresenter> _itemCells = [];
    private CDecompositionPresenter? _decomposition;
    private CUserHeroGearVO? m_currnetGearVO;
    private int m_SelectedMiscId;

    /// <summary>Whether the page for breaking down is open. Setting it also resets the order of the gear.</summary>
    public bool ActiveDecompositionUI
    {
        get => _decomposition != null;
        set
        {
            View.Grid.Order = new(SortType.LEVEL, OrderType.DESC);

            if (value && !ActiveDecompositionUI)
                _decomposition = CDecompositionPresenter.Open();
            else if (!value && ActiveDecompositionUI)
                LabScreens.Lobby.CloseActive();

            OnLoadList(View.CargoTabMenu);
        }
    }

    private static CUserInfo User => CUserInfo.Instance;

    /// <summary>Begins anew with the gear of one category; NONE is all.</summary>
    public void Setup(ITEM_MOUNT_CATEGORY_TYPE category)
    {
        ClearDisposable();
        LabScreens.SetTitle("Cargo");
        (View.CargoTabMenu, View.Grid.GearTabMenu, ActiveDecompositionUI) = (CARGO_CATEGORY_TYPE.GEARS, category, false);

        View.OnClickCargoMenuAsObservable().Subscribe(OnLoadList).AddTo(this);
        View.Grid.Changed.Subscribe(_ => OnLoadGearList(isUpdate: false)).AddTo(this);
        View.GearDetail.ObserveLevelUp().Subscribe(_ => View.PlayLevelUp()).AddTo(this);
        View.OnClickOpenDecompositionAsObservable().Subscribe(_ => _decomposition = CDecompositionPresenter.Open()).AddTo(this);
        View.OnClickOpenAsObservable().Subscribe(_ => CItemLootBoxPopupPresenter.Open(this, m_SelectedMiscId).Forget()).AddTo(this);

        User.ObserveUpdateUserHeroGear.Where(gear => gear == m_currnetGearVO).AsUnitObservable()
            .Merge(User.ObserveUpdateUserHeroGearAll.AsUnitObservable())
            .Where(_ => IsShown(CARGO_CATEGORY_TYPE.GEARS)).Subscribe(_ => OnLoadGearList(isUpdate: true)).AddTo(this);

        User.ObserveUpdateUserMaterialItem.Where(_ => IsShown(CARGO_CATEGORY_TYPE.MISC))
            .Subscribe(_ => OnLoadMiscList(isUpdate: true)).AddTo(this);
    }

    public void OnLoadList(CARGO_CATEGORY_TYPE type)
    {
        if (type == CARGO_CATEGORY_TYPE.NONE)
            return;

        View.CargoTabMenu = type;

        if (type == CARGO_CATEGORY_TYPE.GEARS)
            OnLoadGearList(isUpdate: false);
        else
            OnLoadMiscList(isUpdate: false);
    }

    /// <param name="isUpdate">The chosen gear stays chosen, and its card as it is, if it is still listed.</param>
    public void OnLoadGearList(bool isUpdate)
    {
        var gears = View.Grid.Order.Gears(View.Grid.GearTabMenu);

        View.TotalCount = gears.Count;

        View.Grid.Show(gears, (cell, gear) =>
        {
            cell.Setup(gear);
            cell.ObserveClickCell().Subscribe(_ => UpdateGearDetailInfo(gear)).AddTo(cell);
        });

        if (isUpdate && m_currnetGearVO is { } chosen && gears.Contains(chosen))
            View.Grid.Frame(chosen.HgearIdx);
        else
            UpdateGearDetailInfo(gears.FirstOrDefault());
    }

    /// <param name="isUpdate">The chosen material stays chosen, if any of it is left.</param>
    public void OnLoadMiscList(bool isUpdate)
    {
        var stacks = User.UserMaterialItems.Where(stack => stack.Quantity > 0).ToList();

        View.TotalCount = stacks.Count;
        _itemCells = View.InstantiateMiscListCells(stacks.Count);

        foreach (var (cell, stack) in _itemCells.Zip(stacks))
        {
            cell.Setup(stack);
            cell.ObserveClickCell().Subscribe(_ => UpdateItemDetailInfo(stack)).AddTo(cell);
        }

        UpdateItemDetailInfo(stacks.Find(stack => isUpdate && stack.ItemId == m_SelectedMiscId) ?? stacks.FirstOrDefault());
    }

    public void UpdateGearDetailInfo(CUserHeroGearVO? gear)
    {
        View.ShowGear(m_currnetGearVO = gear);

        if (gear is null)
            return;

        View.Grid.Frame(gear.HgearIdx);
        View.GearDetail.Setup(gear);
    }

    public void UpdateItemDetailInfo(CUserMaterialItemVO? item)
    {
        m_SelectedMiscId = item?.ItemId ?? 0;
        _itemCells.ForEach(cell => cell.IsOnlySelected = cell.MaterialItemVO == item);
        View.ShowItem(item);
    }

    public void OnClick(PointerEvent pointer) => View.Grid.ClearMenuOfListCells();

    private bool IsShown(CARGO_CATEGORY_TYPE tab) => Object.ActiveInHierarchy && View.CargoTabMenu == tab;
}
