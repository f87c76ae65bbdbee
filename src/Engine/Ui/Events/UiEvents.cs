using Engine.Input;

namespace Engine.Ui;

/// <summary>Turns the pointer, the wheel and the keys into events on UI objects, once a frame and not while input is locked.</summary>
public sealed class UiEvents
{
    internal const float DragThreshold = 12;

    /// <summary>How far, in canvas units, a hand that rests on one spot may drift.</summary>
    private const float Drift = 24;

    private readonly InputState _input = InputState.Current;
    private readonly InputLock _lock = InputLock.Current;
    private readonly Subject<SceneObject> _clickedAny = new();
    private readonly Hand _hand = new();
    private bool _hadFocus;
    private SceneObject? _hit;
    private SceneObject? _pressed;
    private SceneObject? _clickable;
    private SceneObject? _hovered;
    private Component? _dragged;
    private PointerEvent _last;

    /// <summary>Where the hand has made its last press, until it moves on from there.</summary>
    private Vector2? _handAt;

    public UiEvents() => GameLoop.Current.On(FramePhase.UiEvents, Dispatch);

    public static UiEvents Current => GameLoop.Current.Service<UiEvents>();

    /// <summary>Every object that is about to get a click.</summary>
    public Observable<SceneObject> ClickedAny => _clickedAny;

    public bool IsPointerOverUi => HitTest.Top(_input.Pointer) != null;

    /// <summary>The object that gets the keyboard.</summary>
    public SceneObject? Focus
    {
        get;
        set
        {
            if (field == value)
                return;

            var former = field;
            field = value;
            Send(former, false, static (IFocusHandler handler, bool focused) => handler.OnFocus(focused));
            Send(value, true, static (IFocusHandler handler, bool focused) => handler.OnFocus(focused));
        }
    }

    /// <summary>The object itself or the nearest above it with an enabled handler of that kind.</summary>
    public static SceneObject? Nearest<THandler>(SceneObject? target) where THandler : class
    {
        for (; target != null; target = target.Parent)
        {
            foreach (var component in target.Components)
            {
                if (component.Enabled && component is THandler)
                    return target;
            }
        }

        return null;
    }

    /// <summary>Calls every enabled handler of that kind on an object; one that fails is logged.</summary>
    public static void Send<THandler, TArgument>(SceneObject? target, TArgument argument, Action<THandler, TArgument> call)
        where THandler : class
    {
        for (var index = 0; target != null && index < target.Components.Count; index++)
        {
            if (target.Components[index] is { IsActiveAndEnabled: true } component)
                Call(component, argument, call);
        }
    }

    /// <summary>Presses and lets go of whatever lies there, as the player's own click would.</summary>
    public void Click(Vector2 place)
    {
        // What the mouse holds would never hear that it was let go.
        if (_lock.IsLocked || _pressed != null || _dragged != null)
            return;

        Press(place, isMeant: true);
        Release(_last);
    }

    /// <summary>Makes up for a press that came too early. While the hand still holds it, it can slide off or drag as any other.</summary>
    public void PressLate(Vector2 place)
    {
        // What comes under the hand from now on is new to it.
        _handAt = place;
        Press(place, isMeant: _hand.Press());

        if (!_input.IsHeld())
            Release(_last);
    }

    private static void Call<THandler, TArgument>(Component? component, TArgument argument, Action<THandler, TArgument> call)
        where THandler : class
    {
        try
        {
            if (component != null && component is THandler handler)
                call(handler, argument);
        }
        catch (Exception fault)
        {
            Log.Fault(fault, component);
        }
    }

    private void Dispatch()
    {
        var pointer = _last with { Position = _input.Pointer, Delta = _input.Pointer - _last.Position };
        var isMeant = !Hand.AreBusy || WatchHand();

        if (_lock.IsLocked)
        {
            LetGo(pointer);
            Hover(null);
            Send(Focus, _input, static (InputField field, InputState input) => field.TypeAhead(input));
            return;
        }

        if (_input.WasPressed())
            Press(_input.Pointer, isMeant);
        else if (_input.WasReleased())
            Release(pointer);
        else if (_input.IsHeld() && pointer.Delta != Vector2.Zero)
            Move(pointer);

        if (_input.PointerDelta != Vector2.Zero || _input.WasReleased())
            Hover(Nearest<IHoverHandler>(HitTest.Top(_input.Pointer)));

        if (_input.Wheel != 0)
            TurnWheel();

        Send(Focus, _input, static (IFocusHandler handler, InputState input) => handler.OnKeys(input));
    }

