namespace Kav.Battle.Units.States;

/// <summary>Stands and looks for something to do.</summary>
public sealed class State_Idle : CharacterEntityStateMachineBehaviour
{
    protected override void OnInit()
    {
        entity.boid.Hold();

        // The clip that closed the window may have been broken off before it opened it again.
        entity.OnEndBlockPersonaSkill();

        if (!Obey() && !Attack() && entity.ai.hasDestinationToGo && !entity.Row.immovable)
            Leave(UnitParameters.Patrol);
    }

    protected override void OnUpdate()
    {
        if (!Obey())
            Attack();
    }
}

/// <summary>A fresh monster walks ahead until it sees somebody.</summary>
public sealed class State_MonsterFirstPatrolToDestination : CharacterEntityStateMachineBehaviour
{
    internal const float NearEnough = 0.2f;

    protected override void OnUpdate()
    {
        if (Attack())
            return;

        if (Vector3.Distance(entity.Position, entity.ai.destPos) > NearEnough)
        {
            entity.boid.Travel(entity.ai.destPos, entity.WalkSpeed);
            return;
        }

        entity.ai.ClearDestination();
        Leave(UnitParameters.Resume);
    }
}

/// <summary>A hero goes where the player has sent it, and minds no enemy on the way.</summary>
public sealed class State_StrategyMoveToDestination : CharacterEntityStateMachineBehaviour
{
    protected override void OnUpdate()
    {
        var endRadius = Tables.ConfigTable12.Data.Tactics_move_complete_radius;

        if (entity.HasStrategy && Vector3.Distance(entity.Position, entity.StrategyDestinationPos) >= endRadius)
        {
            entity.TryingToDoStrategy = true;
            entity.boid.Travel(entity.StrategyDestinationPos, entity.RunSpeed);
            return;
        }

        entity.RemoveStrategy();
        Leave(UnitParameters.Resume);
    }
}

/// <summary>A hero of an adventure walks on from the last stage to its place in this one.</summary>
public sealed class State_AdventureSpawn : CharacterEntityStateMachineBehaviour
{
    protected override void OnUpdate()
    {
        if (Vector3.Distance(entity.Position, entity.originalSpawnedPosition) > State_MonsterFirstPatrolToDestination.NearEnough)
        {
            entity.boid.Return(entity.originalSpawnedPosition, entity.RunSpeed);
            return;
        }

        entity.ai.Param_DoneAdventureSpawn = true;
        SetAsTransitionState();
    }

    protected override void OnExit() => entity.ShowBottomIndicator();
}
