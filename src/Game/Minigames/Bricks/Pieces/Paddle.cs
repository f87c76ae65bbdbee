/*
 * Holds the paddle's place, size and skills, and raises events for what others must act on. An
 * item reaches ApplyItem, which sets the time and hands the name to ApplySkill; size, magnet and
 * launcher are changed here through Fit, while the other items only raise events. OnUpdate runs
 * down either the respawn or the skill, and fires the missiles. A ball calls Receive and then
 * reads IsMagnet to learn whether it is held.
 */
using Engine.Physics;

namespace Kav.Minigames.Bricks;

/// <summary>The player's paddle, and the skills that items give it. A size lasts until the next; magnet and launcher run out.</summary>
public sealed class Paddle(GameField game) : Component
{
    public const float Reach = 3.7f;
    public const float SmallWidth = 1.89f;
    public const float MiddleWidth = 2.12f;
    public const float BigWidth = 2.69f;

    private const float SecondsBetweenMissiles = 0.333f;

    private readonly PaddleValues _values = game.Values.Paddle;
    private CapsuleCollider _collider = null!;
    /// <summary>
    /// Seconds since the last shot, counted only while the launcher is on.
    /// </summary>
    private float _timer;
    private float _marginTime;
    /// <summary>
    /// True until the count reaches 0, so that RespawnEnd sounds once and not in each frame of the
    /// second half of the margin.
    /// </summary>
    private bool _isMargin;

    public event Action<string>? OnPlaySfxEvent;

    public event Action? OnApplySlowSkillEvent;

    public event Action? OnApplyFastSkillEvent;

    public event Action? OnApplyLifeBonusSkillEvent;

    public event Action? OnApplyDisruptionSkillEvent;

    public event Action? OnApplyStopSkillEvent;

    public event Action? OnContactBulletEvent;

    /// <summary>Tells what any of its missiles has hit.</summary>
    public HitEvents MissileHits { get; } = new();

    public Flock<Missile> Missiles { get; private set; } = null!;

    public PaddleLook Look { get; private set; } = null!;

    /// <summary>The lives with which the stage starts.</summary>
    public int Life { get; set; }

    public bool IsMagnet { get; private set; }

    public bool IsMissile { get; private set; }

    public bool IsRespawnFlag { get; private set; }

    /// <summary>Items and bullets pass through it while it respawns, and before the round has begun.</summary>
    public bool IsOutOfReach => IsRespawnFlag || game.GameState is null or EnterState or ReadyState or SetupState;

    /// <summary>Seconds until a lost paddle is back.</summary>
    public float RespawnTime { get; private set; }

    /// <summary>Seconds left of the magnet or the launcher.</summary>
    public float Duration { get; private set; }

    /// <summary>
    /// The collider is the one record of the size, so the look and the ball's hit factor can't
    /// differ from what is hit.
    /// </summary>
    public float Width => _collider.Size.X;

    public float X
    {
        get => Object.Position.X;
        // The limit holds for the paddle's middle, whatever its width. Y and Z are set along with
        // X, so the first X = 0 in OnCreated also brings it to its height.
        set => Object.Position = new Vector3(Math.Clamp(value, -Reach, Reach), _values.Y, 0);
    }

    public Vector3 GetOnYourMark() => Object.Position + new Vector3(_values.OnYourMark, 0);

    /// <summary>One frame's way at a share of the keys' speed, from -1 to 1.</summary>
    public void Move(float h) => X += h * _values.KeySpeed * Time.Delta;

    public void ApplyItem(ItemData itemData, Vector3 itemPosition)
    {
        // An item without a duration leaves the time of a running magnet or launcher as it is.
        if (itemData.Duration > 0)
            Duration = itemData.Duration;

        Look.Catch(itemData, itemPosition);
        ApplySkill(itemData.Name);
    }

