namespace Ondrel;

/// <summary>How a screen hears of the cells of its list. A cell's <see cref="ListCell.Index"/> says which model it is to show.</summary>
public interface ICellCallbacks<in THolder>
{
    void OnCellActive(THolder holder);

    void OnCellDeactive(THolder holder);
}

/// <summary>The callbacks of a list's cells as functions, any of which may be missing.</summary>
public abstract class CellDelegate<THolder>(
    Func<THolder?>? getNewViewsHolder, Action<THolder>? onCellActive, Action<THolder>? onCellDeactive)
    : ICellCallbacks<THolder>
    where THolder : ListCell
{
    public THolder? GetNewViewsHolder() => getNewViewsHolder?.Invoke();

    public void OnCellActive(THolder holder) => onCellActive?.Invoke(holder);

    public void OnCellDeactive(THolder holder) => onCellDeactive?.Invoke(holder);
}

/// <summary>A recycling list that a screen drives with callbacks and a count, without a list class of its own.</summary>
public abstract partial class RecyclingAdapter<THolder> : RecyclingList
    where THolder : ListCell
{
    private ICellCallbacks<THolder>? _callbacks;
    private Func<THolder?>? _makeHolder;

    public bool IsInitialized => _callbacks is not null;

    public bool SetDragEnable { get => Draggable; set => Draggable = value; }

    public string? cellTemplateAddress { get => CellAddress; set => CellAddress = value; }

    /// <summary>Shows that many items afresh. An empty list cannot be dragged.</summary>
    public void Refresh(int count, bool resetScroll = true)
    {
        Reset(count);
        Draggable = count > 0;

        if (resetScroll)
            Offset = 0;
    }

    /// <summary>Hides all cells. A later refresh needs no new initialisation.</summary>
    public void Terminate() => Reset(0);

    /// <exception cref="TemplateException">The cell's address names no template; the list then stays uninitialised.</exception>
    protected void Initialize(ICellCallbacks<THolder> callbacks, Func<THolder?> makeHolder)
    {
        if (CellTemplate == null && CellAddress is not null)
            CellTemplate = Template.Instantiate(CellAddress, Content.Object, active: false);

        (_callbacks, _makeHolder) = (callbacks, makeHolder);
    }

    protected override ListCell? CreateCell(int index) => _makeHolder?.Invoke();

    protected override void ShowCell(ListCell cell) => _callbacks?.OnCellActive((THolder)cell);

    protected override void HideCell(ListCell cell) => _callbacks?.OnCellDeactive((THolder)cell);
}
