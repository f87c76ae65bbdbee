using Engine.Graphics;

namespace Kav.Minigames.Bricks;

/// <summary>
/// Steers the paddle: it stands under a pointer that moves, pressed or not, and runs with the keys. The last to move wins.
/// </summary>
public sealed class PaddleJoystick(Paddle paddle, FlatWorld world) : Component
{
    /// <summary>Keys take this long to reach their full speed, so that a tap is a small step.</summary>
    private const float RunUpSeconds = 0.08f;

    private float _h;

    protected override void OnUpdate()
    {
        if (Time.Delta == 0 || CMiniGameLoader.isShowMiniGameResult)
            return;

        var (input, wanted) = (InputState.Current, PadKeys.Direction.X);

        _h = wanted == 0 ? 0 : Math.Clamp((_h * wanted > 0 ? _h : 0) + wanted * Time.Delta / RunUpSeconds, -1, 1);

        if (_h != 0)
            paddle.Move(_h);
        else if (input.PointerDelta.X != 0 || input.WasPressed())
            paddle.X = world.ToWorld(input.Pointer).X;
    }
}
