using System.Diagnostics;
using Engine.Assets;
using Engine.Desktop;

namespace Tour;

/// <summary>Tours and the game fail in a way that says what went wrong.</summary>
public sealed class TourTests
{
    private static readonly TimeSpan Longest = TimeSpan.FromMinutes(4);

    [SkippableTheory]
    [InlineData("args --template widgets\ntap btn_Nowhere", "btn_Nowhere is not to be seen")]
    [InlineData("args --template nothing\nwait 1", "An error was logged")]
    [InlineData("args --template widgets\nwait btn_Nowhere 600", "Nothing has moved")]
    public async Task A_tour_that_goes_wrong_fails_and_says_where(string script, string reason)
    {
        var file = Path.GetTempFileName();
        await File.WriteAllTextAsync(file, script);
        var (exitCode, output) = await Play(file, "meant-to-fail");
        File.Delete(file);

        Assert.Equal(1, exitCode);
        Assert.Contains("(2): ", output);
        Assert.Contains(reason, output);
    }

    [SkippableTheory]
    [InlineData("")]
    [InlineData(":9999")]
    public async Task Without_a_display_the_game_says_one_sentence(string display)
    {
        Skip.IfNot(OperatingSystem.IsLinux(), "Only Linux can be without a display.");
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Kav.dll")]);
        start.Environment["DISPLAY"] = display;

        // Nor does it tell the desktop of whoever runs the tests.
        start.Environment["DBUS_SESSION_BUS_ADDRESS"] = "unix:path=/nowhere";

        Assert.Equal((1, Window.NoDisplayMessage), await Run(start));
    }

    /// <summary>Plays a script in a process of its own, since a window belongs to a main thread.</summary>
    internal static Task<(int ExitCode, string Output)> Play(string file, string name)
    {
        Skip.If(!Window.MayHaveDisplay && Environment.GetEnvironmentVariable("CI") != "true", "There is no display to play on.");
        var pictures = Path.Combine(ContentFolder.Locate(), "..", "TestResults", "Tour", name);
        return Run(new ProcessStartInfo("dotnet", [typeof(TourTests).Assembly.Location, file, "--out", pictures]));
    }

    private static async Task<(int ExitCode, string Output)> Run(ProcessStartInfo start)
    {
        (start.RedirectStandardOutput, start.RedirectStandardError) = (true, true);
        using var process = Process.Start(start)!;
        using var patience = new CancellationTokenSource(Longest);
        using var guard = patience.Token.Register(process.Kill);
        var output = await Task.WhenAll(process.StandardOutput.ReadToEndAsync(), process.StandardError.ReadToEndAsync());
        await process.WaitForExitAsync();
        return (process.ExitCode, string.Concat(output).Trim());
    }
}
