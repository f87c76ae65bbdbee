namespace Kav.Battle.Rules;

/// <summary>The health of both sides when a battle ended.</summary>
public sealed record BattleScoreInput(int allyCurHP, int allyMaxHP, int enemyCurHP, int enemyMaxHP)
{
    public int TotalDamage => enemyMaxHP - enemyCurHP;
}

/// <summary>The squad of a battle, slot by slot. An empty slot is null.</summary>
public sealed record BattleHeroFormationInput(IReadOnlyList<FormationSlot?> Slots);

/// <summary>One hero of a squad with persona and gear, as the grading of a battle weighs them.</summary>
public sealed record FormationSlot(
    int HeroId, int HeroLevel, int PersonaId, int PersonaLevel, float[] Synergy, IReadOnlyDictionary<FunctionFactorType, float>? Gear);

/// <summary>The totals of a battle. Allied monsters and traps count in none of them.</summary>
public sealed class BattleResultInput
{
    public int totalHeroHealReceived;
    public int totalPersonaDamageDealt;
    public int totalHeroDamageDealt;
    public float totalMonsterAtkSum;
    public float totalMonsterDefSum;
    public float totalMonsterEvaSum;
    public float totalMonsterAccSum;
    public int totalMonsterCurrentHP;
    public int totalMonsterMaxHP;
}

/// <summary>A squad's stats summed up; the critical rate is its mean.</summary>
public readonly record struct SquadPivot(float Atk, float Def, float Eva, float Acc, float Ctr, float MaxHP, float HealPower);

/// <summary>The squad as it fought and as it would be one level up, beside what happened in the battle.</summary>
public sealed record BattleScoreData_1(float avgHeroLv, SquadPivot actorPivot, SquadPivot nextActorPivot, BattleResultInput result)
{
    public float TotalMonsterCutHP => (float)result.totalMonsterMaxHP - result.totalMonsterCurrentHP;
}

/// <summary>How squad and monsters measured up to each other.</summary>
public sealed record BattleScoreData_2(
    float pivotRowAtk, float pivotRowDef, float pivotRowAcc, float pivotRowEva, float pivotRowHeal, float pivotRowActive,
    float pivotRowCtr);

/// <summary>What one more level would have been worth, and so how many levels the squad was short.</summary>
public sealed class BattleScoreData_3
{
    public float atkFactor;
    public float defFactor;
    public float maxHPFactor;
    public float healFactor;
    public float accFactor;
    public float evaFactor;
    public float criRateFactor;

    /// <summary>Always 0: a level does not make a skill stronger.</summary>
    public float skillAtkFactor;

    public float battleResult;
    public float immatureBattlePoint;
    public float redundantLv;
    public float redundantScorePerc;
}
