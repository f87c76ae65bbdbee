namespace Engine.Ui;

/// <summary>Which of its looks a control shows.</summary>
public enum ControlState
{
    Normal,
    Highlighted,
    Pressed,
    Selected,
    Disabled,
}

/// <summary>What a control is among those beside it.</summary>
public enum ControlRole
{
    Usual,

    /// <summary>What most players want next, so that one key presses it.</summary>
    Main,

    /// <summary>It gives something up.</summary>
    Loss,
}

/// <summary>Something the player can press. Its whole rectangle takes touches, and it shows its state.</summary>
public class Control : UiComponent, ITouchTarget, IPressHandler, IHoverHandler
{
    private Subject<PointerEvent>? _pressed;
    private Subject<PointerEvent>? _released;
    private Subject<Unit>? _left;
    private bool _isHeld;
    private bool _isHovered;
    private bool _isSelected;

    /// <summary>When false it looks disabled and does nothing, but still keeps touches from what lies behind.</summary>
    public bool Interactable { get; set => ChangeState(ref field, value); } = true;

    /// <summary>
    /// Whether it shrinks, darkens and greys with its state, children included. Not for one that draws its states itself.
    /// </summary>
    public bool ShadesStates { get; set => ChangeState(ref field, value); } = true;

    public bool TakesTouches { get; set; } = true;

    public ControlRole Role { get; set; }

    /// <summary>
    /// Whether a press pays, gives something up or agrees to something. It then takes only presses that are meant for it: see
    /// <see cref="Hand"/>.
    /// </summary>
    public bool IsBinding { get => field || Role == ControlRole.Loss; set; }

    /// <summary>Active, enabled, interactable, and no group above says otherwise.</summary>
    public bool IsUsable => Interactable && IsActiveAndEnabled && UiGroup.Allows(Object);

    public ControlState State =>
        !Interactable ? ControlState.Disabled
        : _isHeld ? ControlState.Pressed
        : _isSelected ? ControlState.Selected
        : _isHovered ? ControlState.Highlighted
        : ControlState.Normal;

    /// <summary>Every press that is meant for it, usable or not.</summary>
    public Observable<PointerEvent> Pressed => _pressed ??= new();

    public Observable<PointerEvent> Released => _released ??= new();

    /// <summary>The pointer has moved off the control.</summary>
    public Observable<Unit> Left => _left ??= new();

    /// <summary>Whether it has the keyboard.</summary>
    protected bool IsSelected
    {
        get => _isSelected;
        set => ChangeState(ref _isSelected, value);
    }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        ChangeState(ref _isHeld, IsUsable);
        _pressed?.OnNext(pointer);
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        ChangeState(ref _isHeld, false);
        _released?.OnNext(pointer);
    }

    public virtual void OnHover(bool inside)
    {
        ChangeState(ref _isHovered, inside);

        if (!inside)
            _left?.OnNext(Unit.Default);
    }

    protected override void OnEnabled() => OnStateChanged(State, instant: true);

    protected override void OnDisabled()
    {
        (_isHeld, _isHovered, _isSelected) = (false, false, false);
        OnStateCleared();
    }

    /// <summary>Shows a state; it is instant when the control has just been enabled.</summary>
    protected virtual void OnStateChanged(ControlState state, bool instant) =>
        Rect.SetPose(PoseSource.Control, ShadesStates ? StatePoses.Of(state) : UiPose.Rest);

    /// <summary>Takes back what <see cref="OnStateChanged"/> did, when the control is switched off.</summary>
    protected virtual void OnStateCleared() => Rect.SetPose(PoseSource.Control, UiPose.Rest);

    /// <summary>Shakes it, to say that a press has not counted.</summary>
    internal void Refuse() => Object.GetOrAdd<UiClips>().Play(ClipSet.Refuse);

    /// <summary>Plays the clips that the template gives its object for being hit.</summary>
    protected void ShowHit()
    {
        if (Object.Get<UiClips>() is { } clips)
            clips.Play(ClipSet.Hit);
    }

    private void ChangeState(ref bool flag, bool value)
    {
        if (flag == value)
            return;

        flag = value;

        if (IsCreated && IsActiveAndEnabled)
            OnStateChanged(State, instant: false);
    }
}
