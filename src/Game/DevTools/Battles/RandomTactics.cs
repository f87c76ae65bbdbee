using Kav.Battle.Scene;
using Kav.Battle.Units.Tactics;

namespace Kav.DevTools.Battles;

/// <summary>Gives the heroes orders at random, far more often than a player can: formations, single places, and none at all.</summary>
public sealed class RandomTactics(int seed) : Component
{
    private const float LongestPause = 14;

    private readonly Dice _dice = new(seed);
    private float _nextAt = 2;

    /// <summary>Raised in each step in which orders were given.</summary>
    public event Action? Ordered;

    /// <summary>Commands the battle that has just been set up, for as long as that lasts.</summary>
    public static RandomTactics Join(int seed) => BattleManager.Instance.Object.Add(new RandomTactics(seed));

    protected override void OnLateStep()
    {
        var (battle, area) = (BattleManager.Instance, BattleAreaRestriction.Instance);

        if (battle.State != BattleManager.GameState.Playing || battle.singlePassedTimeSeconds < _nextAt
            || battle.PersonaSkillProcessingData is not null || Time.BattlePause.IsPaused)
            return;

        var formation = (StrategyTemplateType)_dice.Range(0, 2 * (int)StrategyTemplateType.Max);
        _nextAt += _dice.Range(1, LongestPause);

        foreach (var hero in battle.HeroList.FindAll(hero => hero.IsAlive))
        {
            var anywhere = new Vector3(_dice.Range(-area.width, area.width), 0, _dice.Range(-area.halfHeight, area.topZ + area.halfHeight));

            if (formation < StrategyTemplateType.Max)
                hero.SetStrategyPosition(StrategyTemplate.Instance.GetPositions(formation)[hero.heroIdx]);
            else if (_dice.Range(0, 2) == 0)
                hero.SetStrategyPosition(area.GetAdjustedPosFromStart(hero.Position, anywhere, 0));
            else
                hero.RemoveStrategy();
        }

        Ordered?.Invoke();
    }
}
