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

    public uint Depth => _plain.Depth.Id;

    /// <summary>Directs all drawing here. What it held is lost if its size or smoothing changes.</summary>
    public void Begin(int width, int height, bool smooth = false)
    {
        (width, height) = (Math.Max(1, width), Math.Max(1, height));

        if (width != Width || height != Height || smooth != _wantsSmooth)
        {
            Dispose();
            _plain = Load(width, height);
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

    /// <summary>Makes what has been drawn readable as <see cref="Texture"/>, and on request as <see cref="Depth"/>.</summary>
    public void End(bool withDepth = false) => _smooth?.Resolve(_plain.Id, Width, Height, withDepth);

    public void Dispose()
    {
        _smooth?.Dispose();

        if (_plain.Id != 0)
            Raylib.UnloadRenderTexture(_plain);

        (_plain, _smooth) = (default, null);
    }

    // The window library's own render textures have a depth buffer that no shader can read.
    private static unsafe RenderTexture2D Load(int width, int height)
    {
        const PixelFormat format = PixelFormat.UncompressedR8G8B8A8;
        var (color, depth) = (Rlgl.LoadTexture(null, width, height, format, 1), DepthTexture.Make(width, height));
        var framebuffer = Rlgl.LoadFramebuffer();

        Rlgl.FramebufferAttach(framebuffer, color, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.FramebufferAttach(framebuffer, depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);

        return new RenderTexture2D
        {
            Id = framebuffer,
            Texture = new Texture2D { Id = color, Width = width, Height = height, Mipmaps = 1, Format = format },
            Depth = new Texture2D { Id = depth, Width = width, Height = height, Mipmaps = 1 },
        };
    }
}
