using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

/// <summary>What an obstacle does once it has been set off.</summary>
public interface RunnerIObstacleCommand
{
    void ExecuteCommand();

    /// <summary>Called in every frame in which the obstacle is out.</summary>
    void Advance();

    /// <summary>Stops it where it is.</summary>
    void DisposeCommand();
}

/// <summary>A command that works in every frame from its start until it is disposed.</summary>
public abstract class RunnerObstacleCommand : RunnerIObstacleCommand
{
    private Moment _started;

    protected static RunnerEffects Effects => RunnerGameManager.Instance.Effects;

    public void ExecuteCommand()
    {
        _started = Moment.Now;
        Start();
    }

    public void Advance()
    {
        if (_started.HasHappened)
            Work(_started.Age);
    }

    public void DisposeCommand() => _started = default;

    protected abstract void Start();

    /// <param name="age">The seconds since its start.</param>
    protected virtual void Work(float age)
    {
    }
}

/// <summary>Drops an obstacle onto the road.</summary>
public sealed class RunnerObstacleFall(RunnerMapObstacle obstacle) : RunnerObstacleCommand
{
    protected override void Start() => obstacle.SetAnimation(AnimationName.Obstacle.Fall, loop: true);

    protected override void Work(float age)
    {
        var thing = obstacle.Object;

        thing.LocalPosition -= thing.Up * (obstacle.data!.speed * UnitSize * Time.Delta);

        if (thing.LocalPosition.Y > 0)
            return;

        thing.LocalPosition = thing.LocalPosition with { Y = 0 };
        obstacle.SetAnimation(AnimationName.Obstacle.On, loop: false);
        Effects.Soot(thing.Position, count: 6);
        RunnerSoundManager.PlaySound(Block_Stalactite_1, semitones: -7);
        DisposeCommand();
    }
}

/// <summary>Lets an obstacle shoot up out of the road, with the sound that its name asks for.</summary>
public sealed class RunnerObstacleRise(RunnerMapObstacle obstacle) : RunnerObstacleCommand
{
    protected override void Start()
    {
        obstacle.SkeletonAnim?.Show(AnimationName.Obstacle.Appear, then: AnimationName.Obstacle.Loop);
        Effects.Soot(obstacle.Object.Position + new Vector3(0, 40, 0), count: 3);

        if (obstacle.IsNamed("rock") && obstacle.isManySound)
            RunnerSoundManager.CheckPlaySound(Block_Stalactite_Many);
        else if (obstacle.IsNamed("rock"))
            obstacle.CheckPlaySound(RunnerSoundManager.Pick(Block_Stalactite_1, Block_Stalactite_4));
        else if (obstacle.IsNamed("flower"))
            obstacle.CheckPlaySound(FlowerSound());
        else if (obstacle.IsNamed("firecolumn"))
            obstacle.CheckPlaySound(Block_Lava_Appear);
    }

    // All followers in one sector take the same sound, so that only the first of them is heard.
    private RunnerDefine.Sound FlowerSound() => obstacle.isMultiSound
        ? Block_Flower_Appear_1 + (obstacle.Object.InParents<RunnerMapSector>()?.Number ?? 0) % 3
        : RunnerSoundManager.Pick(Block_Flower_Appear_1, Block_Flower_Appear_3);
}

/// <summary>Moves an obstacle at an even speed to the left end of its sector.</summary>
public class RunnerObstacleSlide(RunnerMapObstacle obstacle, float delay) : RunnerObstacleCommand
{
    private float _from;

    protected RunnerMapObstacle Obstacle => obstacle;

    protected override void Start()
    {
        _from = obstacle.Object.LocalPosition.X;
        obstacle.SetAnimation(AnimationName.Obstacle.Loop, loop: true);
    }

    protected override void Work(float age)
    {
        var way = Math.Max(age - delay, 0) * obstacle.data!.speed * UnitSize;

        obstacle.Object.LocalPosition = obstacle.Object.LocalPosition with { X = Math.Max(_from - way, 0) };
    }
}

/// <summary>Rolls an obstacle at the character, after its delay and with the sound that its name asks for.</summary>
public sealed class RunnerObstacleRush(RunnerMapObstacle obstacle) : RunnerObstacleSlide(obstacle, obstacle.data!.delay)
{
    protected override void Start()
    {
        base.Start();

        if (Obstacle.IsNamed("rock"))
            RunnerSoundManager.CheckPlaySound(Block_Cave_Rock);
        else if (Obstacle.IsNamed("log"))
            RunnerSoundManager.SmartPlaySound(Obstacle.Object, Block_Log, isLoop: false);
    }
}
