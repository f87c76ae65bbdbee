using System.Runtime.InteropServices;

namespace Engine.Input;

/// <summary>What the player's hands do in this frame. A host or a test feeds it; what was fed shows from the next frame on.</summary>
public sealed class InputState
{
    private static readonly int KeyCount = Enum.GetValues<Key>().Length;

    private readonly Queue<Happening> _fed = new();
    private readonly Switch[] _keys = new Switch[KeyCount];
    private readonly Switch[] _buttons = new Switch[2];
    private readonly List<char> _typed = [];
    private bool _backTaken;
    private bool _typingTaken;

    public InputState() => GameLoop.Current.On(FramePhase.Input, Advance);

    private enum Kind { Move, Button, Wheel, Key, Letter }

    public static InputState Current => GameLoop.Current.Service<InputState>();

    /// <summary>Where the pointer is, in canvas units: the origin in the centre, y up.</summary>
    public Vector2 Pointer { get; private set; }

    public Vector2 PointerDelta { get; private set; }

    /// <summary>Notches turned in this frame; away from the player is positive.</summary>
    public float Wheel { get; private set; }

    public ReadOnlySpan<char> Typed => CollectionsMarshal.AsSpan(_typed);

    /// <summary>A key or button went down in this frame.</summary>
    public bool AnyPressed { get; private set; }

    /// <summary>When that was last so, on the unscaled clock.</summary>
    public double LastPressedAt { get; private set; } = double.NegativeInfinity;

    /// <summary>Escape went down in this frame, and no control has used it up.</summary>
    public bool BackPressed => !_backTaken && WasPressed(Key.Escape);

    /// <summary>The system's clipboard under a desktop host, else one of the loop's own.</summary>
    public Clipboard Clipboard { get; set; } = new();

    /// <summary>Whether the player's keys reach this window, and not another program's.</summary>
    public bool HasFocus { get; set; } = true;

    public bool IsHeld(PointerButton button = PointerButton.Primary) => _buttons[(int)button].Held;

    public bool WasPressed(PointerButton button = PointerButton.Primary) => _buttons[(int)button].Pressed;

    public bool WasReleased(PointerButton button = PointerButton.Primary) => _buttons[(int)button].Released;

    public bool IsHeld(Key key) => StateOf(key).Held;

    public bool WasPressed(Key key) => StateOf(key).Pressed;

    public bool WasReleased(Key key) => StateOf(key).Released;

    /// <summary>Pressed, or repeated by being held.</summary>
    public bool WasStruck(Key key) => StateOf(key).Struck;

    public void TakeBack() => _backTaken = true;

    /// <summary>Uses up a stroke: for the rest of the frame the key counts as not pressed.</summary>
    public void Take(Key key) => _keys[(int)key] = new Switch(_keys[(int)key].Held);

    /// <summary>Marks what was typed as text: letters, digits and the space bar count as untouched for the rest of the frame.</summary>
    public void TakeTyping() => _typingTaken = true;

    public void MovePointer(Vector2 position) => _fed.Enqueue(new Happening(Kind.Move, Place: position));

    public void SetButton(PointerButton button, bool down) => _fed.Enqueue(new Happening(Kind.Button, (int)button, down));

    public void TurnWheel(float notches) => _fed.Enqueue(new Happening(Kind.Wheel, Place: new Vector2(0, notches)));

    /// <summary>Setting a held key down again counts as a repeat.</summary>
    public void SetKey(Key key, bool down) => _fed.Enqueue(new Happening(Kind.Key, (int)key, down));

    public void Type(ReadOnlySpan<char> text)
    {
        foreach (var letter in text)
            _fed.Enqueue(new Happening(Kind.Letter, letter));
    }

    private Switch StateOf(Key key) => _typingTaken && key is Key.Space or (>= Key.D0 and <= Key.Z) ? default : _keys[(int)key];

    private void Advance()
    {
        var before = Pointer;
        Settle(_keys);
        Settle(_buttons);
        _typed.Clear();
        (Wheel, AnyPressed, _backTaken, _typingTaken) = (0, false, false, false);

        while (_fed.TryPeek(out var next) && Apply(next))
            _fed.Dequeue();

        PointerDelta = Pointer - before;

        if (AnyPressed)
            LastPressedAt = Time.Unscaled;
    }

    /// <summary>
    /// Takes in what has happened. False for what must wait a frame: a tap quicker than a frame is still a press, then a release.
    /// </summary>
    private bool Apply(Happening happening)
    {
        switch (happening.Kind)
        {
            case Kind.Move when _buttons[0].Changed || _buttons[1].Changed:
                return false;
            case Kind.Move:
                Pointer = happening.Place;
                return true;
            case Kind.Wheel:
                Wheel += happening.Place.Y;
                return true;
            case Kind.Letter:
                _typed.Add((char)happening.Code);
                return true;
            default:
                return Flip(ref (happening.Kind == Kind.Key ? _keys : _buttons)[happening.Code], happening.Down);
        }
    }

    private bool Flip(ref Switch state, bool down)
    {
        if (state.Changed)
            return false;

        state = new Switch(down, Pressed: down && !state.Held, Released: !down && state.Held, Struck: down);
        AnyPressed |= state.Pressed;
        return true;
    }

    private static void Settle(Switch[] switches)
    {
        for (var index = 0; index < switches.Length; index++)
            switches[index] = new Switch(switches[index].Held);
    }

    private readonly record struct Happening(Kind Kind, int Code = 0, bool Down = false, Vector2 Place = default);

    private readonly record struct Switch(bool Held, bool Pressed = false, bool Released = false, bool Struck = false)
    {
        public bool Changed => Pressed || Released;
    }
}

/// <summary>Text on its way from one place to another.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}
