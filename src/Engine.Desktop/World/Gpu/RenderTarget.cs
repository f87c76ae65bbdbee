using Raylib_cs;

namespace Engine.Desktop.World.Gpu;

/// <summary>A picture that can be drawn into. It takes a new size when asked, and smooths edges where the driver can.</summary>
internal sealed class RenderTarget : IDisposable
{
    private RenderTexture2D _plain;
    private Multisampling? _smooth;
    private bool _wantsSmooth;

    public int Width => _plain.Texture.Width;

    public int Height => _plain.Texture.Height;

    public uint Texture => _plain.Texture.Id;

    public Vector2 Texel => Vector2.One / new Vector2(Width, Height);

    /// <summary>Directs all drawing here. What it held is lost if its size or smoothing changes.</summary>
    public void Begin(int width, int height, bool smooth = false)
    {
        (width, height) = (Math.Max(1, width), Math.Max(1, height));

        if (width != Width || height != Height || smooth != _wantsSmooth)
        {
            Dispose();
            _plain = Raylib.LoadRenderTexture(width, height);
            Raylib.SetTextureFilter(_plain.Texture, TextureFilter.Bilinear);
            Raylib.SetTextureWrap(_plain.Texture, TextureWrap.Clamp);
            (_smooth, _wantsSmooth) = (smooth ? Multisampling.TryMake(width, height) : null, smooth);
        }

        Rlgl.EnableFramebuffer(_smooth?.Framebuffer ?? _plain.Id);
        Rlgl.Viewport(0, 0, width, height);
    }

    public void Clear()
    {
        Rlgl.EnableDepthMask();
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
    }

    /// <summary>Makes what has been drawn readable as <see cref="Texture"/>.</summary>
    public void End() => _smooth?.Resolve(_plain.Id, Width, Height);

    public void Dispose()
    {
        _smooth?.Dispose();

        if (_plain.Id != 0)
            Raylib.UnloadRenderTexture(_plain);

        (_plain, _smooth) = (default, null);
    }
}
