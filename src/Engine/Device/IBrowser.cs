using System.ComponentModel;
using System.Diagnostics;

namespace Engine.Device;

/// <summary>
/// Shows web pages. A headless engine has none, so that no test ever opens a window; the desktop host provides the system's.
/// </summary>
public interface IBrowser
{
    static IBrowser Current => GameLoop.Current.Service<IBrowser>(static () => new NoBrowser());

    /// <summary>Opens a page in the browser. False if it could not be shown.</summary>
    bool Open(Uri page);
}

/// <summary>The browser that the player has chosen.</summary>
public sealed class SystemBrowser : IBrowser
{
    public bool Open(Uri page)
    {
        try
        {
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();
            return true;
        }
        catch (Win32Exception fault)
        {
            Log.Warning($"No browser could be started: {fault.Message}");
            return false;
        }
    }
}

/// <summary>Stands in where a game has no desktop around it: no page opens.</summary>
internal sealed class NoBrowser : IBrowser
{
    public bool Open(Uri page) => false;
}