    /// <summary>
    /// Sets no Duration: called by itself, it gives a magnet or launcher only the time still left,
    /// and with 0 left the next update ends it. A name not listed here plays just the first sound.
    /// </summary>
    public void ApplySkill(string itemName)
    {
        OnPlaySfxEvent?.Invoke("GetItem");

        switch (itemName)
        {
            case "MAGNET": Fit(MiddleWidth, "MagneticBar", isMagnet: true); break;
            case "REDUCE": Fit(SmallWidth, "SmallBar"); break;
            case "ENLARGE": Fit(BigWidth, "BigBar"); break;
            case "MISSILE": Fit(MiddleWidth, "MissileBar", isMissile: true); break;
            case "SLOW": OnApplySlowSkillEvent?.Invoke(); break;
            case "FAST": OnApplyFastSkillEvent?.Invoke(); break;
            case "LIFE BONUS": OnApplyLifeBonusSkillEvent?.Invoke(); break;
            case "STOP": OnApplyStopSkillEvent?.Invoke(); break;
            case "DISRUPTION":
                OnApplyDisruptionSkillEvent?.Invoke();
                OnPlaySfxEvent?.Invoke("Disruption");
                break;
        }
    }

    /// <param name="marginTime">Half of it passes before the count, and half after it.</param>
    public void StartRespawn(float respawnTime, float marginTime)
    {
        (Duration, IsMagnet, IsMissile, IsRespawnFlag) = (0, false, false, true);
        (RespawnTime, _marginTime, _isMargin) = (respawnTime + marginTime / 2, marginTime / 2, true);
        OnPlaySfxEvent?.Invoke("RespawnStart");
        OnPlaySfxEvent?.Invoke("RespawnLoop");
    }

    /// <summary>A ball has come down on it.</summary>
    internal void Receive(Vector3 spot, float hitFactor)
    {
        Look.Bounce(spot, hitFactor);

        if (IsMagnet)
            OnPlaySfxEvent?.Invoke("AttachBall");
    }

    internal void TakeBullet() => OnContactBulletEvent?.Invoke();

    /// <summary>The round is decided: its skills end and its missiles go.</summary>
    internal void StandDown(bool isWinner)
    {
        (IsMagnet, IsMissile) = (false, false);
        Missiles.ReturnAll();

        if (isWinner)
            Look.Cheer();
    }

    protected override void OnCreated()
    {
        (Object.Layer, X) = (Layers.Hero, 0);
        _collider = Object.Add(new CapsuleCollider { Size = new Vector3(MiddleWidth, _values.Height, 1) });
        Missiles = new(game.Object, "IMG_Missile", () => new Missile(this, _values.MissileBox));
        Look = Object.Add(new PaddleLook(this, game.Effects));
        Object.Add(new PaddleJoystick(this, game.World));
    }

    protected override void OnUpdate()
    {
        // The order matters. A respawn holds up the skills, and the second test takes the frame's
        // time off Duration even when it fails, so that the launcher can go on loading in the same
        // frame.
        if (IsRespawnFlag)
            Respawn();
        else if ((IsMagnet || IsMissile) && (Duration -= Time.Delta) < 0)
            (IsMagnet, IsMissile, Duration) = (false, false, 0);
        else if (IsMissile && (_timer += Time.Delta) >= SecondsBetweenMissiles)
            Fire();
    }

    /// <summary>
    /// Sets the size and both skills together, so that one skill ends the other: ENLARGE drops a
    /// magnet, and MISSILE brings a big paddle back to the middle width.
    /// </summary>
    private void Fit(float width, string sound, bool isMagnet = false, bool isMissile = false)
    {
        (_collider.Size, IsMagnet, IsMissile) = (_collider.Size with { X = width }, isMagnet, isMissile);
        OnPlaySfxEvent?.Invoke(sound);
    }

    private void Respawn()
    {
        // With a respawn time of 3 and a margin of 1, RespawnTime falls from 3.5 to 0, RespawnEnd
        // sounds, and the remaining 0.5 runs down before the flag drops: about 4 seconds in all.
        if ((RespawnTime = Math.Max(RespawnTime - Time.Delta, 0)) > 0)
            return;

        if (_isMargin)
            OnPlaySfxEvent?.Invoke("RespawnEnd");

        (_isMargin, IsRespawnFlag) = (false, (_marginTime -= Time.Delta) > 0);
    }

    private void Fire()
    {
        _timer = 0;
        OnPlaySfxEvent?.Invoke("ShootMissile");

        // One missile leaves for each offset, measured sideways from the mark at which a held ball
        // also sits.
        foreach (var x in _values.MissilesAt)
            Missiles.Take(GetOnYourMark() + new Vector3(x, 0, 0));
    }
}
