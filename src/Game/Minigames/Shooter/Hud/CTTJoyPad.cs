namespace Kav.Minigames.Shooter;

/// <summary>
/// A stick that jumps to wherever the pointer is pressed and tells the angle of the drag in every frame. At rest it follows the keys.
/// </summary>
public sealed partial class CTTJoyPad : Component
{
    /// <summary>A drag shorter than this, in canvas units, has no direction of its own, so that a click does not jerk the hero.</summary>
    private const float DeadZone = 8;

    private readonly Subject<Vector2> m_OnMove = new();
    private readonly Subject<float> m_OnChangeAngle = new();
    private readonly Subject<Unit> m_OnRelease = new();

    [Child("sp_Lever")]
    private UiRect m_LeverImage = null!;

    private Vector2? m_BasisPosition;
    private Vector2 joypadDefaultPosition;
    private Vector2 _direction;
    private bool _isArmed;

    /// <summary>How far the lever can leave the middle, in canvas units.</summary>
    public float m_LeverRadius { get; set; }

    /// <summary>While something lies over the game, a press does not start a drag.</summary>
    public bool isOnSkillPopup { get; set; }

    private UiRect Rect => field ??= Object.Get<UiRect>()!;

    /// <summary>The stick's direction, in degrees counter-clockwise from up the screen, from 0 to 360.</summary>
    public Observable<float> ObserveChangeAngle() => m_OnChangeAngle;

    public Observable<Unit> ObserveRelease() => m_OnRelease;

    /// <summary>Starts listening. A button that is already down moves nothing.</summary>
    public void SetStart() => (joypadDefaultPosition, _isArmed) = (Rect.AnchoredPosition, true);

    public void ReleaseLever()
    {
        (m_BasisPosition, _direction) = (null, Vector2.Zero);
        (m_LeverImage.AnchoredPosition, Rect.AnchoredPosition) = (Vector2.Zero, joypadDefaultPosition);
        m_OnRelease.OnNext(Unit.Default);
    }

    protected override void OnUpdate()
    {
        if (!_isArmed)
            return;

        var (input, keys) = (InputState.Current, isOnSkillPopup ? Vector2.Zero : PadKeys.Direction);

        if (input.WasPressed() && !isOnSkillPopup && PadButton.ControlUnderPointer == null)
            Grab(input.Pointer);

        if (input.WasReleased())
            ReleaseLever();

        if (m_BasisPosition is { } middle)
            Push(input.Pointer - middle);
        else if (keys != Vector2.Zero)
            Push(keys.Normalized() * m_LeverRadius);
        else if (_direction != Vector2.Zero)
            ReleaseLever();
    }

    private void Grab(Vector2 pointer)
    {
        if (_direction != Vector2.Zero)
            ReleaseLever();

        m_BasisPosition = pointer;
        Rect.AnchoredPosition += pointer - Rect.CanvasBounds.Centre;
    }

    private void Push(Vector2 offset)
    {
        var length = offset.Length();

        m_LeverImage.AnchoredPosition = length > m_LeverRadius ? offset * (m_LeverRadius / length) : offset;

        if (length >= DeadZone)
            _direction = offset / length;

        if (_direction == Vector2.Zero)
            return;

        m_OnChangeAngle.OnNext((float.RadiansToDegrees(MathF.Atan2(-_direction.X, _direction.Y)) + 360) % 360);
        m_OnMove.OnNext(_direction);
    }
}
