namespace Kav.Data;

/// <summary>Scripted runs of server commands.</summary>
public sealed class TestCaseScenarioTable() : MultipleKeyTable<TestCaseScenarioTableData>("scenario_id", "idx")
{
    public TestCaseScenarioTableData[] FindByScenarioId(int scenarioId) => [.. Values.Where(row => row.scenario_id == scenarioId)];

    public int[] GroupByScenarioId() => [.. Values.Select(row => row.scenario_id).Distinct()];
}

/// <summary>One step of a scenario.</summary>
public sealed class TestCaseScenarioTableData
{
    public int scenario_id;
    public int idx;
    public int cmd;
    public string paramJson = "";
}

/// <summary>The rules that pick the next step of a scenario.</summary>
public sealed class TestCaseScenarioBranchTable() : MultipleKeyTable<TestCaseScenarioBranchTableData>("scenario_id", "idx", "seq")
{
    public TestCaseScenarioBranchTableData[] FindByScenarioId(int scenarioId) => [.. Values.Where(row => row.scenario_id == scenarioId)];

    public TestCaseScenarioBranchTableData[] FindByScenarioIdAndIdx(int scenarioId, int idx) =>
        [.. Values.Where(row => row.scenario_id == scenarioId && row.idx == idx)];
}

/// <summary>One rule of one step.</summary>
public sealed class TestCaseScenarioBranchTableData
{
    public int scenario_id;
    public int idx;
    public int seq;
    public TEST_SCENARIO_CONDITION condition;
    public TEST_SCENARIO_FIELD field;
    public int num;
    public int next_idx;
    public int currentCnt;
}

/// <summary>When a rule holds.</summary>
public enum TEST_SCENARIO_CONDITION
{
    FIELD_GRATER_THAN = 1,
    FIELD_LESS_THAN = 2,
    FORCE_REPEAT = 11,
}

/// <summary>The amount that a rule looks at.</summary>
public enum TEST_SCENARIO_FIELD
{
    MINERALS = 1,
    FUELS = 2,
}
