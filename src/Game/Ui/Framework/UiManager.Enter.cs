using Engine.Hosting;

namespace Kav.Ui.Framework;

// The keys of the story, and the Enter key, which presses the gold button where exactly one can be reached, for as long as it is held.
public sealed partial class UiManager
{
    private static readonly Key[] StoryKeys = [Key.Space, Key.Enter, Key.Escape];

    private Button? _heldByEnter;
    private bool _wasTyping;

    // The last in the tree lies in front.
    private static bool IsForStory(Key key) => SceneManager.Current.FindAll<IStoryKeys>().FindLast(story => story.TryUse(key)) is not null;

    // What the story has used means nothing to the screens behind.
    private void HandKeysToStory(InputState input)
    {
        foreach (var key in StoryKeys)
        {
            if (input.WasPressed(key) && !_wasTyping && !InputLock.Current.IsLocked && IsForStory(key))
                input.Take(key);
        }
    }

    // Enter ends the typing in a field earlier in the same frame, and must not do a second thing.
    private void WatchEnterKey(InputState input)
    {
        if (_heldByEnter != null && (InputLock.Current.IsLocked || !input.IsHeld(Key.Enter)))
        {
            _heldByEnter.OnPointerUp(default);
            _heldByEnter = null;
        }

        if (input.WasPressed(Key.Enter) && !_wasTyping && !InputLock.Current.IsLocked && GoldButton() is { } button)
        {
            _heldByEnter = button;
            button.OnPointerDown(default);
            button.OnClick(default);
        }

        _wasTyping = UiEvents.Current.Focus != null;
    }

    // Beside a remark the screen behind stays usable, but the key must not pay there while the remark offers something else.
    private static Button? GoldButton()
    {
        var golds = SceneManager.Current.FindAll<Button>().FindAll(IsReachableGold);

        return golds.Find(button => button.Object.InParents<UiPopup>() is { IsRemark: true }) ?? (golds is [var only] ? only : null);
    }

    // The scanner's great button is golden too, with a picture of its own.
    private static bool IsReachableGold(Button button) =>
        button.IsUsable && button.Object.Get<Image>()?.Picture?.Name is "btn/gold" or "spin"
        && button.Object.InParents<UiBase>() is not { EnterPressesGold: false } && Sight.OpenPoint(button.Object) is not null;
}
