using Engine.Templates;

namespace Engine.Ui;

/// <summary>One copy of a list's template, which shows one item after another.</summary>
public class ListCell
{
    public UiRect Root { get; internal set; } = null!;

    /// <summary>The item that it shows, or showed last.</summary>
    public int Index { get; internal set; }

    /// <summary>Called once, when it has its root.</summary>
    public virtual void CollectViews() => Binder.Bind(this, Root.Object);
}

/// <summary>
/// A list or grid of any number of cells, of which only the visible ones exist. Gaps and padding come from its content.
/// </summary>
public partial class RecyclingList : ScrollView
{
    private readonly List<ListCell> _shown = [];
    private readonly Stack<ListCell> _spare = new();
    private Action<ListCell>? _show;
    private Func<ListCell>? _make;
    private bool _filling;

    /// <summary>The object whose copies are the cells; unless one is set, the first item template in the content.</summary>
    public SceneObject? CellTemplate { get => field ??= Content.Object.Children.FirstOrDefault(Template.IsItem); set; }

    /// <summary>Where cells come from when there is no <see cref="CellTemplate"/>.</summary>
    public string? CellAddress { get; set; }

    /// <summary>Cells side by side, across the way it scrolls. With 0, as many as fit.</summary>
    public int Columns { get; set => ChangeLayout(ref field, value); } = 1;

    public Vector2 Gap { get; set => ChangeLayout(ref field, value); }

    /// <summary>Unless it is set, cells keep their template's size; one without a size across fills its column.</summary>
    public Vector2? CellSize { get; set => ChangeLayout(ref field, value); }

    /// <summary>Whether the items of a grid that fill less than one row stand in its middle.</summary>
    public bool CentresShortRow { get; set => ChangeLayout(ref field, value); }

    public int Count { get; private set; }

    /// <summary>The cells in sight, by rising index.</summary>
    public IReadOnlyList<ListCell> Cells => _shown;

    /// <summary>The scroll position from 0 to 1; the start is 1 in a vertical list and 0 in a horizontal one.</summary>
    public double Position
    {
        get => Vertical ? VerticalPosition : HorizontalPosition;
        set => _ = Vertical ? VerticalPosition = value : HorizontalPosition = value;
    }

    private int Along => Vertical ? 1 : 0;

    /// <summary>Says how cells show their items. A cell class has its fields bound to the children of its copy.</summary>
    public void Bind<TCell>(Action<TCell> show) where TCell : ListCell, new() =>
        (_make, _show) = (() => new TCell(), cell => show((TCell)cell));

    /// <summary>Shows a new number of items, all of them afresh. The offset stays as far as it can, the motion stops.</summary>
    public void Reset(int count)
    {
        while (_shown.Count > 0)
            Recycle(_shown.Count - 1);

        (Count, Velocity, _lengths) = (Math.Max(0, count), Vector2.Zero, null);
        Rect.MarkDirty();
        Rect.LayOut();
    }

    /// <summary>Puts an item's row at the start of the viewport, or as near as the end allows.</summary>
    public void ScrollTo(int index)
    {
        Rect.LayOut();
        var grid = Measure();
        Offset = StartOf(index / grid.Columns, grid);
    }

    /// <summary>A holder for a new copy; with null the item stays unseen.</summary>
    protected virtual ListCell? CreateCell(int index) => _make?.Invoke() ?? new ListCell();

    /// <summary>The objects of a new cell, still inactive.</summary>
    protected virtual SceneObject MakeCopy(SceneObject template) => Template.Copy(template, Content.Object, active: false);

    protected virtual void ShowCell(ListCell cell) => _show?.Invoke(cell);

    /// <summary>The cell is about to show another item or none.</summary>
    protected virtual void HideCell(ListCell cell)
    {
    }

    protected override double ContentLength(int axis)
    {
        if (axis != Along || Count == 0)
            return 0;

        var (grid, padding) = (Measure(), Content.Padding);
        var rows = (int)((Count + (long)grid.Columns - 1) / grid.Columns);
        return StartOf(rows, grid) - Gap[axis] + (Vertical ? padding.Vertical : padding.Horizontal);
    }

    protected override void ShowAt(double x, double y)
    {
        // A cell that is being filled may scroll or measure the list.
        if (_filling)
            return;

        _filling = true;

        try
        {
            var offset = Vertical ? y - Content.Padding.Top : x - Content.Padding.Left;

            if (Count > 0 && FitsCells)
                FillFitted(Measure(), offset);
            else if (Count > 0)
                Fill(Measure(), offset);

            foreach (var cell in _spare)
                cell.Root.Object.SetActive(false);
        }
        finally
        {
            _filling = false;
        }
    }

