namespace Engine.Desktop;

/// <summary>A renderer or a device that lives as long as a loop has its window. Found by type.</summary>
public interface IHostModule : IDisposable
{
    /// <summary>The window is open and the loop is current.</summary>
    void Start(DesktopHost host);

    /// <summary>Draws into the window, which has been cleared, under the UI. Frames may have passed undrawn since the last call.</summary>
    void Draw(Viewport viewport)
    {
    }
}
