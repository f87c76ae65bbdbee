using Ondrel;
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

/// <summary>The base of grid models that know the screen they are listed on.</summary>
public class GridItemModel : IGridCellModel
{
    public UiBase? parent;
}

public sealed partial class Panel_MainHud
{
    public void UpdateFuelResource(long quantity) => Group(Fuels).ShowGain(quantity, "Hit");
}

public sealed partial class UIHUDManager
{
    public Vector2 GetCanvasSize() => Canvas.Bounds.Size;
}

/// <summary>The base of grid cells that are filled from a <see cref="GridItemModel"/>.</summary>
public class UiScroll_GridItemViewsHolder : BaseCellViewsHolder
{
    public override void OnCellActive(IGridCellModel model) => UpdateTitleByItemIndex((GridItemModel)model);

    public virtual void UpdateTitleByItemIndex(GridItemModel model)
    {
    }
}
