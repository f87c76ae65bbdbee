/*
 * Posed triangles are rasterised on the processor into a colour and a nearness buffer, both
 * starting at zero. Draw goes over the whole mesh once for each pass: Place projects the vertices,
 * Fill tests the samples of a triangle, and Shade colours those that are kept. Finish then
 * averages the samples into a photo. Nothing clears the buffers, so figures drawn before Finish
 * share one picture and hide each other by nearness.
 */
using Engine.Graphics;
using Engine.Maths;

namespace ContentBuilder.Figures.Painting;

/// <summary>Draws figures as the battle does, at twice the size, and halves the result for smooth edges.</summary>
internal sealed class SoftwareRenderer(int width, int height, CameraView view)
{
    /// <summary>
    /// Finish adds up exactly four samples, so this cannot change without it.
    /// </summary>
    private const int Oversampling = 2;
    private const float OutlineMetres = 0.0095f;

    private readonly int _columns = width * Oversampling;
    private readonly int _rows = height * Oversampling;
    private readonly uint[] _colors = new uint[width * height * Oversampling * Oversampling];
    /// <summary>
    /// Holds 1 / depth, so larger is nearer and the initial 0 is infinitely far away.
    /// </summary>
    private readonly float[] _nearness = new float[width * height * Oversampling * Oversampling];

    private enum Pass
    {
        Outline,
        Solid,
        DepthOnly,
        Spirit,
    }

    public void Draw(Sitter sitter)
    {
        var bones = sitter.Bones();

        // A spirit first lays down its nearness alone, so that its second pass blends only the
        // nearest surface and not the layers behind it.
        foreach (var pass in sitter.Model.IsSpirit ? (Pass[])[Pass.DepthOnly, Pass.Spirit] : [Pass.Solid, Pass.Outline])
        {
            // Vertices are placed anew for each pass, because the outline pass moves them.
            var corners = Array.ConvertAll(sitter.Model.Mesh.Vertices, vertex => Place(vertex, bones[vertex.Bone], pass));
            var indices = sitter.Model.Mesh.Indices;

            for (var i = 0; i < indices.Length; i += 3)
                Fill(corners[indices[i]], corners[indices[i + 1]], corners[indices[i + 2]], pass, sitter);
        }
    }

    public Photo Finish()
    {
        var pixels = new byte[width * height * 4];

        for (var i = 0; i < pixels.Length; i++)
        {
            // With a width of 880, byte 3525 belongs to pixel 881, which is row 1, column 1, and
            // to the channel at shift 8; its samples begin at 3522.
            var (y, x) = Math.DivRem(i / 4, width);
            var (first, shift) = (Oversampling * (y * _columns + x), 8 * (i % 4));
            var sum = Channel(first) + Channel(first + 1) + Channel(first + _columns) + Channel(first + _columns + 1);
            // Adding 2 rounds to the nearest: one sample of 255 among three empty ones gives 64.
            pixels[i] = (byte)((sum + 2) / 4);

            uint Channel(int at) => (_colors[at] >> shift) & 255;
        }

        return new Photo(width, height, pixels);
    }

    private static Vector4 Unpack(uint bytes) =>
        Color.FromBytes((byte)bytes, (byte)(bytes >> 8), (byte)(bytes >> 16), (byte)(bytes >> 24)).Rgba;

    private Corner Place(Vertex vertex, in Matrix4x4 bone, Pass pass)
    {
        var (position, material, hull) = (Vector3.Transform(vertex.Position, bone), Unpack(vertex.Material), Unpack(vertex.Hull));

        // The hull holds a direction stretched from 0..1 to -1..1, and its W scales the width.
        // Normalising after the bone's transform keeps the figure's scale out of the outline's
        // width.
        if (pass == Pass.Outline)
            position += Vector3.TransformNormal(hull.AsVector3() * 2 - Vector3.One, bone).Normalized() * (OutlineMetres * hull.W);

        var seen = view.Project(position);
        var normal = Vector3.TransformNormal(vertex.Normal, bone);
        var surface = new Surface(position, normal, Unpack(vertex.Color).AsVector3(), material.Y, material.Z);
        // Projected x and y run from -1 to 1, and y is flipped because rows run downwards. With
        // 1760 columns, an x of 0 lands at 880.
        return new Corner(new Vector2((seen.X + 1) * _columns, (1 - seen.Y) * _rows) / 2, 1 / seen.Z, surface);
    }

    private void Fill(in Corner a, in Corner b, in Corner c, Pass pass, Sitter sitter)
    {
        var area = Vector2.Cross(b.Pixel - a.Pixel, c.Pixel - a.Pixel);

        // Rows run downwards, so a front face has a negative area. The outline is the grown figure's back faces.
        if ((pass == Pass.Outline ? area <= 0 : area >= 0) || a.Nearness < 0 || b.Nearness < 0 || c.Nearness < 0)
            return;

        // The box around the triangle is cut to the picture; for a triangle wholly outside, least
        // exceeds most and the loops do nothing.
        var least = Vector2.Max(Vector2.Min(a.Pixel, Vector2.Min(b.Pixel, c.Pixel)), Vector2.Zero);
        var most = Vector2.Min(Vector2.Max(a.Pixel, Vector2.Max(b.Pixel, c.Pixel)), new Vector2(_columns - 1, _rows - 1));

        for (var y = (int)least.Y; y <= most.Y; y++)
        {
            for (var x = (int)least.X; x <= most.X; x++)
            {
                var centre = new Vector2(x + 0.5f, y + 0.5f);
                var (toA, toB, toC) = (a.Pixel - centre, b.Pixel - centre, c.Pixel - centre);
                // Each share is the part of the area opposite its corner, and at corner a they are
                // (1, 0, 0). Dividing by the signed area makes them positive inside for either
                // winding; an area of zero has been turned away above.
                var shares = new Vector3(Vector2.Cross(toB, toC), Vector2.Cross(toC, toA), Vector2.Cross(toA, toB)) / area;
                var nearness = Vector3.Dot(shares, new Vector3(a.Nearness, b.Nearness, c.Nearness));
                var at = y * _columns + x;

                // Equal nearness must pass, or the spirit pass would be rejected by the depth that
                // it laid down itself.
                if (shares.X < 0 || shares.Y < 0 || shares.Z < 0 || nearness < _nearness[at])
                    continue;

                _nearness[at] = nearness;

                if (pass != Pass.DepthOnly)
                    _colors[at] = Color.From(Shade(Surface.Mix(a.Surface, b.Surface, c.Surface, shares), pass, sitter, _colors[at])).Pack();
            }
        }
    }

    private Vector4 Shade(in Surface surface, Pass pass, Sitter sitter, uint behind)
    {
        if (pass != Pass.Spirit)
            return new Vector4(pass == Pass.Outline ? Toon.Ink(surface.Color) : Toon.Lit(surface, view.Eye, StageLight.Studio), 1);

        // Premultiplied blending: at an alpha of 0.75, a quarter of what is behind remains.
        var spirit = Toon.Spirit(surface, view.Eye, sitter.Model.Color);
        return spirit + Unpack(behind) * (1 - spirit.W);
    }

    private readonly record struct Corner(Vector2 Pixel, float Nearness, Surface Surface);
}
