using Kav.Features.Lab.LootBoxes;

namespace Kav.Features.Lab.Cargo;

// The stores tab: the picked resource or material, and the way to open it if it is a loot box.
public sealed partial class Panel_Cargo
{
    private int _shownItemId;

    private SceneObject trs_MiscInfo = null!;
    private Porthole trs_MiscPorthole = null!;
    private Label txt_ItemrName = null!;
    private Label txt_ItemType = null!;
    private Label txt_Desc_Misc = null!;
    private Label txt_ItemCnt = null!;
    private Button btn_Open = null!;

    [Child("GridItem_ItemCell")]
    private GridItem_ItemCell m_ItemCell = null!;

    /// <summary>Shows an entry of the stores, of either kind.</summary>
    public void CheckItemType(GridModel_CargoStorageCell model)
    {
        var item = model.itemType == MISC_ITEM_TYPE.MATERIAL_ITEM ? model.itemVO!.ItemData : null;
        var cell = model.ItemCell;

        _shownItemId = item?.id ?? 0;
        m_ItemCell.SetData(cell);
        trs_MiscPorthole.Show(cell.Picture, cell.tint ?? Theme.Current.Color("line"));
        btn_Open.SetActive(item?.category == ITEM_MOUNT_CATEGORY_TYPE.ITEMLOOTBOX);
        txt_ItemrName.Text = item?.name ?? ResourceBundle.GetRewardName(model.resourceType);
        txt_Desc_Misc.Text = item?.description ?? ResourceBundle.GetRewardDescription(model.resourceType);
        (txt_ItemType.Text, txt_ItemCnt.Text) = (CLabUtils.GetItemKindString(item?.category ?? default), cell.quantity);
    }

    private Task OpenLootBox() => CItemLootBoxPopupPresenter.Open(this, _shownItemId);
}
