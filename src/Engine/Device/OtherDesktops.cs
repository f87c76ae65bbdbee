/*
 * Keeps the screen on, shows reminders and explains a game's end on Windows and macOS. The Windows
 * side calls system libraries: each reminder owns a timer and a tray icon, and stays in one list
 * until it is taken back or the desktop is disposed of. The macOS side keeps no state of its own
 * and starts a system command for each request; one that cannot be started is only logged.
 */
using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine.Device;

/// <summary>Keeps the screen on, and shows reminders as balloons beside the clock, which need no installed application.</summary>
internal sealed class WindowsDesktop : IDesktop, IDisposable
{
    /// <summary>
    /// Makes a state last until the next call. Sent alone, it withdraws the request for the
    /// display.
    /// </summary>
    private const uint FromNowOn = 0x80000000;
    private const uint DisplayRequired = 2;
    /// <summary>
    /// Two flags in one: 0x10 for the error icon and 0x10000 to bring the box to the front.
    /// </summary>
    private const uint ErrorInFront = 0x10010;

    private readonly CompositeDisposable _reminders = [];
    /// <summary>
    /// Window and number together identify an icon to Windows, so each reminder needs its own
    /// number for Delete to find it.
    /// </summary>
    private uint _lastIcon;

    // Holds for the calling thread, which is the main loop's.
    public IDisposable KeepAwake(string game)
    {
        SetState(FromNowOn | DisplayRequired);
        return Disposable.Create(static () => SetState(FromNowOn));
    }

    // Windows takes a balloon away together with its icon, so the icon stays until the reminder is taken back.
    public IDisposable Remind(string game, string title, string text, TimeSpan after)
    {
        var icon = TrayIcon.With(Process.GetCurrentProcess().MainWindowHandle, ++_lastIcon, game, title, text);
        // Fires once, on a pool thread. The reminder below holds the timer, which could otherwise
        // be collected before it is due.
        var timer = new Timer(_ => Send(TrayIcon.Add, icon), null, after, Timeout.InfiniteTimeSpan);
        var reminder = Disposable.Create(() =>
        {
            timer.Dispose();
            // The result is ignored: a reminder taken back before its time has no icon yet, and
            // the call just fails.
            Shell_NotifyIcon(TrayIcon.Delete, ref icon);
        });

        _reminders.Add(reminder);
        // Remove also disposes of the reminder, which stops the timer and deletes the icon.
        return Disposable.Create(() => _reminders.Remove(reminder));
    }

    /// <summary>
    /// The box is modal, so this returns only when the player has closed it.
    /// </summary>
    public void Excuse(string game, string reason) => _ = MessageBox(0, reason, game, ErrorInFront);

    // Windows would show a dead game's icon until the pointer comes across it.
    public void Dispose() => _reminders.Dispose();

    private static void Send(uint message, TrayIcon icon)
    {
        if (!Shell_NotifyIcon(message, ref icon))
            Log.Info("Windows does not show the reminder.");
    }

    private static void SetState(uint state)
    {
        // The call returns the previous state, and zero only when it fails.
        if (SetThreadExecutionState(state) == 0)
            Log.Info("Windows does not say when the screen may sleep.");
    }

    [DllImport("kernel32.dll"), DefaultDllImportSearchPaths(DllImportSearchPath.System32)]
    private static extern uint SetThreadExecutionState(uint state);

    [DllImport("shell32.dll", EntryPoint = "Shell_NotifyIconW", CharSet = CharSet.Unicode)]
    [DefaultDllImportSearchPaths(DllImportSearchPath.System32)]
    private static extern bool Shell_NotifyIcon(uint message, ref TrayIcon icon);

    [DllImport("user32.dll", EntryPoint = "MessageBoxW", CharSet = CharSet.Unicode), DefaultDllImportSearchPaths(DllImportSearchPath.System32)]
    private static extern int MessageBox(nint window, string text, string title, uint kind);

    [DllImport("user32.dll", EntryPoint = "LoadIconW"), DefaultDllImportSearchPaths(DllImportSearchPath.System32)]
    private static extern nint LoadIcon(nint module, nint name);

    /// <summary>An icon beside the clock with a balloon, as Windows lays it out.</summary>
    [StructLayout(LayoutKind.Sequential, CharSet = CharSet.Unicode)]
    private struct TrayIcon
    {
        public const uint Add = 0;
        public const uint Delete = 2;

        private const uint HasIcon = 2;
        private const uint HasTip = 4;
        private const uint HasBalloon = 16;
        private const nint InformationIcon = 32516;

        /// <summary>
        /// Windows reads these fields by position. Those that are never set must stay too, since
        /// they keep the others at their offsets, and the size tells Windows which layout it gets.
        /// </summary>
        private int _size;
        private nint _window;
        private uint _number;
        /// <summary>
        /// Says which of the other fields count; the icon, tip or balloon is ignored without its
        /// flag.
        /// </summary>
        private uint _parts;
        private uint _callback;
        private nint _icon;
        /// <summary>
        /// The length includes the closing null, so a tip is cut after 127 characters, and likewise
        /// the text after 255 and the title after 63.
        /// </summary>
        [MarshalAs(UnmanagedType.ByValTStr, SizeConst = 128)] private string _tip;
        private uint _state;
        private uint _stateMask;
        [MarshalAs(UnmanagedType.ByValTStr, SizeConst = 256)] private string _text;
        private uint _version;
        [MarshalAs(UnmanagedType.ByValTStr, SizeConst = 64)] private string _title;
        private uint _kind;
        private Guid _identity;
        private nint _balloonIcon;

        public static TrayIcon With(nint window, uint number, string tip, string title, string text) => new()
        {
            _size = Marshal.SizeOf<TrayIcon>(),
            _window = window,
            _number = number,
            _parts = HasIcon | HasTip | HasBalloon,
            _icon = LoadIcon(0, InformationIcon),
            _tip = tip,
            _title = title,
            _text = text,
        };
    }
}

/// <summary>Uses the commands that come with macOS.</summary>
internal sealed class MacDesktop : IDesktop
{
    public IDisposable KeepAwake(string game)
    {
        // With -w the command ends together with the game's process, so the screen may sleep again
        // even after a crash.
        var caffeinate = Start("caffeinate", "-d", "-w", $"{Environment.ProcessId}");

        return Disposable.Create(() => caffeinate?.Kill());
    }

    /// <summary>
    /// The timer itself is the answer: disposing of it before it fires prevents the notification,
    /// and later changes nothing.
    /// </summary>
    public IDisposable Remind(string game, string title, string text, TimeSpan after) =>
        new Timer(_ => Show("display notification (item 2 of words) with title (item 1 of words)", title, text), null, after, Timeout.InfiniteTimeSpan);

    /// <summary>
    /// The script runs until the alert is dismissed, so waiting for it keeps the game alive that
    /// long. If it could not be started, this returns at once.
    /// </summary>
    public void Excuse(string game, string reason) =>
        Show("display alert (item 1 of words) message (item 2 of words) as critical", game, reason)?.WaitForExit();

    // As arguments of the script, no text can be taken for a part of it.
    private static Process? Show(string command, string title, string text) =>
        Start("osascript", "-e", "on run words", "-e", command, "-e", "end run", title, text);

    /// <summary>
    /// Each argument reaches the command as it is, with no shell between, so spaces and quotes need
    /// no escaping.
    /// </summary>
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
