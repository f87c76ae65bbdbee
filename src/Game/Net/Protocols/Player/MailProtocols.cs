using Kav.MockServer;

namespace Kav;

/// <summary>Lists the letters in the mailbox.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_MAIL_LIST, typeof(CGetMailListProtocolResponse))]
public sealed class CGetMailListProtocol : CProtocolBase<CGetMailListProtocolParameter, CGetMailListProtocolResponse>
{
    protected override CGetMailListProtocolResponse ReceiveMock(MockCommonServer server, CGetMailListProtocolParameter request)
    {
        server.UpdateMailList();
        return new() { mails = server.SelectUserMails(), max_mail_count = Tables.ConfigTable12.Data.mailbox_max_storage_count };
    }
}

public sealed class CGetMailListProtocolParameter : ProtocolParameterBase<CGetMailListProtocolResponse>;

public sealed class CGetMailListProtocolResponse : IProtocolResponse
{
    public CMailListPacket[] mails = [];
    public int max_mail_count;
}

/// <summary>Takes the gifts out of a letter. They reach the client with the next inventory.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_MAIL_ITEM, typeof(CGetMailItemProtocolResponse))]
public sealed class CGetMailItemProtocol : CProtocolBase<CGetMailItemProtocolParameter, CGetMailItemProtocolResponse>
{
    protected override CGetMailItemProtocolResponse ReceiveMock(MockCommonServer server, CGetMailItemProtocolParameter request) =>
        server.GetMailItem(request.mail_id) is [_, ..] gifts
            ? new() { mail_id = request.mail_id, mail_items = [.. gifts.Select(gift => gift.ToPacket())] }
            : new();
}

public sealed class CGetMailItemProtocolParameter : ProtocolParameterBase<CGetMailItemProtocolResponse>
{
    public int mail_id;
}

public sealed class CGetMailItemProtocolResponse : IProtocolResponse
{
    /// <summary>The letter whose gifts were given; 0 if nothing was.</summary>
    public int mail_id;

    public CConsumerPacket[] mail_items = [];
}

/// <summary>Marks a letter read that holds nothing to take.</summary>
[CKavProtocol(CProtocolConstants.CMD_SET_MAIL_READ, typeof(CSetMailReadProtocolResponse))]
public sealed class CSetMailReadProtocol : CProtocolBase<CSetMailReadProtocolParameter, CSetMailReadProtocolResponse>
{
    protected override CSetMailReadProtocolResponse ReceiveMock(MockCommonServer server, CSetMailReadProtocolParameter request) =>
        new() { mail_id = server.SetMailRead(request.mail_id) ? request.mail_id : 0 };
}

public sealed class CSetMailReadProtocolParameter : ProtocolParameterBase<CSetMailReadProtocolResponse>
{
    public int mail_id;
}

public sealed class CSetMailReadProtocolResponse : IProtocolResponse
{
    /// <summary>The letter that was marked; 0 if none was.</summary>
    public int mail_id;
}
