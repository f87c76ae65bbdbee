using Engine.Hosting;

namespace Engine.Device;

/// <summary>What the desktop does for a game beyond its window. A game without a window asks in vain, so that no test disturbs anybody.</summary>
public interface IDesktop
{
    static IDesktop Current => GameLoop.Current.Service<IDesktop>(static () =>
        IDisplay.Current is null ? new NoDesktop()
        : OperatingSystem.IsWindows() ? new WindowsDesktop()
        : OperatingSystem.IsMacOS() ? new MacDesktop()
        : new LinuxDesktop());

    /// <summary>Keeps the screen from dimming and sleeping until the game ends.</summary>
    void KeepAwake(string game);

    /// <summary>Shows a notification, also while the window is put away. Can be called on any thread.</summary>
    void Notify(string game, string title, string text);

    /// <summary>The same after a while, unless the answer is disposed of before. The loop need not run meanwhile.</summary>
    IDisposable NotifyAfter(TimeSpan delay, string game, string title, string text) =>
        new Timer(_ => Notify(game, title, text), null, delay, Timeout.InfiniteTimeSpan);
}

internal sealed class NoDesktop : IDesktop
{
    public void KeepAwake(string game)
    {
    }

    public void Notify(string game, string title, string text)
    {
    }
}
