using Engine.Assets.Pictures;
using Engine.Ui;

namespace Engine.Graphics;

/// <summary>A picture that moves, turns and stretches with its object. Unturned, it faces the camera.</summary>
/// <remarks>Sizes and offsets are in the picture's own units; <see cref="Camera.PixelsPerUnit"/> of them make one of the world.</remarks>
public sealed class WorldSprite : FlatVisual
{
    private const int SweepSteps = 32;

    /// <summary>Longest move in one step, in picture units. A longer one is a jump to another place, which must not be smeared.</summary>
    private const float LongestStep = 200;

    private double _playedFrom;
    private Vector3? _steppedPosition;
    private Vector3 _lastMove;

    /// <summary>Setting it ends a flipbook.</summary>
    public Picture? Picture
    {
        get => Playing is { } book ? book.Frames[Frame] : field;
        set => (field, Playing) = (value, null);
    }

    public Flipbook? Playing { get; private set; }

    public int Frame => Playing?.FrameAt(Time.Scaled - _playedFrom) ?? 0;

    /// <summary>Whether a flipbook that does not loop has played to its end.</summary>
    public bool HasFinished => Playing is { Loops: false } book && Time.Scaled - _playedFrom >= book.Seconds;

    /// <summary>The rectangle that the picture is stretched or tiled over; without one, the picture's own size.</summary>
    public Vector2? Size { get; set; }

    /// <summary>The point of the rectangle that stands on the object, as shares from the lower left.</summary>
    public Vector2 Pivot { get; set; } = new(0.5f);

    /// <summary>Mirrors about the pivot.</summary>
    public bool FlipX { get; set; }

    /// <inheritdoc cref="FlipX"/>
    public bool FlipY { get; set; }

    /// <summary>The size of a rectangle over which the picture repeats; without one it is shown once.</summary>
    public Vector2? TileSize { get; set; }

    /// <summary>How far the tiles are shifted to the right and up. Any value wraps.</summary>
    public Vector2 Scroll { get; set; }

    /// <summary>The share that is drawn, clockwise from the top.</summary>
    public float Sweep { get; set; } = 1;

    /// <summary>Moves the picture and not the object, so that no collider follows.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Turns the picture about its pivot and not the object, in degrees clockwise.</summary>
    public float Turn { get; set; }

    /// <summary>Scales the picture about its pivot and not the object.</summary>
    public Vector2 Stretch { get; set; } = Vector2.One;

    public Color Color { get; set; } = Color.White;

    public float Alpha
    {
        get => Color.A;
        set => Color = Color.WithAlpha(value);
    }

    /// <summary>How the picture is laid on, from 0, which covers what is behind, to 1, which only adds light.</summary>
    public float Additive { get; set; }

    /// <summary>How far the outline is filled with <see cref="Color"/>, from 0 to 1, as for the flash of a hit.</summary>
    public float Flash { get; set; }

    public float Grey { get; set; }

    /// <summary>The part of the canvas outside which nothing of it is drawn.</summary>
    public Area Clip { get; set; } = Area.Everything;

    /// <summary>Drawn as if the camera stood still over the origin: for skies and veils.</summary>
    public bool IsFixedToScreen { get; set; }

    /// <summary>Whether the object moves in fixed steps. It is then drawn between its last two places, smooth at any frame rate.</summary>
    public bool BlendsFixedSteps { get; set; }

    /// <summary>Makes an object that shows the picture at an address, or none yet.</summary>
    public static WorldSprite Create(SceneObject? parent, string? address, int order, Vector3 place = default)
    {
        var carrier = new SceneObject(address ?? "Sprite", parent) { LocalPosition = place };

        return carrier.Add(new WorldSprite { Order = order, Picture = address is null ? null : Theme.Current.Picture(address) });
    }

    /// <summary>Shows the picture at an address, or none, with an error in the log, where there is no such picture.</summary>
    public void Show(string address) => Picture = Theme.Current.Picture(address);

    /// <summary>Plays on scaled time.</summary>
    /// <param name="from">The seconds at which to start. Without them, a book that already plays goes on.</param>
    public void Play(Flipbook book, float? from = null)
    {
        if (from is not null || !ReferenceEquals(book, Playing))
            (Playing, _playedFrom) = (book, Time.Scaled - (from ?? 0));
    }

    internal override void RememberFixedStep()
    {
        if (BlendsFixedSteps)
            (_lastMove, _steppedPosition) = (Object.Position - (_steppedPosition ?? Object.Position), Object.Position);
    }

    internal override void Paint(SpritePainter painter)
    {
        if (Picture is not { } picture || Color.A <= 0 || Sweep <= 0)
            return;

        var placement = Object.LocalToWorld;

        if (BlendsFixedSteps && _lastMove.Length() * painter.PixelsPerUnit < LongestStep)
            placement.Translation -= _lastMove * (1 - Time.FixedBlend);

        var pose = SpritePainter.Pose(Stretch * new Vector2(FlipX ? -1 : 1, FlipY ? -1 : 1), Turn, Offset);
        var size = Size ?? picture.Size;
        var bounds = new Area(-Pivot * size, (Vector2.One - Pivot) * size);

        painter.Begin(picture, pose * painter.ToCanvas(placement, IsFixedToScreen), Color, Additive, Flash > 0 ? -Flash : Grey, Clip);

        if (TileSize is { X: > 0, Y: > 0 } tile)
            PaintTiles(painter, bounds, tile);
        else if (Sweep < 1)
            PaintSweep(painter, bounds);
        else
            painter.AddWhole(bounds);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (_steppedPosition, _lastMove) = (null, default);
    }

    private void PaintTiles(SpritePainter painter, Area bounds, Vector2 size)
    {
        var seen = bounds.Intersect(painter.SeenArea());

        if (seen.IsEmpty)
            return;

        var anchor = bounds.Min + Scroll;
        var first = anchor + Vector2.Round((seen.Min - anchor) / size, MidpointRounding.ToNegativeInfinity) * size;

        for (var y = first.Y; y < seen.Max.Y; y += size.Y)
        {
            for (var x = first.X; x < seen.Max.X; x += size.X)
            {
                var tile = new Area(new Vector2(x, y), new Vector2(x + size.X, y + size.Y));

                painter.AddPart(tile, tile.Intersect(bounds));
            }
        }
    }

    private void PaintSweep(SpritePainter painter, Area bounds)
    {
        for (var step = 0; step < Sweep * SweepSteps; step++)
        {
            var to = OnRim(Math.Min(Sweep, (step + 1f) / SweepSteps));

            painter.AddCorners(bounds, bounds.Centre, OnRim((float)step / SweepSteps), to, to);
        }

        Vector2 OnRim(float turn)
        {
            var (x, y) = float.SinCosPi(2 * turn);

            return bounds.Centre + new Vector2(x, y) / Math.Max(Math.Abs(x), Math.Abs(y)) * bounds.Size / 2;
        }
    }
}