    private void Fill(Grid grid, double offset)
    {
        var step = grid.Step[Along];
        var first = (int)Math.Clamp(Math.Floor(offset / step) * grid.Columns, 0, Count);
        var end = (int)Math.Clamp(Math.Ceiling((offset + Viewport.Placed.Size[Along]) / step) * grid.Columns, first, Count);
        RecycleOutside(first, end);

        for (var (index, at) = (first, 0); index < Math.Min(end, Count); index++)
        {
            var isNew = at >= _shown.Count || _shown[at].Index != index;

            if ((isNew ? Take(index) : _shown[at]) is not { } cell)
                continue;

            var across = grid.Start + index % grid.Columns * grid.Step[1 - Along];
            var along = (float)(index / grid.Columns * (double)step - offset);
            Place(cell.Root, Vertical ? new Vector2(across, along) : new Vector2(along, across), grid.Cell);

            if (isNew)
                Show(cell, Math.Min(at, _shown.Count));

            at++;
        }
    }

    private void Show(ListCell cell, int at)
    {
        _shown.Insert(at, cell);
        cell.Root.Object.SetActive(true);

        try
        {
            ShowCell(cell);
        }
        catch (Exception fault)
        {
            Log.Fault(fault, $"{this}, item {cell.Index}");
        }
    }

    private static void Place(UiRect root, Vector2 fromTopLeft, Vector2 size)
    {
        (root.AnchorMin, root.AnchorMax, root.WidthRule, root.HeightRule) = (Vector2.UnitY, Vector2.UnitY, Sizing.Given, Sizing.Given);
        root.SizeDelta = size / root.Object.LocalScale.AsVector2();
        root.AnchoredPosition = new Vector2(fromTopLeft.X, -fromTopLeft.Y - size.Y) + size * root.Pivot;
    }

    private ListCell? Take(int index)
    {
        if (!_spare.TryPop(out var cell))
        {
            if ((cell = CreateCell(index)) is null)
                return null;

            (cell.Root, cell.Index) = (MakeCopy(Model.Object).Get<UiRect>()!, index);
            cell.Root.InFlow = false;
            cell.Root.Object.LocalScale = Model.Object.LocalScale;
            cell.Root.Object.SetActive(true);
            cell.CollectViews();
        }

        cell.Index = index;
        return cell;
    }

    private void RecycleOutside(int first, int end)
    {
        for (var at = _shown.Count - 1; at >= 0; at--)
        {
            if (_shown[at].Index < first || _shown[at].Index >= end)
                Recycle(at);
        }
    }

    private void Recycle(int at)
    {
        var cell = _shown[at];
        _shown.RemoveAt(at);
        _spare.Push(cell);
        HideCell(cell);
    }

    private UiRect Model
    {
        get
        {
            if (CellTemplate == null && CellAddress is not null)
                CellTemplate = Template.Instantiate(CellAddress, Content.Object, active: false);

            return CellTemplate?.Get<UiRect>()
                ?? throw new InvalidOperationException($"{this} has no cell: give it an stm child or a CellAddress.");
        }
    }

    private Grid Measure()
    {
        var (model, padding, across) = (Model, Content.Padding, 1 - Along);
        var room = Viewport.Placed.Inset(padding).Size;
        var scale = model.Object.LocalScale.AsVector2();
        var width = model.WidthRule == Sizing.Given ? model.WidthIn(room.X) : model.PreferredWidth;
        var cell = CellSize
            ?? new Vector2(width, model.HeightRule == Sizing.Given ? model.HeightIn(room.Y, width) : model.PreferredHeight(width)) * scale;
        var columns = FitsCells ? 1
            : Columns > 0 ? Columns
            : Math.Max(1, (int)((room[across] + Gap[across]) / Math.Max(1, cell[across] + Gap[across])));

        if (CellSize is null && (Vertical ? model.WidthRule : model.HeightRule) != Sizing.Given)
            cell[across] = (room[across] + Gap[across]) / columns - Gap[across];

        var filled = CentresShortRow ? Math.Min(columns, Count) : columns;
        var free = room[across] - (filled * (cell[across] + Gap[across]) - Gap[across]);
        return new Grid(cell, Vector2.Max(cell + Gap, Vector2.One), columns, (Vertical ? padding.Left : padding.Top) + free / 2);
    }

    private readonly record struct Grid(Vector2 Cell, Vector2 Step, int Columns, float Start);
}
