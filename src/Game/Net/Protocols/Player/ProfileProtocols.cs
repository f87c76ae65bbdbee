using Kav.MockServer;

namespace Kav;

/// <summary>Renames the captain. The reply names what holds now, and the sender sets that.</summary>
[CKavProtocol(CProtocolConstants.CMD_SET_NICKNAME, typeof(CSetNicknameProtocolResponse))]
public sealed class CSetNicknameProtocol : CProtocolBase<CSetNicknameProtocolParameter, CSetNicknameProtocolResponse>
{
    protected override CSetNicknameProtocolResponse ReceiveMock(MockCommonServer server, CSetNicknameProtocolParameter request)
    {
        server.ChangeNickname(request.nickname);
        return new() { nickname = server.User.nickname, fuels = server.User.fuels, is_free_nickname = server.IsFreeUserNicknameChange() };
    }
}

public sealed class CSetNicknameProtocolParameter : ProtocolParameterBase<CSetNicknameProtocolResponse>
{
    public string nickname = "";
}

public sealed class CSetNicknameProtocolResponse : IProtocolResponse
{
    public string nickname = "";
    public long fuels;
    public bool is_free_nickname;

    public override bool IsComplete() => nickname.Length > 0;
}

/// <summary>Makes an owned hero the captain's picture. The sender sets it.</summary>
[CKavProtocol(CProtocolConstants.CMD_SET_PROFILE_IMG, typeof(CSetProfileImgProtocolResponse))]
public sealed class CSetProfileImgProtocol : CProtocolBase<CSetProfileImgProtocolParameter, CSetProfileImgProtocolResponse>
{
    protected override CSetProfileImgProtocolResponse ReceiveMock(MockCommonServer server, CSetProfileImgProtocolParameter request)
    {
        Refusals.Unless(server.SelectUserHeroByHeroId(request.profile_id) is not null, Refusals.NotOwned);
        server.User.profile_id = request.profile_id;
        return new() { profile_id = request.profile_id };
    }
}

public sealed class CSetProfileImgProtocolParameter : ProtocolParameterBase<CSetProfileImgProtocolResponse>
{
    public int profile_id;
}

public sealed class CSetProfileImgProtocolResponse : IProtocolResponse
{
    public int profile_id;
}
