using Engine.Assets.Downloads;

namespace Ondrel;

/// <summary>A list of any length in one direction, of which only the visible cells exist.</summary>
public class GenericRecyclingScrollRect : RecyclingAdapter<BaseListViewsHolder>
{
    public void Init(IGenericRecyclingScrollRectImpl impl) => Initialize(impl, impl.GetNewViewsHolder);

    /// <summary>Fetches the cell's template first, if it has not come yet.</summary>
    public void InitAsync(IGenericRecyclingScrollRectImpl impl) => FetchAndInit(impl).Forget();

    private async Task FetchAndInit(IGenericRecyclingScrollRectImpl impl)
    {
        await AssetDownloads.Current.Download(CellAddress ?? "").Task.For(this);
        Init(impl);
    }
}

public interface IGenericRecyclingScrollRectImpl : ICellCallbacks<BaseListViewsHolder>
{
    BaseListViewsHolder? GetNewViewsHolder();
}

public sealed class GenericRecyclingScrollRectDelegate(
    Func<BaseListViewsHolder?>? getNewViewsHolder, Action<BaseListViewsHolder>? onCellActive, Action<BaseListViewsHolder>? onCellDeactive =
        null)
    : CellDelegate<BaseListViewsHolder>(getNewViewsHolder, onCellActive, onCellDeactive), IGenericRecyclingScrollRectImpl;
