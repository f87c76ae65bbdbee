/*
 * Offers the runner to the developer tools and plays it with the Up and Down keys. In each frame
 * Watch checks the character, a second jump that has come due is made, FollowTrail acts on the
 * next trail once its moment has come, and the Down key is set from the running slide and from
 * SeesOverhang. Trails are dealt with one at a time: _done marks the last one, and _lateness holds
 * the timing error already drawn for the next.
 */
using Engine.Physics;
using Kav.Minigames.Runner;
using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.DevTools.Minigames;

internal sealed class RunnerEntry() : MiniGameEntry("runner", index: 1)
{
    /// <summary>
    /// Sorted by mode and then zone, so that the order does not depend on how the modes are stored.
    /// </summary>
    public override IEnumerable<(int Mode, int Zone)> Stages =>
        RunnerStages.Load().Modes.SelectMany(mode => mode.Value.Select((_, zone) => (RunnerGameManager.TypeOf(mode.Key), zone))).Order();

    protected override SimplePlayer MakePlayer(PlayerSkill skill) => skill switch
    {
        PlayerSkill.Clumsy => new RunnerPlayer(error: 0.14f, lapses: 0.25f),
        PlayerSkill.Decent => new RunnerPlayer(error: 0.075f, lapses: 0.09f),
        _ => new RunnerPlayer(error: 0.045f, lapses: 0.035f),
    };
}

/// <summary>Plays the runner with the arrow keys: it follows the trails of coins, and ducks under whatever hangs ahead.</summary>
/// <param name="error">The usual error of its timing, in seconds.</param>
/// <param name="lapses">The share of its moves for which it is badly late.</param>
public sealed class RunnerPlayer(float error, float lapses) : SimplePlayer
{
    /// <summary>How long before and after the middle of a low trail the player slides.</summary>
    private const float SlideSeconds = 0.36f;

    private const float LapseSeconds = 0.3f;

    /// <summary>Whoever a crate has pushed back is at the start point again by then.</summary>
    private const float LongestDelay = 10;

    private readonly Collider[] _seen = new Collider[16];
    /// <summary>
    /// Compared as a pair, the sector's number first and then the place within it.
    /// </summary>
    private (int Sector, float X) _done;
    private float _lateness;
    /// <summary>
    /// Infinity means that no second jump is pending.
    /// </summary>
    private double _secondJump = double.PositiveInfinity;
    private double _slideEnd;
    private Collider? _lastGround;
    private double _lastInPlace;

    private static RunnerCharacterController Hero => RunnerCharacterController.Instance;

    protected override void Play()
    {
        Watch();

        if (Time.Scaled >= _secondJump)
        {
            _secondJump = double.PositiveInfinity;
            Jump();
        }

        if (RunnerMapManager.Instance.ScrollSpeed is > 0 and var speed)
            FollowTrail(speed);

        // The key is set only when its state must change. The parentheses make sure that a slide
        // and an overhang both count.
        if ((Time.Scaled < _slideEnd || SeesOverhang()) is var slides && slides != Hands.IsHeld(Key.Down))
            Hands.SetKey(Key.Down, slides);
    }

    private static void Jump()
    {
        Hands.SetKey(Key.Up, true);
        Hands.SetKey(Key.Up, false);
    }

