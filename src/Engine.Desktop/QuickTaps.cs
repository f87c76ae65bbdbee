using Raylib_cs;

namespace Engine.Desktop;

/// <summary>Notices a click that was over within one frame, as a touchpad's or any on a slow machine.</summary>
/// <remarks>
/// The library only tells how a button stands after a frame. But every press and release also overwrites its present gesture,
/// so a gesture that no mouse can make is left there as a seal, and a broken seal gives the click away.
/// </remarks>
internal sealed class QuickTaps
{
    private const uint SetGestureEvent = 17;
    private const Gesture Seal = Gesture.PinchOut;

    private bool _isSealed;

    /// <summary>Whether the left or right button went down or up since the last call.</summary>
    public unsafe bool AnyButtonMoved()
    {
        var moved = _isSealed && Raylib.GetGestureDetected() != Seal;

        for (var other = MouseButton.Middle; other <= MouseButton.Back; other++)
            moved &= !Raylib.IsMouseButtonPressed(other) && !Raylib.IsMouseButtonReleased(other);

        var sealing = new AutomationEvent { Type = SetGestureEvent };
        sealing.Params[0] = (int)Seal;
        Raylib.PlayAutomationEvent(sealing);
        _isSealed = Raylib.GetGestureDetected() == Seal;
        return moved;
    }
}
