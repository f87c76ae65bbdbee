using System.Runtime.InteropServices;
using Engine.Input;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>Feeds mouse and keyboard into the loop, and switches to full screen on F11 or Alt and Enter.</summary>
internal sealed unsafe class DesktopInput
{
    private const int StickyMouseButtons = 0x00033003;

    private static readonly (Key Key, KeyboardKey First, KeyboardKey Second)[] Keys = [.. Enum.GetValues<Key>().Select(Map)];

    private readonly Window _window;
    private readonly InputState _input = InputState.Current;
    private readonly bool[] _keysDown = new bool[Keys.Length];
    private readonly bool[] _buttonsDown = new bool[2];
    private readonly List<KeyboardKey> _struck = [];
    private readonly delegate* unmanaged[Cdecl]<nint, int, int> _stickyButton;
    private readonly nint _nativeWindow;

    public DesktopInput(Window window)
    {
        _window = window;
        _input.Clipboard = new SystemClipboard();

        // The library only knows how a button stands after a frame, and so loses a tap that is over within one.
        // The layer below it can hold such a press until it is asked, where the build lets us reach it.
        if (NativeLibrary.TryLoad(Raylib.NativeLibName, typeof(Raylib).Assembly, null, out var library)
            && NativeLibrary.TryGetExport(library, "glfwGetCurrentContext", out var context)
            && NativeLibrary.TryGetExport(library, "glfwSetInputMode", out var setMode)
            && NativeLibrary.TryGetExport(library, "glfwGetMouseButton", out var getButton))
        {
            _nativeWindow = ((delegate* unmanaged[Cdecl]<nint>)context)();
            ((delegate* unmanaged[Cdecl]<nint, int, int, void>)setMode)(_nativeWindow, StickyMouseButtons, 1);
            _stickyButton = (delegate* unmanaged[Cdecl]<nint, int, int>)getButton;
        }
    }

    public void Feed()
    {
        var pointer = _window.Viewport.ToCanvas(Raylib.GetMousePosition());

        if (pointer != _input.Pointer)
            _input.MovePointer(pointer);

        FeedButton(PointerButton.Primary, MouseButton.Left);
        FeedButton(PointerButton.Secondary, MouseButton.Right);

        if (Raylib.GetMouseWheelMove() is not 0 and var notches)
            _input.TurnWheel(notches);

        for (var letter = Raylib.GetCharPressed(); letter > 0; letter = Raylib.GetCharPressed())
            _input.Type(char.ConvertFromUtf32(letter));

        FeedKeys();
    }

    private void FeedButton(PointerButton button, MouseButton native)
    {
        var isDown = _stickyButton is null ? (bool)Raylib.IsMouseButtonDown(native) : _stickyButton(_nativeWindow, (int)native) != 0;

        if (isDown != _buttonsDown[(int)button])
            _input.SetButton(button, _buttonsDown[(int)button] = isDown);
    }

    private void FeedKeys()
    {
        _struck.Clear();

        for (var code = Raylib.GetKeyPressed(); code != 0; code = Raylib.GetKeyPressed())
            _struck.Add((KeyboardKey)code);

        if (_struck.Contains(KeyboardKey.F11) || (Raylib.IsKeyDown(KeyboardKey.LeftAlt) && _struck.Remove(KeyboardKey.Enter)))
            _window.IsFullScreen = !_window.IsFullScreen;

        for (var index = 0; index < Keys.Length; index++)
        {
            var (key, first, second) = Keys[index];

            if (_struck.Contains(first) || _struck.Contains(second) || Raylib.IsKeyPressedRepeat(first))
                _input.SetKey(key, _keysDown[index] = true);

            if (_keysDown[index] && !Raylib.IsKeyDown(first) && !Raylib.IsKeyDown(second))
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
