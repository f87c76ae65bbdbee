using Engine.Assets.Downloads;
using Engine.Desktop;
using Engine.Hosting;
using Engine.Web;
using Kav.DevTools;
using TestServer;

namespace Tour;

/// <summary>The real game in the window, with a fresh data folder and an even clock, from its first start to the end of a script.</summary>
internal sealed class TourRun(Window window, string[] options, string pictureFolder) : IDisposable
{
    // Enough to keep the window alive and the renderers honest, while nearly all frames go undrawn.
    private const int DrawEveryFrames = 600;

    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("tour-");
    private readonly LogRecorder _log = new();
    private readonly ManualTime _time = new();
    private string[] _arguments = [];
    private (GameLoop Loop, DesktopHost Host, Pilot Pilot)? _game;

    /// <summary>The script's own server, once it has asked for one.</summary>
    public GameServer? Server { get; private set; }

    /// <summary>Whether the game waits for a server's answer, which can take long without anything moving.</summary>
    public bool AwaitsServer => _game?.Loop.Find<Http>() is { UnderWay: > 0 };

    /// <summary>Starts the game if it does not run yet.</summary>
    public Pilot Pilot => (_game ??= Start()).Pilot;

    public bool Play(IEnumerable<ScriptLine> script)
    {
        var steps = new TourSteps(this);

        foreach (var line in script.TakeWhile(line => line.Words is not ["quit"]))
        {
            try
            {
                steps.Do(line.Words);
                ThrowOnLoggedError();
            }
            catch (Exception fault) when (fault is TourException or TimeoutException or FormatException or ArgumentException)
            {
                Fail(line, fault);
                return false;
            }
        }

        Stop();
        return _log.Errors.Count == 0;
    }

    /// <summary>Ends the game, if it runs; the next step starts it again on the same data.</summary>
    public void Restart(string[]? arguments)
    {
        Stop();
        _arguments = arguments ?? _arguments;
    }

    public void AddOptions(string[] arguments) => Restart([.. _arguments, .. arguments]);

    /// <summary>From the next start on, the game plays on a server in this process.</summary>
    public void Serve()
    {
        Stop();
        Server ??= new GameServer();
    }

    public void SkipTime(TimeSpan time) => _time.Advance(time);

    public void Shoot(string name)
    {
        _game ??= Start();
        _game.Value.Host.Capture(Path.Combine(pictureFolder, name));
    }

    public void Dispose()
    {
        Stop();
        Server?.Dispose();
        _log.Dispose();
        _data.Delete(recursive: true);
    }

    private (GameLoop, DesktopHost, Pilot) Start()
    {
        var launch = Launch.Parse([.. _arguments, .. options]);
        launch.Seed ??= 1;
        launch.Server ??= Server is null ? null : new Uri(Server.Address);

        // The given folder is only where the tour starts from: it plays on a copy.
        if (launch.DataFolder is { } saves && _data.GetFiles().Length == 0)
            CopyData(saves);

        launch.DataFolder = null;
        var loop = launch.MakeLoop(_time, _data.FullName);
        var host = new DesktopHost(window, loop);
        Server?.Attach();
        Log.Guard(launch.Start);

        return (loop, host, new Pilot(loop) { AfterFrame = Watch });

        void Watch()
        {
            if (Time.Frame % DrawEveryFrames == 0)
                host.Draw();

            // Or the script's patience would run out in the blink of an eye.
            if (loop.Find<AssetDownloads>() is { IsBusy: true })
                Thread.Sleep(TimeSpan.FromSeconds(Pilot.FrameSeconds));

            ThrowOnLoggedError();
        }
    }

    private void CopyData(string folder)
    {
        if (!Directory.Exists(folder))
            throw new TourException($"There is no folder '{folder}'.");

        foreach (var file in Directory.GetFiles(folder))
            File.Copy(file, Path.Combine(_data.FullName, Path.GetFileName(file)));
    }

    private void Stop()
    {
        _game?.Loop.Dispose();
        _game = null;
    }

    private void ThrowOnLoggedError()
    {
        if (_log.Errors is [var first, ..])
            throw new TourException($"An error was logged: {first.Message}");

        if (Server?.Complaints is [var complaint, ..])
            throw new TourException($"A request broke the protocol: {complaint}");
    }

    private void Fail(ScriptLine line, Exception fault)
    {
        Console.Error.WriteLine($"{line}{Environment.NewLine}  {fault.Message}");

        if (_game is null)
            return;

        Shoot("failure.png");
        Console.Error.WriteLine($"  See {Path.GetFullPath(Path.Combine(pictureFolder, "failure.png"))}. On the screen:");
        Console.Error.WriteLine(ScreenState.Describe());
    }
}

/// <summary>A step of a script could not be done.</summary>
internal sealed class TourException(string message) : Exception(message);
