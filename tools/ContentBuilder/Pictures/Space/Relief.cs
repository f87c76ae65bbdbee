using static ContentBuilder.Pictures.Space.SolidNoise;

namespace ContentBuilder.Pictures.Space;

/// <summary>
/// Land seen from above at a slant, raised in shelves with steep sides. It lies flat along a road, and nothing in front hides that road.
/// Only heights shrink with distance, while x stays straight, so the picture scrolls without distortion.
/// </summary>
internal sealed record Relief(float Horizon, float Bottom, Func<float, float> RoadAt)
{
    private const float ScaleAtHorizon = .3f, Slant = .42f, Shelves = 3, SunSlope = .62f;

    private static readonly Vector3 Shade = new(.56f, .46f, .68f);

    public required float Seed { get; init; }

    /// <summary>The height of the highest shelf in front.</summary>
    public required float Rise { get; init; }

    /// <summary>The width of one hill in front.</summary>
    public required float Size { get; init; }

    /// <summary>The noise from which the land rises: the higher, the fewer hills.</summary>
    public required float Level { get; init; }

    /// <summary>How far the plain reaches behind the road.</summary>
    public required float Verge { get; init; }

    /// <summary>The colour between the hills. Without one they stand in foam, in whatever is drawn below.</summary>
    public Vector3? Plain { get; init; }

    public required Vector3 Top { get; init; }

    public required Vector3 Cliff { get; init; }

    public required Vector3 Haze { get; init; }

    /// <summary>Paints from near to far, each column only where it rises above what is there. Answers level places to stand on.</summary>
    public List<Foothold> Paint(Span<uint> texels, int width, float density)
    {
        var (footholds, height) = (new List<Foothold>(), texels.Length / width);
        var columns = Enumerable.Range(0, width).Select(x => new Column { Skyline = height, Road = RoadAt(x / density) }).ToArray();

        for (var row = (int)((Bottom + Rise) * density); row > Horizon * density; row--)
        {
            var y = row / density;
            var scale = ScaleAt(y);
            var (across, depth) = (MathF.Sqrt(scale), (Bottom - Horizon) / (1 - ScaleAtHorizon) / Slant * MathF.Log(scale));
            var (left, sun, tried) = (0f, 0f, (int)(Engine.Graphics.Scatter.Of(row, (int)Seed) * width));
            var haze = MathF.Pow(InverseLerp(.8f, ScaleAtHorizon, scale), 2) * .8f;

            for (var x = 0; x < width; x++)
            {
                ref var column = ref columns[x];
                var place = new Vector3((x - width / 2f) / density / across, depth, Seed * 7.3f * Size) / Size;
                var swell = Swell(place, y - column.Road, scale);
                var lift = Terraced(Saturate(swell), Shelves) * Rise + Saturate(swell) * Rise * .12f;
                var slope = new Vector2((lift - left) * across, (lift - column.Lift) * scale * Slant) * density;
                (left, column.Lift) = (lift, lift);
                sun = MathF.Max(lift, sun - SunSlope / density / across);

                var top = MathF.Max(0, (y - lift * scale) * density);

                if (top >= column.Skyline)
                    continue;

                var ground = new Ground(place, swell, slope, SmoothStep(1, 7, sun - lift), haze);

                for (var line = (int)MathF.Ceiling(column.Skyline) - 1; line + 1 > top; line--)
                    texels[line * width + x] = column.Cover(line, top, ColourOf(ground, MathF.Min(lift, (y - line / density) / scale)));

                if (x == tried && slope.Length() < .3f && MathF.Abs(y - column.Road) > Verge * .6f && (Plain is not null || lift > 20))
                    footholds.Add(new Foothold(new Vector2(x, top) / density, scale));
            }
        }

        return footholds;
    }

    private float ScaleAt(float y) => float.Lerp(ScaleAtHorizon, 1, (y - Horizon) / (Bottom - Horizon));

    /// <summary>The ground's height, from 0 at the foot of a hill to 1 on its highest shelf, and below 0 on the plain.</summary>
    private float Swell(Vector3 place, float beforeRoad, float scale)
    {
        var wild = beforeRoad > 0 ? InverseLerp(50, 130 + Rise * scale, beforeRoad) : InverseLerp(Verge * .4f, Verge * 1.3f, -beforeRoad);
        return (Layered(place, 5) - Level) * 4.2f - (1 - wild) * (1 - wild) * 1.7f;
    }

    private Vector4 ColourOf(in Ground ground, float lift)
    {
        var steepness = ground.Slope.Length();
        var facing = ground.Slope.X / (steepness + .01f);
        var strata = At(new Vector3(ground.Place.X * .7f, lift / 9, 0));
        var wall = Cliff * (.8f + .3f * lift / Rise + .1f * SmoothStep(.45f, .5f, strata) + .2f * SmoothStep(.3f, .42f, facing));
        var ripple = SmoothStep(.72f, .9f, MathF.Sin(ground.Place.Y * 46 + At(ground.Place * 3) * 20)) * At(ground.Place * 2.1f);
        var floor = Vector3.Lerp(Plain ?? Cliff * .7f, Top, SmoothStep(.1f, .3f, ground.Swell));
        floor *= .9f + .07f * SmoothStep(.48f, .5f, At(ground.Place * 2.6f)) + .1f * Saturate(ground.Swell) + .13f * ripple;

        var steep = SmoothStep(.7f, 1.1f, steepness);
        var shade = MathF.Max(ground.Shadow, steep * SmoothStep(-.2f, -.34f, facing));
        var colour = Vector3.Lerp(floor, wall, steep) * Vector3.Lerp(Vector3.One, Shade, shade);
        var land = new Vector4(Vector3.Lerp(colour, Haze, ground.Haze), 1);
        return Plain is null ? Vector4.Lerp(Surf(ground), land, SmoothStep(.17f, .18f, ground.Swell)) : land;
    }

    private Vector4 Surf(in Ground ground)
    {
        var rings = SmoothStep(.5f, .8f, MathF.Sin(ground.Swell * 34 + 2)) * SmoothStep(.4f, .6f, At(ground.Place * 9));
        var foam = SmoothStep(.11f, .13f, ground.Swell) * .7f + SmoothStep(-.45f, .1f, ground.Swell) * (.14f + rings * .4f);
        return new Vector4(Haze, 1) * Saturate(foam) * (1 - ground.Shadow * .5f) + Vector4.UnitW * (ground.Shadow * .22f);
    }

    private readonly record struct Ground(Vector3 Place, float Swell, Vector2 Slope, float Shadow, float Haze);

    private struct Column
    {
        public float Skyline, Road, Lift;

        private Vector4 _unfinished;

        /// <summary>Fills a texel from the skyline up to the top. One that is only partly covered waits for the land behind.</summary>
        public uint Cover(int line, float top, Vector4 colour)
        {
            var reached = MathF.Max(top, line);
            var texel = _unfinished + colour * (Skyline - reached);
            (Skyline, _unfinished) = (reached, reached > line ? texel : default);
            return Texels.Pack(texel);
        }
    }
}

/// <summary>A visible level place, and how large things are there.</summary>
internal readonly record struct Foothold(Vector2 Position, float Scale);
