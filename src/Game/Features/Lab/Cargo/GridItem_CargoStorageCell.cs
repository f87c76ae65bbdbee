using Kav.Features.Lab.Rules;
using Kav.Ui.Hud;
using Ondrel;

namespace Kav.Features.Lab.Cargo;

/// <summary>What an entry of the stores is; gear is neither.</summary>
public enum MISC_ITEM_TYPE
{
    NONE = 0,
    USER_RESOURCE = 1,
    MATERIAL_ITEM = 2,
}

/// <summary>One entry of the storage grid: a gear, a resource or a stack of material.</summary>
public sealed class GridModel_CargoStorageCell(Panel_CargoStorage storage) : IGridCellModel, IGridListModel
{
    public readonly Panel_CargoStorage uiPanel = storage;
    public bool isSelected;

    /// <summary>Whether the cell stands in the first column, and so carries the shelf of its row.</summary>
    public bool isLeft;

    public CUserHeroGearVO? hGearVO;
    public MISC_ITEM_TYPE itemType;
    public CUserMaterialItemVO? itemVO;
    public USER_RESOURCE_TYPE_12 resourceType;
    public long resourceQty;

    internal GridModel_ItemCell ItemCell => field ??= itemVO is { ItemData: { } item }
        ? GridModel_ItemCell.Of(item, itemVO.Quantity)
        : GridModel_ItemCell.Of(resourceType, resourceQty);
}

/// <summary>A cell of the storage grid. It holds a gear cell and an item cell, and shows the one that fits its entry.</summary>
public sealed class GridItem_CargoStorageCell : UiBase, IModelCell<GridModel_CargoStorageCell>
{
    private readonly GridModel_HeroGearCell _gearModel = new();

    [Child("UI_Empty")]
    private SceneObject uiEmpty = null!;

    [Child("GridItem_HeroGearCell")]
    private GridItem_HeroGearCell _gearCell = null!;

    [Child("GridItem_ItemCell")]
    private GridItem_ItemCell _itemCell = null!;

    /// <summary>The entry that it shows now.</summary>
    public GridModel_CargoStorageCell Entry { get; private set; } = null!;

    public void OnCellActive(GridModel_CargoStorageCell model) => SetData(model);

    public void SetData(GridModel_CargoStorageCell model)
    {
        Entry = model;
        uiEmpty.SetActive(model.isLeft);
        _gearCell.SetActive(model.hGearVO is not null);
        _itemCell.SetActive(model.hGearVO is null);

        if (model.hGearVO is { } gear)
        {
            OnLoadGears(gear, model.uiPanel.Heap);
            return;
        }

        _itemCell.SetData(model.ItemCell);
        _itemCell.IsOnlySelected = model.isSelected;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _gearCell.ObserveClickCell().Subscribe(_ => Entry.uiPanel.Pick(Entry)).AddTo(this);
        _itemCell.ObserveClickCell().Subscribe(_ => Entry.uiPanel.Pick(Entry)).AddTo(this);
        _gearCell.ObserveClickRemove().Subscribe(_ => Entry.uiPanel.TakeBack(Entry)).AddTo(this);
    }

    private void OnLoadGears(CUserHeroGearVO gear, BreakdownHeap? heap)
    {
        (_gearModel.hGear_id, _gearModel.hGear_idx, _gearModel.isSelected) = (gear.HgearId, gear.HgearIdx, Entry.isSelected);
        _gearModel.cargo_menu = heap is null ? CargoMenuType.GEARS : CargoMenuType.DECOMPOSITION;
        _gearModel.isCargoSelected = heap is not null && heap.Contains(gear);
        _gearModel.isDisabled = heap is not null && BreakdownHeap.ObstacleOf(gear) != DISABLED_TYPE.None;
        _gearCell.SetData(_gearModel);
    }
}
