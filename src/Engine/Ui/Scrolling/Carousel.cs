namespace Engine.Ui;

/// <summary>
/// Cards side by side, of which one comes to rest in the middle. Its cards are its active children, unless it is given a count.
/// </summary>
public class Carousel : UiComponent, ITouchTarget, IDragHandler, IWheelHandler
{
    public const float SnapSeconds = 0.35f;

    // A flick carries on for as far as it would get in this time.
    private const float FlickSeconds = 0.15f;

    private readonly Value<int> _selected = new();
    private readonly Value<float> _position = new();
    private readonly Value<bool> _dragging = new();
    private readonly Subject<int> _settled = new();
    private readonly List<UiRect> _cards = [];
    private (float From, float To, float Elapsed, float Seconds)? _glide;
    private float _velocity;
    private float _lastPosition;
    private bool _cardsChanged = true;

    /// <summary>Canvas units from one card's middle to the next one's.</summary>
    public float Spacing { get; set; } = 400;

    /// <summary>The scale of the cards beside the middle one.</summary>
    public float SideScale { get; set; } = 1;

    /// <summary>Whether the first card follows the last.</summary>
    public bool Loops { get; set; }

    public bool Draggable { get; set; } = true;

    public bool TakesTouches { get; set; } = true;

    /// <summary>
    /// The number of pages where it moves no children: whoever listens to <see cref="Position"/> places a few reused ones.
    /// </summary>
    public int? VirtualCount { get; set; }

    public int Count => VirtualCount ?? Cards.Count;

    /// <summary>The card that is in the middle or on its way there.</summary>
    public ReadOnlyReactiveProperty<int> Selected => _selected;

    /// <summary>The index that is in the middle, with fractions while it moves.</summary>
    public ReadOnlyReactiveProperty<float> Position => _position;

    public ReadOnlyReactiveProperty<bool> Dragging => _dragging;

    /// <summary>The card that has come to rest.</summary>
    public Observable<int> Settled => _settled;

    public IReadOnlyList<UiRect> Cards
    {
        get
        {
            if (_cardsChanged)
                CollectCards();

            return _cards;
        }
    }

    private bool CanMove => Draggable && Count > 1 && UiGroup.Allows(Object);

    /// <summary>Brings a card to the middle; with 0 seconds at once.</summary>
    public void ScrollTo(int index, float seconds = SnapSeconds)
    {
        if (Count > 0)
            GlideTo(Loops ? MathF.Round(_position.Value + Distance(index)) : index, seconds);
    }

    public virtual bool TakesDrag(PointerEvent pointer) => CanMove && pointer.IsSideways;

    public virtual void OnDragBegin(PointerEvent pointer) =>
        (_glide, _velocity, _lastPosition, _dragging.Value) = (null, 0, _position.Value, true);

    public virtual void OnDrag(PointerEvent pointer)
    {
        var cards = (Rect.ToLocal(pointer.Position - pointer.Delta) - Rect.ToLocal(pointer.Position)).X / Spacing;
        var isBeyond = !Loops && (cards < 0 ? _position.Value < 0 : _position.Value > Count - 1);
        MoveTo(_position.Value + (isBeyond ? cards * ScrollAxis.Stretchiness : cards));
    }

    public virtual void OnDragEnd(PointerEvent pointer)
    {
        _dragging.Value = false;

        if (Count > 0)
            GlideTo(MathF.Round(_position.Value + Math.Clamp(_velocity * FlickSeconds, -1, 1)), SnapSeconds);
    }

    public virtual bool OnWheel(float notches)
    {
        if (CanMove && IsTurn(notches))
            GlideTo(MathF.Round(_glide?.To ?? _position.Value) - Math.Sign(notches), SnapSeconds);

        return CanMove;
    }

    /// <summary>
    /// Whether a turn of the wheel means another card. A touchpad sends many small parts of a notch, which count only while all is at rest.
    /// </summary>
    protected bool IsTurn(float notches) => Math.Abs(notches) >= 1 || _glide is null;

    /// <summary>Puts a card at a distance from the middle, counted in cards.</summary>
    protected virtual void Place(UiRect card, float distance)
    {
        card.AnchoredPosition = card.AnchoredPosition with { X = distance * Spacing };

        if (SideScale != 1)
            card.Object.LocalScale = new Vector3(float.Lerp(1, SideScale, Math.Min(1, Math.Abs(distance))));
    }

    protected override void OnChildrenChanged() => _cardsChanged = true;

    protected override void OnLateUpdate()
    {
        var seconds = Time.UnscaledDelta;

        if (_dragging.Value && seconds > 0)
            (_velocity, _lastPosition) = (float.Lerp(_velocity, (_position.Value - _lastPosition) / seconds, 0.4f), _position.Value);

        if (_glide is { } glide)
            Advance(glide with { Elapsed = glide.Elapsed + seconds });
        else if (_cardsChanged)
            CollectCards();
    }

    private void GlideTo(float target, float seconds)
    {
        target = Loops ? target : Math.Clamp(target, 0, Count - 1);
        var glide = (_position.Value, target, 0f, seconds);
        _glide = glide;
        _selected.Value = ((int)target % Count + Count) % Count;

        if (seconds <= 0 && _glide == glide)
            Advance(glide);
    }

    private void Advance((float From, float To, float Elapsed, float Seconds) glide)
    {
        var arrived = glide.Elapsed >= glide.Seconds;
        _glide = arrived ? null : glide;
        MoveTo(arrived ? glide.To : float.Lerp(glide.From, glide.To, Ease.OutCubic.At(glide.Elapsed / glide.Seconds)));

        if (arrived)
            _settled.OnNext(_selected.Value);
    }

    private float Distance(int index) => Loops ? MathF.IEEERemainder(index - _position.Value, Count) : index - _position.Value;

    private void MoveTo(float position)
    {
        _position.Value = position;

        for (var index = 0; VirtualCount is null && index < Cards.Count; index++)
            Place(_cards[index], Distance(index));
    }

    private void CollectCards()
    {
        _cardsChanged = false;
        _cards.Clear();

        foreach (var child in Object.Children)
        {
            if (child.ActiveSelf && child.Get<UiRect>() is { InFlow: true } card)
                _cards.Add(card);
        }

        MoveTo(_position.Value);
    }
}
