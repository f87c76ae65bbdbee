using Engine.Physics;

namespace Kav.Minigames.Bricks;

/// <summary>A ball. It is reflected by all that it meets, but leaves the paddle in the direction that the place of the hit gives.</summary>
public sealed class Ball(GameField game) : Component, IHitter
{
    private const float kTolerance = 0.1f;
    private const int Gears = 3;
    private const float LeastClimb = 0.3f;
    private const float MagnetSeconds = 2;

    private static readonly int Solids = Layers.MaskOf(Layers.Wall, Layers.Square, Layers.Enemy);

    private readonly BallValues _values = game.Values.Ball;
    private Body _body = null!;
    private BallLook _look = null!;
    private Vector3 _startVelocity;

    public event Action? OnContactPaddleEvent;

    public event Action? OnContactBottomEvent;

    public event Action? OnContactWallEvent;

    public event Action? OnContactTopEvent;

    public HitEvents Hits { get; } = new();

    /// <summary>Units a second.</summary>
    public float Speed { get; private set; } = game.Values.Ball.Speed;

    /// <summary>How much faster the ball is than at the start; below 0 it is slower.</summary>
    public float SpeedGain => Speed - _values.Speed;

    public Vector3 Place => Object.Position;

    public Vector3 Velocity => _body.IsFrozen ? default : _body.Velocity;

    /// <summary>Seconds for which the paddle will still hold it; 0 while it is free.</summary>
    public float HeldFor { get; private set; }

    /// <summary>Upwards, leaning by <paramref name="xDir"/>; for 0 any upward direction.</summary>
    public static Vector3 GetDirection(float xDir)
    {
        var way = xDir != 0 ? new Vector2(xDir, 1) : Dice.Rules.InsideCircle();

        return new Vector3(way.X, Math.Abs(way.Y), 0).Normalized();
    }

    public static float GetHitFactor(Vector3 ballPos, Vector3 targetPos, float targetWidth) => (ballPos.X - targetPos.X) / targetWidth;

    /// <summary>The first launch, which every later one repeats.</summary>
    public void Draw(float xDir) => _startVelocity = _body.Velocity = GetDirection(xDir) * Speed;

    public void Pause()
    {
        (_body.IsFrozen, HeldFor) = (true, 0);
        ClearTrails();
    }

    /// <param name="isInitVelocity">Whether it is launched at its first speed, or else flies on as it did.</param>
    public void Resume(bool isInitVelocity, float xDir)
    {
        (_body.IsFrozen, HeldFor) = (false, 0);

        if (!isInitVelocity)
            return;

        (Speed, _body.Velocity) = (_values.Speed, _startVelocity);

        if (_startVelocity == Vector3.Zero)
            Draw(xDir);
    }

    public void ClearTrails() => _look.ClearTrails();

    public void FollowPaddle(float seconds = MagnetSeconds)
    {
        Pause();
        HeldFor = seconds;
    }

    public void ShiftUp() => Shift(_values.Speed + Gears * _values.ShiftGearsGap);

    public void ShiftDown() => Shift(Math.Max(_values.Speed - Gears * _values.ShiftGearsGap, 1));

    internal void ForgetLaunch() => _startVelocity = Vector3.Zero;

    protected override void OnCreated()
    {
        Object.Layer = Layers.Bullet;
        Object.Add(new CircleCollider { Radius = _values.Radius });
        (_body = Object.Add(new Body { Bounce = 1 })).Collided += OnContact;
        _look = Object.Add(new BallLook(this));
    }

    protected override void OnUpdate()
    {
        if (HeldFor > 0 && (HeldFor -= Time.Delta) <= 0)
            Resume(isInitVelocity: true, xDir: 0);

        // A rising ball has been played, and must not be caught from below or squeezed against a wall by a paddle that jumps after it.
        _body.SolidLayers = _body.Velocity.Y > 0 ? Solids : Solids | Layers.MaskOf(Layers.Hero);
    }

    protected override void OnLateUpdate()
    {
        if (HeldFor > 0)
            Object.Position = game.Paddle.GetOnYourMark();
    }

    private void Shift(float limit)
    {
        if (_body.IsFrozen || Math.Abs(Speed - limit) <= kTolerance)
            return;

        Speed += Math.Clamp(limit - Speed, -_values.ShiftGearsGap, _values.ShiftGearsGap);
        _body.Velocity = _body.Velocity.Normalized() * Speed;
    }

    private void OnContact(Collider other, Vector3 normal)
    {
        var spot = Place - normal * _values.Radius;

        _look.Flatten(normal);

        switch (other.Name)
        {
            case "Field_Paddle":
                LeavePaddle(game.Paddle, spot);
                break;
            case "Border_Bottom":
                OnContactBottomEvent?.Invoke();
                break;
            case "Border_Left" or "Border_Right":
                game.Effects.Chime(spot, size: 0.35f, seconds: 0.12f);
                OnContactWallEvent?.Invoke();

                if (Math.Abs(_body.Velocity.Y) < LeastClimb)
                    _body.Velocity = _body.Velocity with { Y = _body.Velocity.Y > 0 ? LeastClimb : -LeastClimb };

                break;
            case "Border_Top":
                game.Effects.Chime(spot, size: 0.35f, seconds: 0.12f);
                OnContactTopEvent?.Invoke();
                break;
        }
    }

    private void LeavePaddle(Paddle paddle, Vector3 spot)
    {
        var factor = GetHitFactor(Place, paddle.Object.Position, paddle.Width);

        (_body.Velocity, _body.SolidLayers) = (GetDirection(factor) * Speed, Solids);
        paddle.Receive(spot, factor);

        if (paddle.IsMagnet)
            FollowPaddle();

        OnContactPaddleEvent?.Invoke();
    }
}
