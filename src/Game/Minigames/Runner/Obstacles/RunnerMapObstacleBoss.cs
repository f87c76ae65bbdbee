using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

/// <summary>One attack of the boss while it is under way. It goes back to its pool by itself.</summary>
public sealed class RunnerMapObstacleBoss(E_BossSkillType skillType, RunnerAttackData attack)
    : RunnerMapObstacle(new RunnerMapObstacleData { Name = $"{skillType}", Box = attack.Box, Flies = true })
{
    /// <summary>Set before it is executed.</summary>
    public RunnerBossSkillData skillData { get; set; } = null!;

    public RunnerAttackData Attack => attack;

    /// <summary>What warns of the attack or goes with it.</summary>
    public RunnerRig fxAddEffect { get; private set; } = null!;

    public void ShowCollider() => Collider.Enabled = true;

    public void HideCollider() => Collider.Enabled = false;

    public void Complete() => Pool!.Return(this);

    /// <summary>Puts it at a place, turned so that its left points along the attack's way, and shows its extra effect.</summary>
    internal void Aim(Vector3 place)
    {
        var back = skillData.startPos - skillData.endPos;

        (Object.Position, Object.Rotation) = (place, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(back.Y, back.X)));
        fxAddEffect.Show(AnimationName.Obstacle.Hit);
    }

    /// <summary>Plays the sound of a shot: a shorter one in a quick series, and none that one fired with it plays already.</summary>
    internal void PlayShot(RunnerDefine.Sound whole, RunnerDefine.Sound half) =>
        CheckPlaySound(isManySound && !isMultiSound ? half : whole);

    protected override RunnerIObstacleCommand SetDataCommand()
    {
        fxAddEffect = RunnerRig.Create($"{Name}Effect", Object, active: false);

        return skillType switch
        {
            E_BossSkillType.Ball => new RunnerObstacleBossBall(this),
            E_BossSkillType.Laser => new RunnerObstacleBossLaser(this),
            _ => new RunnerObstacleBossRush(this),
        };
    }
}

/// <summary>A ball that swells where it starts, and then flies.</summary>
public sealed class RunnerObstacleBossBall(RunnerMapObstacleBoss obstacle) : RunnerObstacleCommand
{
    protected override void Start()
    {
        obstacle.Aim(obstacle.skillData.startPos);
        obstacle.SkeletonAnim!.Object.SetActive(false);
        obstacle.CheckPlaySound(Boss_Attack_3);
    }

    protected override void Work(float age)
    {
        var share = (age - obstacle.Attack.WindUp) / obstacle.skillData.duration;

        if (share >= 0 && !obstacle.SkeletonAnim!.Object.ActiveSelf)
        {
            obstacle.fxAddEffect.Object.SetActive(false);
            obstacle.SkeletonAnim.Show(AnimationName.Obstacle.Hit, then: AnimationName.Obstacle.Hit);
            obstacle.PlayShot(Boss_Attack_Ball, Boss_Attack_Ball_Half);
        }

        obstacle.Object.Position = Vector3.Lerp(obstacle.skillData.startPos, obstacle.skillData.endPos, Math.Max(share, 0));

        if (share >= 1)
            obstacle.Complete();
    }
}

/// <summary>A line that warns, and then burns for a moment.</summary>
public sealed class RunnerObstacleBossLaser(RunnerMapObstacleBoss obstacle) : RunnerObstacleCommand
{
    private const float WholeSeconds = 2;

    private bool _hasFired;

    protected override void Start()
    {
        _hasFired = false;
        obstacle.Aim(obstacle.skillData.startPos);
        obstacle.Collider.Centre = obstacle.Collider.Centre with { X = -obstacle.Collider.Size.X / 2 };
        obstacle.HideCollider();
        obstacle.SkeletonAnim!.Object.SetActive(false);
        obstacle.CheckPlaySound(Boss_Attack_2);
    }

    protected override void Work(float age)
    {
        if (!_hasFired && age >= obstacle.Attack.WindUp)
        {
            _hasFired = true;
            obstacle.ShowCollider();
            obstacle.SkeletonAnim!.Show(AnimationName.Obstacle.Hit);
            obstacle.PlayShot(Boss_Attack_Laser, Boss_Attack_Laser_Half);
            Effects.Burst(RunnerEffects.Tone.Pink, obstacle.Object.Position);
        }
        else if (age >= WholeSeconds)
        {
            obstacle.Complete();
        }
        else if (age >= obstacle.Attack.WindUp + obstacle.Attack.Duration)
        {
            obstacle.HideCollider();
        }
    }
}

/// <summary>The boss itself, diving across the screen from wherever it is.</summary>
public sealed class RunnerObstacleBossRush(RunnerMapObstacleBoss obstacle) : RunnerObstacleCommand
{
    private Vector3 _from;

    protected override void Start()
    {
        obstacle.Aim(_from = obstacle.Object.Parent!.Position);
        obstacle.SetAnimation(AnimationName.Boss.Attack1_Loop, loop: true);
    }

    protected override void Work(float age)
    {
        obstacle.Object.Position = Vector3.Lerp(_from, obstacle.skillData.endPos, age / obstacle.skillData.duration);

        if (age >= obstacle.skillData.duration)
            obstacle.Complete();
    }
}
