using Engine.Input;

namespace Engine.Ui;

/// <summary>What the pointer did, in canvas units.</summary>
/// <param name="Delta">The way since the last event of a drag.</param>
public readonly record struct PointerEvent(Vector2 Position, Vector2 PressPosition,
    Vector2 Delta, PointerButton Button = PointerButton.Primary)
{
    public Vector2 Travel => Position - PressPosition;

    public bool IsSideways => Math.Abs(Travel.X) > Math.Abs(Travel.Y);
}

/// <summary>
/// A component that makes its object's rectangle catch the pointer. Events then rise to the nearest object that handles them.
/// </summary>
public interface ITouchTarget
{
    bool TakesTouches { get; }
}

/// <summary>Hears the pointer go down on its object, and come up again.</summary>
public interface IPressHandler
{
    void OnPointerDown(PointerEvent pointer);

    /// <summary>Follows every press: on release anywhere, when something else takes the drag, or when input is locked.</summary>
    void OnPointerUp(PointerEvent pointer);
}

/// <summary>Hears clicks on its object.</summary>
public interface IClickHandler
{
    /// <summary>Pressed and released over it, with no drag between.</summary>
    void OnClick(PointerEvent pointer);
}

/// <summary>Follows the pointer while it drags from its object.</summary>
public interface IDragHandler
{
    /// <summary>Asked at each move until a handler takes the drag; when it declines, that is offered to the objects above.</summary>
    bool TakesDrag(PointerEvent pointer);

    void OnDragBegin(PointerEvent pointer);

    void OnDrag(PointerEvent pointer);

    void OnDragEnd(PointerEvent pointer);
}

/// <summary>Hears the pointer come onto its object and leave it.</summary>
public interface IHoverHandler
{
    void OnHover(bool inside);
}

/// <summary>Hears the wheel turn over its object.</summary>
public interface IWheelHandler
{
    /// <summary>Takes a turn of the wheel. If the answer is false, the objects above are offered it.</summary>
    bool OnWheel(float notches);
}

/// <summary>Gets the keyboard after a press on it, until a press elsewhere.</summary>
public interface IFocusHandler
{
    void OnFocus(bool focused);

    void OnKeys(InputState input);
}
