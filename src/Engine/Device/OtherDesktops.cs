using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine.Device;

/// <summary>Keeps the screen on. Notifications need an installed application there, which this game is not.</summary>
internal sealed class WindowsDesktop : IDesktop
{
    private const uint FromNowOn = 0x80000000;
    private const uint DisplayRequired = 2;

    // Holds for the calling thread, which is the main loop's.
    public IDisposable KeepAwake(string game)
    {
        SetState(FromNowOn | DisplayRequired);
        return Disposable.Create(static () => SetState(FromNowOn));
    }

    public IDisposable Remind(string game, string title, string text, TimeSpan after) => Disposable.Empty;

    private static void SetState(uint state)
    {
        if (SetThreadExecutionState(state) == 0)
            Log.Info("Windows does not say when the screen may sleep.");
    }

    [DllImport("kernel32.dll"), DefaultDllImportSearchPaths(DllImportSearchPath.System32)]
    private static extern uint SetThreadExecutionState(uint state);
}

/// <summary>Uses the commands that come with macOS.</summary>
internal sealed class MacDesktop : IDesktop
{
    public IDisposable KeepAwake(string game)
    {
        var caffeinate = Start("caffeinate", "-d", "-w", $"{Environment.ProcessId}");

        return Disposable.Create(() => caffeinate?.Kill());
    }

    // As arguments of the script, no text can be taken for a part of it.
    public IDisposable Remind(string game, string title, string text, TimeSpan after) => new Timer(
        _ => Start(
            "osascript",
            "-e", "on run words", "-e", "display notification (item 2 of words) with title (item 1 of words)", "-e", "end run",
            title, text),
        null, after, Timeout.InfiniteTimeSpan);

    private static Process? Start(string command, params string[] arguments)
    {
        try
        {
            return Process.Start(command, arguments);
        }
        catch (Win32Exception fault)
        {
            Log.Info($"{command} could not be started: {fault.Message}");
            return null;
        }
    }
}
