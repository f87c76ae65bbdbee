using Engine.Input;

namespace Engine.Ui;

/// <summary>
/// A value between two ends, shown by a filled image and a knob. Unless they are set, these are its children sp_Fill and sp_Knob.
/// </summary>
public class Slider : Control, IDragsAtOnce, IFocusHandler
{
    private const int Steps = 10;

    private readonly Subject<float> _changed = new();
    private bool _isFillSet;
    private float _value;
    private float _grip;

    // The knob must stay under the pointer, which it would not on a slider that shrinks when pressed.
    protected override void OnStateChanged(ControlState state, bool instant) =>
        base.OnStateChanged(state == ControlState.Pressed ? ControlState.Highlighted : state, instant);

    public Image? Fill
    {
        get => field ??= _isFillSet ? null : Object.FindByName<Image>("sp_Fill");
        set => (field, _isFillSet) = (value, true);
    }

    public UiRect? Knob { get => field ??= Object.FindByName<UiRect>("sp_Knob"); set; }

    /// <summary>The way in which the value grows.</summary>
    public FillWay Way { get; set => Reapply(ref field, value); }

    public float MinValue { get; set => Reapply(ref field, value); }

    public float MaxValue { get; set => Reapply(ref field, value); } = 1;

    public bool WholeNumbers { get; set => Reapply(ref field, value); }

    public float Value
    {
        get => _value;
        set => Set(value, announce: true);
    }

    /// <summary>The value as a share of the way from the least to the most.</summary>
    public float Share
    {
        get => MaxValue > MinValue ? (_value - MinValue) / (MaxValue - MinValue) : 0;
        set => Value = float.Lerp(MinValue, MaxValue, Math.Clamp(value, 0, 1));
    }

    /// <summary>The present value on subscribing, then every change.</summary>
    public Observable<float> Values => _changed.Prepend(() => _value);

    public Observable<float> Changed => _changed;

    /// <summary>How far an arrow key moves the value.</summary>
    public float StepSize => WholeNumbers ? 1 : (MaxValue - MinValue) / Steps;

    protected int Axis => AxisOf(Way);

    protected bool IsReversed => RunsBackwards(Way);

    /// <summary>The share of the track that the knob itself takes.</summary>
    protected virtual float KnobShare => 0;

    private UiRect Track => Knob != null && Knob.Parent is { } track ? track : Rect;

    public void SetSilently(float value) => Set(value, announce: false);

    /// <param name="includeRectLayouts">Whether its rectangle and all its parts are turned and mirrored to suit the new way.</param>
    public void SetDirection(FillWay way, bool includeRectLayouts)
    {
        if (includeRectLayouts && AxisOf(way) != Axis)
            Rect.FlipAxes();

        if (includeRectLayouts && RunsBackwards(way) != IsReversed)
            Rect.Mirror(AxisOf(way));

        Way = way;
    }

    /// <summary>One step up, or with -1 down.</summary>
    public void Step(int direction) => Value += direction * StepSize;

    public void OnFocus(bool focused)
    {
    }

    /// <summary>Moves the knob by the two arrows along it, once it has been touched.</summary>
    public void OnKeys(InputState input)
    {
        var (back, forth) = Axis == 0 ? (Key.Left, Key.Right) : (Key.Down, Key.Up);

        if (IsUsable && input.WasStruck(back) != input.WasStruck(forth))
            Step(input.WasStruck(forth) == IsReversed ? -1 : 1);
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        _grip = Knob != null && Knob.CanvasBounds.Contains(pointer.Position) ? ShareAt(pointer.Position) - Share : 0;
        OnDrag(pointer);
    }

    public bool TakesDrag(PointerEvent pointer) => IsUsable;

    public virtual void OnDragBegin(PointerEvent pointer)
    {
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (IsUsable)
            Share = ShareAt(pointer.Position) - _grip;
    }

    public virtual void OnDragEnd(PointerEvent pointer)
    {
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowValue();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();

        if (UiEvents.Current.Focus == Object)
            UiEvents.Current.Focus = null;
    }

    protected virtual void ShowValue()
    {
        if (Fill != null)
            (Fill.FillWay, Fill.Amount) = (Way, Share);

        if (Knob == null)
            return;

        var start = (IsReversed ? 1 - Share : Share) * (1 - KnobShare);
        (Knob.AnchorMin, Knob.AnchorMax) = (Knob.AnchorMin.WithElement(Axis, start), Knob.AnchorMax.WithElement(Axis, start + KnobShare));
    }

    private static int AxisOf(FillWay way) => way is FillWay.Up or FillWay.Down ? 1 : 0;

    private static bool RunsBackwards(FillWay way) => way is FillWay.Left or FillWay.Down;

    private float ShareAt(Vector2 canvasPoint)
    {
        var (track, point) = (Track.Bounds, Track.ToLocal(canvasPoint));
        var share = ((point - track.Min)[Axis] / Math.Max(track.Size[Axis], 1) - KnobShare / 2) / Math.Max(1 - KnobShare, 0.01f);
        return IsReversed ? 1 - share : share;
    }

    private void Set(float value, bool announce)
    {
        var before = _value;
        _value = float.IsNaN(value) ? MinValue : Math.Clamp(value, MinValue, Math.Max(MinValue, MaxValue));
        _value = WholeNumbers ? MathF.Round(_value) : _value;
        ShowValue();

        if (announce && _value != before)
            _changed.OnNext(_value);
    }

    private void Reapply<T>(ref T field, T value)
    {
        field = value;
        Value = _value;
    }
}

/// <summary>A slider whose knob is as long as the share of the content that can be seen.</summary>
public class Scrollbar : Slider
{
    private const float ShortestKnob = 0.08f;

    /// <summary>The share of the content that is to be seen, from 0 to 1, and so the length of the knob.</summary>
    public float VisibleShare
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            ShowValue();
        }
    }

    /// <summary>Canvas units by which the knob is longer than its share of a track that is that much shorter than the bar.</summary>
    public float KnobOverhang { get; set; }

    protected override float KnobShare => Math.Max(VisibleShare, ShortestKnob);

    protected override void ShowValue()
    {
        base.ShowValue();

        if (Knob == null)
            return;

        (Knob.WidthRule, Knob.HeightRule) = (Sizing.Given, Sizing.Given);
        Knob.SizeDelta = Knob.SizeDelta.WithElement(Axis, KnobOverhang);
    }
}
