namespace Engine.Hosting;

/// <summary>The window, as far as a game may steer it. A headless loop has none.</summary>
public interface IDisplay
{
    static IDisplay? Current => GameLoop.Current.Find<IDisplay>();

    bool IsFullScreen { get; set; }

    /// <summary>Draws the present frame and saves it as a PNG file.</summary>
    void Capture(string file);
}
