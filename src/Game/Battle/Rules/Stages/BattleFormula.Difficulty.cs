namespace Kav.Battle.Rules;

public static partial class BattleFormula
{
    private const float EasyFrom = 1.02f;
    private const float HardBelow = 0.98f;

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
}

/// <summary>The mean monster of a stage, weighed by health.</summary>
public sealed record BattleRateFunctionData(float atk, float def, float acc, float eva, float skillAtk);

/// <summary>By how much the mean monster grew from one stage to another.</summary>
public sealed record BattleRateStatRate(float atk, float def, float acc, float eva, float skill);

/// <summary>What is left of the squad's strength against that growth.</summary>
public sealed record BattleRateActorStatRate(
    float efficiency_atk, float efficiency_def, float efficiency_acc, float efficiency_eva, float efficiency_skill);
