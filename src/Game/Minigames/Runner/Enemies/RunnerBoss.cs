using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

/// <summary>What both kinds of boss have: a body, a home, pooled attacks, and a dive from which they come back.</summary>
public abstract class RunnerBoss<T> : RunnerListener<T>, RunnerIObserver
    where T : Component
{
    /// <summary>The world x from which the body slides back in after a dive.</summary>
    private const float Offstage = 1500;

    private Dictionary<E_BossSkillType, ObjectPool<RunnerMapElement>> fxSkills = [];

    public RunnerRig bossBody { get; private set; } = null!;

    public Vector3 startPos { get; private set; }

    /// <summary>Low, middle and high.</summary>
    public Vector3[] attackPos { get; private set; } = [];

    protected override (E_Event, Action)[] Handlers =>
        [(E_Event.Ready, Ready), (E_Event.Start, Run), (E_Event.Win, PlayerWin), (E_Event.Lose, PlayerLose)];

    public void SetStartPosition(Vector3 pos) => Object.Position = startPos = pos;

    public void SetAttackPosition(Vector3[] positions) => attackPos = positions;

    public virtual void SetAnimation(string name, bool loop, Action? onComplete = null) => bossBody.Play(name, loop, onComplete);

    public string GetCurrentAnimationName() => bossBody.Current;

    /// <summary>Takes the damage that the character holds ready.</summary>
    public void Notify(RunnerIObservable observable)
    {
        if (observable is not RunnerCharacterController { abilityAttack: { damage: > 0 } attack })
            return;

        Damage(attack.damage);
        attack.Reset();
    }

    public abstract void Damage(int damage);

    /// <summary>An attack from its pool, ready to be executed. Only a dive moves with the boss.</summary>
    public RunnerMapObstacleBoss GetSkill(RunnerBossSkillData data)
    {
        var skill = (RunnerMapObstacleBoss)RunnerMapElement.TakeFrom(fxSkills[data.type]);

        skill.skillData = data;
        return skill;
    }

    /// <summary>Sinks or climbs to the height of a dive.</summary>
    public void LineUp(float y) =>
        this.Tween(Object.Position.Y, y, 0.5f, Clock.Scaled, height => Object.Position = Object.Position with { Y = height });

    /// <summary>Shows the body again after a dive, and slides it home from the right.</summary>
    public Tween ComeBack()
    {
        Object.Position = startPos;
        bossBody.Object.SetActive(true);
        SetAnimation(AnimationName.Boss.Idle, loop: true);
        return SlideIn(seconds: 1);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        bossBody = RunnerRig.Create("Smother", Object);
        fxSkills = RunnerGameManager.Instance.Setup.Smother.Attacks.ToDictionary(attack => attack.Key, attack => RunnerMapElement.MakePool(
            $"{attack.Key}", attack.Key == E_BossSkillType.Rush ? Object : Object.Parent!,
            () => new RunnerMapObstacleBoss(attack.Key, attack.Value)));
    }

    protected virtual void Run()
    {
    }

    protected virtual void PlayerWin()
    {
        bossBody.Play(AnimationName.Boss.Out, loop: false);
        RunnerSoundManager.PlaySound(Boss_Clear);
        RunnerGameManager.Instance.Effects.Fireworks(bossBody.Object.Position, new Vector2(240, 220), count: 7, seconds: 1.2f);
    }

    protected virtual void PlayerLose() => SetAnimation(AnimationName.Boss.Idle, loop: true);

    private void Ready()
    {
        SetAnimation(AnimationName.Boss.Idle, loop: true);
        SlideIn(seconds: 2);
    }

    private Tween SlideIn(float seconds)
    {
        bossBody.Object.Position = bossBody.Object.Position with { X = Offstage };
        return this.Tween(
            bossBody.Object.LocalPosition, Vector3.Zero, seconds, Clock.Scaled, place => bossBody.Object.LocalPosition = place);
    }
}
