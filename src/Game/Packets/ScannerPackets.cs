namespace Kav.Packets;

/// <summary>A scanner as the collection map lists it.</summary>
public sealed class CScannerListPacket : CAbstractDataPacket
{
    public int scan_id;
    public string scan_name = "";
    public string space_name = "";
    public bool is_new;

    /// <summary>The scanner's state: 0 locked, 1 shown, 2 open.</summary>
    public int is_enabled;

    /// <summary>How many of its rewards were collected.</summary>
    public int rw_stat;

    public int minigame_id;
    public int minigame_type;
    public int ticket_count;
    public string open_stage_info = "";
}

/// <summary>The medals of one zone.</summary>
public sealed class CCollectionListPacket : CAbstractDataPacket
{
    public int status;
}

/// <summary>A scanner's reward for medals, and how many zones have earned it.</summary>
public sealed class CCollectionRewardPacket : CAbstractDataPacket
{
    public int type;
    public int id;
    public string img_path = "";
    public string name = "";
    public string desc = "";
    public int reward_count;
    public int success_count;
    public bool is_collected;
}

/// <summary>What one spin added to the scanner event.</summary>
public sealed class CScanEventPacket : CAbstractDataPacket
{
    /// <summary>1 for a marked cell, by reel and then row.</summary>
    public int[,]? reel;

    public int remain_time;
    public int gauge;
    public int gauge_diff;
    public int point;
}

/// <summary>The scanner event; none is running while no time remains.</summary>
public sealed class CScanEventInfoPacket : CAbstractDataPacket
{
    public int event_id;
    public int remain_time;
    public int gauge;
    public int gauge_unit;
    public int point;
    public int uncollected_reward_type;
    public int uncollected_reward_qty;
}

/// <summary>One board of the scanner event; blocks of 2 and more are still closed.</summary>
public sealed class CScanEventBoardInfoPacket : CAbstractDataPacket
{
    public int[] blocks = [];
    public CScanEventJewelInfoPacket[] jewels = [];
    public bool is_completed;
}

/// <summary>A jewel under the blocks, placed by its top left cell.</summary>
public sealed class CScanEventJewelInfoPacket
{
    public int collect_idx;
    public int type;
    public int location;
    public bool is_collected;
}
