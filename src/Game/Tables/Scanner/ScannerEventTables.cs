namespace Kav.Data;

/// <summary>The scanner's timed events.</summary>
public sealed class ScannerEventTable() : Table<int, ScannerEventTableData>("id");

/// <summary>One event and the rewards of its five boards, which the arrays hold at the numbers 1 to 5.</summary>
public sealed class ScannerEventTableData
{
    public int id;
    public string start_date = "";
    public string end_date = "";
    public int duration;
    public int probability;
    public int gauge;

    public int reward1_type;
    public int reward1_id;
    public int reward1_qty;
    public int reward2_type;
    public int reward2_id;
    public int reward2_qty;
    public int reward3_type;
    public int reward3_id;
    public int reward3_qty;
    public int reward4_type;
    public int reward4_id;
    public int reward4_qty;
    public int reward5_type;
    public int reward5_id;
    public int reward5_qty;

    public int[] reward_type => field ??= [0, reward1_type, reward2_type, reward3_type, reward4_type, reward5_type];

    public int[] reward_id => field ??= [0, reward1_id, reward2_id, reward3_id, reward4_id, reward5_id];

    public int[] reward_qty => field ??= [0, reward1_qty, reward2_qty, reward3_qty, reward4_qty, reward5_qty];
}

/// <summary>The boards of the events.</summary>
public sealed class ScannerEventStageTable() : MultipleKeyTable<ScannerEventStageTableData>("id", "stage_no");

/// <summary>One board: its blocks and jewels and their cells.</summary>
public sealed class ScannerEventStageTableData
{
    public int id;
    public int stage_no;
    public int[] block = [];
    public int[] block_location = [];
    public int[] jewel = [];
    public int[] jewel_location = [];
}

/// <summary>The kinds of jewel.</summary>
public sealed class ScannerEventJewelSettingTable() : Table<int, ScannerEventJewelSettingTableData>("id");

/// <summary>The size of one kind of jewel, in cells.</summary>
public sealed class ScannerEventJewelSettingTableData
{
    public int id;
    public int[] size = [];
}
