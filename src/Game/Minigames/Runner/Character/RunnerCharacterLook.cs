using Engine.Assets.Pictures;
using Engine.Graphics;
using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>Adds to the character's clips what follows from its motion: the poses of a flight, squash, dust and sparks.</summary>
public sealed class RunnerCharacterLook(RunnerCharacterController hero) : Component
{
    /// <summary>Slower than this, up or down, a jump is at its top.</summary>
    private const float FloatingSpeed = 500;

    private const float RocketSeconds = 0.35f;

    /// <summary>Further below the road than this, the character has dropped into a gap.</summary>
    private const float GapDepth = 30;

    private readonly Flipbook _flight = Flipbook.Load("runner/hero/jump1_", count: 3, seconds: 1);
    private readonly Flipbook _fall = Flipbook.Load("runner/hero/fall_", count: 2, seconds: 0.2f);
    private Moment _landed;
    private bool _wasFalling;

    /// <summary>The dark half of a blink. A trace of the figure stays, by which the player can still time a jump.</summary>
    public bool IsBlinkedOut { get; set; }

    private static RunnerEffects Effects => RunnerGameManager.Instance.Effects;

    private Vector3 Feet => Object.Position;

    private Vector3 Rockets => Feet + new Vector3(-70, 80, 0);

    public void ShowJump(bool isSecond)
    {
        if (isSecond)
            Effects.Burst(RunnerEffects.Tone.Gold, Feet + new Vector3(-40, 10, 0), size: 0.6f);
        else
            Effects.Puffs(Feet, count: 2);
    }

    public void ShowHit()
    {
        Effects.Burst(RunnerEffects.Tone.Pink, hero.Centre + new Vector3(40, 0, 0));
        Effects.Soot(hero.Centre, count: 5);
    }

    protected override void OnLateUpdate()
    {
        var (rig, rise) = (hero.anim, hero.rigidbody.Velocity.Y);
        var isRunning = rig.Current is AnimationName.Player.Run or AnimationName.Player.Run2;
        var isInGap = Feet.Y < -GapDepth;

        if (_wasFalling && hero.IsOnGround)
        {
            _landed = Moment.Now;
            Effects.Puffs(Feet, count: 3);
        }

        _wasFalling = rise < -FloatingSpeed;
        rig.Sprite.Order = (int)(isInGap ? RunnerDepth.Fallen : RunnerDepth.Hero);
        rig.Sprite.Stretch *= Vector2.Lerp(Vector2.One, new Vector2(1.18f, 0.82f), _landed.Fall(0.12f));
        rig.Sprite.Alpha = IsBlinkedOut ? 0.25f : 1;
        hero.fxAttackPlane.Object.Position = hero.fxAttackPlane.Object.Position with { X = Feet.X - 220 };

        if (PoseInAir(rig, rise, isRunning, isInGap) is { } pose)
            rig.Sprite.Picture = pose;

        LeaveTraces(rig, isRunning);
    }

    /// <summary>Whether one of the moments that lie so many seconds apart falls into this frame.</summary>
    private static bool Every(float seconds) => (long)(Time.Scaled / seconds) != (long)((Time.Scaled - Time.Delta) / seconds);

    private Picture? PoseInAir(RunnerRig rig, float rise, bool isRunning, bool isInGap)
    {
        if (isInGap && rise < 0)
            return _fall.Frames[_fall.FrameAt(Time.Scaled)];

        var flies = rig.Current == AnimationName.Player.Jump || (rig.Current == AnimationName.Player.Jump2 && rig.Age > RocketSeconds);

        return flies || (isRunning && _wasFalling) ? _flight.Frames[rise > FloatingSpeed ? 0 : rise > -FloatingSpeed ? 1 : 2] : null;
    }

    private void LeaveTraces(RunnerRig rig, bool isRunning)
    {
        if (isRunning && rig.Current == AnimationName.Player.Run2 && Every(0.05f))
            Effects.Sparks(Rockets + new Vector3(-40, 20, 0));

        if (rig is { Current: AnimationName.Player.Jump2, Age: < RocketSeconds } or { Current: AnimationName.Player.Out } && Every(0.04f))
            Effects.Puffs(Feet + new Vector3(rig.Sprite.Offset + new Vector2(-80, 0), 0), size: 0.9f);

        if (hero.IsSlide && hero.IsOnGround && Every(0.06f))
        {
            Effects.Puffs(Feet + new Vector3(-70, 14, 0));
            Effects.Sparks(Feet + new Vector3(100, 6, 0));
        }

        if (hero.abilityMagnetic.IsMagnetic && Every(0.4f))
            Effects.Pull(hero.Centre);

        if (hero.abilitySpeed.IsFaster && Every(0.12f))
            Effects.Streak();
    }
}
