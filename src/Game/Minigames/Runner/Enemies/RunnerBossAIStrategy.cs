using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

/// <summary>
/// The boss of the boss mode. It fires the lists of attacks that the map's triggers hand it, and loses hit points to rockets.
/// </summary>
public sealed class RunnerBossAIStrategy : RunnerBoss<RunnerBossAIStrategy>, RunnerIObservable, RunnerIAdapter
{
    /// <summary>The seconds that a rocket takes to reach it.</summary>
    public const float HitDelay = 0.2f;

    /// <summary>Attacks of one kind that follow each other within these seconds are a series.</summary>
    private const float SeriesSeconds = 0.5f;

    private RunnerObservers lstObserver = null!;
    private Dictionary<E_BossSkillType, RunnerIStrategy> dicStrategy = [];
    private RunnerRig[] fxAura = [];

    public int hp { get; private set; }

    public int hpMax { get; private set; }

    public bool IsBeaten => hp < 1;

    /// <summary>Whether it still attacks.</summary>
    public bool IsFighting => !IsBeaten && !Events.IsOver;

    /// <summary>The obstacle that stands for it in its latest dive.</summary>
    internal RunnerMapObstacleBoss? Dive { get; set; }

    /// <summary>Whether it winds up for a dive, or has not come back from one.</summary>
    internal bool IsDiving => GetCurrentAnimationName() is AnimationName.Boss.Attack1 or AnimationName.Boss.Attack1_Loop;

    /// <summary>Whether an earlier attack of the list is of the same kind and starts at the same moment.</summary>
    public static bool CheckMultiPlaySound(List<RunnerBossSkillData> list, int index)
    {
        for (var earlier = 0; earlier < index; earlier++)
        {
            if (list[earlier].type == list[index].type && list[earlier].delay == list[index].delay)
                return true;
        }

        return false;
    }

    /// <summary>Whether the attack before it is of the same kind and starts shortly before.</summary>
    public static bool CheckSequencePlaySound(List<RunnerBossSkillData> list, int index) =>
        index > 0 && list[index - 1].type == list[index].type && list[index].delay - list[index - 1].delay <= SeriesSeconds;

    public void SetHp(int points) => hp = hpMax = points;

    public void SetStage(int stageIndex)
    {
        fxAura[0].Object.SetActive(stageIndex > 1);
        fxAura[1].Object.SetActive(stageIndex > 3);
    }

    /// <summary>Starts all attacks of a list; each waits for its own delay.</summary>
    public void Attack(List<RunnerBossSkillData> list)
    {
        for (var index = 0; index < list.Count; index++)
            dicStrategy[list[index].type].Maneuver(
                this, list[index], CheckMultiPlaySound(list, index), CheckSequencePlaySound(list, index));
    }

    /// <summary>Where it will be seen in so many seconds, also in a dive.</summary>
    public Vector3 PlaceIn(float seconds)
    {
        if (Dive is not { Object.ActiveSelf: true, skillData: var skill })
            return bossBody.Object.Position;

        return Dive.Object.Position + (skill.endPos - skill.startPos) * seconds / skill.duration;
    }

    public override void Damage(int damage) => TakeHit(damage).Forget();

    // The last hit must play to its end, for that wins the run.
    public override void SetAnimation(string name, bool loop, Action? onComplete = null)
    {
        if (!IsBeaten)
            base.SetAnimation(name, loop, onComplete);
    }

    public int GetCurrentTargetCount() => hpMax - hp;

    public void AttachObserver(RunnerIObserver observer) => lstObserver.Attach(observer);

    public void DetachObserver(RunnerIObserver observer) => lstObserver.Detach(observer);

    public void NotifyObserver() => lstObserver.Notify();

    internal void Hover() => SetAnimation(AnimationName.Boss.Idle, loop: true);

    protected override void OnCreated()
    {
        base.OnCreated();
        lstObserver = new RunnerObservers(this);
        fxAura = [RunnerRig.Create("AuraWind", bossBody.Object), RunnerRig.Create("AuraBad", bossBody.Object)];
        Array.ForEach(fxAura, aura => aura.Keep(AnimationName.Obstacle.Loop));
        dicStrategy = new()
        {
            [E_BossSkillType.Rush] = Object.Add<RunnerBossStrategyRush>(),
            [E_BossSkillType.Laser] = Object.Add<RunnerBossStrategyLaser>(),
            [E_BossSkillType.Ball] = Object.Add<RunnerBossStrategyBall>(),
        };
    }

