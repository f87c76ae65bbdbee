namespace Kav.Data;

/// <summary>The scanners of all planets.</summary>
public sealed class ScannerTable() : Table<int, ScannerTableData>("scan_id");

/// <summary>One scanner and the minigame it leads to.</summary>
public sealed class ScannerTableData
{
    public int scan_id;
    public string scan_name = "";
    public int scan_type;
    public int game_id;
    public int game_type;
}

/// <summary>How the scanner level is reckoned.</summary>
public sealed class ScannerSettingTable : KeyValueTable<ScannerSettingTableData>;

/// <summary>The weights of the best heroes' and personas' levels.</summary>
public sealed class ScannerSettingTableData
{
    public int hero_multiplier;
    public int persona_multiplier;
}

/// <summary>The bonus of each scanner level.</summary>
public sealed class ScannerLevelTable() : Table<int, ScannerLevelTableData>("level");

/// <summary>One scanner level.</summary>
public sealed class ScannerLevelTableData
{
    public int level;
    public int more_rate;
}

/// <summary>The tickets that scatters pay, by bet.</summary>
public sealed class ScannerTicketTable() : Table<int, ScannerTicketTableData>("overload");

/// <summary>One bet (the overload) and its tickets.</summary>
public sealed class ScannerTicketTableData
{
    public int step;
    public int overload;
    public int ticket;
}

/// <summary>The jackpot's settings.</summary>
public sealed class ScanSettingTable : KeyValueTable<ScanSettingTableData>;

/// <summary>The chance of a jackpot once the pot is over the cut line.</summary>
public sealed class ScanSettingTableData
{
    public int scan_jackpot_rate_denominator = 50_000;
    public int scan_jackpot_rate_nominator = 1;
    public int scan_jackpot_cutline = 10_000_000;
}

/// <summary>What a full set of medals pays.</summary>
public sealed class CollectionRewardTable() : MultipleKeyTable<CollectionRewardTableData>("scan_id", "r_idx");

/// <summary>One reward of one scanner.</summary>
public sealed class CollectionRewardTableData
{
    public int reward_id;
    public int scan_id;
    public int r_idx;
    public int reward_type;
    public int amount;
    public int item_id;
}
