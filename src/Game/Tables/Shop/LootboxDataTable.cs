namespace Kav.Data;

/// <summary>The loot boxes, by item id.</summary>
public sealed class LootboxDataTable() : Table<int, LootboxDataTableData>("id");

/// <summary>One loot box: its preset, its fixed rewards and what opening it costs. A type of 0 means none.</summary>
public sealed class LootboxDataTableData
{
    public int id;

    /// <summary>1 draws one reward of the preset, 2 gives them all, 3 lets the player choose.</summary>
    public int lootbox_type;

    public int preset_id;
    public int reward1_type;
    public int reward1_id;
    public int reward1_qty;
    public int reward2_type;
    public int reward2_id;
    public int reward2_qty;
    public int consume_type;
    public int consume_id;
    public int consume_qty;
}
