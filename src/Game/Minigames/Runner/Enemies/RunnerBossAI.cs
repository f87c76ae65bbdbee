using Kav.Minigames.Behaviour;
using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>
/// A boss for a scene that orders its attacks by code. A behaviour tree puts defeat before hits, and hits before attacks.
/// </summary>
public sealed class RunnerBossAI : RunnerBoss<RunnerBossAI>
{
    private Node ai = null!;
    private bool isUpdate;

    /// <summary>Whoever places it sets this before the start.</summary>
    public float hp { get; set; }

    /// <summary>Orders an attack. In 301115, 3 is the attack, 011 are the heights low, middle and high, and 15 is a size of 1.5.</summary>
    /// <param name="code">Four digits, or six with a size.</param>
    public void Attack(int code)
    {
        var digits = $"{code}".Select(digit => digit - '0').ToArray();

        if (code < 0 || digits.Length is not (4 or 6))
            throw new ArgumentOutOfRangeException(nameof(code), code, "An attack code has four or six digits.");

        var heights = (BossAttackPosition)Enumerable.Range(0, 3).Sum(height => digits[height + 1] > 0 ? 1 << height : 0);

        ai.SetData(Blackboard.AttackIndex, digits[0]);
        ai.SetData(Blackboard.AttackPos, heights == BossAttackPosition.None ? BossAttackPosition.Mid : heights);
        ai.SetData(Blackboard.AttackScale, digits.Length > 4 ? digits[4] + digits[5] * 0.1f : 1f);
    }

    /// <summary>Replaces a hit that it has not taken yet.</summary>
    public override void Damage(int damage) => ai.SetData(Blackboard.Damage, (float)damage);

    /// <summary>Lets an attack fly level from a place, and answers for how many seconds it flies.</summary>
    internal float Fire(E_BossSkillType type, Vector3 start, float scale)
    {
        var attack = RunnerGameManager.Instance.Setup.Smother.Attacks[type];
        var skill = GetSkill(new RunnerBossSkillData(type, delay: 0, attack.Duration, start, start with { X = attack.To }));

        skill.Object.LocalScale *= scale;
        skill.Execute();
        return attack.Duration;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        ai = new Selector(
            new Selector(new RunnerBossAIActionFail(this), new RunnerBossAIActionHit(this)),
            new Selector(new RunnerBossAIActionAttack_1(this), new RunnerBossAIActionAttack_2(this), new RunnerBossAIActionAttack_3(this)),
            new RunnerBossAIActionIdle(this));
    }

    protected override void OnUpdate()
    {
        if (isUpdate && !Events.IsOver)
            ai.Evaluate();
    }

    protected override void Run() => isUpdate = true;
}

/// <summary>Wins the run for the player once the boss has no hit points left.</summary>
public sealed class RunnerBossAIActionFail(RunnerBossAI owner) : Node
{
    public override NodeState Evaluate()
    {
        if (owner.hp > 0)
            return NodeState.FAILURE;

        RunnerEventManager.Instance.Publish(E_Event.Win);
        return NodeState.SUCCESS;
    }
}

/// <summary>Takes a hit that waits, and keeps the boss busy while it flinches. A dive is not broken off.</summary>
public sealed class RunnerBossAIActionHit(RunnerBossAI owner) : Node
{
    private bool isProgressHit;

    public override NodeState Evaluate()
    {
        if (isProgressHit)
            return NodeState.RUNNING;

        if (GetData(Blackboard.Damage, 0f) is not (> 0 and var damage))
            return NodeState.FAILURE;

        Root.ClearData(Blackboard.Damage);
        owner.hp -= damage;
        isProgressHit = owner.GetCurrentAnimationName() != AnimationName.Boss.Attack1;

        if (isProgressHit)
            owner.SetAnimation(AnimationName.Boss.Hit, loop: false, () => isProgressHit = false);

        return NodeState.SUCCESS;
    }
}

/// <summary>Starts the attack with its number when that has been ordered, and keeps the boss busy until it is over.</summary>
public abstract class RunnerBossAIActionAttack(RunnerBossAI boss, int number) : Node
{
    protected RunnerBossAI owner => boss;

    protected abstract bool isProgressAttack { get; }

    public override NodeState Evaluate()
    {
        if (isProgressAttack)
            return NodeState.RUNNING;

        if (GetData(Blackboard.AttackIndex, -1) != number)
            return NodeState.FAILURE;

        var heights = GetData(Blackboard.AttackPos, BossAttackPosition.None);

        Root.ClearData(Blackboard.AttackIndex);
        Begin([.. boss.attackPos.Where((_, index) => heights.HasFlag((BossAttackPosition)(1 << index)))],
            GetData(Blackboard.AttackScale, 1f));
        return NodeState.SUCCESS;
    }

    /// <param name="places">The ordered attack positions, the lowest first.</param>
    protected abstract void Begin(Vector3[] places, float scale);
}

/// <summary>The dive, at the lowest of the ordered heights.</summary>
public sealed class RunnerBossAIActionAttack_1(RunnerBossAI boss) : RunnerBossAIActionAttack(boss, number: 1)
{
    private bool _isAway;

    protected override bool isProgressAttack => _isAway;

    protected override void Begin(Vector3[] places, float scale)
    {
        _isAway = true;
        owner.SetAnimation(AnimationName.Boss.Attack1, loop: false, () => Dive(scale).Forget());
        owner.LineUp(places[0].Y);
    }

    private async Task Dive(float scale)
    {
        owner.bossBody.Object.SetActive(false);
        await owner.DelaySeconds(owner.Fire(E_BossSkillType.Rush, owner.Object.Position, scale) + 1, Clock.Scaled);

        if (owner.hp > 0)
            await owner.ComeBack();

        _isAway = false;
    }
}

/// <summary>One shot at each of the ordered heights.</summary>
public abstract class RunnerBossAIActionShot(RunnerBossAI boss, int number, string pose, E_BossSkillType type)
    : RunnerBossAIActionAttack(boss, number)
{
    // Asked of the body, since a hit that breaks the pose off must end the attack too.
    protected override bool isProgressAttack => owner.GetCurrentAnimationName() == pose;

    protected override void Begin(Vector3[] places, float scale)
    {
        owner.SetAnimation(pose, loop: false, () => owner.SetAnimation(AnimationName.Boss.Idle, loop: true));

        foreach (var place in places)
            owner.Fire(type, place, scale);
    }
}

/// <summary>The boss shoots beams.</summary>
public sealed class RunnerBossAIActionAttack_2(RunnerBossAI boss)
    : RunnerBossAIActionShot(boss, number: 2, AnimationName.Boss.Attack2, E_BossSkillType.Laser);

/// <summary>The boss throws balls.</summary>
public sealed class RunnerBossAIActionAttack_3(RunnerBossAI boss)
    : RunnerBossAIActionShot(boss, number: 3, AnimationName.Boss.Attack3, E_BossSkillType.Ball);

/// <summary>Lets the boss hover when it has nothing else to do.</summary>
public sealed class RunnerBossAIActionIdle(RunnerBossAI owner) : Node
{
    public override NodeState Evaluate()
    {
        if (owner.GetCurrentAnimationName() == AnimationName.Boss.Idle)
            return NodeState.RUNNING;

        owner.SetAnimation(AnimationName.Boss.Idle, loop: true);
        return NodeState.SUCCESS;
    }
}
