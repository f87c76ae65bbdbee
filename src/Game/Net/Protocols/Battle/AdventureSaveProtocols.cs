using Kav.MockServer;

namespace Kav;

/// <summary>Has the server keep the state of the running adventure.</summary>
[CKavProtocol(CProtocolConstants.CMD_SAVE_BATTLE_PLAY, typeof(CBattlePlaySaveProtocolResponse))]
public sealed class CBattlePlaySaveProtocol : CProtocolBase<CBattlePlaySaveProtocolParameter, CBattlePlaySaveProtocolResponse>
{
    protected override void Apply(CUserInfo user, CBattlePlaySaveProtocolResponse reply, CBattlePlaySaveProtocolParameter request) =>
        (user.HasBattlePlayData, user.BattlePlayData) = (reply.is_saved, reply.is_saved ? request.save_data : null);

    protected override CBattlePlaySaveProtocolResponse ReceiveMock(MockCommonServer server, CBattlePlaySaveProtocolParameter request) =>
        new() { save_data = request.save_data, is_saved = server.InsertUserBattlePlay(request.save_data) };
}

public sealed class CBattlePlaySaveProtocolParameter : ProtocolParameterBase<CBattlePlaySaveProtocolResponse>
{
    public string save_data = "";
}

public sealed class CBattlePlaySaveProtocolResponse : IProtocolResponse
{
    public string save_data = "";
    public bool is_saved;
}

/// <summary>Fetches the state of an interrupted adventure; empty if there is none.</summary>
[CKavProtocol(CProtocolConstants.CMD_LOAD_BATTLE_PLAY, typeof(CBattlePlayLoadProtocolResponse))]
public sealed class CBattlePlayLoadProtocol : CProtocolBase<CBattlePlayLoadProtocolParameter, CBattlePlayLoadProtocolResponse>
{
    protected override void Apply(CUserInfo user, CBattlePlayLoadProtocolResponse reply, CBattlePlayLoadProtocolParameter request) =>
        user.BattlePlayData = reply.save_data;

    protected override CBattlePlayLoadProtocolResponse ReceiveMock(MockCommonServer server, CBattlePlayLoadProtocolParameter request) =>
        new() { save_data = server.SelectUserBattlePlay().save_data };
}

public sealed class CBattlePlayLoadProtocolParameter : ProtocolParameterBase<CBattlePlayLoadProtocolResponse>;

public sealed class CBattlePlayLoadProtocolResponse : IProtocolResponse
{
    public string save_data = "";
}

/// <summary>Gives an interrupted adventure up.</summary>
[CKavProtocol(CProtocolConstants.CMD_RESET_BATTLE_PLAY, typeof(CBattlePlayResetProtocolResponse))]
public sealed class CBattlePlayResetProtocol : CProtocolBase<CBattlePlayResetProtocolParameter, CBattlePlayResetProtocolResponse>
{
    protected override void Apply(CUserInfo user, CBattlePlayResetProtocolResponse reply, CBattlePlayResetProtocolParameter request) =>
        (user.HasBattlePlayData, user.BattlePlayData) = (false, "");

    protected override CBattlePlayResetProtocolResponse ReceiveMock(MockCommonServer server, CBattlePlayResetProtocolParameter request)
    {
        server.InsertUserBattlePlay("");
        return new();
    }
}

public sealed class CBattlePlayResetProtocolParameter : ProtocolParameterBase<CBattlePlayResetProtocolResponse>;

public sealed class CBattlePlayResetProtocolResponse : IProtocolResponse;
