using Kav.MockServer;

namespace Kav;

/// <summary>Reads the attendance card, and earns the day's gift. That reaches the client with the next inventory.</summary>
[CKavProtocol(CProtocolConstants.CMD_ATTENDANCE, typeof(CAttendanceProtocolResponse))]
public sealed class CAttendanceProtocol : CProtocolBase<CAttendanceProtocolParameter, CAttendanceProtocolResponse>
{
    protected override CAttendanceProtocolResponse ReceiveMock(
        MockCommonServer server, CAttendanceProtocolParameter request) => server.Attend();
}

public sealed class CAttendanceProtocolParameter : ProtocolParameterBase<CAttendanceProtocolResponse>;

public sealed class CAttendanceProtocolResponse : IProtocolResponse
{
    public CAttendanceUserInfoPacket[] user_login_bonus_datas = [];
    public CAttendanceActiveRewardPacket[] login_bonus_rewards = [];
    public CAttendanceActiveInfoPacket[] active_login_bonus_events = [];
    public CAttendanceRewardListPacket[] daily_login_data_table = [];
}
