/*
 * Gathers a fighter's table data by looking up its row, growing its stats to the level and turning
 * the skill ids of the row into skill containers. Creation goes through Create, which runs the
 * private constructor inside TableReading.Of. CreatePersona does the same and then adds the active
 * skills, which have a level of their own. A missing actor row or stat row stops the creation with
 * an exception, while a missing immunity row is logged and counts as no immunity.
 */
namespace Kav.Battle.Rules;

/// <summary>All that the tables say about one fighter at one level, gathered once when it enters a battle.</summary>
public sealed class ActorBasicDataContainer
{
    public readonly ACTOR_TYPE actor_type;
    public readonly int actor_id;
    public readonly int actor_level;
    public readonly ActorBasicTableData baseData;
    public readonly StatMap statDic;
    public readonly HashSet<int> immuneHash;
    public readonly SkillDataBasicContainer[] normalAttackDataArr;
    public readonly SkillDataBasicContainer? autoSkillData;
    public readonly SkillDataBasicContainer[] passiveSkillDataArr;

    /// <summary>
    /// Filled in by CreatePersona alone; a persona made through Create directly keeps the empty
    /// array.
    /// </summary>
    public SkillDataBasicContainer[] activeSkillDataArr { get; private set; } = [];

    private ActorBasicDataContainer(ACTOR_TYPE type, int id, int level)
    {
        actor_type = type;
        actor_id = id;
        actor_level = level;
        // Must come before the immunities and skills below, which read their ids from this row.
        baseData = RowOf(type, id);
        statDic = GameStat.CreateStatDictionaryFromTable(type, id, level);
        immuneHash = Immunities(baseData);
        normalAttackDataArr = Skills(baseData.normal_attack);
        // An auto_skill of 0 means that the fighter has none, so nothing is looked up.
        autoSkillData = baseData.auto_skill == 0 ? null : SkillDataBasicContainer.Create(baseData.auto_skill, 1);
        passiveSkillDataArr = Skills(baseData.passive_skill);
    }

    public static ActorBasicDataContainer CreateHero(int id, int level) => Create(ACTOR_TYPE.HERO, id, level);

    public static ActorBasicDataContainer CreateMonster(int id, int level) => Create(ACTOR_TYPE.MONSTER, id, level);

    public static ActorBasicDataContainer CreatePersona(int id, int level, int personaSkillLevel)
    {
        var persona = Create(ACTOR_TYPE.PERSONA, id, level);

        // Runs after Create because it needs the persona's row. The persona's own level drives the
        // stats, and personaSkillLevel drives these skills.
        persona.activeSkillDataArr = TableReading.Of(
            () => $"actor_type:{ACTOR_TYPE.PERSONA} actor_id:{id} 위인테이블 파싱중...",
            () => Array.ConvertAll(persona.baseData.active_skill, firstLevel => ActiveSkill(firstLevel, personaSkillLevel)));
        return persona;
    }

    public static ActorBasicDataContainer Create(ACTOR_TYPE type, int id, int level) =>
        TableReading.Of(
            () => $"actor_type:{type} actor_id:{id} actor_lv:{level} 데이터 파싱 중..", () => new ActorBasicDataContainer(type, id, level));

    public static ActorBasicTableData RowOf(ACTOR_TYPE type, int id) => type switch
    {
        ACTOR_TYPE.HERO => Tables.HeroBasicTable[id] ?? throw new KeyNotFoundException($"{id} 에 해당하는 영웅이 존재하지 않습니다."),
        ACTOR_TYPE.PERSONA => Tables.PersonaBasicTable[id] ?? throw new KeyNotFoundException($"{id} 에 해당하는 위인이 존재하지 않습니다."),
        ACTOR_TYPE.MONSTER => Tables.MonsterBasicTable[id] ?? throw new KeyNotFoundException($"{id} 에 해당하는 몬스터가 존재하지 않습니다."),
        _ => throw new NotSupportedException($"Unsuppoerted actorType={type}"),
    };

    private static HashSet<int> Immunities(ActorBasicTableData row)
    {
        if (row.immune == 0)
            return [];

        if (Tables.ImmuneTable[row.immune] is { } immune)
            return immune.ToSubBuffHash();

        // A broken reference costs the fighter its immunities but does not keep it out of the
        // battle.
        Log.Error($"actor_id:{row.actor_id} immune:{row.immune} 키가 immune테이블에 존재하지 않습니다.");
        return [];
    }

    private static SkillDataBasicContainer[] Skills(int[] ids) => Array.ConvertAll(ids, id => SkillDataBasicContainer.Create(id, 1));

    // The levels of a persona's skill have consecutive ids.
    private static SkillDataBasicContainer ActiveSkill(int firstLevelId, int level)
    {
        // Level 1 is the first id itself: first id 5001 at level 3 gives 5001 + 3 - 1 = 5003.
        var id = firstLevelId + level - 1;

        return Tables.SkillDataBasicTable.ContainsKey(id)
            ? SkillDataBasicContainer.Create(id, level)
            : throw new KeyNotFoundException($"{firstLevelId}/{level} 에 해당하는 액티브 스킬이 존재하지 않습니다.");
    }
}
