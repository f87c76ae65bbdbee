namespace Engine.Ui;

public partial class RecyclingList
{
    private RowLengths? _lengths;

    /// <summary>
    /// Whether the cells stand in one column, each as long as its content. Until it has been seen, one counts as long as the template.
    /// </summary>
    public bool FitsCells { get; set => ChangeLayout(ref field, value); }

    private double StartOf(int row, in Grid grid) => FitsCells ? LengthsIn(grid).StartOf(row) : row * (double)grid.Step[Along];

    private RowLengths LengthsIn(in Grid grid) => _lengths ??= new RowLengths(Count, grid.Step[Along]);

    private void FillFitted(Grid grid, double offset)
    {
        var (lengths, view) = (LengthsIn(grid), Viewport.Placed.Size[Along]);
        var (first, last) = (lengths.RowAt(offset), lengths.RowAt(offset + view));
        var wasAtEnd = offset > 0 && offset + view >= lengths.StartOf(Count) - Gap[Along] - 0.5;
        RecycleOutside(first, last + 1);

        // What the player is looking at stays put while the rows before it turn out longer or shorter than thought.
        var steady = wasAtEnd ? Count : _shown.Count > 0 ? _shown[0].Index : first;
        var shift = 0.0;
        var end = first;

        for (; end < Count && (end < steady || lengths.StartOf(end) < offset + shift + view); end++)
        {
            var growth = ShowAndMeasure(end, grid, lengths);
            shift += end < steady ? growth : 0;
        }

        while (first > 0 && lengths.StartOf(first) > offset + shift)
            shift += ShowAndMeasure(--first, grid, lengths);

        RecycleOutside(first, end);
        AllowFor(Along, shift);

        foreach (var cell in _shown)
        {
            var (start, size) = (lengths.StartOf(cell.Index), grid.Cell);
            var along = (float)(start - offset - shift);
            size[Along] = (float)(lengths.StartOf(cell.Index + 1) - start) - Gap[Along];
            Place(cell.Root, Vertical ? new Vector2(grid.Start, along) : new Vector2(along, grid.Start), size);
        }
    }

    /// <summary>Answers how much longer the row is than was thought.</summary>
    private double ShowAndMeasure(int index, in Grid grid, RowLengths lengths)
    {
        var at = 0;

        while (at < _shown.Count && _shown[at].Index < index)
            at++;

        if ((at < _shown.Count && _shown[at].Index == index) || Take(index) is not { } cell)
            return 0;

        Show(cell, at);
        _ = Vertical ? cell.Root.HeightRule = Sizing.Content : cell.Root.WidthRule = Sizing.Content;
        return lengths.Set(index, Math.Max(1, (Vertical ? cell.Root.PreferredHeight(grid.Cell.X) : cell.Root.PreferredWidth) + Gap[Along]));
    }
}
