using Engine.Input;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>Feeds one mouse button, with every click that was over within one frame, as a touchpad's or any on a slow machine.</summary>
/// <remarks>
/// The library only tells how a button stands after a frame. But every press and release also sets the touch of the same number, which
/// counts as the button held. So while it is up, a touch that nobody makes is left there as a seal, and a broken seal gives the click away.
/// </remarks>
internal sealed class MouseSwitch(PointerButton button, MouseButton native)
{
    private const uint SetTouchUpEvent = 14;
    private const uint SetTouchDownEvent = 15;

    private bool _isDown;
    private bool _isSealed;
    private bool _owesRelease;

    /// <param name="losesFocus">Another window has taken the keyboard since the last frame.</param>
    public void Feed(InputState input, bool losesFocus)
    {
        var (wasDown, hasMoved) = (_isDown, _isSealed && !Raylib.IsMouseButtonDown(native));

        SetTouch(SetTouchUpEvent);
        _isDown = Raylib.IsMouseButtonDown(native);
        SetTouch(SetTouchDownEvent);
        _isSealed = true;

        if (_isDown != wasDown)
        {
            input.SetButton(button, _isDown);

            // A window that loses the keyboard lets go of its buttons. It hears of it again when the hand does so, and that is no click.
            _owesRelease = wasDown && losesFocus;
        }
        else if (hasMoved && !_isDown)
        {
            if (!_owesRelease)
            {
                input.SetButton(button, down: true);
                input.SetButton(button, down: false);
            }

            _owesRelease = false;
        }
    }

    private unsafe void SetTouch(uint type)
    {
        var touch = new AutomationEvent { Type = type };
        touch.Params[0] = (int)native;
        Raylib.PlayAutomationEvent(touch);
    }
}
