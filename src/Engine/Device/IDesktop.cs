using Engine.Hosting;

namespace Engine.Device;

/// <summary>What the desktop does for a game beyond its window. Without a window a game asks in vain: no test disturbs anybody.</summary>
public interface IDesktop
{
    static IDesktop Current => GameLoop.Current.Service<IDesktop>(static () => IDisplay.Current is null ? new NoDesktop() : OfSystem());

    /// <summary>Keeps the screen from dimming and sleeping, until the answer is disposed of or the game ends.</summary>
    IDisposable KeepAwake(string game);

    /// <summary>
    /// Shows a notification after a while, even if the loop stands still. Disposing of the answer takes it back; macOS keeps one that has
    /// been shown.
    /// </summary>
    IDisposable Remind(string game, string title, string text, TimeSpan after);

    /// <summary>Shows why the game ends. When this returns, the player has read it or still can.</summary>
    void Excuse(string game, string reason);

    /// <summary>
    /// Says why the program ends, whether or not a loop runs: on the console, and on the desktop to whoever has started it by a double click.
    /// </summary>
    static void SayWhyItEnds(string game, string reason)
    {
        Console.Error.WriteLine(reason);

        if (Console.IsErrorRedirected)
            OfSystem().Excuse(game, reason);
    }

    private static IDesktop OfSystem() =>
        OperatingSystem.IsWindows() ? new WindowsDesktop() : OperatingSystem.IsMacOS() ? new MacDesktop() : new LinuxDesktop();
}

internal sealed class NoDesktop : IDesktop
{
    public IDisposable KeepAwake(string game) => Disposable.Empty;

    public IDisposable Remind(string game, string title, string text, TimeSpan after) => Disposable.Empty;

    public void Excuse(string game, string reason)
    {
    }
}
