/*
 * Joins a stage's map row, the spawn rows of its group and the monster table into the enemies to
 * fight. Of is an iterator: lookups, and the exceptions for missing rows, happen only while a
 * caller enumerates, and again on each enumeration.
 */
namespace Kav.Battle.Rules;

/// <summary>One spawn row of a stage that has to be fought: no ally and no trap.</summary>
public sealed record StageEnemy(ActorBasicTableData Monster, StatMap Stats, int Count)
{
    public static IEnumerable<StageEnemy> Of(int stageId)
    {
        var map = Tables.CampaignStageBattleMapTable15[stageId]
            ?? throw new KeyNotFoundException($"stage_id:{stageId}가 campaign_stage_battle_map_table_1.5에 존재하지 않습니다.");

        foreach (var row in Tables.CampaignMonsterSpawnTable.Values)
        {
            if (row.spawn_group_id != map.spawn_group_id || row.team_id == (int)SideType.Ally)
                continue;

            var monster = Tables.MonsterBasicTable[row.monster_id]
                ?? throw new KeyNotFoundException($"stage_id:{stageId} spawnData에 monsterID:{row.monster_id}가 없습니다.");

            if (monster.is_trap)
                continue;

            // A repeating row counts repeat_count monsters, so 3 gives 3; the number is not read
            // for a row without repeat.
            var count = row.repeat_type == RepeatType.None ? 1 : row.repeat_count;
            yield return new StageEnemy(monster, GameStat.CreateMonsterStatDictionaryFromTable(row.monster_id, row.monster_lv), count);
        }
    }
}
