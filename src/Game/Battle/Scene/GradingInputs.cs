using Kav.Battle.Rules;

namespace Kav.Battle.Scene;

// What the grading of a battle needs from the one that runs. One class could not hold three methods that differ only in their results.

public static class RuntimeScoreInput
{
    extension(BattleScoreInput)
    {
        public static BattleScoreInput GetDataFromRuntime()
        {
            var battle = BattleManager.Instance;
            battle.GetAllyHPInfo(out var allyCurHP, out var allyMaxHP);
            battle.GetEnemyHPInfo(out var enemyCurHP, out var enemyMaxHP);
            return new BattleScoreInput(allyCurHP, allyMaxHP, enemyCurHP, enemyMaxHP);
        }
    }
}

public static class RuntimeFormationInput
{
    extension(BattleHeroFormationInput)
    {
        public static BattleHeroFormationInput GetDataFromRuntime() => BattleHeroFormationInput.Of(BattleManager.Instance.SpawnHeroInfoArr);

        public static BattleHeroFormationInput Of(SpawnHeroInfo?[] squad) => new()
        {
            heroIDArr = [.. squad.Select(hero => hero?.heroId ?? BattleHeroFormationInput.EmptySlot)],
            heroLvArr = [.. squad.Select(hero => hero?.heroLevel ?? BattleHeroFormationInput.EmptySlot)],
            personaIDArr = [.. squad.Select(hero => hero?.personaId ?? BattleHeroFormationInput.EmptySlot)],
            personaLvArr = [.. squad.Select(hero => hero?.personaLevel ?? BattleHeroFormationInput.EmptySlot)],
            synergyFactorArr = [.. squad.Select(hero => hero?.synergyFactorArr)],
            itemFFactorDicArr = [.. squad.Select(hero => hero?.itemFFactorDic)],
        };
    }
}

public static class RuntimeResultInput
{
    extension(BattleResultInput)
    {
        public static BattleResultInput GetDataFromRuntime()
        {
            var battle = BattleManager.Instance;
            var enemies = battle.AllRuntimeSpawnList.Where(spawn => spawn.HoldsWave).ToList();
            battle.GetEnemyHPInfo(out var curHP, out var maxHP);

            return new BattleResultInput
            {
                totalHeroHealReceived = battle.totalHeroHealReceived,
                totalHeroDamageDealt = battle.totalHeroDamageDealt,
                totalPersonaDamageDealt = battle.totalPersonaDamageDealt,
                totalMonsterAtkSum = Sum(StatType.atk_power),
                totalMonsterDefSum = Sum(StatType.def_power),
                totalMonsterEvaSum = Sum(StatType.eva),
                totalMonsterAccSum = Sum(StatType.acc),
                totalMonsterCurrentHP = curHP,
                totalMonsterMaxHP = maxHP,
            };

            float Sum(StatType stat) => enemies.Sum(spawn => spawn.GetMonsterStatSum(stat));
        }
    }
}
