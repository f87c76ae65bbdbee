namespace Engine.Ui;

/// <summary>
/// An unseen rectangle that reports what the pointer does on it. It takes drags and the wheel only once somebody listens for them.
/// </summary>
public class TouchArea : UiComponent, ITouchTarget, IPressHandler, IClickHandler, IDragHandler, IWheelHandler
{
    private Subject<PointerEvent>? _pressed;
    private Subject<PointerEvent>? _released;
    private Subject<PointerEvent>? _clicked;
    private Subject<PointerEvent>? _dragBegan;
    private Subject<PointerEvent>? _dragged;
    private Subject<PointerEvent>? _dragEnded;
    private Subject<float>? _wheelTurned;

    public bool TakesTouches { get; set; } = true;

    public Observable<PointerEvent> Pressed => _pressed ??= new();

    public Observable<PointerEvent> Released => _released ??= new();

    public Observable<PointerEvent> Clicked => _clicked ??= new();

    public Observable<PointerEvent> DragBegan => _dragBegan ??= new();

    public Observable<PointerEvent> Dragged => _dragged ??= new();

    public Observable<PointerEvent> DragEnded => _dragEnded ??= new();

    /// <summary>Notches of the wheel, which stands in for a pinch.</summary>
    public Observable<float> WheelTurned => _wheelTurned ??= new();

    public virtual void OnPointerDown(PointerEvent pointer) => _pressed?.OnNext(pointer);

    public virtual void OnPointerUp(PointerEvent pointer) => _released?.OnNext(pointer);

    public virtual void OnClick(PointerEvent pointer) => _clicked?.OnNext(pointer);

    public virtual bool TakesDrag(PointerEvent pointer) => (_dragBegan ?? _dragged ?? _dragEnded) is not null;

    public virtual void OnDragBegin(PointerEvent pointer) => _dragBegan?.OnNext(pointer);

    public virtual void OnDrag(PointerEvent pointer) => _dragged?.OnNext(pointer);

    public virtual void OnDragEnd(PointerEvent pointer) => _dragEnded?.OnNext(pointer);

    public virtual bool OnWheel(float notches)
    {
        _wheelTurned?.OnNext(notches);
        return _wheelTurned is not null;
    }
}
