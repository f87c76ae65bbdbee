using Engine.Assets.Pictures;

namespace Engine.Ui;

/// <summary>Sparks that fly out of a rectangle whenever it is enabled or played, on unscaled time.</summary>
/// <remarks>A spark's whole flight follows from its number, so nothing is simulated and an undrawn burst costs nothing.</remarks>
public class Burst : Graphic
{
    private const float Drag = 3;

    private double _startedAt = double.NegativeInfinity;
    private double _lastSparkAt = double.PositiveInfinity;
    private int _round;

    public Burst() => Additive = 1;

    public Picture? Picture { get; set; }

    public int Count { get; set; } = 24;

    /// <summary>Seconds that the longest-lived spark lasts.</summary>
    public float Life { get; set; } = 0.8f;

    /// <summary>Canvas units a second at the start.</summary>
    public float Speed { get; set; } = 520;

    /// <summary>Downwards; below 0 sparks rise.</summary>
    public float Gravity { get; set; } = 160;

    /// <summary>The size of a spark.</summary>
    public float Grain { get; set; } = 36;

    /// <summary>The middle of the fan in which they fly, in degrees clockwise from up, and its width.</summary>
    public float Heading { get; set; }

    public float Fan { get; set; } = 360;

    /// <summary>A steady stream from the whole rectangle instead of one burst from its middle.</summary>
    public bool Loops { get; set; }

    public bool IsPlaying => double.IsFinite(_startedAt) && Time.Unscaled - (Loops ? _lastSparkAt : _startedAt) < Life;

    public void Play() => (_startedAt, _lastSparkAt, _round) = (Time.Unscaled, double.PositiveInfinity, _round + 1);

    /// <summary>Ends a steady stream: no new sparks come, and those that fly burn out.</summary>
    public void DieOut() => _lastSparkAt = Time.Unscaled;

    public void Stop() => _startedAt = double.NegativeInfinity;

    protected override void OnEnabled() => Play();

    protected override void OnLateUpdate() => MarkMeshDirty();

    protected override void Build(UiMesh mesh, Area bounds)
    {
        if (!IsPlaying || (Picture ??= Theme.Current.FindPicture(Theme.SparkPicture)) is not { } picture)
            return;

        mesh.Texture = new UiTexture(picture.Page);

        for (var spark = 0; spark < Count; spark++)
        {
            var since = (float)(Time.Unscaled - _startedAt) - (Loops ? Life * spark / Count : 0);
            var seed = spark + Count * (_round * 31 + (int)(since / Life));
            var age = since % Life;
            var spent = age / (Life * float.Lerp(0.55f, 1, Chance(seed, 0)));

            if (since < 0 || spent >= 1 || (Loops && Time.Unscaled - age > _lastSparkAt))
                continue;

            var (x, y) = float.SinCosPi((Heading + Fan * (Chance(seed, 1) - 0.5f)) / 180);
            var way = new Vector2(x, y) * Speed * float.Lerp(0.3f, 1, Chance(seed, 2)) * (1 - MathF.Exp(-Drag * age)) / Drag;
            var start = Loops ? bounds.At(new Vector2(Chance(seed, 3), Chance(seed, 4))) : bounds.Centre;
            var size = Grain * float.Lerp(0.5f, 1, Chance(seed, 5)) * (1 - spent * spent / 2);
            var color = ColorAt(1 - spent);
            color = color.WithAlpha(color.A * Math.Min(1, spent * 8) * (1 - spent * spent));
            var place = Area.Around(start + way - new Vector2(0, Gravity * age * age / 2), new Vector2(size));
            mesh.AddQuad(place, picture.Uv, color, color, new UiVertex { Detail = picture.Texels.Width / size });
        }
    }

    private static float Chance(int seed, int purpose)
    {
        var bits = (uint)(seed * 8 + purpose) * 0x9E3779B1;
        bits = (bits ^ (bits >> 15)) * 0x85EBCA77;
        return ((bits ^ (bits >> 13)) & 0xFFFF) / 65536f;
    }
}
