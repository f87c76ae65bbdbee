namespace Ondrel;

/// <summary>A grid of any number of rows, of which only the visible cells exist.</summary>
public partial class GenericRecyclingGrid : RecyclingAdapter<BaseCellViewsHolder>
{
    /// <summary>Whether a grid of one short row closes its ranks. Otherwise missing cells keep their places.</summary>
    public bool UseDynamicLayout
    {
        get => CentresShortRow;
        set => CentresShortRow = value;
    }

    /// <param name="template">Used unless the cells are still to be loaded from the grid's address.</param>
    public void Init(IGenericRecyclingGridImpl impl, SceneObject? template = null)
    {
        if (template != null && (CellAddress is null || CellTemplate != null))
            CellTemplate = template;

        Initialize(impl, impl.GetNewCellViewsHolder);
    }
}

public interface IGenericRecyclingGridImpl : ICellCallbacks<BaseCellViewsHolder>
{
    BaseCellViewsHolder? GetNewCellViewsHolder();
}

public sealed class GenericRecyclingGridDelegate(
    Func<BaseCellViewsHolder?>? getNewViewsHolder, Action<BaseCellViewsHolder>? onCellActive, Action<BaseCellViewsHolder>? onCellDeactive =
        null)
    : CellDelegate<BaseCellViewsHolder>(getNewViewsHolder, onCellActive, onCellDeactive), IGenericRecyclingGridImpl
{
    public BaseCellViewsHolder? GetNewCellViewsHolder() => GetNewViewsHolder();
}
