using Engine.Graphics;

namespace Engine.Tests.Ui;

public sealed class CanvasShapeTests : UiFixture
{
    [Theory]
    [InlineData(1600, 900, 1920, 1080)]
    [InlineData(1280, 800, 1920, 1200)]
    [InlineData(1024, 768, 1920, 1440)]
    [InlineData(700, 1000, 1920, 1440)]
    [InlineData(2560, 1080, 2560, 1080)]
    [InlineData(3840, 1080, 2640, 1080)]
    public void The_canvas_grows_with_the_window_and_never_loses_its_core(int windowWidth, int windowHeight, float width, float height)
    {
        Show("""<trs_Corner at="br 10 20" size="100 50"/><trs_Middle at="c" size="1920 1080"/>""");
        Pilot.Frames(1);

        Canvas.FitTo(windowWidth, windowHeight);
        Pilot.Frames(1);

        Assert.Equal(new Vector2(width, height), Canvas.Bounds.Size);
        Assert.Equal($"{width - 110} {height - 70} 100 50", BoxOf("trs_Corner"));
        Assert.Equal(Canvas.Core, The<UiRect>("trs_Middle").CanvasBounds);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_camera_shows_the_core_alike_at_every_shape(bool orthographic)
    {
        var camera = new SceneObject("Camera").Add(new Camera { Orthographic = orthographic });
        var corner = camera.CanvasToRay(Canvas.Core.Max);

        foreach (var width in (int[])[800, 1000, 1200, 1400])
        {
            Canvas.FitTo(width, 600);
            Assert.Equal(0, Vector2.Distance(Canvas.Core.Max, camera.WorldToCanvas(corner.Origin + 9 * corner.Direction)), 0.01f);
        }
    }
}
