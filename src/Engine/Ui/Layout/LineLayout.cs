namespace Engine.Ui;

/// <summary>Where the free length of a row or column goes when no child grows.</summary>
public enum Packing
{
    Start,
    Center,
    End,
    Between,

    /// <summary>Only in a grid: centres each row by itself, so that a last row which is not full stands in the middle too.</summary>
    Rows,
}

/// <summary>Children one after the other: what rows and columns share.</summary>
public abstract class LineLayout : Layout
{
    private float[] _lengths = [];

    public float Gap { get; set => ChangeLayout(ref field, value); }

    public Packing Pack { get; set => ChangeLayout(ref field, value); }

    /// <summary>The children's place across the line, from 0 (left, top) to 1.</summary>
    public float Align { get; set => ChangeLayout(ref field, value); } = 0.5f;

    protected float Gaps(int count) => Gap * Math.Max(0, count - 1);

    /// <summary>The length along the line of a child that does not grow.</summary>
    protected abstract float LengthOf(UiRect item, Vector2 room);

    /// <summary>Shares a length among the items; answers each one's part, where the first starts and the step between two.</summary>
    protected ReadOnlySpan<float> Share(List<UiRect> items, Vector2 room, float length, out float start, out float gap)
    {
        if (_lengths.Length < items.Count)
            _lengths = new float[items.Count * 2];

        var (free, growth) = (length - Gaps(items.Count), 0f);

        for (var index = 0; index < items.Count; index++)
        {
            _lengths[index] = items[index].Grow > 0 ? 0 : LengthOf(items[index], room);
            free -= _lengths[index];
            growth += items[index].Grow;
        }

        for (var index = 0; index < items.Count; index++)
        {
            if (items[index].Grow > 0)
                _lengths[index] = Math.Max(0, free * items[index].Grow / growth);
        }

        free = growth > 0 ? 0 : free;
        start = Pack switch { Packing.Center => free / 2, Packing.End => free, _ => 0 };
        gap = Pack == Packing.Between && items.Count > 1 ? Gap + free / (items.Count - 1) : Gap;
        return _lengths.AsSpan(0, items.Count);
    }
}

/// <summary>Children from left to right.</summary>
public class RowLayout : LineLayout
{
    public override float ContentWidth()
    {
        var items = Items();
        var width = Gaps(items.Count);

        foreach (var item in items)
            width += item.PreferredWidth;

        return width;
    }

    public override float ContentHeight(float width)
    {
        var items = Items();
        var widths = Share(items, new Vector2(width, 0), width, out _, out _);
        var height = 0f;

        for (var index = 0; index < items.Count; index++)
            height = Math.Max(height, items[index].PreferredHeight(widths[index]));

        return height;
    }

    protected internal override void Arrange(Area inner)
    {
        var items = Items();
        var widths = Share(items, inner.Size, inner.Width, out var along, out var gap);

        for (var index = 0; index < items.Count; index++)
        {
            var size = new Vector2(widths[index], items[index].HeightIn(inner.Height, widths[index]));
            var top = inner.Max.Y - (inner.Height - size.Y) * (items[index].SelfAlign ?? Align) + Lift(index, items.Count);
            items[index].Place(Area.FromTopLeft(inner.Min.X + along, top, size));
            along += size.X + gap;
        }
    }

    /// <summary>How far a child stands above the line.</summary>
    protected virtual float Lift(int index, int count) => 0;

    protected override float LengthOf(UiRect item, Vector2 room) =>
        item.WidthRule == Sizing.Given ? item.WidthIn(room.X) : item.PreferredWidth;
}

/// <summary>Children from top to bottom.</summary>
public class ColumnLayout : LineLayout
{
    public override float ContentWidth()
    {
        var width = 0f;

        foreach (var item in Items())
            width = Math.Max(width, item.PreferredWidth);

        return width;
    }

    public override float ContentHeight(float width)
    {
        var items = Items();
        var height = Gaps(items.Count);

        foreach (var item in items)
            height += item.PreferredHeight(item.WidthIn(width));

        return height;
    }

    protected internal override void Arrange(Area inner)
    {
        var items = Items();
        var heights = Share(items, inner.Size, inner.Height, out var along, out var gap);

        for (var index = 0; index < items.Count; index++)
        {
            var size = new Vector2(items[index].WidthIn(inner.Width), heights[index]);
            var left = inner.Min.X + (inner.Width - size.X) * (items[index].SelfAlign ?? Align);
            items[index].Place(Area.FromTopLeft(left, inner.Max.Y - along, size));
            along += size.Y + gap;
        }
    }

    protected override float LengthOf(UiRect item, Vector2 room) =>
        item.HeightRule == Sizing.Given ? item.HeightIn(room.Y, 0) : item.PreferredHeight(item.WidthIn(room.X));
}
