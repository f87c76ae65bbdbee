using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using Engine.Assets;
using Engine.Assets.Pictures;
using Engine.Desktop;
using Engine.Device;
using Engine.Hosting;
using Engine.Templates;
using Kav;
using Kav.App;
using Kav.DevTools;

// Tables and content are written in it, whatever the player's system or environment says.
CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;

try
{
    return Run(args);
}
catch (Exception damage) when (damage is AssetException or TypeLoadException or ReflectionTypeLoadException or BadImageFormatException
    || IsMissingLibrary(damage))
{
    return GiveUp($"The game's files are damaged. Please unpack the game again. ({damage.Message})");
}
catch (Exception wrongWish) when (wrongWish is FormatException or TemplateException || SafeFile.IsDiskFault(wrongWish))
{
    return GiveUp(wrongWish.Message, exitCode: 2);
}

// A library is named with its version, and no other file is.
static bool IsMissingLibrary(Exception fault) => fault is FileNotFoundException { FileName: { } name } && name.Contains(", Version=");

// Apart from the code above, which has to run and tell of it where the game's own library is missing.
[MethodImpl(MethodImplOptions.NoInlining)]
static int Run(string[] args)
{
    var launch = Launch.Parse(args);
    return launch.Headless is { } work ? RunHeadless(launch, work) : RunInWindow(launch);
}

static int GiveUp(string reason, int exitCode = 1)
{
    IDesktop.SayWhyItEnds(GameStart.Title, reason);
    return exitCode;
}

static int RunHeadless(Launch launch, Func<int> work)
{
    using var loop = launch.MakeLoop(time: null, dataFolder: null);
    return work();
}

static string PlayersFolder(Uri? server)
{
    var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
    var folder = Path.Combine(home, "SecondMatch");

    return server is null ? folder : ServerOption.FolderOf(server, Path.Combine(folder, "servers"));
}

static int RunInWindow(Launch launch)
{
    var isPlayed = launch.Script is null;
    var dataFolder = launch.DataFolder ?? (launch.IsPlain ? PlayersFolder(launch.Server) : null);
    launch.ToolFolder = dataFolder is null && isPlayed ? PlayersFolder(server: null) : null;
    using var claim = dataFolder is null ? null : new FolderClaim(dataFolder);

    if (claim is { IsRefused: true })
        return GiveUp($"{GameStart.Title} is already running with the saves in {dataFolder}.");

    if (AssetStore.Current.DamagedFiles.FirstOrDefault() is { } file)
        throw new AssetException($"{file} is missing or cut short.");

    using var window = OpenWindow(launch, isPlayed);
    using var loop = launch.MakeLoop(isPlayed ? TimeProvider.System : null, dataFolder);
    using var place = isPlayed && launch is { WindowSize: null, FullScreen: false } ? new WindowPlace() : null;
    var host = new DesktopHost(window, loop);

    if (launch.Script is not { } script)
    {
        Window.ShowIcon(AssetStore.Current.Load<Picture>("icon/game"));
        launch.Start();
        host.Run();
        return 0;
    }

    using var log = new LogRecorder();
    launch.Start();
    script(new Pilot(loop), host);
    return log.Errors.Count == 0 ? 0 : 1;
}

static Window OpenWindow(Launch launch, bool isPlayed)
{
    using var rehearsal = launch.IsPlain ? new Rehearsal() : null;
    return new Window(GameStart.Title, launch.WindowSize, waitsForMonitor: isPlayed) { IsFullScreen = launch.FullScreen };
}
