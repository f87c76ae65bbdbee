using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine.Device;

/// <summary>Keeps the screen on. Notifications need an installed application there, which this game is not.</summary>
internal sealed class WindowsDesktop : IDesktop
{
    private const uint DisplayRequiredFromNowOn = 0x80000002;

    // Holds for as long as the calling thread lives, which is the main loop's.
    public void KeepAwake(string game)
    {
        if (SetThreadExecutionState(DisplayRequiredFromNowOn) == 0)
            Log.Info("Windows may let the screen sleep.");
    }

    public void Notify(string game, string title, string text)
    {
    }

    [DllImport("kernel32.dll"), DefaultDllImportSearchPaths(DllImportSearchPath.System32)]
    private static extern uint SetThreadExecutionState(uint state);
}

/// <summary>Uses the commands that come with macOS.</summary>
internal sealed class MacDesktop : IDesktop
{
    public void KeepAwake(string game) => Start("caffeinate", "-d", "-w", $"{Environment.ProcessId}");

    // As arguments of the script, no text can be taken for a part of it.
    public void Notify(string game, string title, string text) => Start(
        "osascript",
        "-e", "on run words", "-e", "display notification (item 2 of words) with title (item 1 of words)", "-e", "end run",
        title, text);

    private static void Start(string command, params string[] arguments)
    {
        try
        {
            Process.Start(command, arguments).Dispose();
        }
        catch (Win32Exception fault)
        {
            Log.Info($"{command} could not be started: {fault.Message}");
        }
    }
}
