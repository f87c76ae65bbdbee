namespace Engine.Ui;

/// <summary>Children in equal cells, row by row from the top left. The first child gives the cell its size unless one is set.</summary>
public class GridLayout : Layout
{
    /// <summary>With 0, as many as fit.</summary>
    public int Columns { get; set => ChangeLayout(ref field, value); }

    /// <summary>When set, the columns follow from it, and cells fill them one after the other.</summary>
    public int Rows { get; set => ChangeLayout(ref field, value); }

    public Vector2 Gap { get; set => ChangeLayout(ref field, value); }

    public Vector2? CellSize { get; set => ChangeLayout(ref field, value); }

    /// <summary>Where the cells stand in a width that they do not fill.</summary>
    public Packing Pack { get; set => ChangeLayout(ref field, value); }

    public override float ContentWidth()
    {
        var items = Items();
        return items.Count == 0 ? 0 : Length(ColumnsIn(float.MaxValue, items), CellSize?.X ?? items[0].PreferredWidth, Gap.X);
    }

    public override float ContentHeight(float width)
    {
        var items = Items();

        if (items.Count == 0)
            return 0;

        var columns = ColumnsIn(width, items);
        return Length(Rows > 0 ? Rows : (items.Count + columns - 1) / columns, CellIn(new Vector2(width, 0), columns, items[0]).Y, Gap.Y);
    }

    protected internal override void Arrange(Area inner)
    {
        var items = Items();

        if (items.Count == 0)
            return;

        var columns = ColumnsIn(inner.Width, items);
        var cell = CellIn(inner.Size, columns, items[0]);
        var free = inner.Width - Length(columns, cell.X, Gap.X);
        var left = inner.Min.X + Pack switch { Packing.Center => free / 2, Packing.End => free, _ => 0 };

        for (var index = 0; index < items.Count; index++)
        {
            var slot = Rows > 0 ? new Vector2(index / Rows, index % Rows) : new Vector2(index % columns, index / columns);
            var corner = slot * (cell + Gap);
            items[index].Place(Area.FromTopLeft(left + corner.X + Inset(index), inner.Max.Y - corner.Y, cell));
        }

        float Inset(int index) => Pack == Packing.Rows && Rows == 0
            ? (inner.Width - Length(Math.Min(columns, items.Count - index / columns * columns), cell.X, Gap.X)) / 2
            : 0;
    }

    private static float Length(int count, float cell, float gap) => count * (cell + gap) - gap;

    private int ColumnsIn(float width, List<UiRect> items)
    {
        if (Rows > 0)
            return (items.Count + Rows - 1) / Rows;

        return Columns > 0
            ? Columns
            : (int)Math.Clamp((width + Gap.X) / ((CellSize?.X ?? items[0].PreferredWidth) + Gap.X + 1e-6f), 1, items.Count);
    }

    private Vector2 CellIn(Vector2 room, int columns, UiRect first)
    {
        if (CellSize is { } size)
            return size;

        var width = first.WidthRule == Sizing.Given ? first.WidthIn(room.X) : (room.X - Gap.X * (columns - 1)) / columns;
        return new Vector2(width, first.HeightRule == Sizing.Given ? first.HeightIn(room.Y, width) : first.PreferredHeight(width));
    }
}
