namespace Kav.MockServer.Records;

/// <summary>A captain's level whose reward was collected.</summary>
public sealed class MockUserLevelUpReward
{
    public int level;
    public long useridx;
}

/// <summary>The letters that have arrived, in the order they came.</summary>
public sealed class MockUserMailbox
{
    public long useridx;
    public int new_mail_count;
    public OrderedDictionary<int, MockMail> mail_list = [];
}

/// <summary>One letter that has arrived.</summary>
public sealed class MockMail
{
    public const int Unread = 0;
    public const int Read = 1;
    public const int Collected = 2;

    public int mail_id;
    public int is_read;
}

/// <summary>Whether the player has entered a part of the game, and whether it was shown to them.</summary>
public sealed class MockContentStat
{
    public CONTENT_BASE_TYPE content_id;
    public bool is_opened;
    public bool is_exposed;

    public CContentStatInfoPacket ToPacket() => new() { content_id = (int)content_id, is_opened = is_opened, is_exposed = is_exposed };
}

/// <summary>The attendance card: when it was begun, and its last stamp.</summary>
public sealed class MockUserAttendance
{
    public DateTimeOffset start_date;
    public DateTimeOffset last_update_date;
    public int last_recv_reward_day;
}

/// <summary>A time in which the server is closed. Never part of a save.</summary>
public sealed class MockMaintenance
{
    public int is_maintenance;
    public string starttime = "";
    public string endtime = "";
}
