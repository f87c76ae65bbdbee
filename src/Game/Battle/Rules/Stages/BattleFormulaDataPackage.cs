namespace Kav.Battle.Rules;

/// <summary>Every input and step of grading a battle and of foretelling the next one's difficulty, kept for inspection.</summary>
public sealed class BattleFormulaDataPackage
{
    public bool isChanged;
    public BattleScoreInput battleScoreInput = new(0, 0, 0, 0);
    public int battleScore;
    public BattleHeroFormationInput battleHeroFormationInput = new();
    public List<StatContainer?>? curLvStatList;
    public List<StatContainer?>? nextLvStatList;
    public BattleResultInput battleResultInput = new();
    public BattleScoreData_1 data1 = new();
    public BattleScoreData_2 data2 = new(0, 0, 0, 0, 0, 0, 0);
    public BattleScoreData_3 data3 = new();
    public CBattlePivotDataParameterPacket pivotData = new();
    public Dictionary<MONSTER_GRADE_TYPE_12, MonsterSpawnDataSummary> befMobSpawnDataSummary = [];
    public Dictionary<MONSTER_GRADE_TYPE_12, MonsterSpawnDataSummary> nowMobSpawnDataSummary = [];
    public BattleRateFunctionData befBattleRateFunctionData = new(0, 0, 0, 0, 0);
    public BattleRateFunctionData nowBattleRateFunctionData = new(0, 0, 0, 0, 0);
    public BattleRateStatRate battleRateStatRate = new(0, 0, 0, 0, 0);
    public BattleRateActorStatRate battleRateActorStatRate = new(0, 0, 0, 0, 0);
    public float battleRate;
    public int totalMonsterHPSum;
    public STAGE_DIFFICULTY difficulty;

    /// <summary>Runs the chain that grades a finished battle.</summary>
    public void Grade(BattleScoreInput health, BattleHeroFormationInput formation, BattleResultInput result)
    {
        (battleScoreInput, battleHeroFormationInput, battleResultInput, isChanged) = (health, formation, result, true);
        CalcData1();
        CalcData2();
        CalcData3();
        CalcBattleScore();
    }

    /// <summary>Runs the chain that says how a stage will feel to a squad with this score, measured against an earlier stage.</summary>
    public STAGE_DIFFICULTY PredictDifficulty(int stageId, int score, CBattlePivotDataParameterPacket pivot)
    {
        (battleScore, pivotData, isChanged) = (score, pivot, true);
        befMobSpawnDataSummary = MonsterSpawnDataSummary.GetDataFromStageID(pivot.stage_id);
        nowMobSpawnDataSummary = MonsterSpawnDataSummary.GetDataFromStageID(stageId);
        CalcBattleRateFunctionData();
        CalcStatRate();
        CalcActorStatRate();
        CalcBattleRate();
        totalMonsterHPSum = BattleFormula.GetTotalSumOfMonsterHPFromStageID(stageId);
        CalcDifficulty();

        return difficulty;
    }

    public void CalcBattleScore() => battleScore = BattleFormula.CalculateBattleScore(battleScoreInput);

    public void CalcData1() => data1 = BattleFormula.GetCombatPointData_1(battleHeroFormationInput, battleResultInput);

    public void CalcData2() => data2 = BattleFormula.GetCombatPointData_2(data1);

    public void CalcData3() => data3 = BattleFormula.GetCombatPointData_3(data1, data2);

    public void CalcBattleRateFunctionData()
    {
        befBattleRateFunctionData = BattleFormula.CalculateBattleRateFunctionData(befMobSpawnDataSummary);
        nowBattleRateFunctionData = BattleFormula.CalculateBattleRateFunctionData(nowMobSpawnDataSummary);
    }

    public void CalcStatRate() =>
        battleRateStatRate = BattleFormula.CalculateStatRate(befBattleRateFunctionData, nowBattleRateFunctionData);

    public void CalcActorStatRate() => battleRateActorStatRate = BattleFormula.CalculateActorStatRate(
        battleRateStatRate, pivotData.pivot_row_atk, pivotData.pivot_row_def, pivotData.pivot_row_acc, pivotData.pivot_row_eva);

    public void CalcBattleRate() => battleRate = BattleFormula.CalculateBattleRate(battleRateActorStatRate);

    public void CalcDifficulty() => difficulty = BattleFormula.CalculateDifficulty(battleScore, battleRate, totalMonsterHPSum);
}

/// <summary>Keeps the last grading across scenes for a developer to look at, for as long as one of these exists.</summary>
public sealed class BattleFormulaDebugRuntime : Component
{
    public static BattleFormulaDebugRuntime? singleton => GameLoop.Current.Service<Holder>().Runtime is { IsAlive: true } one ? one : null;

    /// <summary>The package to compute in: the kept one, or else one that nobody keeps.</summary>
    public static BattleFormulaDataPackage Package => singleton?.dataPackage ?? new();

    public BattleFormulaDataPackage dataPackage { get; } = new();

    protected override void OnCreated()
    {
        GameLoop.Current.Service<Holder>().Runtime = this;
        Object.KeepAcrossScenes();
    }

    private sealed class Holder
    {
        public BattleFormulaDebugRuntime? Runtime { get; set; }
    }
}
