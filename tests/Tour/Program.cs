using Engine.Desktop;
using Kav.App;
using Kav.DevTools;
using Tour;

if (args.Length == 0 || args[0].StartsWith("--", StringComparison.Ordinal))
{
    Console.WriteLine(TourSteps.Help);
    return 2;
}

var outAt = Array.IndexOf(args, "--out");
var folder = outAt > 0 ? args[outAt + 1] : ".";
var options = args.Where((_, index) => index > 0 && (outAt < 0 || (index != outAt && index != outAt + 1))).ToArray();

try
{
    using var window = new Window(GameStart.Title, Launch.Parse(options).WindowSize ?? (1280, 720), waitsForMonitor: false);
    using var run = new TourRun(window, options, folder);
    return run.Play(ScriptLine.Read(args[0])) ? 0 : 1;
}
catch (Exception fault) when (fault is FormatException or FileNotFoundException)
{
    Console.Error.WriteLine(fault.Message);
    return 2;
}
