namespace Kav.Data;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class ClientStringTable
{
    public string GetRandomString(params ReadOnlySpan<string> keys) => Get(keys[Dice.Effects.Range(0, keys.Length)]);
}

public sealed partial class LootboxRewardTable
{
    public int GetTotalWeightExcl(int preset_id, int[] excl) => Excluding(preset_id, excl).Sum(row => row.weight);
}

/// <summary>What unlocks squad skills.</summary>
public sealed class SquadSkillConditionTable12() : MultipleKeyTable<SquadSkillConditionTable12Data>("sskill_id", "index")
{
    public SquadSkillConditionTable12Data[] FindBySquadSkillId(int sskillId) => [.. Values.Where(row => row.sskill_id == sskillId)];
}

/// <summary>What squad skills do.</summary>
public sealed class SquadSkillFunctionTable12() : MultipleKeyTable<SquadSkillFunctionTable12Data>("sskill_id", "index")
{
    public SquadSkillFunctionTable12Data[] FindBySquadSkillId(int sskillId) => [.. Values.Where(row => row.sskill_id == sskillId)];
}

public static partial class Tables
{
    /// <inheritdoc cref="LoadTablesByCdn(bool, string, bool)"/>
    public static Task LoadTablesByCdn3(bool forceReload, string envKey, bool nonPlayMode) =>
        LoadTablesByCdn(forceReload, envKey, nonPlayMode);
}

public sealed partial class TestCaseScenarioBranchTable
{
    public TestCaseScenarioBranchTableData[] FindByScenarioId(int scenarioId) => [.. Values.Where(row => row.scenario_id == scenarioId)];

    public TestCaseScenarioBranchTableData[] FindByScenarioIdAndIdx(int scenarioId, int idx) =>
        [.. Values.Where(row => row.scenario_id == scenarioId && row.idx == idx)];
}

public sealed partial class TestCaseScenarioTable
{
    public TestCaseScenarioTableData[] FindByScenarioId(int scenarioId) => [.. Values.Where(row => row.scenario_id == scenarioId)];

    public int[] GroupByScenarioId() => [.. Values.Select(row => row.scenario_id).Distinct()];
}