    private void FollowTrail(float speed)
    {
        if (NextTrail() is not var (sector, trail))
            return;

        // How long before the trail's middle the key must go down, so that the top of the jump, or
        // the middle of the slide, falls on it.
        var lead = trail.Move switch
        {
            RunnerMove.Slide => SlideSeconds,
            RunnerMove.Jump => Hero.commonData.RiseSeconds,
            _ => Hero.commonData.RiseSeconds + RunnerTrail.SecondJumpSeconds,
        };

        // Distance over speed gives the seconds left. With a lead of 0.36 and a lateness of 0.1,
        // the slide starts once 0.26 s are left; the half frame picks the nearest frame instead of
        // the one after. Callers must pass a speed above zero.
        if ((sector.Object.Position.X + trail.X - Hero.Object.Position.X) / speed > lead - _lateness + Time.Delta / 2)
            return;

        (_done, _lateness) = ((sector.Number, trail.X), Slip() + (Luck.Chance(lapses) ? LapseSeconds : 0));
        // A slide begun on time ends 0.36 s after the trail's middle, plus the usual error as a
        // margin. A jump sets 0, which ends a slide still running.
        _slideEnd = trail.Move == RunnerMove.Slide ? Time.Scaled + 2 * SlideSeconds + error : 0;

        if (trail.Move == RunnerMove.Slide)
            return;

        Hands.SetKey(Key.Down, false);
        Jump();

        if (trail.Move == RunnerMove.DoubleJump)
            _secondJump = Time.Scaled + RunnerTrail.SecondJumpSeconds + Slip() - Time.Delta / 2;
    }

    private (RunnerMapSector Sector, RunnerTrail Trail)? NextTrail()
    {
        // The first trail past _done is taken as the next one, so sectors and trails must be
        // listed in the order in which the hero meets them.
        foreach (var sector in RunnerMapManager.Instance.sectorScroller.Sectors)
        {
            foreach (var trail in sector.Data.Trails)
            {
                if ((sector.Number, trail.X).CompareTo(_done) > 0)
                    return (sector, trail);
            }
        }

        return null;
    }

    private bool SeesOverhang()
    {
        var (feet, boxes) = (Hero.Object.Position, RunnerGameManager.Instance.Setup.Hero);
        var count = PhysicsWorld.Current.OverlapBox(
            feet + new Vector3(30, boxes.Body.To - 10, 0), new Vector3(110, 10, 0), yaw: 0, _seen, Layers.MaskOf(Layer.Obstacle));

        foreach (var other in _seen.AsSpan(0, count))
        {
            // Only an obstacle whose lower edge is above the sliding body can be ducked under. One
            // with its centre at 100 and a half height of 40 starts at 60, which clears a slide
            // box that ends at 50.
            if (other.Object.Get<RunnerMapObstacle>() is { data.isBehavior: false }
                && other.Shape.Centre.Y - other.Shape.HalfSize.Y > feet.Y + boxes.Slide.To)
                return true;
        }

        return false;
    }

    /// <summary>
    /// Three even draws add up to a bell-like spread whose standard deviation is error: at 0.14
    /// most slips are small, and none exceeds 0.42 s.
    /// </summary>
    private float Slip() => (Luck.Range(-1f, 1f) + Luck.Range(-1f, 1f) + Luck.Range(-1f, 1f)) * error;

    private void Watch()
    {
        var sole = Hero.Object.Position + new Vector3(0, RunnerGameManager.Instance.Setup.Hero.Body.From, 0);

        // Uses the ground found below the sole in the last frame, so this must run before the new
        // ray replaces it. Being more than one unit under that tile's top, while still within its
        // width, means a fall through it.
        if (_lastGround is { IsActiveAndEnabled: true, Shape: var tile } && Math.Abs(tile.Centre.X - sole.X) < tile.HalfSize.X
            && sole.Y < tile.Centre.Y + tile.HalfSize.Y - 1 && Hero.IsUnderWay)
            Complain($"The character has fallen through the road, to {sole}.");

        // The clock restarts while the hero is within one unit of its start point, so only an
        // unbroken absence adds up.
        if (!Hero.IsUnderWay || Math.Abs(Hero.Object.Position.X - Hero.startPoint.X) < 1)
            _lastInPlace = Time.Scaled;
        else if (Time.Scaled - _lastInPlace > LongestDelay)
            Complain($"The character has been out of place for {LongestDelay} s, at {sole}.");

        var isAbove = PhysicsWorld.Current.Raycast(sole, -Vector3.UnitY, 1000, out var hit, Layers.MaskOf(Layer.Ground))
            && hit.Distance > 0;

        _lastGround = isAbove ? hit.Collider : null;
    }
}
