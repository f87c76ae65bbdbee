using System.Runtime.InteropServices;
using Engine.Assets.Pictures;
using Engine.Ui;

namespace Engine.Graphics;

/// <summary>One short-lived picture: a shard, a puff, a ring. Ways are in picture units, as on the canvas, with y up.</summary>
/// <param name="Place">Where it starts, in the world.</param>
/// <param name="Life">In seconds of scaled time.</param>
public record struct Mote(Picture Picture, Vector3 Place, float Life)
{
    public float Delay { get; set; }

    public Vector2 Velocity { get; set; }

    /// <summary>Downwards.</summary>
    public float Gravity { get; set; }

    /// <summary>The scale at its start and at its end; it changes quickly first.</summary>
    public (float From, float To) Scale { get; set; } = (1, 1);

    public Vector2 Stretch { get; set; } = Vector2.One;

    /// <summary>The picture's angle at birth, in degrees clockwise.</summary>
    public float Turn { get; set; }

    /// <summary>How fast the picture turns, in degrees a second.</summary>
    public float Spin { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>The share of its life that passes before it begins to fade.</summary>
    public float FadesFrom { get; set; }

    public float Additive { get; set; }
}

/// <summary>Draws motes. Each one's flight follows from its age, so nothing is simulated and none needs an object.</summary>
public sealed class SpriteParticles : FlatVisual
{
    private const int MostMotes = 2048;

    private readonly List<(Mote Mote, double Start)> _motes = new(256);

    public int Count => _motes.Count;

    /// <summary>When too many are in the air, it is dropped.</summary>
    public void Emit(in Mote mote)
    {
        if (_motes.Count < MostMotes)
            _motes.Add((mote, Time.Scaled + mote.Delay));
    }

    public void Clear() => _motes.Clear();

    internal override void Paint(SpritePainter painter)
    {
        var now = Time.Scaled;

        foreach (ref readonly var entry in CollectionsMarshal.AsSpan(_motes))
        {
            ref readonly var mote = ref entry.Mote;
            var age = (float)(now - entry.Start);
            var spent = age / mote.Life;

            if (spent is < 0 or >= 1)
                continue;

            var scale = float.Lerp(mote.Scale.To, mote.Scale.From, (1 - spent) * (1 - spent));
            var way = mote.Velocity * age - new Vector2(0, mote.Gravity * age * age / 2);
            var pose = SpritePainter.Pose(mote.Stretch * scale, mote.Turn + mote.Spin * age, way);
            var color = mote.Color.WithAlpha(mote.Color.A * (1 - Vectors.InverseLerp(mote.FadesFrom, 1, spent)));
            var toCanvas = pose * painter.ToCanvas(Matrix4x4.CreateTranslation(mote.Place));

            painter.Begin(mote.Picture, toCanvas, color, mote.Additive, grey: 0, Area.Everything);
            painter.AddWhole(Area.Around(Vector2.Zero, mote.Picture.Size));
        }
    }

    protected override void OnUpdate() => _motes.RemoveAll(static entry => Time.Scaled - entry.Start >= entry.Mote.Life);
}
