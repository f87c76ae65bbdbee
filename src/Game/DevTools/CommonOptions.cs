/*
 * Turns command-line options into choices on the Launch object: a start, a setting, a script or a
 * headless function, which take effect after Apply has returned. Verbose differs, for it sets up
 * logging at once. Values that --seed, --size or --after cannot use throw a FormatException that
 * says what is wanted.
 */
using Kav.App;
using Kav.Features.Classic;

namespace Kav.DevTools;

internal sealed record HelpOption() : StartOption("help", null, "Lists these options.")
{
    public override void Apply(Launch launch, string value) => launch.Headless = () =>
    {
        Console.WriteLine($"{GameStart.Title}. Without options it plays the game, offline. F11 switches to full screen.");

        // Options are found by their type, so a new record appears in the list without being
        // entered here.
        foreach (var option in TypeFinder.Make<StartOption>().OrderBy(option => option.Name, StringComparer.Ordinal))
        {
            var company = option.GoesWith is { } other ? $"With --{other}: " : "";
            // The first column is padded to 32 characters: "--seed NUMBER" has 13 and gets 19
            // blanks. A longer entry is not cut, but pushes its help to the right.
            Console.WriteLine($"  {$"--{option.Name} {option.Value}",-32}  {company}{option.Help}");
        }

        return 0;
    };
}

internal sealed record ClassicOption() : StartOption("classic", null, "Plays the same save with the older generation of screens.")
{
    public override void Apply(Launch launch, string value) => launch.Start = ClassicStart.Run;
}

internal sealed record DataOption() : StartOption("data", "FOLDER", "Keeps settings and saves there.")
{
    public override void Apply(Launch launch, string value) => launch.DataFolder = value;
}

internal sealed record SeedOption() : StartOption("seed", "NUMBER", "Makes chance repeatable.")
{
    public override void Apply(Launch launch, string value) =>
        launch.Seed = int.TryParse(value, out var seed) ? seed : throw new FormatException($"--seed needs a whole number, not '{value}'.");
}

internal sealed record SizeOption() : StartOption("size", "WIDTHxHEIGHT", "Opens the window at that many pixels.")
{
    // Graphics drivers crash on a window that is larger than their textures.
    private const int Longest = 8192;

    /// <summary>
    /// Takes exactly two parts around a small x: 1280x720 gives (1280, 720), while 1280X720, 0x720
    /// and 8193x720 are refused. Numbers beyond 32,767 already fail to parse as shorts.
    /// </summary>
    public override void Apply(Launch launch, string value) =>
        launch.WindowSize = value.Split('x') is [var across, var down] && short.TryParse(across, out var width)
            && short.TryParse(down, out var height)
            && width is > 0 and <= Longest && height is > 0 and <= Longest
            ? (width, height)
            : throw new FormatException($"--size needs pixels such as 1280x720, at most {Longest} each way, not '{value}'.");
}

internal sealed record FullScreenOption() : StartOption("fullscreen", null, "Fills the monitor.")
{
    public override void Apply(Launch launch, string value) => launch.FullScreen = true;
}

internal sealed record VerboseOption() : StartOption(
    "verbose", "[FOLDER]", "Prints all that is logged, not only warnings and errors. FOLDER also keeps the game's own lines, by day.")
{
    public override void Apply(Launch launch, string value)
    {
        Log.PrintFrom = LogLevel.Info;
        CLogger.SetFilePath(value.Length > 0 ? Path.GetFullPath(value) : null);
    }
}

/// <summary>
/// Has no Apply of its own: ShotOption reads the value from the launch.
/// </summary>
internal sealed record AfterOption() : StartOption("after", "SECONDS", "how much game time passes first; 2 s otherwise.", "shot");

internal sealed record ShotOption() : StartOption("shot", "FILE.png", "Saves a picture of whatever was started, and quits.")
{
    public override void Apply(Launch launch, string value)
    {
        // Read here rather than in the script, so that a bad value fails before the script runs. 0
        // is allowed; negative, infinite and NaN values are not.
        var seconds = float.TryParse(launch["after"] ?? "2", out var given) && float.IsFinite(given) && given >= 0
            ? given
            : throw new FormatException("--after needs a number of seconds.");

        launch.Script = (pilot, display) =>
        {
            pilot.Run(seconds);
            display.Capture(value);
        };
    }
}
