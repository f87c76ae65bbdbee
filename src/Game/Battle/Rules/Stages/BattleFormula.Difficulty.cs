namespace Kav.Battle.Rules;

public static partial class BattleFormula
{
    private const float EasyFrom = 1.02f;
    private const float HardBelow = 0.98f;

    // Fitted to 5000 battles without orders, of the squads for which the stages are balanced, of weaker and stronger ones, and of some with
    // neglected personas. A ratio of 1 won half of them, one of 1.25 four in five, and one of 0.8 one in five.
    private const float EvenRatio = 3.7f;
    private const float WeightOfEndurance = 0.55f;
    private const float Steepness = 6.2f;
    private const float MostlyWon = 0.8f;
    private const float MostlyLost = 0.2f;

    // A skill of so much of its user's attack fells whoever stays in its way, and is worth so much of the squad to an enemy.
    private const float FellingSkill = 8;
    private const float LeftByFelling = 0.55f;

    public static BattleRateFunctionData CalculateBattleRateFunctionData(Dictionary<MONSTER_GRADE_TYPE_12, MonsterSpawnDataSummary> grades)
    {
        var monsters = grades.Where(grade => grade.Key != MONSTER_GRADE_TYPE_12.NONE).Select(grade => grade.Value).ToList();
        var health = monsters.Sum(monster => monster.maxHP * monster.spawnCnt);

        return new BattleRateFunctionData(
            Mean(monster => monster.atk), Mean(monster => monster.def), Mean(monster => monster.acc), Mean(monster => monster.eva),
            Mean(monster => monster.skillPower));

        float Mean(Func<MonsterSpawnDataSummary, float> stat) => monsters.Sum(each => stat(each) * each.maxHP * each.spawnCnt) / health;
    }

    public static BattleRateStatRate CalculateStatRate(BattleRateFunctionData former, BattleRateFunctionData current) => new(
        current.atk / former.atk - 1, current.def / former.def - 1, current.acc / former.acc - 1, current.eva / former.eva - 1,
        current.skillAtk / former.skillAtk - 1);

    public static BattleRateActorStatRate CalculateActorStatRate(
        BattleRateStatRate rate, float pivotRowAtk, float pivotRowDef, float pivotRowAcc, float pivotRowEva) => new(
        efficiency_atk: (rate.atk + 1 + pivotRowDef) / ((pivotRowDef + 1) * Square(rate.atk + 1)),
        efficiency_def: (pivotRowAtk + 1) / (pivotRowAtk + 1 + rate.def * pivotRowAtk),
        efficiency_acc: (SureHits + EarnedHits / (pivotRowEva + 1))
            / (SureHits + EarnedHits * (rate.acc + 1) / (rate.acc + 1 + pivotRowEva)),
        efficiency_eva: (SureHits + EarnedHits / ((1 - rate.eva) * pivotRowAcc + 1)) / (SureHits + EarnedHits / (pivotRowAcc + 1)),
        efficiency_skill: 1 / (rate.skill + 1));

    public static float CalculateBattleRate(BattleRateActorStatRate rate) =>
        rate.efficiency_atk * rate.efficiency_def * rate.efficiency_acc * rate.efficiency_eva * rate.efficiency_skill;

    public static int GetTotalSumOfMonsterHPFromStageID(int stageId) =>
        StageEnemy.Of(stageId).Sum(enemy => (int)enemy.Stats[StatType.max_hp] * enemy.Count);

    public static STAGE_DIFFICULTY CalculateDifficulty(int battleScore, float battleRate, float totalMonsterHP) =>
        (battleScore * battleRate / totalMonsterHP) switch
        {
            >= EasyFrom => STAGE_DIFFICULTY.EASY,
            < HardBelow => STAGE_DIFFICULTY.HARD,
            _ => STAGE_DIFFICULTY.NORMAL,
        };

    /// <summary>How hard a stage will be for this squad as it stands, whatever it has fought before; unknown without anybody.</summary>
    public static STAGE_DIFFICULTY ForetellDifficulty(int stageId, BattleHeroFormationInput formation) =>
        ForetellOdds(stageId, formation) switch
        {
            null => STAGE_DIFFICULTY.UNKNOWN,
            >= MostlyWon => STAGE_DIFFICULTY.EASY,
            < MostlyLost => STAGE_DIFFICULTY.HARD,
            _ => STAGE_DIFFICULTY.NORMAL,
        };

    /// <summary>How likely this squad is to win a stage if it is left to itself, from 0 to 1; null without anybody.</summary>
    public static float? ForetellOdds(int stageId, BattleHeroFormationInput formation)
    {
        GetCurrentAndNextStatFromFormation(formation, out var squad, out _);

        return squad.Exists(hero => hero is not null) ? 1 / (1 + MathF.Pow(RatioOfStrength(stageId, squad), -Steepness)) : null;
    }

    /// <summary>How fast the squad takes the enemies' health, times how long it can bear their blows.</summary>
    private static float RatioOfStrength(int stageId, List<StatContainer?> squad)
    {
        var enemies = StageEnemy.Of(stageId).ToList();
        var health = enemies.Sum(Health);
        var blow = enemies.Sum(enemy => Presence(enemy) * enemy.Stats[StatType.atk_power]) / enemies.Sum(Presence);
        var endurance = Sum(squad, StatType.max_hp) / blow * (Sum(squad, StatType.def_power) / blow) * (Sum(squad, StatType.heal_power) / blow);

        return EvenRatio * Sum(squad, StatType.atk_power) / health * MathF.Pow(endurance, WeightOfEndurance)
            * (enemies.Exists(Fells) ? LeftByFelling : 1);

        static float Health(StageEnemy enemy) => enemy.Stats[StatType.max_hp] * enemy.Count;

        // Between its number and its health: a boss stands as long as many others, but strikes like one.
        static float Presence(StageEnemy enemy) => MathF.Sqrt(enemy.Stats[StatType.max_hp]) * enemy.Count;

        static bool Fells(StageEnemy enemy) => Array.Exists(enemy.Monster.normal_attack, static skill =>
            Tables.SkillDataOperationValueTable[skill]?.operation_value >= FellingSkill * StatContainer.Whole);
    }
}

/// <summary>The mean monster of a stage, weighed by health.</summary>
public sealed record BattleRateFunctionData(float atk, float def, float acc, float eva, float skillAtk);

/// <summary>By how much the mean monster grew from one stage to another.</summary>
public sealed record BattleRateStatRate(float atk, float def, float acc, float eva, float skill);

/// <summary>What is left of the squad's strength against that growth.</summary>
public sealed record BattleRateActorStatRate(
    float efficiency_atk, float efficiency_def, float efficiency_acc, float efficiency_eva, float efficiency_skill);
