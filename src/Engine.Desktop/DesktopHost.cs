using System.Diagnostics;
using Engine.Assets.Pictures;
using Engine.Device;
using Engine.Hosting;
using Engine.Ui;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>Shows a loop in the window: the modules' world first, the UI over it. It ends with its loop.</summary>
public sealed class DesktopHost : IDisplay, IDisposable
{
    private static readonly TimeSpan Nap = TimeSpan.FromMilliseconds(50);

    /// <summary>No frame takes this long, not even on a slow machine that loads.</summary>
    private static readonly TimeSpan ShortestSleep = TimeSpan.FromSeconds(30);

    private readonly GameLoop _loop;
    private readonly DrawList _drawList = new();
    private readonly HashSet<string> _reported = [];
    private readonly List<IHostModule> _modules = TypeFinder.Make<IHostModule>();
    private DateTime _lookedAt = DateTime.UtcNow;

    public DesktopHost(Window window, GameLoop loop)
    {
        (Window, _loop) = (window, loop);
        loop.Provide<IDisplay>(this);
        loop.Provide<IPictureDecoder>(new Ui.PictureDecoder());

        foreach (var module in _modules.ToList())
            Start(module);

        FitCanvas();
    }

    public Window Window { get; }

    public bool IsFullScreen
    {
        get => Window.IsFullScreen;
        set => Window.IsFullScreen = value;
    }

    /// <summary>Plays in real time with mouse, keys and sound, until the game or the player quits.</summary>
    public void Run()
    {
        _loop.Provide<IBrowser>(new SystemBrowser());
        using var speakers = Audio.SoundDevice.Open(Engine.Audio.AudioSystem.Current);
        var input = new DesktopInput(Window);
        var last = Stopwatch.GetTimestamp();

        while (!_loop.IsQuitRequested && !Raylib.WindowShouldClose())
        {
            var now = Stopwatch.GetTimestamp();
            _loop.SetApplicationPaused(HasSlept() || Raylib.IsWindowMinimized());
            speakers?.IsPaused = _loop.IsApplicationPaused;

            if (_loop.IsApplicationPaused)
            {
                Thread.Sleep(Nap);
                Raylib.PollInputEvents();
            }
            else
            {
                Window.FollowMonitor();
                Window.FollowFocus();
                input.Feed();
                _loop.Tick((float)Stopwatch.GetElapsedTime(last, now).TotalSeconds);
                Draw();
            }

            last = now;
        }
    }

    /// <summary>Draws the present frame and shows it.</summary>
    public void Draw()
    {
        Paint();
        EndFrame();
    }

    public void Prepare(IEnumerable<string> pages) => Window.Pages.Prepare(pages);

    public void Capture(string file)
    {
        Paint();
        var picture = Raylib.LoadImageFromScreen();
        EndFrame();
        Raylib.ImageFormat(ref picture, PixelFormat.UncompressedR8G8B8);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        var saved = Raylib.ExportImage(picture, file);
        Raylib.UnloadImage(picture);

        if (!saved)
            throw new IOException($"The picture {file} could not be written.");
    }

    public void Dispose()
    {
        foreach (var module in _modules)
            Log.Guard(module.Dispose);

        _modules.Clear();
    }

    private void Paint()
    {
        // The frame itself may have switched to full screen.
        FitCanvas();
        var viewport = Window.Viewport;
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Raylib_cs.Color.Black);

        // Built first: it settles the layout, from which live pictures take their size.
        _drawList.Build(viewport.PixelsPerUnit);

        for (var index = 0; index < _modules.Count; index++)
        {
            try
            {
                _modules[index].Draw(viewport);
            }
            catch (Exception fault)
            {
                Report(fault, _modules[index]);
            }
        }

        Window.Batch.Draw(_drawList, viewport);
        Window.Pages.EndFrame();
    }

    // Whoever has just woken the machine is not back in the game yet. The clock of the frames may have slept as well.
    private bool HasSlept()
    {
        var before = _lookedAt;
        _lookedAt = DateTime.UtcNow;
        return _lookedAt - before > ShortestSleep;
    }

    // The window hears of a new size at the end of a frame, so the whole next one knows it.
    private void EndFrame()
    {
        Raylib.EndDrawing();
        FitCanvas();
    }

    private void FitCanvas() => Canvas.FitTo(Window.Viewport.WindowWidth, Window.Viewport.WindowHeight);

    // The same fault in every frame would bury the log.
    private void Report(Exception fault, IHostModule module)
    {
        if (_reported.Add(fault.Message))
            Log.Fault(fault, module);
    }

    private void Start(IHostModule module)
    {
        try
        {
            module.Start(this);
        }
        catch (Exception fault)
        {
            Report(fault, module);
            _modules.Remove(module);
        }
    }
}
