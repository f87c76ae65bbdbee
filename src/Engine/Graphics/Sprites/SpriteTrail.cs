using Engine.Assets.Pictures;
using Engine.Ui;

namespace Engine.Graphics;

/// <summary>A band along the way that its object has just come. The picture's top is at the object, its bottom at the far end.</summary>
public sealed class SpriteTrail : FlatVisual
{
    private readonly List<(Vector3 Place, double Time)> _points = new(64);

    public Picture? Picture { get; set; }

    /// <summary>The trail's width, in canvas units.</summary>
    public float Width { get; set; } = 32;

    /// <summary>How far back it reaches, in scaled time.</summary>
    public float Seconds { get; set; } = 0.2f;

    public Color Color { get; set; } = Color.White;

    public float Additive { get; set; } = 1;

    /// <summary>Forgets the way so far, as before a jump to another place.</summary>
    public void Clear() => _points.Clear();

    /// <summary>Adds the object's place. Every frame does so; call it at a bounce to keep the corner sharp.</summary>
    public void Mark()
    {
        if (_points.Count == 0 || _points[^1].Place != Object.Position)
            _points.Add((Object.Position, Time.Scaled));
    }

    internal override void Paint(SpritePainter painter)
    {
        if (Picture is null)
            return;

        painter.Begin(Picture, Matrix3x2.Identity, Color, Additive, grey: 0, Area.Everything);

        for (var index = 1; index < _points.Count; index++)
        {
            var (from, to) = (painter.ToCanvas(_points[index - 1].Place), painter.ToCanvas(_points[index].Place));
            var along = (to - from).Normalized();
            var side = new Vector2(along.Y, -along.X) * Width / 2;

            painter.AddBand(from, side, ShareAt(index - 1), to, side, ShareAt(index));
        }
    }

    protected override void OnLateUpdate()
    {
        Mark();

        while (_points.Count > 1 && ShareAt(1) <= 0)
            _points.RemoveAt(0);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    private float ShareAt(int index) => Math.Max(1 - (float)(Time.Scaled - _points[index].Time) / Seconds, 0);
}
