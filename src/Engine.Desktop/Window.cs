using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Assets;
using Engine.Assets.Pictures;
using Engine.Desktop.Ui;
using Engine.Device;
using Engine.Ui;
using Raylib_cs;
using Image = Raylib_cs.Image;

namespace Engine.Desktop;

/// <summary>The program's one window, and what it keeps on the graphics card. Loops may come and go in it.</summary>
public sealed unsafe class Window : IDisposable
{
    public const string NoDisplayMessage = "The game needs a display with OpenGL 3.3, and none could be opened.";

    private const float ShareOfMonitor = 0.85f;
    private const int SmallestWidth = 640;
    private const int SmallestHeight = 360;
    private const int FramesUntilResized = 3;
    private const double SecondsBetweenLooks = 0.5;

    private static readonly int[] IconSides = [16, 32, 48, 256];

    // The numbers stand for: no OpenGL, none of this version, no fitting pixel format.
    private static readonly string[] FatalMessages =
        ["GLFW: Failed to initialize", "GLFW: Error: 65542", "GLFW: Error: 65543", "GLFW: Error: 65545"];

    // The library's messages do not say whose window they are about.
    private static string _title = "";

    private Area _filled;
    private long _lookedAt;

    /// <summary>Opens it. Where that cannot be done, the process ends with one sentence and exit code 1.</summary>
    /// <param name="size">In pixels; without one it takes most of the monitor.</param>
    public Window(string title, (int Width, int Height)? size = null, bool waitsForMonitor = true)
    {
        _title = title;

        if (!MayHaveDisplay)
            GiveUp();

        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&OnLibraryMessage);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow | (waitsForMonitor ? ConfigFlags.VSyncHint : 0));
        Raylib.InitWindow(size?.Width ?? 2 * SmallestWidth, size?.Height ?? 2 * SmallestHeight, title);

        if (!Raylib.IsWindowReady())
            GiveUp();

        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(Math.Min(SmallestWidth, size?.Width ?? SmallestWidth),
            Math.Min(SmallestHeight, size?.Height ?? SmallestHeight));

        if (size is null)
            FitMonitor();

        // A driver may ignore the wish to wait for the monitor; the game must not then spin.
        if (waitsForMonitor)
            Raylib.SetTargetFPS(Math.Max(60, Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor())) + 5);

        Pages = new TexturePages();
        Batch = new UiBatch(Pages);
    }

    /// <summary>Whether a window may open. It is false only where it is plain without trying that none can.</summary>
    public static bool MayHaveDisplay => !OperatingSystem.IsLinux() || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"));

    public TexturePages Pages { get; }

    public Viewport Viewport => new(Math.Max(1, Raylib.GetRenderWidth()), Math.Max(1, Raylib.GetRenderHeight()));

    public bool IsFullScreen
    {
        get => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        set
        {
            if (value == IsFullScreen)
                return;

            Raylib.ToggleBorderlessWindowed();
            AwaitNewSize();
            _filled = MonitorArea(Raylib.GetCurrentMonitor());

            // It takes back its old size and place, for which the monitor may have become too small since.
            var size = new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

            if (!value && (size.X > _filled.Width || size.Y > _filled.Height || !_filled.Contains(Raylib.GetWindowPosition() + size / 2)))
                FitMonitor();
        }
    }

    internal UiBatch Batch { get; }

    /// <summary>Shows a picture in the window's title bar and in the task bar, which choose among its sizes.</summary>
    public static void ShowIcon(Picture picture)
    {
        var page = AssetStore.Current.ReadPage(picture.Page);
        var area = picture.Texels;

        fixed (byte* texels = page.Decode())
        {
            var whole = new Image { Data = texels, Width = page.Width, Height = page.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            var icons = new Image[IconSides.Length];

            foreach (var (index, side) in IconSides.Index())
            {
                icons[index] = Raylib.ImageFromImage(whole, new Rectangle(area.X, area.Y, area.Width, area.Height));
                Raylib.ImageResize(ref icons[index], side, side);
            }

            fixed (Image* first = icons)
                Raylib.SetWindowIcons(first, icons.Length);

            Array.ForEach(icons, Raylib.UnloadImage);
        }
    }

    /// <summary>Fills the monitor anew when it has changed its size, as a laptop's does at its dock.</summary>
    public void FollowMonitor()
    {
        // Some systems ask the display server each time.
        if (!IsFullScreen || Stopwatch.GetElapsedTime(_lookedAt).TotalSeconds < SecondsBetweenLooks)
            return;

        _lookedAt = Stopwatch.GetTimestamp();

        if (MonitorArea(Raylib.GetCurrentMonitor()) is var monitor && monitor != _filled)
            Move(_filled = monitor);
    }

    /// <summary>Lets other windows lie over a full screen as soon as the player turns to them.</summary>
    public void FollowFocus()
    {
        // The library puts a full screen above everything else. Windows needs no such rank, and would show the game first even as it gives
        // that up; other desktops keep their panels over a window without it.
        var isOnTop = Raylib.IsWindowFocused() && !OperatingSystem.IsWindows();

        if (!IsFullScreen || Raylib.IsWindowState(ConfigFlags.TopmostWindow) == isOnTop)
            return;

        if (isOnTop)
            Raylib.SetWindowState(ConfigFlags.TopmostWindow);
        else
            Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
    }

    public void Dispose()
    {
        Batch.Dispose();
        Pages.Dispose();
        Raylib.CloseWindow();
    }

    /// <param name="place">In pixels of the desktop, whose y runs downwards.</param>
    internal static void Move(Area place)
    {
        Raylib.SetWindowSize((int)place.Width, (int)place.Height);
        Raylib.SetWindowPosition((int)place.Min.X, (int)place.Min.Y);
        AwaitNewSize();
    }

    internal static Area MonitorArea(int monitor)
    {
        var corner = Raylib.GetMonitorPosition(monitor);
        return new Area(corner, corner + new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)));
    }

    // The window opens in the monitor's own shape, so the picture has no bars.
    private static void FitMonitor()
    {
        var monitor = MonitorArea(Raylib.GetCurrentMonitor());
        var picture = Canvas.SizeIn(monitor.Width, monitor.Height);
        var size = picture * ShareOfMonitor * Math.Min(monitor.Width / picture.X, monitor.Height / picture.Y);

        if (size.X >= SmallestWidth)
            Move(Area.Around(monitor.Centre, size));
    }

    // The new size is only known once the window has heard of it; until then the game would be drawn in the old one, in a corner.
    private static void AwaitNewSize()
    {
        for (var frame = 0; frame < FramesUntilResized; frame++)
        {
            Raylib.BeginDrawing();
            Raylib.ClearBackground(Raylib_cs.Color.Black);
            Raylib.EndDrawing();
        }
    }

    private static void GiveUp()
    {
        IDesktop.SayWhyItEnds(_title, NoDisplayMessage);
        Environment.Exit(1);
    }

    // The library goes on after it has failed to open a window, and crashes; its warning is the last moment to leave in good order.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnLibraryMessage(int level, sbyte* format, sbyte* arguments)
    {
        var message = Logging.GetLogMessage(new IntPtr(format), new IntPtr(arguments));

        if (!Raylib.IsWindowReady() && FatalMessages.Any(fatal => message.StartsWith(fatal, StringComparison.Ordinal)))
            GiveUp();
        else if (message.StartsWith("SHADER", StringComparison.Ordinal) && message.Contains("error", StringComparison.OrdinalIgnoreCase))
            Log.Error(message);
        else
            Log.Info(message);
    }
}
