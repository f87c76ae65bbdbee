using Kav.Battle.Units;

namespace Kav.Battle.Scene;

/// <summary>All that one battle starts from. The battle keeps these very collections and adds to them.</summary>
public sealed partial class CBattleSceneConfig : IScenePlace
{
    private const int TutorialLevel = 10;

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

    public static CBattleSceneConfig CreateWithTutorial_1() => Tutorial(18100001, (11010014, 12010036));

    public static CBattleSceneConfig CreateWithTutorial_2() => TutorialOfThree(18100002);

    public static CBattleSceneConfig CreateWithTutorial_3() => TutorialOfThree(18100003);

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

    private static CBattleSceneConfig TutorialOfThree(int stageId) =>
        Tutorial(stageId, (11010014, 12010036), (11010005, 12010030), (11010007, 12010008));

    private static CBattleSceneConfig Tutorial(int stageId, params (int Hero, int Persona)[] squad)
    {
        var config = new CBattleSceneConfig { StageId = stageId };

        foreach (var (slot, (hero, persona)) in squad.Index())
        {
            config.heroesInfoArr[slot] = new SpawnHeroInfo
            {
                heroId = hero,
                heroLevel = TutorialLevel,
                personaId = persona,
                personaLevel = TutorialLevel,
                combatPower = 1,
            };
        }

        return config;
    }

    int IScenePlace.PlaceIn(SceneType scene) => scene == SceneType.Battle ? StageId : 0;
}
