using System.Runtime.InteropServices;
using Engine.Ui;
using Raylib_cs;

namespace Engine.Desktop.Ui;

/// <summary>
/// Draws a whole draw list from one buffer with one shader. The font has its own sampler, so only a new picture page ends a call.
/// </summary>
internal sealed unsafe class UiBatch : IDisposable
{
    // Indices have 16 bits.
    private const int Capacity = 1 << 16;
    private const int PictureSlot = 0;
    private const int FontSlot = 1;

    // From this mip level on, the finest one would add less than a third to a picture, and nobody sees it missing.
    private const float HalfEnough = 0.7f;

    private readonly TexturePages _pages;
    private readonly Shader _shader = Raylib.LoadShaderFromMemory(UiShader.Vertex, UiShader.Fragment);
    private readonly uint _array = Rlgl.LoadVertexArray();
    private readonly uint _vertices;
    private readonly uint _indices;
    private readonly int _droppedLevels;
    private readonly int _halfCanvas;
    private readonly uint[] _bound = new uint[2];
    private int _uploadedFrom;

    public UiBatch(TexturePages pages)
    {
        _pages = pages;
        _droppedLevels = Raylib.GetShaderLocation(_shader, "droppedLevels");
        _halfCanvas = Raylib.GetShaderLocation(_shader, "halfCanvas");
        Raylib.SetShaderValue(_shader, Raylib.GetShaderLocation(_shader, "picture"), PictureSlot, ShaderUniformDataType.Int);
        Raylib.SetShaderValue(_shader, Raylib.GetShaderLocation(_shader, "font"), FontSlot, ShaderUniformDataType.Int);
        Rlgl.EnableVertexArray(_array);
        _vertices = Rlgl.LoadVertexBuffer(null, Capacity * sizeof(DrawVertex), true);
        Describe(0, nameof(DrawVertex.Position), Rlgl.FLOAT);
        Describe(1, nameof(DrawVertex.Color), Rlgl.UNSIGNED_BYTE);
        Describe(2, nameof(DrawVertex.Look), Rlgl.FLOAT);
        Describe(3, nameof(DrawVertex.Clip), Rlgl.FLOAT);

        ReadOnlySpan<int> quad = [0, 1, 2, 0, 2, 3];
        var indices = new ushort[Capacity / 4 * 6];

        for (var index = 0; index < indices.Length; index++)
            indices[index] = (ushort)(index / 6 * 4 + quad[index % 6]);

        fixed (ushort* first = indices)
            _indices = Rlgl.LoadVertexBufferElement(first, indices.Length * sizeof(ushort), false);

        Rlgl.DisableVertexArray();
    }

    public void Draw(DrawList list, Viewport viewport)
    {
        // Uploading a page unbinds what is bound, so all go up before the first call.
        foreach (var run in list.Runs)
        {
            if (PageOf(run.Texture) is { } page)
                _pages.Require(page, !run.Texture.IsFont && NeedsFinestLevel(list.Vertices.Slice(run.Start, run.Count)));
        }

        _pages.Load();
        Begin(viewport);
        var start = 0;

        foreach (var run in list.Runs)
        {
            var (slot, handle) = (run.Texture.IsFont ? FontSlot : PictureSlot, HandleOf(run.Texture));

            if (handle == _bound[slot] && handle != 0)
                continue;

            Flush(list.Vertices, start, run.Start);
            start = handle == 0 ? run.Start + run.Count : run.Start;
            Bind(slot, handle);

            if (slot == PictureSlot)
                SetDroppedLevels(PageOf(run.Texture) is { } page && _pages.IsHalved(page) ? 1 : 0);
        }

        Flush(list.Vertices, start, list.Vertices.Length);
        End(viewport);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexBuffer(_vertices);
        Rlgl.UnloadVertexBuffer(_indices);
        Rlgl.UnloadVertexArray(_array);
        Raylib.UnloadShader(_shader);
    }

    private static void Describe(uint index, string field, int type)
    {
        Rlgl.SetVertexAttribute(index, 4, type, type == Rlgl.UNSIGNED_BYTE, sizeof(DrawVertex), (int)Marshal.OffsetOf<DrawVertex>(field));
        Rlgl.EnableVertexAttribute(index);
    }

    private static string? PageOf(UiTexture texture) => texture is { Live: null, Page.Length: > 0 } ? texture.Page : null;

    private static bool NeedsFinestLevel(ReadOnlySpan<DrawVertex> quads)
    {
        for (var corner = 0; corner < quads.Length; corner += 4)
        {
            if (quads[corner].Look.Z < HalfEnough)
                return true;
        }

        return false;
    }

    private uint HandleOf(UiTexture texture) => texture.Live?.Handle ?? (PageOf(texture) is { } page ? _pages.HandleOf(page) : 0);

    private void Begin(Viewport viewport)
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.Viewport(viewport.X, viewport.Y, viewport.Width, viewport.Height);
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableShader(_shader.Id);
        var halfCanvas = Canvas.Bounds.Max;
        Rlgl.SetUniform(_halfCanvas, &halfCanvas, (int)ShaderUniformDataType.Vec2, 1);
        Rlgl.EnableVertexArray(_array);
        _uploadedFrom = -Capacity;
    }

    private void End(Viewport viewport)
    {
        Rlgl.DisableVertexArray();
        Bind(FontSlot, 0);
        Bind(PictureSlot, 0);
        Rlgl.DisableShader();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
        Rlgl.Viewport(0, 0, viewport.WindowWidth, viewport.WindowHeight);
    }

    private void Bind(int slot, uint handle)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(_bound[slot] = handle);
    }

    private void SetDroppedLevels(float levels) => Rlgl.SetUniform(_droppedLevels, &levels, (int)ShaderUniformDataType.Float, 1);

    private void Flush(ReadOnlySpan<DrawVertex> vertices, int start, int end)
    {
        while (start < end)
        {
            if (start >= _uploadedFrom + Capacity)
            {
                fixed (DrawVertex* first = vertices[(_uploadedFrom = start)..])
                    Rlgl.UpdateVertexBuffer(_vertices, first, Math.Min(Capacity, vertices.Length - start) * sizeof(DrawVertex), 0);
            }

            var count = Math.Min(end, _uploadedFrom + Capacity) - start;
            Rlgl.DrawVertexArrayElements((start - _uploadedFrom) / 4 * 6, count / 4 * 6, null);
            start += count;
        }
    }
}
