namespace Engine.Graphics;

/// <summary>Something that is seen in the 3D world. It is plain data until a renderer asks, so it costs a headless game nothing.</summary>
public abstract class Visual : Component
{
    /// <summary>Objects on this layer stand above the dark layer.</summary>
    public const int RaisedLayer = 1;

    /// <summary>A longer way in one step is a jump to another place, which must not be smeared.</summary>
    private const float LongestStep = 2;

    private Vector3 _steppedPosition;
    private Vector3 _lastMove;
    private float _steppedYaw;
    private float _lastTurn;
    private bool _hasStepped;

    /// <summary>Hides it without stopping it.</summary>
    public bool Visible { get; set; } = true;

    /// <summary>Whether the dark layer leaves it bright.</summary>
    public bool IsRaised => Object.Layer == RaisedLayer;

    /// <summary>The place at which it is drawn: between its places in the last two battle steps.</summary>
    public Vector3 DrawnPosition => Object.Position - _lastMove * (1 - Time.StepBlend);

    /// <inheritdoc cref="DrawnPosition"/>
    public Matrix4x4 DrawnPlacement
    {
        get
        {
            var placement = Object.LocalToWorld;
            var behind = 1 - Time.StepBlend;
            var position = placement.Translation - _lastMove * behind;

            if (_lastTurn != 0)
                placement *= Matrix4x4.CreateRotationY(float.DegreesToRadians(-_lastTurn * behind));

            placement.Translation = position;
            return placement;
        }
    }

    internal int IndexInWorld { get; set; } = -1;

    internal virtual void RememberStep()
    {
        var (position, yaw) = (Object.Position, Object.Yaw);
        var walked = _hasStepped && Vector3.Distance(position, _steppedPosition) < LongestStep;
        (_lastMove, _lastTurn) = walked ? (position - _steppedPosition, Angles.Delta(_steppedYaw, yaw)) : default;
        (_steppedPosition, _steppedYaw, _hasStepped) = (position, yaw, true);
    }

    protected override void OnEnabled()
    {
        (_lastMove, _lastTurn, _hasStepped) = (default, 0, false);
        VisibleWorld.Current.Add(this);
    }

    protected override void OnDisabled() => VisibleWorld.Current.Remove(this);
}
