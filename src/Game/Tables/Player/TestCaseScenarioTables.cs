namespace Kav.Data;

/// <summary>Scripted runs of server commands.</summary>
public sealed partial class TestCaseScenarioTable() : MultipleKeyTable<TestCaseScenarioTableData>("scenario_id", "idx");

/// <summary>One step of a scenario.</summary>
public sealed class TestCaseScenarioTableData
{
    public int scenario_id;
    public int idx;
    public int cmd;
    public string paramJson = "";
}

/// <summary>The rules that pick the next step of a scenario.</summary>
public sealed partial class TestCaseScenarioBranchTable() : MultipleKeyTable<TestCaseScenarioBranchTableData>("scenario_id", "idx", "seq");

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
