using System.Runtime.InteropServices;
using Engine.Graphics;

namespace Engine.Ui;

/// <summary>A corner as the renderer takes it, in canvas units.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct DrawVertex
{
    public Vector2 Position;
    public Vector2 Uv;

    /// <summary>Straight alpha, one byte a channel, red lowest.</summary>
    public uint Color;

    /// <summary>
    /// Of a picture: grey (below 0: white), additive, mip level, gain of light.
    /// Of a letter, in pixels: its field's span, outline, softness.
    /// </summary>
    public Vector4 Look;

    /// <summary>Left, bottom, right, top. With left and right swapped, only the outside is drawn.</summary>
    public Vector4 Clip;
}

/// <summary>Vertices in a row that sample one texture.</summary>
public readonly record struct DrawRun(UiTexture Texture, int Start, int Count);

/// <summary>The sprites and the whole UI of one frame as plain quads, back to front. Only a host that draws builds it.</summary>
public sealed class DrawList
{
    private const float Invisible = 0.003f;

    // Pictures look crisper from a slightly finer mip level than their scale suggests.
    private const float Sharpening = 0.2f;

    private readonly List<DrawRun> _runs = [];
    private DrawVertex[] _vertices = new DrawVertex[4096];
    private int _count;
    private float _pixelsPerUnit;
    private Area _screen;

    public ReadOnlySpan<DrawVertex> Vertices => _vertices.AsSpan(0, _count);

    public ReadOnlySpan<DrawRun> Runs => CollectionsMarshal.AsSpan(_runs);

    public void Build(float pixelsPerUnit = 1)
    {
        GameLoop.Current.Service<LayoutQueue>().Flush();
        (_count, _pixelsPerUnit, _screen) = (0, pixelsPerUnit, Canvas.Bounds);
        _runs.Clear();
        var canvases = Canvases.Current.Sorted();
        var next = 0;

        for (; next < canvases.Count && canvases[next].Rank.Layer < FlatVisual.CanvasLayer; next++)
            Visit(canvases[next]);

        GameLoop.Current.Find<SpritePainter>()?.Paint(this, pixelsPerUnit);

        for (; next < canvases.Count; next++)
            Visit(canvases[next]);
    }

    private void Visit(Canvas canvas) => Visit(canvas.Object, UiSpace.Of(canvas.Object.Parent), isTop: true);

    private void Visit(SceneObject target, UiSpace space, bool isTop)
    {
        space.Enter(target, out var canvas, out var mask);

        if (space.Alpha < Invisible || (canvas != null && !isTop))
            return;

        if (mask == null || mask.ShowsGraphic)
            AddGraphics(target, space);

        space.CutTo(mask);
        var children = target.Children;

        for (var index = 0; index < children.Count; index++)
        {
            if (children[index].ActiveSelf)
                Visit(children[index], space, isTop: false);
        }
    }

    private void AddGraphics(SceneObject target, in UiSpace space)
    {
        var components = target.Components;

        for (var index = 0; index < components.Count; index++)
        {
            if (components[index] is Graphic { IsBackground: true, Enabled: true } graphic)
                Add(graphic, space);
        }

        for (var index = 0; index < components.Count; index++)
        {
            if (components[index] is Graphic { IsBackground: false, Enabled: true } graphic)
                Add(graphic, space);
        }
    }

    private static UiMesh? MeshOf(Graphic graphic)
    {
        try
        {
            return graphic.Mesh;
        }
        catch (Exception error)
        {
            Log.Fault(error, graphic);
            return null;
        }
    }

    private void Add(Graphic graphic, in UiSpace space)
    {
        if (MeshOf(graphic) is not { Vertices.Count: > 0 } mesh)
            return;

        if (!graphic.Extent.Transform(space.Matrix).Overlaps(graphic.InvertsMask ? _screen : space.Clip.Intersect(_screen)))
            return;

        for (var part = mesh; part is not null; part = part.Next)
        {
            if (part.Vertices.Count > 0)
                Add(graphic, part, space);
        }
    }

    private void Add(Graphic graphic, UiMesh mesh, in UiSpace space)
    {
        var (matrix, clip) = (space.Matrix, space.Clip);
        var source = CollectionsMarshal.AsSpan(mesh.Vertices);
        var drawn = Reserve(mesh.Texture, source.Length);
        var shade = graphic.Tint.Rgba * new Vector4(new Vector3(Math.Min(1, space.Dim)), space.Alpha);
        var pixels = _pixelsPerUnit * MathF.Sqrt(Math.Abs(matrix.GetDeterminant()));
        var edges = graphic.InvertsMask
            ? new Vector4(clip.Max.X, clip.Min.Y, clip.Min.X, clip.Max.Y)
            : new Vector4(clip.Min, clip.Max.X, clip.Max.Y);
        var snaps = mesh.Texture.IsFont && matrix is { M11: 1, M12: 0, M22: 1 };

        for (var quad = 0; quad < source.Length; quad += 4)
        {
            ref var first = ref source[quad];
            var nudge = snaps ? ToWholePixel(first.Pen + matrix.Translation) : Vector2.Zero;
            var look = mesh.Texture.IsFont
                ? new Vector4(first.Detail, first.Outline.X, first.Outline.Y, 0) * pixels
                : new Vector4(space.Grey, graphic.Additive, MipLevel(first.Detail / pixels), Math.Max(1, space.Dim));

            for (var index = quad; index < quad + 4; index++)
            {
                drawn[index] = new DrawVertex
                {
                    Position = Vector2.Transform(source[index].Position, matrix) + nudge,
                    Uv = source[index].Uv,
                    Color = Pack(source[index].Color.Rgba * shade),
                    Look = look,
                    Clip = edges,
                };
            }
        }
    }

    internal static float MipLevel(float texelsPerPixel) => texelsPerPixel <= 1 ? 0 : Math.Max(0, MathF.Log2(texelsPerPixel) - Sharpening);

    private Vector2 ToWholePixel(Vector2 point)
    {
        var inPixels = (point - _screen.Min) * _pixelsPerUnit;
        return (Vector2.Round(inPixels) - inPixels) / _pixelsPerUnit;
    }

    private static uint Pack(Vector4 color)
    {
        var bytes = Vector4.Clamp(color, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)((int)bytes.X | (int)bytes.Y << 8 | (int)bytes.Z << 16 | (int)bytes.W << 24);
    }

    internal Span<DrawVertex> Reserve(UiTexture texture, int count)
    {
        if (_count + count > _vertices.Length)
            Array.Resize(ref _vertices, 2 * (_count + count));

        if (_runs.Count > 0 && _runs[^1].Texture == texture)
            _runs[^1] = _runs[^1] with { Count = _runs[^1].Count + count };
        else
            _runs.Add(new DrawRun(texture, _count, count));

        _count += count;
        return _vertices.AsSpan(_count - count, count);
    }
}
