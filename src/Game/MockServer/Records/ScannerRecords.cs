namespace Kav.MockServer.Records;

/// <summary>A scanner the player knows, with its medals, rewards and tickets.</summary>
public sealed class MockUserScanner
{
    public const int ZoneCount = 7;
    public const int MedalCount = 3;

    public int scan_id;
    public long useridx;
    public int is_enabled;
    public bool is_new;

    /// <summary>The medals of each zone.</summary>
    public int[] collection_stat = new int[ZoneCount];

    public bool[] rw_is_collected = new bool[MedalCount];

    /// <summary>How many zones hold at least one, two and three medals.</summary>
    public int[] rw_stat = new int[MedalCount];

    public int ticket_count;

    public CScannerListPacket ToPacket() => new()
    {
        scan_id = scan_id,
        is_enabled = is_enabled,
        is_new = is_new,
        ticket_count = ticket_count,
        rw_stat = rw_is_collected.Count(collected => collected),
    };
}

/// <summary>The player's run at the scanner event: its gauge, its points and its boards.</summary>
public sealed class MockUserScannerEvent
{
    public const int BoardCount = 5;

    public long useridx;
    public bool is_enabled;
    public int event_id;
    public DateTimeOffset start_date;
    public int probability;
    public int duration;
    public int gauge_unit;
    public int gauge;
    public int point;
    public int current_board_idx;
    public OrderedDictionary<int, MockScanEventBoard> boards = [];
}

/// <summary>A board of blocks with jewels under them, numbered row by row.</summary>
public sealed class MockScanEventBoard
{
    public const int Columns = 7;
    public const int CellCount = 42;
    public const int FirstClosedBlock = 2;
    public const int LastClosedBlock = 7;

    public int[] blocks = new int[CellCount];
    public OrderedDictionary<int, MockScanEventJewelInfo> jewels = [];
    public int collected_count;

    /// <summary>The number of the jewel under each cell, or 0.</summary>
    public int[] jewel_blocks = new int[CellCount];

    public bool is_completed;
    public bool is_collected;

    public CScanEventBoardInfoPacket ToPacket() =>
        new() { blocks = [.. blocks], jewels = [.. jewels.Values.Select(jewel => jewel.ToPacket())], is_completed = is_completed };
}

/// <summary>A jewel, which is won when every block above it has been hit.</summary>
public sealed class MockScanEventJewelInfo
{
    public int collect_idx;
    public int type;
    public int location;
    public int hit;
    public int total_hit;
    public bool is_collected;

    public CScanEventJewelInfoPacket ToPacket() =>
        new() { collect_idx = collect_idx, type = type, location = location, is_collected = is_collected };
}
