using Kav.Battle.Units.Looks;

namespace Kav.Battle.Units;

// The player's order to walk somewhere.
public sealed partial class CharacterEntity
{
    private const float MAX_STRATEGY_NOT_MOVED_RADIUS = 3;
    private const float MAX_STRATEGY_NOT_MOVED_TIME = 2;

    private Vector3 beforeStrategyCheckPos;
    private float currentStrategyCancelTime;
    private EffectController? strategyHUD;

    /// <summary>Whether the unit is on its way to an ordered place; it gives up if it gets nowhere.</summary>
    public bool TryingToDoStrategy;

    public bool HasStrategy { get; private set; }

    public Vector3 StrategyDestinationPos { get; private set; }

    public void SetStrategyPosition(Vector3 dest)
    {
        HasStrategy = true;
        StrategyDestinationPos = dest;
        beforeStrategyCheckPos = Position;
        currentStrategyCancelTime = MAX_STRATEGY_NOT_MOVED_TIME;
        strategyHUD ??= BattleEffects.Current.Hold(BattleEffects.TacticsMarker, ce.Bone(CharacterModel.HeadBone));
    }

    public void RemoveStrategy()
    {
        ClearAggroPoints();
        HasStrategy = TryingToDoStrategy = false;
        EffectController.Release(ref strategyHUD);
    }

    // An anchor is dragged along behind the unit. While it lies still, the unit is stuck or as near as it will get.
    private void ProcessStrategy()
    {
        if (!TryingToDoStrategy)
            return;

        currentStrategyCancelTime -= Time.StepSeconds;

        if (Vector3.Distance(Position, StrategyDestinationPos) <= MAX_STRATEGY_NOT_MOVED_RADIUS)
            beforeStrategyCheckPos = StrategyDestinationPos;

        if (Vector3.Distance(Position, beforeStrategyCheckPos) - MAX_STRATEGY_NOT_MOVED_RADIUS is > 1e-4f and var drag)
        {
            beforeStrategyCheckPos = beforeStrategyCheckPos.MoveTowards(Position, drag);
            currentStrategyCancelTime = MAX_STRATEGY_NOT_MOVED_TIME;
        }
        else if (currentStrategyCancelTime <= 0)
        {
            RemoveStrategy();
        }
    }
}
