using Kav.MockServer;

namespace Kav;

/// <summary>Tells that a battle begins.</summary>
[CKavProtocol(CProtocolConstants.CMD_REPORT_START_BATTLE, typeof(CReportStartBattleProtocolResponse))]
public sealed class CReportStartBattleProtocol : CProtocolBase<CReportStartBattleProtocolParameter, CReportStartBattleProtocolResponse>
{
    protected override void Apply(CUserInfo user, CReportStartBattleProtocolResponse reply, CReportStartBattleProtocolParameter request) =>
        user.SetCurrentSpaceId(reply.current_space_id);

    protected override CReportStartBattleProtocolResponse ReceiveMock(MockCommonServer server, CReportStartBattleProtocolParameter request)
    {
        server.StartBattle(request.stage_id);
        return new() { current_stage_id = server.User.current_stage_id, current_space_id = server.User.current_space_id };
    }
}

public sealed class CReportStartBattleProtocolParameter : ProtocolParameterBase<CReportStartBattleProtocolResponse>
{
    public int stage_id;
}

public sealed class CReportStartBattleProtocolResponse : IProtocolResponse
{
    public int current_stage_id;
    public int current_space_id;
    public float adjust_value;
}
