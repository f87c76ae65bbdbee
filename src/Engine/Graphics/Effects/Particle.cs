namespace Engine.Graphics;

/// <summary>One mark of a layer at one moment of its life.</summary>
internal readonly ref struct Particle
{
    public readonly ref readonly EffectLayer Layer;
    public readonly ref readonly Matrix4x4 Frame;

    private readonly int _index;
    private readonly int _seed;

    public Particle(in EffectLayer layer, in Matrix4x4 frame, int index, int seed, float progress)
    {
        Layer = ref layer;
        Frame = ref frame;
        (_index, _seed, Progress) = (index, seed, progress);
    }

    /// <summary>The share of the mark's life that has passed.</summary>
    public float Progress { get; }

    public float Scale => Frame.X.AsVector3().Length();

    public Vector3 Position => PositionAt(Progress);

    public float Radius => float.Lerp(Layer.Radius.X, Layer.Radius.Y, Flown(Progress)) * Scale * Varied(0, 0.7f, 1.25f);

    public Vector3 Color => Vector3.Lerp(Layer.Color, Layer.EndColor, Progress);

    public float Alpha =>
        Layer.Alpha
        * (Layer.Fade.X > 0 ? MathF.Min(1, Progress / Layer.Fade.X) : 1)
        * (Layer.Fade.Y > 0 ? MathF.Min(1, (1 - Progress) / Layer.Fade.Y) : 1);

    /// <summary>The mark's turn in radians. Marks of a crowd that spin do so each from an angle of its own.</summary>
    public float Spin =>
        float.DegreesToRadians(Layer.Spin.X + Layer.Spin.Y * Progress + (Layer.Spin.Y != 0 && Layer.Count > 1 ? 360 * Random(1) : 0));

    public float Random(int which) => Scatter.Of(_seed, which);

    public Vector3 PositionAt(float progress)
    {
        var flown = Flown(progress);
        var slot = Layer.Count > 1 ? (_index + (Layer.Spread != 0 ? Random(2) : 0.5f)) / Layer.Count - 0.5f : 0;
        var reach = Layer.Ring + Layer.Spread * flown * Varied(3, 0.45f, 1);
        var outwards = Angles.Direction(slot * Layer.Arc + Layer.Swirl * progress) * reach;
        var birth = Layer.Area * (2 * new Vector3(Random(4), Random(5), Random(6)) - Vector3.One);
        var travel = Layer.Mark is Mark.Trail or Mark.Beam or Mark.Lightning ? Vector3.Zero : Layer.Travel * flown;
        var height = Layer.Lift * flown * Varied(7, 0, 1) - Layer.Fall * progress * progress;

        return Vector3.Transform(birth + outwards + travel + Vector3.UnitY * height, Frame);
    }

    private float Flown(float progress) => float.Lerp(progress, 1 - (1 - progress) * (1 - progress) * (1 - progress), Layer.Brake);

    /// <summary>A mark that stands alone is just as written; those of a crowd differ.</summary>
    private float Varied(int which, float least, float most) => Layer.Count > 1 ? float.Lerp(least, most, Random(which)) : 1;
}
