using Kav.MockServer;

namespace Kav;

/// <summary>Reads the boards of the scanner event.</summary>
[CKavProtocol(CProtocolConstants.CMD_LOGIN_EVENTGAME, typeof(CLoginEventGameProtocolResponse))]
public sealed class CLoginEventGameProtocol : CProtocolBase<CLoginEventGameProtocolParameter, CLoginEventGameProtocolResponse>
{
    protected override CLoginEventGameProtocolResponse ReceiveMock(MockCommonServer server, CLoginEventGameProtocolParameter request)
    {
        var run = server.SelectUserScannerEvent() ?? throw new MockRefusalException("", 1000);
        return new()
        {
            boards = [.. run.boards.OrderBy(board => board.Key).Select(board => board.Value.ToPacket())],
            remain_point = run.point,
        };
    }
}

public sealed class CLoginEventGameProtocolParameter : ProtocolParameterBase<CLoginEventGameProtocolResponse>
{
    public int event_id;
}

public sealed class CLoginEventGameProtocolResponse : IProtocolResponse
{
    public CScanEventBoardInfoPacket[] boards = [];
    public int remain_point;
}

/// <summary>Spends a point on one block of a board.</summary>
[CKavProtocol(CProtocolConstants.CMD_MARK_EVENTGAME, typeof(CMarkEventGameProtocolResponse))]
public sealed class CMarkEventGameProtocol : CProtocolBase<CMarkEventGameProtocolParameter, CMarkEventGameProtocolResponse>
{
    protected override CMarkEventGameProtocolResponse ReceiveMock(MockCommonServer server, CMarkEventGameProtocolParameter request) =>
        server.MarkEventBlock(request.board_id, request.position);
}

public sealed class CMarkEventGameProtocolParameter : ProtocolParameterBase<CMarkEventGameProtocolResponse>
{
    public int board_id;
    public int position;
}

public sealed class CMarkEventGameProtocolResponse : IProtocolResponse
{
    public int board_id;
    public int[] blocks = [];

    /// <summary>The jewel that this shot has freed, or 0.</summary>
    public int collected_idx;

    /// <summary>This very shot has completed the board.</summary>
    public bool is_completed;

    public int remain_point;
    public CChangedResourcePacket? changed_resource;
}

/// <summary>Collects the reward of a completed board.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_EVENTGAME_REWARD, typeof(CGetEventGameRewardProtocolResponse))]
public sealed class CGetEventGameRewardProtocol : CProtocolBase<CGetEventGameRewardProtocolParameter, CGetEventGameRewardProtocolResponse>
{
    protected override void Apply(
        CUserInfo user, CGetEventGameRewardProtocolResponse reply, CGetEventGameRewardProtocolParameter request) =>
        user.AddUserResources(reply.changed_resource is { } change ? [change] : null);

    protected override CGetEventGameRewardProtocolResponse ReceiveMock(
        MockCommonServer server, CGetEventGameRewardProtocolParameter request) =>
        new() { changed_resource = server.CollectBoardReward(request.event_id) };
}

public sealed class CGetEventGameRewardProtocolParameter : ProtocolParameterBase<CGetEventGameRewardProtocolResponse>
{
    public int event_id;
}

public sealed class CGetEventGameRewardProtocolResponse : IProtocolResponse
{
    public CChangedResourcePacket? changed_resource;
}
