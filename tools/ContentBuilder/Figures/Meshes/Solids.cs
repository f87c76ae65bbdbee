namespace ContentBuilder.Figures.Meshes;

/// <summary>The few shapes that everything in the world is made of.</summary>
public static class Solids
{
    private const float Smooth = 180;

    public static Solid Ball(Vector3 radii, int around, int rings) =>
        Solid.Tube(Smooth, rings + 1, around, (ring, i) => OnSphere(MathF.PI * ring / rings, MathF.Tau * i / around) * radii, false, false);

    /// <summary>A sphere whose octants are pushed apart; <paramref name="steps"/> is the number of faces on a corner.</summary>
    public static Solid Box(Vector3 size, float radius, int steps)
    {
        radius = MathF.Min(radius, MathF.Min(size.X, MathF.Min(size.Y, size.Z)) * 0.499f);
        var core = size / 2 - new Vector3(radius);

        return Solid.Tube(steps > 1 ? 50 : 30, 2 * (steps + 1), 4 * (steps + 1), Point, true, true);

        Vector3 Point(int ring, int i)
        {
            var (quarter, along) = Math.DivRem(i, steps + 1);
            var (half, down) = Math.DivRem(ring, steps + 1);
            var octant = new Vector3(quarter is 0 or 3 ? 1 : -1, half == 0 ? 1 : -1, quarter < 2 ? 1 : -1);
            var normal = OnSphere(MathF.PI / 2 * (half + down / (float)steps), MathF.PI / 2 * (quarter + along / (float)steps));
            return octant * core + normal * radius;
        }
    }

    /// <summary>A box with sharp edges, which costs a quarter of the plainest rounded one.</summary>
    public static Solid Block(Vector3 size) =>
        Solid.Tube(30, 2, 4, (ring, i) => new Vector3(i is 0 or 3 ? 1 : -1, 1 - 2 * ring, i < 2 ? 1 : -1) * size / 2, true, true);

    /// <summary>Turns a profile of radius and height about y. A profile that ends where it began makes a band without caps.</summary>
    public static Solid Lathe(Vector2[] profile, int around)
    {
        var open = profile[0] != profile[^1];

        return Solid.Tube(62, profile.Length, around, Point, open && profile[0].X > 0, open && profile[^1].X > 0);

        Vector3 Point(int ring, int i)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i + 0.5f) / around);
            return new Vector3(cos * profile[ring].X, profile[ring].Y, sin * profile[ring].X);
        }
    }

    /// <summary>An ellipse swept along a quadratic curve; <paramref name="radii"/> hold at its start, middle and end.</summary>
    public static Solid Horn(Vector3 start, Vector3 bend, Vector3 end, Vector3 radii, float flat, int around, int rings)
    {
        var reference = MathF.Abs(Vector3.Normalize(end - start).X) > 0.8f ? Vector3.UnitY : Vector3.UnitX;

        return Solid.Tube(85, rings + 1, around, Point, radii.X > 0.001f, radii.Z > 0.001f);

        Vector3 Point(int ring, int i)
        {
            var u = ring / (float)rings;
            var centre = Vector3.Lerp(Vector3.Lerp(start, bend, u), Vector3.Lerp(bend, end, u), u);
            var tangent = Vector3.Normalize(Vector3.Lerp(bend - start, end - bend, u) + new Vector3(1e-5f, 2e-5f, 3e-5f));
            var wide = Vector3.Normalize(Vector3.Cross(tangent, Vector3.Cross(reference, tangent)));
            var radius = float.Lerp(u < 0.5f ? radii.X : radii.Z, radii.Y, MathF.Sin(u * MathF.PI));
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / around);
            return centre + wide * (cos * radius) + Vector3.Cross(tangent, wide) * (sin * radius * flat);
        }
    }

    /// <summary>A ring in the x-y plane.</summary>
    public static Solid Hoop(float radius, float thickness, float flat, int along, int around)
    {
        return Solid.Tube(Smooth, along + 1, around, Point, false, false);

        Vector3 Point(int ring, int i)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * ring / along);
            var (up, outwards) = MathF.SinCos(MathF.Tau * i / around);
            var reach = radius + outwards * thickness;
            return new Vector3(cos * reach, sin * reach, up * thickness * flat);
        }
    }

    /// <summary>A thin sheet that hangs down from the origin, divided so that it can be warped into cloth.</summary>
    public static Solid Slab(Vector3 size, int columns, int rows)
    {
        return Solid.Tube(60, rows + 1, 2 * (columns + 1), Point, true, true);

        Vector3 Point(int row, int i)
        {
            var front = i <= columns;
            var column = front ? i : 2 * columns + 1 - i;
            return new Vector3(column / (float)columns - 0.5f, -row / (float)rows, front ? 0.5f : -0.5f) * size;
        }
    }

    /// <summary>A flat outline thickened along z with a bevelled rim; a blade's rim runs out to an edge.</summary>
    public static Solid Plate(Vector2[] outline, float thickness, float bevel, bool blade)
    {
        var outer = Outline.Anticlockwise(outline);
        var inner = Outline.Inset(outer, bevel);
        var rim = thickness * (blade ? 0.075f : 0.2f);
        float[] depths = [thickness / 2, rim, -rim, -thickness / 2];
        var solid = Solid.Tube(blade ? 20 : 30, 4, outer.Length, Point, false, false);
        var back = 3 * outer.Length;

        foreach (var (a, b, c) in Outline.Triangles(outer))
            solid.Corners.AddRange([a, c, b, back + a, back + b, back + c]);

        return solid;

        Vector3 Point(int ring, int i) => new(ring is 0 or 3 ? inner[i] : outer[i], depths[ring]);
    }

    private static Vector3 OnSphere(float down, float round) =>
        new(MathF.Sin(down) * MathF.Cos(round), MathF.Cos(down), MathF.Sin(down) * MathF.Sin(round));
}
