namespace Kav.UserData;

/// <summary>The attendance card as the server last told it, and the gift that has yet to be shown.</summary>
public sealed class AttendanceManager
{
    public static AttendanceManager Instance => GameLoop.Current.Service<AttendanceManager>();

    public CAttendanceUserInfoPacket? AttendanceUserInfoInfo { get; private set; }

    public CAttendanceActiveInfoPacket? AttendanceInfo { get; private set; }

    public CAttendanceActiveItemPacket? RecvReward { get; private set; }

    public List<CAttendanceRewardItemPacket> RewardList { get; private set; } = [];

    public bool HaveRecvReward => RecvReward is not null;

    /// <summary>Asks the server, and opens the card if that earned a gift. Answers whether there is a card at all.</summary>
    public async Task<bool> OpenAttendanceWithNetwork()
    {
        if (IContentScreens.Current.IsLeadingNewcomer)
            return false;

        if (await CGameNetwork.Instance.SendUnasked(new CAttendanceProtocolParameter()) is { } reply)
        {
            AttendanceUserInfoInfo = reply.user_login_bonus_datas.FirstOrDefault();
            AttendanceInfo = reply.active_login_bonus_events.FirstOrDefault();
            RewardList = [.. reply.daily_login_data_table.FirstOrDefault()?.daily_login_data_table ?? []];

            // A second request, sent before the card has shown the first one's gift, must not make it forget.
            if (reply.login_bonus_rewards is [{ item: { } gift }, ..])
            {
                RecvReward = gift;
                OpenAttendance();
            }
        }

        return RewardList.Count > 0;
    }

    public void OpenAttendance() => IContentScreens.Current.OpenAttendance();

    public void ResetRecvData() => RecvReward = null;
}
