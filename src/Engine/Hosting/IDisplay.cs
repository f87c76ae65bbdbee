namespace Engine.Hosting;

/// <summary>The window, as far as a game may steer it. A headless loop has none.</summary>
public interface IDisplay
{
    static IDisplay? Current => GameLoop.Current.Find<IDisplay>();

    bool IsFullScreen { get; set; }

    /// <summary>Brings pages of pictures to the graphics card before they are drawn, as while a loading screen stands.</summary>
    void Prepare(IEnumerable<string> pages);

    /// <summary>Draws the present frame and saves it as a PNG file.</summary>
    void Capture(string file);
}
