namespace Engine.Graphics;

public sealed partial class EffectPainter
{
    private const int SlashQuads = 16;
    private const int RibbonQuads = 10;
    private const float SweepShare = 0.4f;
    private const float StreakShare = 0.16f;

    /// <summary>A new projectile's trail takes this long to reach its length, so that it does not stick out behind the shooter.</summary>
    private const float TrailGrowsFor = 0.14f;

    private static Vector4 ShapeOf(in Particle particle) =>
        new((int)particle.Layer.Mark, particle.Layer.Cover, particle.Progress, particle.Random(8));

    private void PaintFacing(in Particle particle, Vector4 color)
    {
        var (position, radius) = (particle.Position, particle.Radius);

        // Big sprites slide towards the eye and shrink to match, so that the floor never cuts them.
        if (radius > 0.4f && !View.IsOrthographic)
        {
            var share = MathF.Min(radius * 1.4f / Vector3.Distance(position, View.Eye), 0.4f);
            (position, radius) = (Vector3.Lerp(position, View.Eye, share), radius * (1 - share));
        }

        var (sin, cos) = MathF.SinCos(particle.Spin);
        var across = (View.Right * cos + View.Up * sin) * radius;
        var up = (View.Up * cos - View.Right * sin) * (radius * particle.Layer.Tall);
        (particle.Layer.Mark == Mark.Puff ? smoke : sprites).Add(position, across, up, Vector2.One, ShapeOf(particle), color);
    }

    private void PaintStreak(in Particle particle, Vector4 color)
    {
        var head = particle.Position;
        var flight = head - particle.PositionAt(particle.Progress - StreakShare);
        var heading = (flight.LengthSquared() > 1e-8f ? flight : particle.Frame.Z.AsVector3()).Normalized();
        var length = particle.Layer.Mark == Mark.Arrow ? 0 : flight.Length();
        var half = heading * (length / 2 + particle.Radius * particle.Layer.Tall);
        sprites.Add(head - half, half, Sideways(heading, head) * particle.Radius, Vector2.One, ShapeOf(particle), color);
    }

    private void PaintPillar(in Particle particle, Vector4 color)
    {
        var up = Vector3.UnitY * (particle.Layer.Tall * particle.Scale / 2);
        sprites.Add(particle.Position + up, View.Right.Flat().Normalized() * particle.Radius, up, Vector2.One, ShapeOf(particle), color);
    }

    private void PaintOnGround(in Particle particle, Vector4 color)
    {
        var forward = Angles.Direction(Angles.YawOf(particle.Frame.Z.AsVector3()) + float.RadiansToDegrees(particle.Spin));
        var halfArc = float.DegreesToRadians(particle.Layer.Arc / 2);
        var shape = new Vector4((int)particle.Layer.Mark, particle.Radius, halfArc, particle.Progress);
        PaintGround(particle.Position, forward, new Vector2(particle.Radius * 1.25f), shape, color);
    }

    /// <param name="reach">Half the quad's width and length in metres, which are also its uv.</param>
    public void PaintGround(Vector3 centre, Vector3 forward, Vector2 reach, Vector4 shape, Vector4 color) =>
        ground.Add(centre.Flat(), new Vector3(forward.Z, 0, -forward.X) * reach.X, forward * reach.Y, reach, shape, color);

    private void PaintSlash(in Particle particle, Vector4 color)
    {
        var left = 1 - MathF.Min(1, particle.Progress / SweepShare);
        var swept = particle.Layer.Arc * (1 - left * left * left);
        var radius = particle.Radius / particle.Scale;
        var (lastInner, lastOuter) = (Vector3.Zero, Vector3.Zero);

        for (var i = 0; i <= SlashQuads; i++)
        {
            var u = i / (float)SlashQuads;
            var reach = Angles.Direction(particle.Layer.Arc / 2 - swept * u) * radius;
            var width = 0.55f * MathF.Sin(MathF.Min(1, u * 1.15f + 0.12f) * MathF.PI * 0.62f);
            var (inner, outer) = (Vector3.Transform(reach * (1 - width), particle.Frame), Vector3.Transform(reach, particle.Frame));

            if (i > 0)
                sprites.Add(lastInner, inner, outer, lastOuter, new(u - 1f / SlashQuads, 0), new(u, 1), ShapeOf(particle), color);

            (lastInner, lastOuter) = (inner, outer);
        }
    }

    private void PaintRibbon(in Particle particle, Vector4 color, float age)
    {
        var mark = particle.Layer.Mark;
        var start = particle.Position;
        var grown = mark == Mark.Trail ? MathF.Min(1, age / TrailGrowsFor) : 1;
        var way = Vector3.TransformNormal(particle.Layer.Travel, particle.Frame) * grown;
        var side = Sideways(way, start + way / 2) * particle.Radius;
        var last = start;

        for (var i = 1; i <= RibbonQuads; i++)
        {
            var u = i / (float)RibbonQuads;
            var sway = mark switch
            {
                Mark.Trail => MathF.Sin(u * 9 - age * 16) * u * 0.45f,
                Mark.Lightning when i < RibbonQuads => (particle.Random(10 + i + 16 * (int)(particle.Progress * 4)) - 0.5f) * 5,
                _ => 0,
            };
            var next = start + way * u + side * sway;
            var (uvFrom, uvTo) = (new Vector2(u - 1f / RibbonQuads, -1), new Vector2(u, 1));
            sprites.Add(last - side, next - side, next + side, last + side, uvFrom, uvTo, ShapeOf(particle), color);
            last = next;
        }
    }

    private Vector3 Sideways(Vector3 heading, Vector3 at) => Vector3.Cross(heading, View.Eye - at).Normalized();
}
