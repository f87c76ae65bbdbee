namespace Kav.Minigames;

/// <summary>
/// Makes a button of the on-screen pad answer keys and a mouse button as well, and show them. Its state is right from the start of a
/// frame: <c>&lt;PadButton Keys="Up Space W" Anywhere="Primary"/&gt;</c>.
/// </summary>
public sealed class PadButton : Component
{
    private bool _isTouched;
    private bool _isClickedBeside;
    private bool _wasDown;
    private long _readIn = -1;
    private (bool Held, bool Pressed, bool Released) _state;

    public Key[] Keys { get; set; } = [];

    /// <summary>A mouse button that presses it from wherever no other control is.</summary>
    public PointerButton? Anywhere { get; set; }

    /// <summary>Never while the button cannot be used or input is locked.</summary>
    public bool IsHeld => Read().Held;

    /// <summary>Whether it went down in this frame, or a second of its keys did.</summary>
    public bool WasPressed => Read().Pressed;

    public bool WasReleased => Read().Released;

    public static Control? ControlUnderPointer =>
        HitTest.Top(InputState.Current.Pointer) is { } top ? top.InParents<Control>() : null;

    private Control Button => field ??= Object.Get<Control>()!;

    protected override void OnUpdate() => Read();

    private (bool Held, bool Pressed, bool Released) Read()
    {
        if (_readIn == Time.Frame)
            return _state;

        var input = InputState.Current;
        var control = input.AnyPressed ? ControlUnderPointer : null;
        var touches = input.WasPressed() && control == Button;
        var clicks = Anywhere is { } mouse && input.WasPressed(mouse) && (control == null || mouse != PointerButton.Primary);

        _isTouched = touches || (_isTouched && input.IsHeld());
        _isClickedBeside = clicks || (_isClickedBeside && input.IsHeld(Anywhere!.Value));

        var (held, pressed) = (_isTouched || _isClickedBeside, touches || clicks);

        foreach (var key in Keys)
            (held, pressed) = (held || input.IsHeld(key), pressed || input.WasPressed(key));

        held &= Button.IsUsable && !InputLock.Current.IsLocked;

        if (held && !_wasDown)
            Button.OnPointerDown(default);
        else if (!held && _wasDown)
            Button.OnPointerUp(default);

        (_state, _wasDown, _readIn) = ((held, held && pressed, _wasDown && !held), held, Time.Frame);
        return _state;
    }
}
