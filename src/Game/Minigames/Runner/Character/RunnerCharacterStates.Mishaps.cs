using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>After a hit the road stands still for a moment.</summary>
public sealed class RunnerCharacterStateDamage : RunnerCharacterState
{
    protected override void Enter() => Suffer(AnimationName.Player.Damage);

    protected override void Work()
    {
        if (Age < controller.commonData.knockBackDuration)
            return;

        controller.abilitySpeed.Resume();
        controller.Restore();
    }
}

/// <summary>An affect: the character blinks and cannot be hurt.</summary>
public sealed class RunnerCharacterStateImmune : RunnerCharacterState
{
    private const float BlinkSeconds = 0.1f;

    protected override void Enter() => controller.abilityImmune.IsImmune = true;

    protected override void Work()
    {
        controller.Look.IsBlinkedOut = (int)(Age / BlinkSeconds) % 2 == 1;

        if (Age >= controller.commonData.immuneDuration)
            ExitState(controller);
    }

    protected override void Exit() => controller.abilityImmune.IsImmune = controller.Look.IsBlinkedOut = false;
}

/// <summary>An affect: a solid obstacle carries the character towards the left edge of the screen.</summary>
public sealed class RunnerCharacterStatePushed : RunnerCharacterState
{
    /// <summary>Tiles a second by which the character catches up once nothing pushes.</summary>
    private const float CatchUpSpeed = 0.6f;

    protected override void Work() => Object.Position -= new Vector3(Stride, 0, 0);

    // Also without the affect: a solid shoves the character's body whether or not it counts as pushing.
    protected override void OnLateUpdate()
    {
        if (!controller.IsUnderWay)
            return;

        if (!isUpdate)
        {
            var place = Object.Position;
            Object.Position = place.MoveTowards(place with { X = controller.startPoint.X }, CatchUpSpeed * UnitSize * Time.Delta);
        }

        if (Object.Position.X > -ScreenEdge)
            return;

        ExitState(controller);
        controller.abilityShield.Reset();
        controller.Return();
    }
}

/// <summary>Pushed off the screen, the character waits, and then runs back to its start point.</summary>
public sealed class RunnerCharacterStateReturn : RunnerCharacterState
{
    private const float WaySeconds = 0.5f;

    private Tween? _way;

    protected override void Enter()
    {
        Suffer(AnimationName.Player.Hit);
        (controller.rigidbody.IsFrozen, controller.rigidbody.Velocity, _way) = (true, default, null);
    }

    protected override void Work()
    {
        if (_way is null && Age >= controller.commonData.knockBackDuration)
            NextState();
    }

    protected override void Exit()
    {
        _way?.Kill();
        controller.rigidbody.IsFrozen = false;
        controller.abilitySpeed.Resume();
    }

    private void NextState()
    {
        controller.anim.Keep(AnimationName.Player.Run);
        controller.abilitySpeed.Resume();

        // Asked in every frame, until the road that will then be at the start point is no gap.
        if (RunnerGround.At(controller.startPoint.X + controller.abilitySpeed.Velocity * UnitSize * WaySeconds) is not { } ground)
            return;

        controller.Immune();
        _way = this.Tween(
            Object.Position, controller.startPoint with { Y = ground + 10 }, WaySeconds, Clock.Scaled, place => Object.Position = place)
            .OnComplete(controller.Restore);
    }
}

/// <summary>Fallen into a gap, the character waits below until road passes over it, and is put on that.</summary>
public sealed class RunnerCharacterStateReturnRise : RunnerCharacterState
{
    private const float Lowest = -1000;

    /// <summary>How far behind the character the road must reach.</summary>
    private const float Foothold = 100;

    private Moment _risen;

    protected override void Enter() => _risen = default;

    protected override void Work()
    {
        var place = Object.Position;

        if (_risen.HasHappened)
        {
            if (_risen.Age >= controller.commonData.knockBackDuration)
                controller.Restore();
        }
        else if (RunnerGround.At(place.X) is not null && RunnerGround.At(place.X - Foothold) is { } ground)
        {
            (Object.Position, controller.rigidbody.Velocity, _risen) = (place with { Y = ground + 10 }, default, Moment.Now);
            Suffer(AnimationName.Player.Idle);
        }
        else if (place.Y <= Lowest)
        {
            (Object.Position, controller.rigidbody.Velocity) = (place with { Y = Lowest }, default);
        }
    }

    protected override void Exit() => controller.abilitySpeed.Resume();
}

/// <summary>The moment after a mishap: the run goes on, unless the chaser has taken the last life.</summary>
public sealed class RunnerCharacterStateRestore : RunnerCharacterState
{
    protected override void Enter()
    {
        if (controller.gameMode == E_Mode.Escape && controller.abilityLife.lifeAmount < 1)
        {
            RunnerEventManager.Instance.Publish(E_Event.Lose);
            return;
        }

        controller.Immune();
        controller.Run();
    }
}
