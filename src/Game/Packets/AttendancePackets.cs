namespace Kav.Packets;

/// <summary>How far the player has come on the attendance card.</summary>
public sealed class CAttendanceUserInfoPacket : CAbstractDataPacket
{
    public int event_id;
    public string last_update_date = "";
    public int last_recv_reward_day;
}

/// <summary>The attendance card that is running.</summary>
public sealed class CAttendanceActiveInfoPacket : CAbstractDataPacket
{
    public int event_id;
    public string startdate = "";
    public string enddate = "";
}

/// <summary>The gift that this visit earned.</summary>
public sealed class CAttendanceActiveRewardPacket : CAbstractDataPacket
{
    public int event_id;
    public CAttendanceActiveItemPacket? item;
}

/// <summary>What an attendance gift consists of.</summary>
public sealed class CAttendanceActiveItemPacket : CAbstractDataPacket
{
    public int consumer_id;
    public int consumer_type;
    public int consumer_qty;
}

/// <summary>All gifts of an attendance card.</summary>
public sealed class CAttendanceRewardListPacket : CAbstractDataPacket
{
    public int event_id;
    public CAttendanceRewardItemPacket[] daily_login_data_table = [];
}

/// <summary>The gift of one day.</summary>
public sealed class CAttendanceRewardItemPacket : CAbstractDataPacket
{
    public int id;
    public int event_group_id;
    public int day;
    public int reward_type;
    public int reward_id;
    public int reward_qty;
}
