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

    /// <summary>Pixels that a title bar may need. It lies above the window's place.</summary>
    private const int TitleHeight = 40;

    private readonly Settings _settings = Settings.Current;

    public WindowPlace()
    {
        var corner = new Vector2(_settings.GetInt(Left), _settings.GetInt(Top));
        var place = new Area(corner, corner + new Vector2(_settings.GetInt(Width), _settings.GetInt(Height)));

        // Its monitor may have gone since, or given way to a smaller one. Without its title bar no window can be moved.
        var belowTitle = place.At(new Vector2(0.5f, 0));
        var monitor = Enumerable.Range(0, Raylib.GetMonitorCount()).Select(Window.MonitorArea).FirstOrDefault(area => area.Contains(belowTitle));

        if (!place.IsEmpty && place.Width <= monitor.Width && place.Height <= monitor.Height)
        {
            var room = monitor with { Min = monitor.Min + new Vector2(0, TitleHeight) };
            var size = Vector2.Min(place.Size, room.Size);
            corner = Vector2.Clamp(corner, room.Min, room.Max - size);
            Window.Move(new Area(corner, corner + size));
        }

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
