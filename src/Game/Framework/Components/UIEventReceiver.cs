namespace Kav.Framework.Components;

/// <summary>Tells what the pointer does on its rectangle, in shares of it: from (0, 0) at the lower left to (1, 1).</summary>
public sealed class UIEventReceiver : TouchArea
{
    public Observable<Vector2> OnClickEvent => Clicked.Select(pointer => GetPosition(pointer.Position));

    public Observable<Vector2> OnDownEvent => Pressed.Select(pointer => GetPosition(pointer.Position));

    public Observable<Vector2> OnUpEvent => Released.Select(pointer => GetPosition(pointer.Position));

    /// <summary>Goes on when the pointer leaves the rectangle.</summary>
    public Observable<DragInfo> OnDragEvent => Dragged.Select(pointer => new DragInfo(GetPosition(pointer.Position), pointer.Delta));

    /// <summary>The wheel stands in for two fingers, and each notch counts as 1.</summary>
    public Observable<PinchInfo> OnPinchEvent =>
        WheelTurned.Select(notches => new PinchInfo(GetPosition(InputState.Current.Pointer), notches));

    /// <summary>The outermost canvas above it.</summary>
    public Canvas? rootCanvas => field != null ? field : field = OutermostCanvas(Object);

    /// <param name="screenPosition">In canvas units.</param>
    public Vector2 GetPosition(Vector2 screenPosition) => (Rect.ToLocal(screenPosition) - Rect.Bounds.Min) / Rect.Size;

    private static Canvas? OutermostCanvas(SceneObject? node) => node == null ? null : OutermostCanvas(node.Parent) ?? node.Get<Canvas>();
}

/// <summary>One step of a drag: where the pointer is in shares of the rectangle, and how far it came in canvas units.</summary>
public readonly record struct DragInfo(Vector2 viewportPoint, Vector2 delta);

/// <summary>One step of a pinch: its centre in shares of the rectangle, and its amount.</summary>
public readonly record struct PinchInfo(Vector2 viewportPoint, float delta);
