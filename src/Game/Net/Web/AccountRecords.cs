namespace Kav.Net;

/// <summary>Asks for a new account for a sign-in. A guest's token is the device id.</summary>
public sealed record RegisterParameter(PLATFORM_TYPE platform_type, string platform_token, string device_id);

/// <summary>A new account, or with a message the reason why there is none.</summary>
public sealed class RegisterResponse
{
    public long useridx;
    public string userid = "";
    public string password = "";
    public int err;
    public string? msg;
}

/// <summary>Reports whether the player has agreed to the terms.</summary>
public sealed class GdprAgreementParameter : AccountParameter
{
    public long useridx;
    public bool is_gdpr;
}

/// <summary>The consent as the server has noted it.</summary>
public sealed class GdprAgreementResponse : IProtocolResponse
{
    public bool is_gdpr;
    public DateTime gdpr_agreement_date;
}

/// <summary>No account could be made. The code is the server's, or 0 if it gave none.</summary>
public sealed class UserRegisterException(int err, string msg) : Exception(msg)
{
    public int err { get; } = err;

    public string msg => Message;
}

/// <summary>An account cannot log in.</summary>
public sealed class UserLoginException(int err, string msg) : Exception(msg)
{
    public UserLoginException(KAV_COMMON_EXCEPTION_ERROR_CODE err, string msg) : this((int)err, msg)
    {
    }

    public int err { get; } = err;

    public string msg => Message;
}
