using Engine.Graphics;

namespace Kav.Minigames.Match3;

/// <summary>Hears of the pointer at a place in the world.</summary>
public delegate void MouseEvents(Vector2 pos);

/// <summary>Reports the pointer in the coordinates of a flat world.</summary>
public sealed class InputHandler(FlatWorld world) : Component
{
    private Vector2 mousePos;
    private Vector2 _delta;
    private bool down;

    public event MouseEvents? OnDown;

    /// <summary>Only while the button is held.</summary>
    public event MouseEvents? OnMove;

    public event MouseEvents? OnUp;

    public event MouseEvents? OnDownRight;

    /// <summary>Whether something of the UI takes the pointer, or nothing may.</summary>
    public static bool IsOverUi => EventSystemManager.IsLock || HitTest.Top(InputState.Current.Pointer) != null;

    public Vector2 Pointer => world.ToWorld(InputState.Current.Pointer).AsVector2();

    /// <summary>The place before the last move, minus the one after it.</summary>
    public Vector2 GetMouseDelta() => _delta;

    protected override void OnUpdate()
    {
        var (input, position) = (InputState.Current, Pointer);

        if (input.WasPressed())
        {
            (mousePos, down) = (position, true);
            OnDown?.Invoke(position);
        }

        if (down && position != mousePos)
        {
            (_delta, mousePos) = (mousePos - position, position);
            OnMove?.Invoke(position);
        }

        if (down && !input.IsHeld())
        {
            down = false;
            OnUp?.Invoke(position);
        }

        if (input.WasPressed(PointerButton.Secondary))
            OnDownRight?.Invoke(position);
    }
}
