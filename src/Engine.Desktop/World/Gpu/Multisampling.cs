using Raylib_cs;

namespace Engine.Desktop.World.Gpu;

/// <summary>A framebuffer with four samples a pixel. The window library has none, so its four calls are fetched from the driver.</summary>
internal sealed unsafe class Multisampling : IDisposable
{
    private const int Samples = 4;
    private const uint Renderbuffer = 0x8D41;
    private const uint Rgba8 = 0x8058;
    private const uint ReadFramebuffer = 0x8CA8;
    private const uint DrawFramebuffer = 0x8CA9;
    private const uint ColorBit = 0x4000;
    private const uint DepthBit = 0x100;
    private const uint Nearest = 0x2600;

    private readonly delegate* unmanaged<uint, uint, void> _bind = (delegate* unmanaged<uint, uint, void>)GraphicsDriver.Find("glBindRenderbuffer");
    private readonly delegate* unmanaged<int, uint*, void> _delete = (delegate* unmanaged<int, uint*, void>)GraphicsDriver.Find("glDeleteRenderbuffers");

    private readonly delegate* unmanaged<uint, int, uint, int, int, void> _store =
        (delegate* unmanaged<uint, int, uint, int, int, void>)GraphicsDriver.Find("glRenderbufferStorageMultisample");

    private readonly delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void> _blit =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)GraphicsDriver.Find("glBlitFramebuffer");

    private uint _color;

    public uint Framebuffer { get; private set; }

    public static Multisampling? TryMake(int width, int height)
    {
        var made = new Multisampling();

        if (made._bind == null || made._delete == null || made._store == null || made._blit == null)
            return null;

        made.Framebuffer = Rlgl.LoadFramebuffer();
        made._color = made.Attach(FramebufferAttachType.ColorChannel0, Rgba8, width, height);
        made.Attach(FramebufferAttachType.Depth, DepthTexture.Depth24, width, height);

        if (Rlgl.FramebufferComplete(made.Framebuffer))
            return made;

        made.Dispose();
        return null;
    }

    public void Resolve(uint into, int width, int height, bool withDepth)
    {
        Rlgl.BindFramebuffer(ReadFramebuffer, Framebuffer);
        Rlgl.BindFramebuffer(DrawFramebuffer, into);
        _blit(0, 0, width, height, 0, 0, width, height, withDepth ? ColorBit | DepthBit : ColorBit, Nearest);
        Rlgl.DisableFramebuffer();
    }

    public void Dispose()
    {
        // The framebuffer takes its depth buffer with it.
        var color = _color;
        Rlgl.UnloadFramebuffer(Framebuffer);
        _delete(1, &color);
    }

    private uint Attach(FramebufferAttachType place, uint format, int width, int height)
    {
        var buffer = Rlgl.LoadTextureDepth(1, 1, true);
        _bind(Renderbuffer, buffer);
        _store(Renderbuffer, Samples, format, width, height);
        _bind(Renderbuffer, 0);
        Rlgl.FramebufferAttach(Framebuffer, buffer, place, FramebufferAttachTextureType.Renderbuffer, 0);
        return buffer;
    }
}
