using Engine.Hosting;

namespace Engine.Device;

/// <summary>What the desktop does for a game beyond its window. Without a window a game asks in vain: no test disturbs anybody.</summary>
public interface IDesktop
{
    static IDesktop Current => GameLoop.Current.Service<IDesktop>(static () =>
        IDisplay.Current is null ? new NoDesktop()
        : OperatingSystem.IsWindows() ? new WindowsDesktop()
        : OperatingSystem.IsMacOS() ? new MacDesktop()
        : new LinuxDesktop());

    /// <summary>Keeps the screen from dimming and sleeping, until the answer is disposed of or the game ends.</summary>
    IDisposable KeepAwake(string game);

    /// <summary>
    /// Shows a notification after a while, even if the loop stands still. Disposing of the answer takes it back; macOS keeps one that has
    /// been shown.
    /// </summary>
    IDisposable Remind(string game, string title, string text, TimeSpan after);
}

internal sealed class NoDesktop : IDesktop
{
    public IDisposable KeepAwake(string game) => Disposable.Empty;

    public IDisposable Remind(string game, string title, string text, TimeSpan after) => Disposable.Empty;
}
