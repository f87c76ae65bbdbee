namespace Kav.Battle.Rules;

/// <summary>Grades a finished battle, and foretells from it how hard the next one will be.</summary>
public static partial class BattleFormula
{
    private const float LeastHealthLost = 0.01f;

    // The formulas model the hit chance in percent: so much is certain, and so much more can be earned.
    private const float SureHits = 80;
    private const float EarnedHits = 18;

    /// <summary>Enemy health removed for each whole of the squad's own health lost.</summary>
    public static int CalculateBattleScore(BattleScoreInput input)
    {
        var lost = ((float)input.allyMaxHP - input.allyCurHP) / input.allyMaxHP;
        return (int)(input.TotalDamage / MathF.Max(lost, LeastHealthLost));
    }

    /// <summary>The stats of each slot as they are and as they would be one level up; null for an empty slot.</summary>
    public static void GetCurrentAndNextStatFromFormation(
        BattleHeroFormationInput formation, out List<StatContainer?> current, out List<StatContainer?> next)
    {
        current = [.. formation.heroIDArr.Select((_, slot) => StatsOf(formation, slot, levelsUp: 0))];
        next = [.. formation.heroIDArr.Select((_, slot) => StatsOf(formation, slot, levelsUp: 1))];
    }

    public static BattleScoreData_1 GetCombatPointData_1(BattleHeroFormationInput formation, BattleResultInput result)
    {
        GetCurrentAndNextStatFromFormation(formation, out var current, out var next);
        var levels = formation.heroLvArr.Where((_, slot) => current[slot] is not null).ToList();

        return new BattleScoreData_1
        {
            avgHeroLv = (float)levels.Sum() / levels.Count,
            actorPivotAtk = Sum(current, StatType.atk_power),
            actorPivotDef = Sum(current, StatType.def_power),
            actorPivotEva = Sum(current, StatType.eva),
            actorPivotAcc = Sum(current, StatType.acc),
            actorPivotCtr = MeanCriticalRate(current),
            actorPivotMaxHP = Sum(current, StatType.max_hp),
            actorPivotHealPower = Sum(current, StatType.heal_power),
            nextActorPivotAtk = Sum(next, StatType.atk_power),
            nextActorPivotDef = Sum(next, StatType.def_power),
            nextActorPivotEva = Sum(next, StatType.eva),
            nextActorPivotAcc = Sum(next, StatType.acc),
            nextActorPivotCtr = MeanCriticalRate(next),
            nextActorPivotMaxHP = Sum(next, StatType.max_hp),
            nextActorPivotHealPower = Sum(next, StatType.heal_power),
            actorPivotHealReceived = result.totalHeroHealReceived,
            actorPivotActive = result.totalPersonaDamageDealt,
            realTotalDamage = result.totalHeroDamageDealt,
            monsterPivotAtk = result.totalMonsterAtkSum,
            monsterPivotDef = result.totalMonsterDefSum,
            monsterPivotEva = result.totalMonsterEvaSum,
            monsterPivotAcc = result.totalMonsterAccSum,
            totalMonsterMaxHP = result.totalMonsterMaxHP,
            totalMonsterRemainingHP = result.totalMonsterCurrentHP,
        };
    }

    public static BattleScoreData_2 GetCombatPointData_2(BattleScoreData_1 data) => new(
        pivotRowAtk: data.monsterPivotDef / data.actorPivotAtk,
        pivotRowDef: data.actorPivotDef / data.monsterPivotAtk,
        pivotRowAcc: data.monsterPivotEva / data.actorPivotAcc,
        pivotRowEva: data.actorPivotEva / data.monsterPivotAcc,
        pivotRowHeal: data.actorPivotHealReceived / data.actorPivotMaxHP,
        pivotRowActive: data.actorPivotActive / data.realTotalDamage,
        pivotRowCtr: (data.avgHeroLv - 1) * 400 / StatContainer.Whole + 0.15f);

