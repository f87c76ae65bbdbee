using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>Finds the graphics driver's own functions, for the few that the window library does not offer.</summary>
internal static unsafe class GraphicsDriver
{
    /// <summary>The address of a function by its OpenGL name; 0 where the driver lacks it.</summary>
    public static nint Find(string name)
    {
        if (OperatingSystem.IsMacOS())
            return Export("/System/Library/Frameworks/OpenGL.framework/OpenGL", name);

        var (library, finderName) = OperatingSystem.IsWindows() ? ("opengl32.dll", "wglGetProcAddress") : ("libGL.so.1", "glXGetProcAddressARB");
        var finder = Export(library, finderName);

        if (finder == 0)
            return 0;

        using var text = new Utf8Buffer(name);
        var address = ((delegate* unmanaged<sbyte*, nint>)finder)(text.AsPointer());

        // Windows finds the oldest functions only in the library itself.
        return address != 0 ? address : Export(library, name);
    }

    private static nint Export(string library, string name) =>
        NativeLibrary.TryLoad(library, out var handle) && NativeLibrary.TryGetExport(handle, name, out var address) ? address : 0;
}
