using Engine.Ui;

namespace Engine.Desktop;

/// <summary>Where the canvas lies in a window of some size, between black bars, in pixels from the lower left.</summary>
public readonly record struct Viewport(int WindowWidth, int WindowHeight)
{
    public float PixelsPerUnit => Math.Min(WindowWidth / Canvas.Width, WindowHeight / Canvas.Height);

    public int Width => (int)MathF.Round(Canvas.Width * PixelsPerUnit);

    public int Height => (int)MathF.Round(Canvas.Height * PixelsPerUnit);

    public int X => (WindowWidth - Width) / 2;

    public int Y => (WindowHeight - Height) / 2;

    /// <param name="pixel">From the window's top left, as the mouse reports it.</param>
    public Vector2 ToCanvas(Vector2 pixel) => new Vector2(pixel.X - X, WindowHeight - pixel.Y - Y) / PixelsPerUnit + Canvas.Bounds.Min;
}
