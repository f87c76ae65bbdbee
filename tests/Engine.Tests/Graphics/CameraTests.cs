/*
 * Checks that a camera's ways between world, canvas and ground agree with each other and with its
 * matrix, and which of several cameras is the main one. CameraAt places each camera 9 units above
 * the ground, with only pitch and yaw left to the test.
 */
using Engine.Graphics;

namespace Engine.Tests.Graphics;

public sealed class CameraTests : EngineTest
{
    [Theory]
    [InlineData(false, 23, 0)]
    [InlineData(false, 40, 35)]
    [InlineData(false, 90, 0)]
    [InlineData(true, 50, -20)]
    public void A_spot_of_ground_is_found_again_under_the_point_where_it_is_drawn(bool orthographic, float pitch, float yaw)
    {
        var camera = CameraAt(pitch, yaw);
        camera.Orthographic = orthographic;
        // Starts from the ground under the middle of the canvas and goes 2 to the right and 1
        // further away.
        var spot = camera.CanvasToGround(Vector2.Zero)!.Value + new Vector3(2, 0, 1);

        var canvas = camera.WorldToCanvas(spot);
        var clip = Vector4.Transform(new Vector4(spot, 1), camera.View.WorldToClip);

        Assert.True(canvas is { X: > 0, Y: > 0 }, "Right and further away is right and up.");
        Assert.Equal(0, Vector3.Distance(spot, camera.CanvasToGround(canvas)!.Value), 0.001f);
        // Dividing by W gives -1 to 1, which the canvas's upper corner scales to canvas units, so
        // both ways must meet.
        Assert.Equal(0, Vector2.Distance(canvas, clip.AsVector2() / clip.W * Canvas.Bounds.Max), 0.05f);
        Assert.InRange(clip.Z / clip.W, -1, 1);
    }

    /// <summary>
    /// Looking down by only 5 degrees, a point 500 above the middle lies over the horizon, and its
    /// ray never meets the ground.
    /// </summary>
    [Fact]
    public void There_is_no_ground_in_the_sky() => Assert.Null(CameraAt(5, 0).CanvasToGround(new Vector2(0, 500)));

    [Fact]
    public void A_cut_scenes_camera_takes_over_and_gives_back()
    {
        var (battle, cutScene) = (CameraAt(20, 0), CameraAt(5, 0));
        // Of two active cameras the one made later wins.
        Assert.Same(cutScene, Camera.Main);

        cutScene.Object.SetActive(false);
        Assert.Same(battle, Camera.Main);
    }

    private static Camera CameraAt(float pitch, float yaw) =>
        new SceneObject("camera") { Position = new Vector3(1, 9, -12), Rotation = Angles.Euler(pitch, yaw, 0) }.Add<Camera>();
}
