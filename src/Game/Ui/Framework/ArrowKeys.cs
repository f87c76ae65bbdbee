using Engine.Hosting;

namespace Kav.Ui.Framework;

/// <summary>The Left and Right keys, which turn whatever has an arrow on either side.</summary>
public static class ArrowKeys
{
    /// <summary>-1 for Left, 1 for Right, and 0 for neither or while the player may not press anything.</summary>
    public static int Step => InputLock.Current.IsLocked || UiEvents.Current.Focus != null
        ? 0
        : (InputState.Current.WasStruck(Key.Right) ? 1 : 0) - (InputState.Current.WasStruck(Key.Left) ? 1 : 0);

    /// <summary>Presses the button on that side, if the pointer could.</summary>
    public static void Press(Button left, Button right)
    {
        var arrow = Step switch { < 0 => left, > 0 => right, _ => null };

        if (arrow is not null && Sight.OpenPoint(arrow.Object) is not null)
            arrow.OnClick(default);
    }
}