    /// <summary>False if there is a press that is not meant for what it hits.</summary>
    private bool WatchHand()
    {
        var top = HitTest.Top(_input.Pointer);
        var isEarly = _lock.IsLocked || (top != null && !UiGroup.Allows(top));

        if (_handAt is not { } pressedAt || Vector2.Distance(pressedAt, _input.Pointer) > Drift)
        {
            _handAt = null;
            _hand.MoveOn();
        }

        _hand.Watch(Nearest<IClickHandler>(top));

        if (!_input.WasPressed())
            return true;

        if (!isEarly)
            _handAt = _input.Pointer;

        return _hand.Press(isEarly);
    }

    /// <param name="isMeant">If not, it may still begin a drag, but presses nothing.</param>
    private void Press(Vector2 place, bool isMeant)
    {
        (_last, _hadFocus) = (new PointerEvent(place, place, Vector2.Zero), _input.HasFocus);
        _hit = HitTest.Top(place);

        // A list that still moves would carry off what has been pressed before the hand lets go.
        _hit?.InParents<ScrollView>()?.Velocity = Vector2.Zero;

        (_pressed, _clickable) = isMeant ? (Nearest<IPressHandler>(_hit), Nearest<IClickHandler>(_hit)) : (null, null);
        Focus = Nearest<IFocusHandler>(_hit);
        Send(_pressed, _last, static (IPressHandler handler, PointerEvent pointer) => handler.OnPointerDown(pointer));
    }

    private void Move(PointerEvent pointer)
    {
        if (_dragged == null && _hit != null && (pointer.Travel.Length() >= DragThreshold || _pressed?.Get<IDragsAtOnce>() is not null))
            BeginDrag(pointer);

        if (_dragged == null)
            return;

        _last = pointer;
        Call(_dragged, pointer, static (IDragHandler handler, PointerEvent pointer) => handler.OnDrag(pointer));
    }

    private void BeginDrag(PointerEvent pointer)
    {
        _dragged = DragTaker(_hit, pointer);

        // Asked again at the next move, and from there on: a hand that drifts aside may still begin to scroll.
        if (_dragged == null)
        {
            _last = pointer;
            return;
        }

        (_hit, _clickable) = (null, null);

        if (_dragged.Object != _pressed)
            EndPress(pointer);

        Call(_dragged, pointer, static (IDragHandler handler, PointerEvent pointer) => handler.OnDragBegin(pointer));
    }

    private static Component? DragTaker(SceneObject? target, PointerEvent pointer)
    {
        for (; target != null; target = target.Parent)
        {
            foreach (var component in target.Components)
            {
                if (component.IsActiveAndEnabled && component is IDragHandler handler && handler.TakesDrag(pointer))
                    return component;
            }
        }

        return null;
    }

    private void Release(PointerEvent pointer)
    {
        if (pointer.Delta != Vector2.Zero)
            Move(pointer);

        // Another window takes the mouse from whoever turns to it. That is no click, but as if the hand had slid off.
        if (_hadFocus && !_input.HasFocus)
        {
            _clickable = null;
            Hover(null);
        }

        // The press ends first: a control that shrinks while it is held would else lose the clicks at its edge.
        var clickable = _clickable;
        LetGo(pointer);

        if (clickable != null && Nearest<IClickHandler>(HitTest.Top(pointer.Position)) != clickable)
            clickable = null;

        if (clickable == null)
            return;

        _clickedAny.OnNext(clickable);
        Send(clickable, pointer, static (IClickHandler handler, PointerEvent pointer) => handler.OnClick(pointer));
    }

    private void LetGo(PointerEvent pointer)
    {
        var dragged = _dragged;
        (_hit, _clickable, _dragged) = (null, null, null);
        EndPress(pointer);
        Call(dragged, pointer, static (IDragHandler handler, PointerEvent pointer) => handler.OnDragEnd(pointer));
    }

    private void EndPress(PointerEvent pointer)
    {
        var pressed = _pressed;
        _pressed = null;
        Send(pressed, pointer, static (IPressHandler handler, PointerEvent pointer) => handler.OnPointerUp(pointer));
    }

    private void Hover(SceneObject? target)
    {
        if (target == _hovered)
            return;

        Send(_hovered, false, static (IHoverHandler handler, bool inside) => handler.OnHover(inside));
        _hovered = target;
        Send(_hovered, true, static (IHoverHandler handler, bool inside) => handler.OnHover(inside));
    }

    private void TurnWheel()
    {
        for (var target = HitTest.Top(_input.Pointer); target != null; target = target.Parent)
        {
            if (target.Get<IWheelHandler>() is { } handler and Component { IsActiveAndEnabled: true } && handler.OnWheel(_input.Wheel))
                return;
        }
    }
}

/// <summary>A handler that follows the pointer from its first move, as a slider must.</summary>
public interface IDragsAtOnce : IDragHandler;
