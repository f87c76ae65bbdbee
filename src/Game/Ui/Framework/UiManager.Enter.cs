using Engine.Hosting;

namespace Kav.Ui.Framework;

// The Enter key presses the gold button, where exactly one can be reached.
public sealed partial class UiManager
{
    private const string GoldButton = "btn/gold";

    private bool _wasTyping;

    // Enter ends the typing in a field earlier in the same frame, and must not do a second thing.
    private void WatchEnterKey(InputState input)
    {
        if (input.WasPressed(Key.Enter) && !_wasTyping && !InputLock.Current.IsLocked
            && SceneManager.Current.FindAll<Button>().FindAll(IsReachableGold) is [var button])
            button.OnClick(default);

        _wasTyping = UiEvents.Current.Focus != null;
    }

    private static bool IsReachableGold(Button button) =>
        button.IsUsable && button.Object.Get<Image>()?.Picture?.Name == GoldButton
        && button.Object.InParents<UiBase>() is not { HandlesEnter: true } && Sight.OpenPoint(button.Object) is not null;
}
