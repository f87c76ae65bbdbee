using Engine.Hosting;

namespace Kav.Ui.Framework;

// The keys of the story, and the Enter key, which presses the gold button where exactly one can be reached, for as long as it is held.
// Space does the same in a window that only tells something, so that whoever reads the story by it is not stopped there.
public sealed partial class UiManager
{
    private static readonly Key[] StoryKeys = [Key.Space, Key.Enter, Key.Escape];

    private readonly Hand _keys = new();

    // Empty but for the search, which runs in every frame while hands are busy, and must make no garbage.
    private readonly List<Button> _mainButtons = [];

    private Button? _heldByKey;
    private Key _mainKey;
    private bool _wasTyping;

    /// <summary>The button that the Enter key presses as things stand.</summary>
    /// <remarks>Beside a remark the screen behind stays usable, but the key must not pay there while the remark offers something else.</remarks>
    public static Button? MainButton
    {
        get
        {
            var buttons = SceneManager.Current.FindAll(Instance._mainButtons);

            buttons.RemoveAll(static button => !IsReachableMain(button));

            var main = buttons.Find(static button => button.Object.InParents<UiPopup>() is { IsRemark: true })
                ?? (buttons is [var only] ? only : null);

            buttons.Clear();
            return main;
        }
    }

    /// <summary>Presses the gold button for an Enter key that came too early.</summary>
    internal void PressMain()
    {
        if (_keys.Press())
            MainButton?.OnClick(default);
    }

    // The last in the tree lies in front.
    private static bool IsForStory(Key key) => SceneManager.Current.FindAll<IStoryKeys>().FindLast(story => story.TryUse(key)) is not null;

    // A key that has turned a page of the story must not press a button behind it as well.
    private void HandKeysToStory(InputState input)
    {
        foreach (var key in StoryKeys)
        {
            if (input.WasPressed(key) && !_wasTyping && !InputLock.Current.IsLocked && IsForStory(key))
            {
                _keys.Watch(null);
                _keys.Press();
                input.Take(key);
            }
        }
    }

    private void WatchKeys()
    {
        if (Hand.AreBusy)
            _keys.Watch((_framed ?? MainButton)?.Object);
    }

    // Enter ends the typing in a field earlier in the same frame, and must not do a second thing.
    private void WatchMainKeys(InputState input)
    {
        if (_heldByKey != null && (InputLock.Current.IsLocked || !input.IsHeld(_mainKey)))
        {
            _heldByKey.OnPointerUp(default);
            _heldByKey = null;
        }

        var key = input.WasPressed(Key.Enter) ? Key.Enter : Key.Space;
        var isLocked = InputLock.Current.IsLocked;

        if (isLocked && input.WasPressed(Key.Enter) && !_wasTyping)
            (FrontDialog as Popup_MessageBox)?.KeepEnter();

        if (isLocked && input.WasPressed())
            (FrontDialog as Popup_MessageBox)?.KeepClick(input.Pointer);

        if (input.WasPressed(key) && !_wasTyping && _keys.Press(isEarly: isLocked) && !isLocked && MainButtonFor(key) is { } button)
        {
            (_heldByKey, _mainKey) = (button, key);
            button.OnPointerDown(default);
            button.OnClick(default);
        }

        // A scroll bar keeps the keyboard after a drag, but has no use for these keys.
        _wasTyping = UiEvents.Current.Focus?.Get<InputField>() != null;
    }

    private static Button? MainButtonFor(Key key) =>
        MainButton is { } button && (key == Key.Enter || button.Object.InParents<UiPopup>() is { OnlyTells: true }) ? button : null;

    private static bool IsReachableMain(Button button) =>
        button is { Role: ControlRole.Main, IsUsable: true }
        && button.Object.InParents<UiBase>() is not { EnterPressesMain: false } && Sight.OpenPoint(button.Object) is not null;
}
