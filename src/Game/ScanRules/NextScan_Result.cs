namespace Kav.ScanRules;

/// <summary>One spin of the scanner: what the reels show and what that pays.</summary>
public sealed class NextScan_Result
{
    public ScanState scanState = new();
    public NextScan_Reel[] reels = [];
    public NextScan_Payout[] payouts = [];
    public NextScan_LinePayout[] linePayouts = [];
    public NextScan_ScatterPayout? scatterPayouts;
    public NextScan_Freescan? freescan;
}

/// <summary>Where one reel stopped.</summary>
public sealed class NextScan_Reel
{
    public int reelIndex;
    public int stopIndex;

    /// <summary>The three symbols shown, from the top.</summary>
    public int[] playlines = [];

    /// <summary>Two scatters stand to the left, so this reel keeps the player waiting.</summary>
    public bool isDelay;

    public int holdState;
    public bool isNudge;
    public int nudgeMoveCount;
}

/// <summary>What one symbol pays in all; a paying symbol's id is its resource type.</summary>
public sealed class NextScan_Payout
{
    public int resourceType;
    public int totalPayout;
}

/// <summary>One paying run of a symbol.</summary>
public sealed class NextScan_LinePayout
{
    public int lineIndex;
    public int symbolId;
    public int hitCount;
    public USER_RESOURCE_TYPE_12 resourceType;
    public int payout;
    public int multiple = 1;

    /// <summary>The row taken on each reel, as far as the line runs.</summary>
    public int[] position = [];
}

/// <summary>A win of scatter symbols, which count wherever they stand.</summary>
public sealed class NextScan_ScatterPayout
{
    public int symbolId;
    public int hitCount;
    public USER_RESOURCE_TYPE_12 resourceType;
    public long payout;
    public int multiple = 1;
    public bool isEnterBonus;

    /// <summary>The cells that show the symbol, as reel × 3 + row.</summary>
    public int[] position = [];
}

/// <summary>What a spin did to the free scans.</summary>
public sealed class NextScan_Freescan
{
    public int type;
    public bool isStart;
    public int hitCount;
    public int remainCount;
    public bool isRetrigger;
    public int retriggerCount;
    public int reconnectCount;
}

/// <summary>What a run of one symbol pays, before bet and multiplier.</summary>
public sealed class ScanPaytable
{
    public int symbolId;
    public int hitCount;
    public int payout;
}
