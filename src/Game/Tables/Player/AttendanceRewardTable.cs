namespace Kav.Data;

/// <summary>The daily gifts of the offline server.</summary>
public sealed class AttendanceRewardTable() : Table<int, AttendanceRewardTableData>("id");

/// <summary>The gift of one day.</summary>
public sealed class AttendanceRewardTableData
{
    public int id;
    public int event_group_id;
    public int day;
    public int reward_type;
    public int reward_id;
    public int reward_qty;

    /// <summary>For a persona, the Echoes given in its place to a player who has it.</summary>
    public int owned_qty;
}
