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

    /// <summary>
    /// Whether the driver says that it speaks this version of OpenGL. On Linux <see cref="Find"/> also answers for functions that it lacks.
    /// </summary>
    public static bool Speaks(Version version)
    {
        const uint versionString = 0x1F02;
        var getString = (delegate* unmanaged<uint, nint>)Find("glGetString");
        var spoken = getString == null ? null : Marshal.PtrToStringUTF8(getString(versionString));

        // Such as "4.5 (Core Profile) Mesa 22.3.6" or "3.3.0 NVIDIA 550.54".
        return Version.TryParse(spoken?.Split(' ')[0], out var known) && known >= version;
    }

    private static nint Export(string library, string name) =>
        NativeLibrary.TryLoad(library, out var handle) && NativeLibrary.TryGetExport(handle, name, out var address) ? address : 0;
}
