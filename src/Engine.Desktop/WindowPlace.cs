using Engine.Ui;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>Opens the window where the player left it, and keeps its place when it is disposed.</summary>
public sealed class WindowPlace : IDisposable
{
    private const string Left = "WindowLeft";
    private const string Top = "WindowTop";
    private const string Width = "WindowWidth";
    private const string Height = "WindowHeight";
    private const string IsMaximised = "WindowIsMaximised";

    private readonly Settings _settings = Settings.Current;

    public WindowPlace()
    {
        var corner = new Vector2(_settings.GetInt(Left), _settings.GetInt(Top));
        var place = new Area(corner, corner + new Vector2(_settings.GetInt(Width), _settings.GetInt(Height)));

        // Its monitor may have gone since, and without its title bar no window can be moved.
        var belowTitle = place.At(new Vector2(0.5f, 0));

        if (!place.IsEmpty && Enumerable.Range(0, Raylib.GetMonitorCount()).Any(monitor => Window.MonitorArea(monitor).Contains(belowTitle)))
            Window.Move(place);

        if (_settings.GetInt(IsMaximised) != 0)
            Raylib.MaximizeWindow();
    }

    public void Dispose()
    {
        // Neither says where the window will return to.
        if (Raylib.IsWindowMinimized() || Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode))
            return;

        _settings.Set(IsMaximised, Raylib.IsWindowMaximized() ? 1 : 0);

        if (Raylib.IsWindowMaximized())
            return;

        var corner = Raylib.GetWindowPosition();
        _settings.Set(Left, (int)corner.X);
        _settings.Set(Top, (int)corner.Y);
        _settings.Set(Width, Raylib.GetScreenWidth());
        _settings.Set(Height, Raylib.GetScreenHeight());
    }
}
