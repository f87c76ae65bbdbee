using Raylib_cs;

namespace Engine.Desktop.World.Gpu;

/// <summary>
/// A depth buffer that shaders can read. The window library leaves its format to the driver, which copies depth only between equal ones.
/// </summary>
internal static unsafe class DepthTexture
{
    public const int Depth24 = 0x81A6;

    private const uint Texture2D = 0x0DE1;
    private const uint DepthComponent = 0x1902;
    private const uint UnsignedInt = 0x1405;

    private static readonly delegate* unmanaged<uint, uint, void> Bind = (delegate* unmanaged<uint, uint, void>)GraphicsDriver.Find("glBindTexture");

    private static readonly delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void> Define =
        (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>)GraphicsDriver.Find("glTexImage2D");

    public static uint Make(int width, int height)
    {
        var texture = Rlgl.LoadTextureDepth(width, height, useRenderBuffer: false);

        if (Bind != null && Define != null)
        {
            Bind(Texture2D, texture);
            Define(Texture2D, 0, Depth24, width, height, 0, DepthComponent, UnsignedInt, null);
            Bind(Texture2D, 0);
        }

        return texture;
    }
}
