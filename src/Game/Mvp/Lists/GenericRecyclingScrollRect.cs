namespace Ondrel;

/// <summary>A list of any length in one direction, of which only the visible cells exist.</summary>
public partial class GenericRecyclingScrollRect : RecyclingAdapter<BaseListViewsHolder>
{
    public void Init(IGenericRecyclingScrollRectImpl impl) => Initialize(impl, impl.GetNewViewsHolder);
}

public interface IGenericRecyclingScrollRectImpl : ICellCallbacks<BaseListViewsHolder>
{
    BaseListViewsHolder? GetNewViewsHolder();
}

public sealed class GenericRecyclingScrollRectDelegate(
    Func<BaseListViewsHolder?>? getNewViewsHolder, Action<BaseListViewsHolder>? onCellActive, Action<BaseListViewsHolder>? onCellDeactive =
        null)
    : CellDelegate<BaseListViewsHolder>(getNewViewsHolder, onCellActive, onCellDeactive), IGenericRecyclingScrollRectImpl;
