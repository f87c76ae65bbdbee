using Engine.Hosting;

namespace Kav.Ui.Framework;

// Tab leads through all that can be pressed, line by line as one reads. Enter presses what it has framed, until the pointer moves, and so does
// Space wherever that has no meaning of its own.
public sealed partial class UiManager
{
    private const float LineHeight = 48;

    private Control? _framed;

    /// <summary>What is framed, once the keys have pressed it.</summary>
    private Control? _struck;

    private Look _lookBefore;

    private static bool IsLoss(Control control) => control.Role == ControlRole.Loss;

    /// <summary>Frames the next thing that can be pressed, or with -1 the one before, as Tab does.</summary>
    public void FrameNext(int step)
    {
        Frame(NextStop(step));
        UiEvents.Current.Focus = null;
    }

    // What lies behind a window to close it fills the screen, and is no button to the eye. A slider has nothing to press.
    // What greys when it is pressed keeps the frame, or else one press too many on a plus would go to the gold button.
    private static bool IsStop(Control control) =>
        control is IClickHandler or InputField && (control.IsUsable || control == Instance._struck)
        && Sight.VisiblePart(control.Object).Width < Canvas.Bounds.Width && Sight.OwnPoint(control.Object) is not null;

    private void WatchTab(InputState input)
    {
        if (_framed != null && (input.PointerDelta != Vector2.Zero || !(InputLock.Current.IsLocked || IsStop(_framed))))
            Frame(null);

        if (InputLock.Current.IsLocked)
            return;

        if (_framed != null && !_wasTyping)
            TurnList(input, _framed);

        if (input.WasStruck(Key.Tab) && !input.IsHeld(Key.Alt))
        {
            FrameNext(input.IsHeld(Key.Shift) ? -1 : 1);
        }
        else if (_framed != null && !_wasTyping
            && (input.WasPressed(Key.Enter) || (input.WasPressed(Key.Space) && _framed.Object.InParents<IUsesSpace>() is null)))
        {
            input.Take(Key.Enter);
            input.Take(Key.Space);

            if (_keys.Press())
            {
                _struck = _framed;
                UiEvents.Current.Click(Sight.OpenPoint(_framed.Object)!.Value);
            }
        }
    }

    // What gives something up for good is never the first, so that Tab and Enter in haste lose nothing.
    private Control? NextStop(int step)
    {
        var stops = Stops(step);

        if (stops.Find(stop => stop == _framed || stop.Object == UiEvents.Current.Focus) is not { } present)
            return stops.Find(stop => !IsLoss(stop));

        if (ScrollOn(present, step) is { } hidden)
            return hidden;

        stops = Stops(step);
        return EnterList(present, stops.ElementAtOrDefault(stops.IndexOf(present) + 1) ?? stops.FirstOrDefault(present), step);
    }

    private void Frame(Control? control)
    {
        if (control != null)
            ListOf(control)?.Reveal(CellOf(control));

        // What has changed its look in the meantime keeps it, as the spin button does while the reels turn.
        if (_framed != null && _framed.Object.Get<StateLook>() is { Look: Look.Focus } framed)
            framed.Look = _lookBefore;

        (_framed, _struck) = (control, null);

        if (control?.Object.GetOrAdd<StateLook>() is not { } shown)
            return;

        (_lookBefore, shown.Look) = (shown.Look, Look.Focus);
        _keys.MoveOn();
    }
}
