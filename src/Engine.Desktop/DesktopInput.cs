using System.Diagnostics;
using System.Text;
using Engine.Input;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>Feeds mouse and keyboard into the loop, and switches to full screen on F11 or Alt and Enter.</summary>
internal sealed class DesktopInput
{
    private const uint SetKeyDownEvent = 2;

    /// <summary>Seconds for which Alt counts as held. A system that opens its own menu or window list on it keeps its release.</summary>
    private const double LongestAlt = 2;

    private static readonly (Key Key, KeyboardKey First, KeyboardKey Second)[] Keys = [.. Enum.GetValues<Key>().Select(Map)];

    private readonly Window _window;
    private readonly InputState _input = InputState.Current;
    private readonly bool[] _keysDown = new bool[Keys.Length];
    private readonly List<KeyboardKey> _struck = [];
    private readonly MouseSwitch _left = new(PointerButton.Primary, MouseButton.Left);
    private readonly MouseSwitch _right = new(PointerButton.Secondary, MouseButton.Right);
    private long _altStruckAt;

    public DesktopInput(Window window)
    {
        _window = window;
        _input.Clipboard = new SystemClipboard();
    }

    public void Feed()
    {
        var losesFocus = _input.HasFocus && !Raylib.IsWindowFocused();

        _input.HasFocus = Raylib.IsWindowFocused();

        var pointer = _window.Viewport.ToCanvas(Raylib.GetMousePosition());

        if (pointer != _input.Pointer)
            _input.MovePointer(pointer);

        _left.Feed(_input, losesFocus);
        _right.Feed(_input, losesFocus);

        if (Raylib.GetMouseWheelMove() is not 0 and var notches)
            _input.TurnWheel(notches);

        for (var letter = Raylib.GetCharPressed(); letter > 0; letter = Raylib.GetCharPressed())
        {
            // A keyboard can send half of a surrogate pair, which is no letter.
            if (Rune.IsValid(letter))
                _input.Type(char.ConvertFromUtf32(letter));
        }

        FeedKeys();
        HoldPictureKey();
    }

    // On F12 the library would stop the game to save a picture of it, over the last run's, but not while it takes the key for held.
    // So the game itself has no F12.
    private static unsafe void HoldPictureKey()
    {
        var holding = new AutomationEvent { Type = SetKeyDownEvent };
        holding.Params[0] = (int)KeyboardKey.F12;
        Raylib.PlayAutomationEvent(holding);
    }

    private void FeedKeys()
    {
        _struck.Clear();

        for (var code = Raylib.GetKeyPressed(); code != 0; code = Raylib.GetKeyPressed())
            _struck.Add((KeyboardKey)code);

        // After a release that went elsewhere, the next stroke comes as a repeat.
        if (_struck.Contains(KeyboardKey.LeftAlt) || Raylib.IsKeyPressedRepeat(KeyboardKey.LeftAlt))
            _altStruckAt = Stopwatch.GetTimestamp();

        var isAltDown = Raylib.IsKeyDown(KeyboardKey.LeftAlt) && Stopwatch.GetElapsedTime(_altStruckAt).TotalSeconds < LongestAlt;

        // It may have come up in the same frame in which Enter went down.
        var hadAlt = isAltDown || _input.IsHeld(Key.Alt) || _struck.Contains(KeyboardKey.LeftAlt);

        if (_struck.Contains(KeyboardKey.F11) || (hadAlt && _struck.Remove(KeyboardKey.Enter)))
            _window.IsFullScreen = !_window.IsFullScreen;

        for (var index = 0; index < Keys.Length; index++)
        {
            var (key, first, second) = Keys[index];

            // The Enter that has switched to full screen must not press a button by its repeats.
            if (_struck.Contains(first) || _struck.Contains(second) || (_keysDown[index] && Raylib.IsKeyPressedRepeat(first)))
                _input.SetKey(key, _keysDown[index] = true);

            if (_keysDown[index] && (key == Key.Alt ? !isAltDown : !Raylib.IsKeyDown(first) && !Raylib.IsKeyDown(second)))
                _input.SetKey(key, _keysDown[index] = false);
        }
    }

    private static (Key, KeyboardKey, KeyboardKey) Map(Key key) => key switch
    {
        Key.Enter => (key, KeyboardKey.Enter, KeyboardKey.KpEnter),
        Key.Shift => (key, KeyboardKey.LeftShift, KeyboardKey.RightShift),
        Key.Control => (key, KeyboardKey.LeftControl, OperatingSystem.IsMacOS() ? KeyboardKey.LeftSuper : KeyboardKey.RightControl),
        Key.Alt => (key, KeyboardKey.LeftAlt, KeyboardKey.LeftAlt),
        Key.BackQuote => (key, KeyboardKey.Grave, KeyboardKey.Grave),
        >= Key.D0 and <= Key.D9 => (key, KeyboardKey.Zero + (key - Key.D0), KeyboardKey.Kp0 + (key - Key.D0)),
        _ => (key, Enum.Parse<KeyboardKey>(key.ToString()), Enum.Parse<KeyboardKey>(key.ToString())),
    };

    private sealed class SystemClipboard : Clipboard
    {
        public override string Text
        {
            get => Raylib.GetClipboardText_() ?? "";
            set => Raylib.SetClipboardText(value);
        }
    }
}
