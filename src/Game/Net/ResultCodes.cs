namespace Kav.Net;

/// <summary>The values of <see cref="IProtocolResponse.rsp_code"/> that mean the same for every command.</summary>
public static class ResultCodes
{
    public const int Success = 0;
    public const int Blocked = 30;
    public const int Maintenance = 50;
    public const int UpdateRequired = 51;

    /// <summary>The rules do not allow it; the message is the key of a text that says why.</summary>
    public const int Refused = 600;

    /// <summary>The offline server failed at it; the message is the key of a text.</summary>
    public const int ServerFault = 601;

    /// <summary>Made up by the client when no reply came.</summary>
    public const int Unanswered = 602;

    /// <summary>Made up by the client for what was to be sent late, and the server has gone on without.</summary>
    public const int Outdated = 603;

    /// <summary>From here up, a real server's code ends the session.</summary>
    public const int FirstFatal = 721;

    /// <summary>Whether a real server has dealt with the request, be it by a refusal. Otherwise it may be sent again later.</summary>
    public static bool IsDecision(int code) => code < FirstFatal && !IsOutage(code);

    /// <summary>Whether no request would have fared better now: nobody answers, or not this player.</summary>
    public static bool IsOutage(int code) => code
        is Blocked or Maintenance or UpdateRequired or Unanswered
        or (int)KAV_COMMON_EXCEPTION_ERROR_CODE.WRONG_CREDENTIALS_PROVIDED
        or (int)KAV_COMMON_EXCEPTION_ERROR_CODE.DUPLICATED_LOGIN
        or (int)KAV_COMMON_EXCEPTION_ERROR_CODE.USER_BUSY_REQUEST;
}

/// <summary>What can go wrong with an account.</summary>
public enum KAV_COMMON_EXCEPTION_ERROR_CODE
{
    UNSUPPORTED_PLATFORM = 700,
    NOT_FOUND_PLATFORM_APP_ID = 701,
    MISMATCH_APP_ID = 702,
    EXPIRED_TOKEN = 703,
    INVALID_OAUTH_ACCESS_TOKEN = 704,
    ALREADY_LINKED_ACCOUNT = 710,
    ACCOUNT_NOT_LINKED = 711,
    PLATFORM_NOT_LINKABLE = 712,
    SAME_PLATFORM_ACCOUNT = 713,
    DELETED_ACCOUNT = 714,
    WRONG_CREDENTIALS_PROVIDED = 721,
    DUPLICATED_LOGIN = 722,
    ABNORMAL_PLATFORM_COMMUNICATION = 799,
    USER_BUSY_REQUEST = 8888,
    NOT_IMPLEMENT_PROTOCOL = 9999,
}

/// <summary>Account errors in the player's words.</summary>
public static class KAvCommonExceptionErrorExtensions
{
    public static string GetError(this KAV_COMMON_EXCEPTION_ERROR_CODE code) =>
        Words.Find($"KAV_COMMON_EXCEPTION_ERROR_CODE_{(int)code}") is { Length: > 0 } text
            ? text
            : Enum.GetName(code) ?? Words.Of("TITLE_NETWORKERROR_POPUP_DESC_1");
}

/// <summary>The kinds of device that the servers tell apart.</summary>
public enum ROUTING_OS_TYPE
{
    IOS = 1,
    AOS = 2,
    OTHER = 99,
}
