namespace Kav.Data;

/// <summary>The weighted reward lists (presets) that loot boxes and the fabricator draw from.</summary>
public sealed partial class LootboxRewardTable() : Table<int, LootboxRewardTableData>("id")
{
    public int GetTotalWeight(int preset_id) => Preset(preset_id).Sum(row => row.weight);

    /// <summary>How many rewards are left, also those that weigh nothing and are never drawn.</summary>
    public int GetRestCount(int preset_id, int[] excl) => Excluding(preset_id, excl).Count();

    public LootboxRewardTableData? Random(int preset_id, Dice? dice = null) =>
        Draw(Preset(preset_id), GetTotalWeight(preset_id), row => row.acc_w, dice);

    public LootboxRewardTableData? RandomExcl(int preset_id, int[] excl, Dice? dice = null) =>
        Draw(Excluding(preset_id, excl), SetCustomWeigthExcl(preset_id, excl), row => row.custom_acc_w, dice);

    public LootboxRewardTableData? RandomIncl(int preset_id, int[] incl, Dice? dice = null) =>
        Draw(Including(preset_id, incl), SetCustomWeigthIncl(preset_id, incl), row => row.custom_acc_w, dice);

    public int SetCustomWeigthExcl(int preset_id, int[] excl) => SetCustomWeights(Excluding(preset_id, excl));

    public int SetCustomWeigthIncl(int preset_id, int[] incl) => SetCustomWeights(Including(preset_id, incl));

    public IEnumerable<LootboxRewardTableData> Preset(int preset_id) => Values.Where(row => row.preset_id == preset_id);

    protected override void OnAfterLoad()
    {
        var sums = new Dictionary<int, int>();

        foreach (var row in Values)
            row.acc_w = sums[row.preset_id] = sums.GetValueOrDefault(row.preset_id) + row.weight;
    }

    private IEnumerable<LootboxRewardTableData> Excluding(int presetId, int[] rewardIds) =>
        Preset(presetId).Where(row => !rewardIds.Contains(row.reward_id));

    private IEnumerable<LootboxRewardTableData> Including(int presetId, int[] rewardIds) =>
        Preset(presetId).Where(row => rewardIds.Contains(row.reward_id));

    private static int SetCustomWeights(IEnumerable<LootboxRewardTableData> rows)
    {
        var sum = 0;

        foreach (var row in rows)
            row.custom_acc_w = sum += row.weight;

        return sum;
    }

    private static LootboxRewardTableData? Draw(
        IEnumerable<LootboxRewardTableData> rows, int totalWeight, Func<LootboxRewardTableData, int> runningWeight, Dice? dice)
    {
        var roll = (dice ?? Dice.Rules).Range(0, totalWeight);
        return rows.FirstOrDefault(row => roll < runningWeight(row));
    }
}

/// <summary>One reward of a preset.</summary>
public sealed class LootboxRewardTableData
{
    public int id;
    public int preset_id;
    public int reward_type;
    public int reward_id;
    public int reward_qty;
    public int weight;

    /// <summary>The weight of its preset up to and including this row.</summary>
    public int acc_w { get; internal set; }

    /// <summary>The running sum of weights over the rows that passed the filter of the latest filtered draw.</summary>
    public int custom_acc_w { get; internal set; }
}

/// <summary>The groups of rewards from which the fabricator draws.</summary>
public static class LootPreset
{
    public const int Persona = 2;
    public const int Gear = 3;
    public const int Hero = 4;
}
