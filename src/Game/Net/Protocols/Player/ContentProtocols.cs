using Kav.MockServer;

namespace Kav;

/// <summary>Tells that the player has entered a part of the game for the first time.</summary>
[CKavProtocol(CProtocolConstants.CMD_CONTENTS_OPEN, typeof(CContentsOpenProtocolResponse))]
public sealed class CContentsOpenProtocol : CProtocolBase<CContentsOpenProtocolParameter, CContentsOpenProtocolResponse>
{
    protected override void Apply(CUserInfo user, CContentsOpenProtocolResponse reply, CContentsOpenProtocolParameter request) =>
        reply.ApplyTo(user);

    protected override CContentsOpenProtocolResponse ReceiveMock(MockCommonServer server, CContentsOpenProtocolParameter request)
    {
        if (server.SelectUserContentStat(request.content_id) is { } state)
            state.is_opened = state.is_exposed = true;

        return new() { stats = server.SelectAllUserContentStat() };
    }
}

public sealed class CContentsOpenProtocolParameter : ProtocolParameterBase<CContentsOpenProtocolResponse>
{
    public int content_id;
}

public sealed class CContentsOpenProtocolResponse : ContentStatsResponse;

/// <summary>Tells that a newly opened part of the game has been shown to the player.</summary>
[CKavProtocol(CProtocolConstants.CMD_SET_CONTENTS_STAT, typeof(CSetContentStatProtocolResponse))]
public sealed class CSetContentStatProtocol : CProtocolBase<CSetContentStatProtocolParameter, CSetContentStatProtocolResponse>
{
    protected override void Apply(CUserInfo user, CSetContentStatProtocolResponse reply, CSetContentStatProtocolParameter request) =>
        reply.ApplyTo(user);

    protected override CSetContentStatProtocolResponse ReceiveMock(MockCommonServer server, CSetContentStatProtocolParameter request)
    {
        if (server.SelectUserContentStat(request.content_id) is { } state)
            state.is_exposed |= request.is_exposed;

        return new() { stats = server.SelectAllUserContentStat() };
    }
}

public sealed class CSetContentStatProtocolParameter : ProtocolParameterBase<CSetContentStatProtocolResponse>
{
    public int content_id;
    public bool is_exposed;
}

public sealed class CSetContentStatProtocolResponse : ContentStatsResponse;

/// <summary>The states of all parts of the game.</summary>
public abstract class ContentStatsResponse : IProtocolResponse
{
    public CContentStatInfoPacket[] stats = [];

    // A server need not have listed a room before the player has been there.
    internal void ApplyTo(CUserInfo user)
    {
        foreach (var state in stats)
        {
            if (user.ContentStats.Has(state.content_id))
                user.UpdateContentStatInfoList(state.ToVO());
            else
                user.AddContentStatInfoList(state.ToVO());
        }
    }
}
