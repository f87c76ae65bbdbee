using Ondrel;

namespace Kav.Ui.Hud;

/// <summary>A cell that a recycling list or grid fills from a model. Cells that their screen fills itself do without it.</summary>
public interface IModelCell
{
    void Show(object model);

    /// <summary>Called when the cell is about to be put aside, or to show another model.</summary>
    void OnCellDeactive() { }
}

/// <inheritdoc/>
public interface IModelCell<in TModel> : IModelCell
{
    /// <summary>Shows a model. The cell keeps what its last model left, so this must set or clear every mark.</summary>
    void OnCellActive(TModel model);

    void IModelCell.Show(object model) => OnCellActive((TModel)model);
}

/// <summary>Joins a grid's cell to the view on its root.</summary>
public class GridViewsHolder<TView> : BaseCellViewsHolder
    where TView : Component
{
    public TView rootComp => field ??= Root.Object.Get<TView>()!;

    public override void OnCellActive(IGridCellModel model) => (rootComp as IModelCell)?.Show(model);

    public override void OnCellDeactive() => (rootComp as IModelCell)?.OnCellDeactive();
}

/// <summary>Joins a list's cell to the view on its root.</summary>
public class ListViewsHolder<TView> : BaseListViewsHolder
    where TView : Component
{
    public TView rootComp => field ??= Root.Object.Get<TView>()!;

    public override void OnCellActive(IGridListModel model) => (rootComp as IModelCell)?.Show(model);

    public override void OnCellDeactive() => (rootComp as IModelCell)?.OnCellDeactive();
}

/// <summary>The usual callbacks of a screen: each cell shows the model at its index.</summary>
public static class CellLists
{
    public static void Init<TView>(this GenericRecyclingGrid grid, Func<int, IGridCellModel> modelAt)
        where TView : Component => grid.Init(new GenericRecyclingGridDelegate(
            () => new GridViewsHolder<TView>(), cell => cell.OnCellActive(modelAt(cell.Index)), cell => cell.OnCellDeactive()));

    public static void Init<TView>(this GenericRecyclingScrollRect list, Func<int, IGridListModel> modelAt)
        where TView : Component => list.Init(new GenericRecyclingScrollRectDelegate(
            () => new ListViewsHolder<TView>(), cell => cell.OnCellActive(modelAt(cell.Index)), cell => cell.OnCellDeactive()));
}
