using Kav.Battle.Units;

namespace Kav.Battle.Scene;

/// <summary>All that one battle starts from. The battle keeps these very collections and adds to them.</summary>
public sealed partial class CBattleSceneConfig : IScenePlace
{
    public int StageId;

    /// <summary>The squad by slot; an empty slot is null.</summary>
    public SpawnHeroInfo?[] heroesInfoArr = new SpawnHeroInfo?[Limits.SquadSize];

    public Dictionary<int, HeroRetainedInfo> heroesRetainInfoDic = [];
    public HashSet<int> usedHeroHash = [];
    public Dictionary<int, HeroHealDmgSumInfo> dmgHealStatisticDic = [];

    /// <summary>Effect ids with the seconds that they have left.</summary>
    public List<(int, float)> stageBuffList = [];

    /// <summary>The seconds since the tactics were last used; a fresh battle has them ready.</summary>
    public float strategyBtnCooltime = BattleManager.STRATEGY_USE_COOLTIME;

    /// <summary>The seed of the battle's dice: with one, the same battle comes out every time.</summary>
    public int? Seed;

    /// <summary>Null unless the battle is part of the tutorial.</summary>
    public IBattleLesson? Lesson;

    public static CBattleSceneConfig CreateWithTutorial_1() => Tutorial(number: 1, squadSize: 1);

    public static CBattleSceneConfig CreateWithTutorial_2() => Tutorial(number: 2, Limits.SquadSize);

    public static CBattleSceneConfig CreateWithTutorial_3() => Tutorial(number: 3, Limits.SquadSize);

    /// <summary>The running battle's heroes as they stand now, for the next stage of an adventure.</summary>
    public static CBattleSceneConfig CreateFromCurrentState(int stageID = -1)
    {
        var battle = BattleManager.Instance;

        return new CBattleSceneConfig
        {
            StageId = stageID,
            heroesInfoArr = [.. battle.SpawnHeroInfoArr],
            heroesRetainInfoDic = battle.HeroBySlotList.OfType<CharacterEntity>().ToDictionary(hero => hero.baseTableID, Retained),
            usedHeroHash = battle.usedHeroHash,
            dmgHealStatisticDic = battle.dmgHealStatisticDic,
            stageBuffList = battle.GetCurrentStageBuffAsList(),
            strategyBtnCooltime = battle.strategyPassedTime,
        };
    }

    private static HeroRetainedInfo Retained(CharacterEntity hero) =>
        new() { id = hero.baseTableID, hp = hero.CurrentHP, gage = hero.activeSkillArr[0].remainingCoolTime };

    /// <summary>The crew with which every new player starts, in its places.</summary>
    private static CBattleSceneConfig Tutorial(int number, int squadSize)
    {
        var settings = Tables.ConfigTable12.Data;
        var config = new CBattleSceneConfig { StageId = settings.tutorial_stage_list[number - 1] };

        foreach (var (slot, uid) in settings.init_hero_formation.Index().Take(squadSize))
        {
            if (Tables.InitHeroTable12[(int)uid] is not { } hero)
                continue;

            var persona = Tables.InitPersonaTable12.Values.First(row => row.hero_id == hero.hero_id);

            config.heroesInfoArr[slot] = new SpawnHeroInfo
            {
                heroId = hero.hero_id,
                heroLevel = hero.level,
                personaId = persona.persona_id,
                personaLevel = persona.level,
                combatPower = 1,
            };
        }

        return config;
    }

    int IScenePlace.PlaceIn(SceneType scene) => scene == SceneType.Battle ? StageId : 0;
}
