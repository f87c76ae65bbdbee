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

    public static void GetCurrentAndNextStatFromFormation(
        BattleHeroFormationInput formation, out List<StatContainer?> current, out List<StatContainer?> next)
    {
        current = [.. formation.Slots.Select(slot => slot is null ? null : StatsOf(slot))];
        next = [.. formation.Slots.Select(slot => slot is null ? null : StatsOf(OneLevelUp(slot)))];
    }

    public static BattleScoreData_1 GetCombatPointData_1(BattleHeroFormationInput formation, BattleResultInput result)
    {
        GetCurrentAndNextStatFromFormation(formation, out var current, out var next);
        var heroes = formation.Slots.OfType<FormationSlot>().ToList();

        return new BattleScoreData_1((float)heroes.Sum(slot => slot.HeroLevel) / heroes.Count, PivotOf(current), PivotOf(next), result);
    }

    public static BattleScoreData_2 GetCombatPointData_2(BattleScoreData_1 data)
    {
        var (squad, battle) = (data.actorPivot, data.result);

        return new BattleScoreData_2(
            pivotRowAtk: battle.totalMonsterDefSum / squad.Atk,
            pivotRowDef: squad.Def / battle.totalMonsterAtkSum,
            pivotRowAcc: battle.totalMonsterEvaSum / squad.Acc,
            pivotRowEva: squad.Eva / battle.totalMonsterAccSum,
            pivotRowHeal: battle.totalHeroHealReceived / squad.MaxHP,
            pivotRowActive: (float)battle.totalPersonaDamageDealt / battle.totalHeroDamageDealt,
            pivotRowCtr: (data.avgHeroLv - 1) * 400 / StatContainer.Whole + 0.15f);
    }

    public static BattleScoreData_3 GetCombatPointData_3(BattleScoreData_1 data, BattleScoreData_2 rows)
    {
        var (now, next) = (data.actorPivot, data.nextActorPivot);
        var attack = Gain(now.Atk, next.Atk);

        // Each factor is 1 for a stat that does not grow.
        var worth = new BattleScoreData_3
        {
            atkFactor = (rows.pivotRowAtk + 1) * Square(attack) / (rows.pivotRowAtk + attack),
            defFactor = (rows.pivotRowDef * Gain(now.Def, next.Def) + 1) / (rows.pivotRowDef + 1),
            maxHPFactor = Gain(now.MaxHP, next.MaxHP),
            healFactor = (rows.pivotRowHeal * Gain(now.HealPower, next.HealPower) + 1) / (rows.pivotRowHeal + 1),
            accFactor = HitChance(rows.pivotRowAcc / Gain(now.Acc, next.Acc)) / HitChance(rows.pivotRowAcc),
            evaFactor = HitChance(rows.pivotRowEva) / HitChance(rows.pivotRowEva * Gain(now.Eva, next.Eva)),
            criRateFactor = ((rows.pivotRowCtr + Gain(now.Ctr, next.Ctr) - 1) * 0.5f + 1) / (rows.pivotRowCtr * 0.5f + 1),
        };

        worth.battleResult = worth.atkFactor * worth.defFactor * worth.maxHPFactor * worth.healFactor * worth.accFactor
            * worth.evaFactor * worth.criRateFactor;

        var cut = data.TotalMonsterCutHP;

        worth.immatureBattlePoint = (data.result.totalMonsterMaxHP - cut) / cut / (worth.battleResult - 1);
        worth.redundantScorePerc = cut / data.result.totalMonsterMaxHP;

        // A squad that did no damage at all, or that can grow no more, would be infinitely many levels short.
        var levelsLeft = MathF.Max(Tables.ConfigTable12.Data.hero_max_level - data.avgHeroLv, 1);
        worth.redundantLv = worth.immatureBattlePoint > 1 ? MathF.Min(worth.immatureBattlePoint, levelsLeft) : 1;
        return worth;
    }

    private static float Gain(float now, float next) => now > 0 ? next / now : 1;

    private static float HitChance(float evasionPerAccuracy) => SureHits + EarnedHits / (evasionPerAccuracy + 1);

    private static float Square(float value) => (float)((double)value * value);

    private static FormationSlot OneLevelUp(FormationSlot slot)
    {
        var config = Tables.ConfigTable12.Data;

        return slot with
        {
            HeroLevel = slot.HeroLevel < config.hero_max_level ? slot.HeroLevel + 1 : slot.HeroLevel,
            PersonaLevel = slot.PersonaLevel < config.persona_max_level ? slot.PersonaLevel + 1 : slot.PersonaLevel,
        };
    }

    private static StatContainer StatsOf(FormationSlot slot)
    {
        var hero = GameStat.CreateHeroStatDictionaryFromTable(slot.HeroId, slot.HeroLevel);
        var persona = slot.PersonaId > 0 ? GameStat.CreatePersonaStatDictionaryFromTable(slot.PersonaId, slot.PersonaLevel) : null;
        var stats = new StatContainer(hero, persona) { synergyFactorArr = slot.Synergy };

        foreach (var (factor, value) in slot.Gear ?? Enumerable.Empty<KeyValuePair<FunctionFactorType, float>>())
            stats.AddPermanentFFactorValue(factor, value);

        return stats;
    }

    private static SquadPivot PivotOf(List<StatContainer?> slots)
    {
        var squad = slots.OfType<StatContainer>().ToList();

        return new SquadPivot(
            Sum(StatType.atk_power), Sum(StatType.def_power), Sum(StatType.eva), Sum(StatType.acc),
            squad.Sum(GameStat.GetCriticalRate) / squad.Count, Sum(StatType.max_hp), Sum(StatType.heal_power));

        float Sum(StatType stat) => squad.Sum(hero => hero.GetStat(stat));
    }
}
