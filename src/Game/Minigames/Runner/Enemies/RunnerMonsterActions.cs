using Engine.Physics;
using Kav.Minigames.Behaviour;
using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>Takes the chaser to the place that the character's lives give it.</summary>
public sealed class RunnerMonsterAIActionChase(RunnerMonsterAI owner) : Node
{
    private const int Steps = 3;

    private static readonly object Yes = true;

    public override NodeState Evaluate()
    {
        if (!GetData(Blackboard.IsChase, false) || owner.targetLifeAmount >= Steps)
            return NodeState.FAILURE;

        var goal = owner.startPos
            + (owner.targetPos - owner.startPos - owner.collider.Size.X / 2) / Steps * (Steps - owner.targetLifeAmount);

        // Every coin arms the chase anew, which must not break the stride of a chaser that is already there.
        if (owner.X == goal)
            return NodeState.FAILURE;

        owner.Move(AnimationName.Monster.Run2);
        owner.X = Math.Min(owner.X + UnitSize * Time.Delta, goal);

        if (owner.X == goal)
        {
            Root.ClearData(Blackboard.IsChase);
            Root.SetData(Blackboard.IsForward, Yes);
        }

        return NodeState.SUCCESS;
    }
}

/// <summary>Lets the chaser run on the spot.</summary>
public sealed class RunnerMonsterAIActionRun(RunnerMonsterAI owner) : Node
{
    public override NodeState Evaluate()
    {
        owner.Move(AnimationName.Monster.Run1);
        return NodeState.SUCCESS;
    }
}

/// <summary>Makes the character the chaser's target when their boxes overlap.</summary>
public sealed class RunnerMonsterAIActionCatch(RunnerMonsterAI owner) : Node
{
    private readonly Collider[] _found = new Collider[1];

    public override NodeState Evaluate()
    {
        if (GetData(Blackboard.Target) is not null)
            return NodeState.RUNNING;

        if (PhysicsWorld.Current.Overlap(owner.collider.Shape, _found, Layers.MaskOf(Layer.Player)) == 0)
            return NodeState.FAILURE;

        Root.SetData(Blackboard.Target, _found[0].Object.Get<RunnerCharacterController>());
        return NodeState.SUCCESS;
    }
}

/// <summary>Bites the chaser's target, and lets it go when it has recovered.</summary>
public sealed class RunnerMonsterAIActionAttack : Node
{
    private readonly RunnerMonsterAI owner;

    public RunnerMonsterAIActionAttack(RunnerMonsterAI monster) => (owner, State) = (monster, NodeState.FAILURE);

    public override NodeState Evaluate()
    {
        if (State == NodeState.RUNNING)
            return State;

        if (GetData(Blackboard.Target) is not RunnerCharacterController target)
            return NodeState.FAILURE;

        owner.SetAnimation(AnimationName.Monster.Attack, loop: false);
        target.Damage();
        LetGo(target).Forget();
        return State = NodeState.RUNNING;
    }

    private async Task LetGo(RunnerCharacterController target)
    {
        await target.DelaySeconds(target.commonData.knockBackDuration, Clock.Scaled);
        Root.ClearData(Blackboard.Target);
        Root.SetData(Blackboard.IsAttackCompleted, true);
        State = NodeState.SUCCESS;
    }
}

/// <summary>Takes the chaser home after a bite.</summary>
public sealed class RunnerMonsterAIActionReturn(RunnerMonsterAI owner) : Node
{
    public override NodeState Evaluate()
    {
        if (!GetData(Blackboard.IsAttackCompleted, false))
            return NodeState.FAILURE;

        owner.Move(AnimationName.Monster.Run1);
        owner.X = Math.Max(owner.X - 2 * UnitSize * Time.Delta, owner.startPos);

        if (owner.X == owner.startPos)
            Root.ClearData(Blackboard.IsAttackCompleted);

        return NodeState.SUCCESS;
    }
}

/// <summary>One half of the chaser's surging to and fro between its home and a point that comes closer with each phase.</summary>
public abstract class RunnerMonsterAISurge(RunnerMonsterAI owner, bool isForward) : Node
{
    private const float Speed = 0.333f * UnitSize;

    public override NodeState Evaluate()
    {
        if (GetData(Blackboard.IsForward, true) != isForward)
            return NodeState.FAILURE;

        owner.Move(isForward ? AnimationName.Monster.Run2 : AnimationName.Monster.Run1);
        owner.X += (isForward ? Speed : -Speed) * Time.Delta;

        if (isForward ? owner.X >= owner.startPos + owner.phasePos / 2 : owner.X <= owner.startPos)
            Root.SetData(Blackboard.IsForward, !isForward);

        return NodeState.SUCCESS;
    }
}

/// <summary>The chaser gains ground.</summary>
public sealed class RunnerMonsterAIForwardMove(RunnerMonsterAI owner) : RunnerMonsterAISurge(owner, isForward: true);

/// <summary>The chaser falls back.</summary>
public sealed class RunnerMonsterAIBackwardMove(RunnerMonsterAI owner) : RunnerMonsterAISurge(owner, isForward: false);
