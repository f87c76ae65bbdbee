namespace Kav.Data;

/// <summary>The daily gifts of the offline server. Nobody else needs them, so they have no slot in the registry.</summary>
public sealed class AttendanceRewardTable() : Table<int, AttendanceRewardTableData>("id")
{
    public static TableFile Source { get; } = new(typeof(AttendanceRewardTable), "attendance_reward");

    /// <summary>The gifts in the game's own bundle, read at the first need.</summary>
    public static AttendanceRewardTable Packaged =>
        GameLoop.Current.Service(static () => (AttendanceRewardTable)TableService.ReadPackaged(Source));
}

/// <summary>The gift of one day.</summary>
public sealed class AttendanceRewardTableData
{
    public int id;
    public int event_group_id;
    public int day;
    public int reward_type;
    public int reward_id;
    public int reward_qty;

    /// <summary>The Echoes given in place of a persona to a player who has it.</summary>
    public int owned_qty;
}