    protected override void PlayerWin()
    {
        base.PlayerWin();
        SetStage(0);
    }

    private async Task TakeHit(int damage)
    {
        await this.DelaySeconds(HitDelay, Clock.Scaled);

        // A beaten boss still takes what flies at it, which can be the blow that gold lacks.
        if (Events.IsOver)
            return;

        hp -= damage;

        if (IsBeaten)
            Fall();
        else if (!IsDiving)
            SetAnimation(AnimationName.Boss.Hit, loop: false, Hover);

        if (!IsDiving)
            RunnerSoundManager.PlaySound(Boss_Hit);

        NotifyObserver();
    }

    /// <summary>Takes the last hit where the player sees it, also in the middle of a dive.</summary>
    private void Fall()
    {
        var place = PlaceIn(0);

        this.KillTweens();
        Dive?.Complete();
        Object.Position = place with { X = Math.Clamp(place.X, -startPos.X, startPos.X) };
        bossBody.Object.LocalPosition = default;
        bossBody.Object.SetActive(true);
        bossBody.Play(AnimationName.Boss.Hit, loop: false, () => Events.Publish(E_Event.Win));
    }
}

/// <summary>How the boss carries out one kind of attack.</summary>
public interface RunnerIStrategy
{
    void Maneuver(RunnerBossAIStrategy boss, RunnerBossSkillData data, bool isMultiSound, bool isSequenceSound);
}

/// <summary>The boss winds up, dives across the screen, and comes back from the right.</summary>
public sealed class RunnerBossStrategyRush : Component, RunnerIStrategy
{
    public void Maneuver(RunnerBossAIStrategy boss, RunnerBossSkillData data, bool isMultiSound, bool isSequenceSound) =>
        Rush(boss, data).Forget();

    private async Task Rush(RunnerBossAIStrategy boss, RunnerBossSkillData data)
    {
        await this.DelaySeconds(data.delay, Clock.Scaled);

        if (!boss.IsFighting)
            return;

        RunnerSoundManager.CheckPlaySound(Boss_Attack_1);
        boss.bossBody.Object.SetActive(true);
        boss.SetAnimation(AnimationName.Boss.Attack1, loop: false, () => Fly(boss, data).Forget());
        boss.LineUp(data.startPos.Y);
    }

    private async Task Fly(RunnerBossAIStrategy boss, RunnerBossSkillData data)
    {
        boss.bossBody.Object.SetActive(false);
        (boss.Dive = boss.GetSkill(data)).Execute();
        await this.DelaySeconds(data.duration + 1, Clock.Scaled);

        if (!boss.IsBeaten)
            _ = boss.ComeBack();
    }
}

/// <summary>The boss strikes a pose, unless it is busy with a dive or the same pose, and lets an attack go.</summary>
public abstract class RunnerBossStrategyShot(string pose) : Component, RunnerIStrategy
{
    public void Maneuver(RunnerBossAIStrategy boss, RunnerBossSkillData data, bool isMultiSound, bool isSequenceSound) =>
        Shoot(boss, data, isMultiSound, isSequenceSound).Forget();

    private async Task Shoot(RunnerBossAIStrategy boss, RunnerBossSkillData data, bool isMultiSound, bool isSequenceSound)
    {
        await this.DelaySeconds(data.delay, Clock.Scaled);

        if (!boss.IsFighting)
            return;

        if (!boss.IsDiving && boss.GetCurrentAnimationName() != pose)
            boss.SetAnimation(pose, loop: false, boss.Hover);

        var skill = boss.GetSkill(data);

        (skill.isMultiSound, skill.isManySound) = (isMultiSound, isSequenceSound);
        skill.Execute();
    }
}

/// <summary>The boss breathes a beam.</summary>
public sealed class RunnerBossStrategyLaser() : RunnerBossStrategyShot(AnimationName.Boss.Attack2);

/// <summary>The boss throws a ball.</summary>
public sealed class RunnerBossStrategyBall() : RunnerBossStrategyShot(AnimationName.Boss.Attack3);
