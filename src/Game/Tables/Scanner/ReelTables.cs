namespace Kav.Data;

/// <summary>The symbols on the scanner's reels.</summary>
public sealed class ScanSymbolTable12() : Table<int, ScanSymbolTable12Data>("uid")
{
    public ScanSymbolTable12Data[] GetValuesByScanType(int scanType) => [.. Values.Where(row => row.scan_type == scanType)];
}

/// <summary>One symbol and what it pays in.</summary>
public sealed class ScanSymbolTable12Data
{
    public int uid;
    public int scan_type;
    public int icon_id;
    public USER_RESOURCE_TYPE_12 resource;
    public int mode;
    public int mode_value;
    public bool is_wild;
    public int wild_multiple;
    public bool is_bonus;
    public bool is_scatter;
    public int scatter_payout;
    public float scatter_per;
    public string remark = "";
    public int basis_per;
    public bool is_extra;
}

/// <summary>The reel strips.</summary>
public sealed class ScanReelsTable12() : MultipleKeyTable<ScanReelsTable12Data>("scan_type", "mode", "reel_index")
{
    public ScanReelsTable12Data[] GetValuesByScanType(int scanType) => [.. Values.Where(row => row.scan_type == scanType)];
}

/// <summary>One strip of symbols.</summary>
public sealed class ScanReelsTable12Data
{
    public int scan_type;
    public int mode;
    public int reel_index;
    public string reels = "";

    private int[]? _reelArray;

    public int[] reelArray => _reelArray ??= NumberList.Parse<int>(reels);
}

/// <summary>What a run of equal symbols pays, times the bet.</summary>
public sealed class ScanPaytableTable12() : MultipleKeyTable<ScanPaytableTable12Data>("scan_type", "icon_id", "mode", "hit_count")
{
    public ScanPaytableTable12Data[] GetValuesByScanType(int scanType) => [.. Values.Where(row => row.scan_type == scanType)];
}

/// <summary>The payout of one symbol at one length.</summary>
public sealed class ScanPaytableTable12Data
{
    public int scan_type;
    public int icon_id;
    public int mode;
    public int hit_count;
    public int payout;
}

/// <summary>The lines across the reels.</summary>
public sealed class ScanPaylineTable12() : MultipleKeyTable<ScanPaylineTable12Data>("scan_type", "mode", "index")
{
    public ScanPaylineTable12Data[] GetValuesByScanType(int scanType) => [.. Values.Where(row => row.scan_type == scanType)];
}

/// <summary>One line: a row for each reel.</summary>
public sealed class ScanPaylineTable12Data
{
    public int scan_type;
    public int mode;
    public int index;
    public string payline = "";

    private int[]? _paylineArray;

    public int[] paylineArray => _paylineArray ??= NumberList.Parse<int>(payline);
}
