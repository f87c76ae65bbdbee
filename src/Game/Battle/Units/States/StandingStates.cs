namespace Kav.Battle.Units.States;

/// <summary>Waits for the fight to begin, or for room in it.</summary>
public sealed class State_BattleReady : CharacterEntityStateMachineBehaviour
{
    protected override void OnInit() => entity.boid.Hold();
}

/// <summary>Enters the field.</summary>
public sealed class State_Spawn : CharacterEntityStateMachineBehaviour
{
    protected override void OnExit()
    {
        if (entity.IsAlive && !entity.Row.is_trap)
            entity.ShowBottomIndicator();
    }
}

/// <summary>Stands dazed.</summary>
public sealed class State_Stun : CharacterEntityStateMachineBehaviour
{
    protected override void OnInit() => entity.boid.Hold();
}

/// <summary>Lies on the ground.</summary>
public sealed class State_Down : CharacterEntityStateMachineBehaviour
{
    protected override void OnInit() => entity.boid.Hold();
}

/// <summary>Does not walk, and is in nobody's way.</summary>
public sealed class StopBoidState : CharacterEntityStateMachineBehaviour
{
    protected override bool NeedsLife => false;

    protected override void OnInit() => entity.boid.Hold(seen: false);
}

/// <summary>Falls, lies a while, and fades.</summary>
public sealed class State_Death : CharacterEntityStateMachineBehaviour
{
    protected override bool SyncsRoot => true;

    protected override bool NeedsLife => false;

    protected override void OnInit()
    {
        entity.boid.Hold(seen: false);
        entity.OnDeathStartedVisual();

        if (!entity.IsHero)
            entity.RemoveBottomIndicator();
    }

    protected override void OnAnimationEnd()
    {
        entity.OnDeathEndedVisual();
        entity.RemoveBottomIndicator();
    }
}

/// <summary>Only lets the unit catch up with its model's root, dead or alive.</summary>
public sealed class SyncRootPosOnStartupAnimatorState : CharacterEntityStateMachineBehaviour
{
    protected override bool NeedsLife => false;

    protected override bool SyncsRoot => true;
}
