using Ondrel;

namespace Kav.Ui.Hud;

/// <summary>The base of grid models that know the screen they are listed on.</summary>
public class GridItemModel : IGridCellModel
{
    public UiBase? parent;
}

/// <summary>The base of grid cells that are filled from a <see cref="GridItemModel"/>.</summary>
public class UiScroll_GridItemViewsHolder : BaseCellViewsHolder
{
    public override void OnCellActive(IGridCellModel model) => UpdateTitleByItemIndex((GridItemModel)model);

    public virtual void UpdateTitleByItemIndex(GridItemModel model)
    {
    }
}
