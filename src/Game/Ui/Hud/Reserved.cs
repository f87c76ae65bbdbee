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

public sealed class Griditem_AttendanceNormalCell_GridViewsHolder : GridViewsHolder<Griditem_AttendanceNormalCell>;

public sealed class Griditem_AttendanceNormalCell_ListViewsHolder : ListViewsHolder<Griditem_AttendanceNormalCell>;

public sealed class Griditem_AttendanceSpecialCell_GridViewsHolder : GridViewsHolder<Griditem_AttendanceSpecialCell>;

public sealed class Griditem_AttendanceSpecialCell_ListViewsHolder : ListViewsHolder<Griditem_AttendanceSpecialCell>;

public sealed class GridItem_HeroCell_GridViewsHolder : GridViewsHolder<GridItem_HeroCell>;

public sealed class GridItem_HeroCell_ListViewsHolder : ListViewsHolder<GridItem_HeroCell>;

public sealed class GridItem_MailList_GridViewsHolder : GridViewsHolder<GridItem_MailList>;

public sealed class GridItem_MailList_ListViewsHolder : ListViewsHolder<GridItem_MailList>;

public sealed class GridItem_MessageCell_GridViewsHolder : GridViewsHolder<GridItem_MessageCell>;

public sealed class GridItem_MessageCell_ListViewsHolder : ListViewsHolder<GridItem_MessageCell>;

public sealed class GridItem_PersonaCell_GridViewsHolder : GridViewsHolder<GridItem_PersonaCell>;

public sealed class GridItem_PersonaCell_ListViewsHolder : ListViewsHolder<GridItem_PersonaCell>;

public sealed class GridItem_ProfileCell_GridViewsHolder : GridViewsHolder<GridItem_ProfileCell>;

public sealed class GridItem_ProfileCell_ListViewsHolder : ListViewsHolder<GridItem_ProfileCell>;

public sealed class GridItem_SoulDiveCell_GridViewsHolder : GridViewsHolder<GridItem_SoulDiveCell>;

/// <summary>The base of grid models that know the screen they are listed on.</summary>
public class GridItemModel : IGridCellModel
{
    public UiBase? parent;
}

// Screens fill these cells through SetData, so the models that a grid would hand them carry nothing.
public sealed class GridModel_PersonaGearCell_Equipped : IGridCellModel;

public sealed class GridModel_PersonaGearStat : IGridCellModel;

public sealed class GridModel_PersonaSoulItem : IGridCellModel;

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
