namespace Kav.Battle.Rules;

/// <summary>The health of both sides when a battle ended.</summary>
public sealed record BattleScoreInput(int allyCurHP, int allyMaxHP, int enemyCurHP, int enemyMaxHP)
{
    public int TotalDamage => enemyMaxHP - enemyCurHP;
}

/// <summary>The squad of a battle, slot by slot in each list. An empty slot has <see cref="EmptySlot"/> or null.</summary>
public sealed class BattleHeroFormationInput
{
    public const int EmptySlot = -1;

    public List<int> heroIDArr = [];
    public List<int> heroLvArr = [];
    public List<int> personaIDArr = [];
    public List<int> personaLvArr = [];
    public List<float[]?> synergyFactorArr = [];
    public List<IReadOnlyDictionary<FunctionFactorType, float>?> itemFFactorDicArr = [];
}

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

/// <summary>
/// The squad's stats summed up, as it fought and as it would be one level up, beside what happened in the battle. Of the critical rate
/// it is the mean.
/// </summary>
public sealed class BattleScoreData_1
{
    public float avgHeroLv;

    public float actorPivotAtk;
    public float actorPivotDef;
    public float actorPivotEva;
    public float actorPivotAcc;
    public float actorPivotCtr;
    public float actorPivotMaxHP;
    public float actorPivotHealPower;

    public float nextActorPivotAtk;
    public float nextActorPivotDef;
    public float nextActorPivotEva;
    public float nextActorPivotAcc;
    public float nextActorPivotCtr;
    public float nextActorPivotMaxHP;
    public float nextActorPivotHealPower;

    public float actorPivotHealReceived;
    public float actorPivotActive;
    public float realTotalDamage;

    public float monsterPivotAtk;
    public float monsterPivotDef;
    public float monsterPivotEva;
    public float monsterPivotAcc;
    public float totalMonsterMaxHP;
    public float totalMonsterRemainingHP;

    public float TotalMonsterCutHP => totalMonsterMaxHP - totalMonsterRemainingHP;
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

    /// <summary>
    /// The levels after which another try is worthwhile. <see cref="redundantLv"/> goes on in a straight line, but growth compounds, and
    /// enemies who fall sooner also do less harm, which halves the way.
    /// </summary>
    public int LevelsForNextTry =>
        (int)Math.Clamp(MathF.Ceiling(-MathF.Log(redundantScorePerc) / MathF.Log(battleResult) / 2), 1, redundantLv);
}
