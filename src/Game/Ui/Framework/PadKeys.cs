namespace Kav.Ui.Framework;

/// <summary>The keys that stand in for an on-screen stick.</summary>
public static class PadKeys
{
    /// <summary>From the arrows or W, A, S and D: each axis is -1, 0 or 1, with y up.</summary>
    public static Vector2 Direction =>
        new(Held(Key.Right, Key.D) - Held(Key.Left, Key.A), Held(Key.Up, Key.W) - Held(Key.Down, Key.S));

    /// <summary>The one direction whose key went down in this frame, or zero.</summary>
    public static Vector2 Pressed =>
        Went(Key.Right, Key.D) ? Vector2.UnitX : Went(Key.Left, Key.A) ? -Vector2.UnitX
        : Went(Key.Up, Key.W) ? Vector2.UnitY : Went(Key.Down, Key.S) ? -Vector2.UnitY : Vector2.Zero;

    private static bool Went(Key arrow, Key letter) => InputState.Current.WasPressed(arrow) || InputState.Current.WasPressed(letter);

    private static int Held(Key arrow, Key letter) => InputState.Current.IsHeld(arrow) || InputState.Current.IsHeld(letter) ? 1 : 0;
}
