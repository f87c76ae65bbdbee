/*
 * Reduces the enemies of a stage to one summary for each monster grade. GetDataFromStageID takes
 * them from StageEnemy.Of, and Summarise copies the stats, the count and the power of the first
 * normal attack.
 */
namespace Kav.Battle.Rules;

/// <summary>The monster that stands for its whole grade when a stage is weighed: the first one of that grade.</summary>
public sealed record MonsterSpawnDataSummary(
    int monsterID = 0, int spawnCnt = 0, float maxHP = 0, float atk = 0, float def = 0, float acc = 0, float eva = 0, float skillPower = 0)
{
    public static Dictionary<MONSTER_GRADE_TYPE_12, MonsterSpawnDataSummary> GetDataFromStageID(int stageID)
    {
        // The count is that of the chosen row, not a total: rows of one grade with counts 1 and 3
        // give 1.
        var grades = StageEnemy.Of(stageID).DistinctBy(enemy => enemy.Monster.grade).ToDictionary(enemy => enemy.Monster.grade, Summarise);

        // Grades without an enemy get zeros, so looking up a defined grade does not fail.
        foreach (var grade in Enum.GetValues<MONSTER_GRADE_TYPE_12>())
            grades.TryAdd(grade, new MonsterSpawnDataSummary());

        return grades;
    }

    private static MonsterSpawnDataSummary Summarise(StageEnemy enemy)
    {
        var attack = Tables.SkillDataOperationValueTable[enemy.Monster.normal_attack[0]]
            ?? throw new KeyNotFoundException($"ERR monster {enemy.Monster.actor_id} has no row for its first attack");
        var stats = enemy.Stats;

        return new MonsterSpawnDataSummary(
            enemy.Monster.actor_id, enemy.Count, stats[StatType.max_hp], stats[StatType.atk_power], stats[StatType.def_power],
            stats[StatType.acc], stats[StatType.eva], attack.operation_value);
    }
}
