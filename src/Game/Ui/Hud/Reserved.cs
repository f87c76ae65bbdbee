using static Kav.Ui.Hud.HUD_RESOURCE_TYPE;

namespace Kav.Ui.Hud;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class GridItem_ItemLootBoxResourceCell
{
    public void SetupMaterialItem(CUserMaterialItemVO itemVO, int quantity)
    {
        if (ItemLook.RowOf(itemVO.ItemId) is not null)
            SetupItem(USER_RESOURCE_TYPE_12.MaterialItem, itemVO.ItemId, quantity);
    }
}

public sealed partial class Panel_MainHud
{
    public void UpdateFuelResource(long quantity) => Group(Fuels).ShowGain(quantity, "Hit");
}

public sealed partial class UIHUDManager
{
    public Vector2 GetCanvasSize() => Canvas.Bounds.Size;
}