    public static BattleScoreData_3 GetCombatPointData_3(BattleScoreData_1 data, BattleScoreData_2 rows)
    {
        var attack = Gain(data.actorPivotAtk, data.nextActorPivotAtk);

        // Each factor is 1 for a stat that does not grow.
        var worth = new BattleScoreData_3
        {
            atkFactor = (rows.pivotRowAtk + 1) * Square(attack) / (rows.pivotRowAtk + attack),
            defFactor = (rows.pivotRowDef * Gain(data.actorPivotDef, data.nextActorPivotDef) + 1) / (rows.pivotRowDef + 1),
            maxHPFactor = Gain(data.actorPivotMaxHP, data.nextActorPivotMaxHP),
            healFactor = (rows.pivotRowHeal * Gain(data.actorPivotHealPower, data.nextActorPivotHealPower) + 1) / (rows.pivotRowHeal + 1),
            accFactor = HitChance(rows.pivotRowAcc / Gain(data.actorPivotAcc, data.nextActorPivotAcc)) / HitChance(rows.pivotRowAcc),
            evaFactor = HitChance(rows.pivotRowEva) / HitChance(rows.pivotRowEva * Gain(data.actorPivotEva, data.nextActorPivotEva)),
            criRateFactor = ((rows.pivotRowCtr + Gain(data.actorPivotCtr, data.nextActorPivotCtr) - 1) * 0.5f + 1) / (rows.pivotRowCtr * 0.5f + 1),
        };

        worth.battleResult = worth.atkFactor * worth.defFactor * worth.maxHPFactor * worth.healFactor * worth.accFactor
            * worth.evaFactor * worth.criRateFactor;

        var cut = data.TotalMonsterCutHP;

        worth.immatureBattlePoint = (data.totalMonsterMaxHP - cut) / cut / (worth.battleResult - 1);
        worth.redundantScorePerc = cut / data.totalMonsterMaxHP;

        // A squad that did no damage at all, or that can grow no more, would be infinitely many levels short.
        var levelsLeft = MathF.Max(Tables.ConfigTable12.Data.hero_max_level - data.avgHeroLv, 1);
        worth.redundantLv = worth.immatureBattlePoint > 1 ? MathF.Min(worth.immatureBattlePoint, levelsLeft) : 1;
        return worth;
    }

    private static float Gain(float now, float next) => now > 0 ? next / now : 1;

    private static float HitChance(float evasionPerAccuracy) => SureHits + EarnedHits / (evasionPerAccuracy + 1);

    private static float Square(float value) => (float)((double)value * value);

    private static StatContainer? StatsOf(BattleHeroFormationInput formation, int slot, int levelsUp)
    {
        var (config, heroId, personaId) = (Tables.ConfigTable12.Data, formation.heroIDArr[slot], formation.personaIDArr[slot]);

        if (heroId == BattleHeroFormationInput.EmptySlot)
            return null;

        var hero = GameStat.CreateHeroStatDictionaryFromTable(heroId, Raised(formation.heroLvArr[slot], config.hero_max_level));

        var persona = personaId > 0
            ? GameStat.CreatePersonaStatDictionaryFromTable(personaId, Raised(formation.personaLvArr[slot], config.persona_max_level))
            : null;

        var stats = new StatContainer(hero, persona);
        stats.synergyFactorArr = formation.synergyFactorArr[slot] ?? stats.synergyFactorArr;

        foreach (var (factor, value) in formation.itemFFactorDicArr[slot] ?? Enumerable.Empty<KeyValuePair<FunctionFactorType, float>>())
            stats.AddPermanentFFactorValue(factor, value);

        return stats;

        int Raised(int level, int highest) => level + levelsUp <= highest ? level + levelsUp : level;
    }

    private static float Sum(List<StatContainer?> slots, StatType stat) => slots.Sum(hero => hero?.GetStat(stat) ?? 0);

    private static float MeanCriticalRate(List<StatContainer?> slots) =>
        slots.OfType<StatContainer>().Sum(GameStat.GetCriticalRate) / slots.Count(hero => hero is not null);
}
