namespace Kav.UserData;

/// <summary>A stack of one material. An emptied stack stays in the list.</summary>
public sealed class CUserMaterialItemVO
{
    public int ItemId;
    public long Quantity;

    public ItemData2TableData? ItemData => Tables.ItemData2Table[ItemId];
}
