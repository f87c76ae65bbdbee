/*
 * Works out an actor's base stats at a level from its row in the hero, persona or monster stat
 * table. CreateStatDictionaryFromTable picks the table by actor type, and all three paths end in
 * CreateStatDictionaryFromStatTable, which runs GetNewStat once for each stat with that stat's own
 * four columns. An unknown type or a missing row throws.
 */
namespace Kav.Battle.Rules;

public static partial class GameStat
{
    private const int LastUnweightedLevel = 120;

    public static StatMap CreateStatDictionaryFromTable(ACTOR_TYPE actorType, int actorId, int level) => actorType switch
    {
        ACTOR_TYPE.HERO => CreateHeroStatDictionaryFromTable(actorId, level),
        ACTOR_TYPE.PERSONA => CreatePersonaStatDictionaryFromTable(actorId, level),
        ACTOR_TYPE.MONSTER => CreateMonsterStatDictionaryFromTable(actorId, level),
        _ => throw new NotSupportedException($"Unsuppoerted actorType={actorType}"),
    };

    public static StatMap CreateHeroStatDictionaryFromTable(int actorId, int level) =>
        CreateStatDictionaryFromStatTable(Tables.HeroStatTable[actorId] ?? throw NoStats("HeroStatTable", actorId), level);

    public static StatMap CreatePersonaStatDictionaryFromTable(int actorId, int level) =>
        CreateStatDictionaryFromStatTable(Tables.PersonaStatTable[actorId] ?? throw NoStats("PersonaStatTable", actorId), level);

    public static StatMap CreateMonsterStatDictionaryFromTable(int actorId, int level) =>
        CreateStatDictionaryFromStatTable(Tables.MonsterStatTable[actorId] ?? throw NoStats("MonsterStatTable", actorId), level);

    /// <summary>
    /// Builds a new map at each call, so a caller that changes its map leaves other fighters alone.
    /// </summary>
    public static StatMap CreateStatDictionaryFromStatTable(ActorStatTableData row, int level) => new()
    {
        [StatType.atk_power] = GetNewStat(level, row.atk_power, row.atk_increase, row.atk_rate, row.atk_weight),
        [StatType.def_power] = GetNewStat(level, row.def_power, row.def_increase, row.def_rate, row.def_weight),
        [StatType.max_hp] = GetNewStat(level, row.max_hp, row.max_hp_increase, row.max_hp_rate, row.hp_weight),
        [StatType.heal_power] = GetNewStat(level, row.heal_power, row.heal_increase, row.heal_rate, row.heal_weight),
        [StatType.recovery] = GetNewStat(level, row.recovery, row.recovery_increase, row.recovery_rate, row.recovery_weight),
        [StatType.acc] = GetNewStat(level, row.acc_power, row.acc_increase, row.acc_rate, row.acc_weight),
        [StatType.eva] = GetNewStat(level, row.eva_power, row.eva_increase, row.eva_rate, row.eva_weight),
    };

    /// <summary>One stat at a level: every level adds a little more than the one before.</summary>
    public static float GetNewStat(int targetLevel, float firstValue, float increase, float rate, float weight)
    {
        // The first value is the stat at level 1, and the loop adds one step for each level from 2
        // on. A level of 1 or less returns it unchanged.
        var value = firstValue;

        for (var level = 2; level <= targetLevel; level++)
        {
            // Taken afresh from the rate at each level, so the weighting below does not pile up
            // from one level to the next.
            var steepness = rate / StatContainer.Whole;

            // From level 121 on the steepness also grows: with a weight of 0.5 it is multiplied by
            // 1.5 at level 121 and by 2 at level 122. A weight of 0 changes nothing.
            if (level > LastUnweightedLevel)
                steepness *= (level - LastUnweightedLevel) * weight + 1;

            // With a first value of 100, an increase of 10 and a rate of 100, level 2 adds 10.1
            // and level 3 adds 10.2, which makes 120.3 at level 3.
            value += increase * (steepness * (level - 1) + 1);
        }

        return value;
    }

    private static KeyNotFoundException NoStats(string table, int actorId) => new($"[{table}] {actorId} 에 해당하는 스탯 정보가 존재하지 않습니다.");
}
