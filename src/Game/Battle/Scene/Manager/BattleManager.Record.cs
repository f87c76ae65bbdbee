using Kav.Battle.Rules;
using Kav.Battle.Units;

namespace Kav.Battle.Scene;

public sealed partial class BattleManager
{
    private const float MINIMUM_HP_RATIO = 0.01f;
    private const float ClearLead = 1.5f;

    public int totalHeroHealReceived;
    public int totalHeroDamageDealt;
    public int totalPersonaDamageDealt;

    /// <summary>The blows so far, by whether they struck or were dodged. What burns or poisons does not count.</summary>
    public (int Struck, int Dodged) Blows;

    /// <summary>The shots loosed so far, which also numbers the next one.</summary>
    public int TOTAL_PROJ_CNT;

    /// <summary>What each hero has healed and dealt, by hero id. In an adventure it holds the earlier stages too.</summary>
    public Dictionary<int, HeroHealDmgSumInfo> dmgHealStatisticDic { get; private set; } = [];

    public static int CalculateStar(int totalHeroCnt, int aliveHeroCnt) => StarRule.CalculateStar(totalHeroCnt, aliveHeroCnt);

    /// <summary>How the fight stands: 0.5 is even, more is good for the heroes. It leans further the more the loser has lost.</summary>
    public static float _GetVictoryRatio(int allyMaxHP, int allyCurHP, int enemyMaxHP, int enemyCurHP)
    {
        if (allyMaxHP == 0 || enemyMaxHP == 0)
            return 0.5f;

        var (ours, theirs) = (1 - (float)allyCurHP / allyMaxHP, 1 - (float)enemyCurHP / enemyMaxHP);

        if (ours <= MINIMUM_HP_RATIO || theirs <= MINIMUM_HP_RATIO)
            return 0.5f;

        return theirs >= ours ? 0.5f + Lead(theirs, ours) : 0.5f - Lead(ours, theirs);

        static float Lead(float greater, float smaller) => greater * (Math.Min(greater / smaller, ClearLead) - 1);
    }

    public void SetupDmgHealStatisticDic(Dictionary<int, HeroHealDmgSumInfo> statistics) => dmgHealStatisticDic = statistics;

    public void CreateInitialHeroesBattleRecordInfo()
    {
        foreach (var hero in HeroBySlotList.OfType<CharacterEntity>())
            CreateHeroHealDmgSumInfo(hero);
    }

    public void CreateHeroHealDmgSumInfo(CharacterEntity entity) => dmgHealStatisticDic.TryAdd(entity.baseTableID, new HeroHealDmgSumInfo
    {
        heroId = entity.baseTableID,
        heroLv = entity.baseDataContainer.actor_level,
        heroZodiac = entity.heroZodiac,
        personaId = entity.personaTableID,
        personaLv = entity.personaDataContainer?.actor_level ?? 0,
        personaZodiac = entity.personaZodiac,
        combatValue = entity.combatPower,
    });

    public void BattleReportAdd_GivDmgSum(CharacterEntity entity, int addingValue) =>
        dmgHealStatisticDic[entity.baseTableID].givDmgSum += addingValue;

    public void BattleReportAdd_GotDmgSum(CharacterEntity entity, int addingValue) =>
        dmgHealStatisticDic[entity.baseTableID].gotDmgSum += addingValue;

    public void BattleReportAdd_GivHealSum(CharacterEntity entity, int addingValue) =>
        dmgHealStatisticDic[entity.baseTableID].givHealSum += addingValue;

    public int CalculateCurrentStar() =>
        CalculateStar(HeroBySlotList.Count(hero => hero != null), TotalHeroList.Count(hero => hero.IsAlive));

    public void GetAllyHPInfo(out int curHP, out int maxHP)
    {
        (curHP, maxHP) = (0, 0);

        foreach (var hero in HeroBySlotList)
        {
            if (hero != null)
                (curHP, maxHP) = (curHP + hero.CurrentHP, maxHP + hero.statContainer.GetStatInt(StatType.max_hp));
        }
    }

    public void GetEnemyHPInfo(out int curHP, out int maxHP)
    {
        (curHP, maxHP) = (0, 0);

        foreach (var spawn in allRuntimeSpawnList)
        {
            if (!spawn.HoldsWave)
                continue;

            spawn.GetCurrentAndMaxHP(out var current, out var most);
            (curHP, maxHP) = (curHP + current, maxHP + most);
        }
    }
}
