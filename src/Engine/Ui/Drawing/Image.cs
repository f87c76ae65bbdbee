using Engine.Assets.Pictures;

namespace Engine.Ui;

/// <summary>How a picture meets a rectangle of another shape.</summary>
public enum PictureFit
{
    /// <summary>Stretched, by its nine slices if it has them.</summary>
    Stretch,
    Cover,
    Contain,
    Tile,

    /// <summary>
    /// In its own size in the middle, so that what stands on it keeps its place, with the margin that was painted around it. A picture
    /// without one covers the rectangle.
    /// </summary>
    Margin,
}

/// <summary>The way in which a partly filled image grows; <see cref="Round"/> sweeps clockwise from the top.</summary>
public enum FillWay
{
    Right,
    Left,
    Up,
    Down,
    Round,
}

/// <summary>A picture: stretched, sliced, cropped, tiled, partly filled or cut to an outline. Without one it draws nothing.</summary>
public partial class Image : Graphic, IHasContentSize
{
    public Picture? Picture { get; set => ChangeShape(ref field, value); }

    public PictureFit Fit { get; set => ChangeLook(ref field, value); }

    /// <summary>Enlarges a cropped picture.</summary>
    public float Zoom { get; set => ChangeLook(ref field, value); } = 1;

    /// <summary>Which part of a cropped picture stays, from 0 (left, top) to 1.</summary>
    public Vector2 Focus { get; set => ChangeLook(ref field, value); } = new(0.5f);

    /// <summary>Canvas units by which the tiles of a tiled picture are moved to the right.</summary>
    public float TileShift { get; set => ChangeLook(ref field, value); }

    /// <summary>Mirrors left and right.</summary>
    public bool Flip { get; set => ChangeLook(ref field, value); }

    /// <summary>Cuts the picture, which then covers its rectangle, to an outline.</summary>
    public Silhouette? Silhouette { get; set => ChangeLook(ref field, value); }

    /// <summary>The share that is drawn, from 0 to 1.</summary>
    public float Amount { get; set => ChangeLook(ref field, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); } = 1;

    public FillWay FillWay { get; set => ChangeLook(ref field, value); }

    public bool HasContent => !IsBackground && Picture is not null;

    /// <summary>Shows the picture at an address, or none, with an error in the log, where there is no such picture.</summary>
    public void Show(string address) => Picture = Theme.Current.Picture(address);

    public void SetNativeSize()
    {
        if (Picture is not null)
            Rect.Size = Picture.Size;
    }

    public float ContentWidth() =>
        Rect.HeightRule == Sizing.Given && Rect.SizeDelta.Y > 0 ? Rect.SizeDelta.Y * Picture!.Size.X / Picture.Size.Y : Picture!.Size.X;

    public float ContentHeight(float width) => Picture!.Slices.IsSliced ? Picture.Size.Y : width * Picture.Size.Y / Picture.Size.X;

    internal Area FilledPart(Area whole) => FillWay switch
    {
        FillWay.Right => whole with { Max = whole.At(new Vector2(Amount, 1)) },
        FillWay.Left => whole with { Min = whole.At(new Vector2(1 - Amount, 0)) },
        FillWay.Up => whole with { Max = whole.At(new Vector2(1, Amount)) },
        FillWay.Down => whole with { Min = whole.At(new Vector2(0, 1 - Amount)) },
        _ => whole,
    };
}
