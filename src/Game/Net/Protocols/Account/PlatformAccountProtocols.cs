namespace Kav;

/// <summary>A command about the account on a sign-in platform, of which the offline server knows none.</summary>
public abstract class PlatformProtocol<TParameter, TResponse> : OnlineOnlyProtocol<TParameter, TResponse>
    where TParameter : class, IProtocolParameter<TResponse>, new()
    where TResponse : IProtocolResponse, new()
{
    protected override KAV_COMMON_EXCEPTION_ERROR_CODE OfflineRefusal => KAV_COMMON_EXCEPTION_ERROR_CODE.UNSUPPORTED_PLATFORM;
}

/// <summary>The proof that the player has signed in at a platform.</summary>
public abstract class PlatformTokenParameter<TResponse> : ProtocolParameterBase<TResponse> where TResponse : IProtocolResponse
{
    public int platform_type;
    public string platform_token = "";
}

/// <summary>A platform's proof, for an account that this device is to use.</summary>
public abstract class PlatformSignInParameter<TResponse> : PlatformTokenParameter<TResponse> where TResponse : IProtocolResponse
{
    public string device_id = "";
}

/// <summary>The account to store for the platform.</summary>
public abstract class PlatformAccountResponse : IProtocolResponse
{
    public int useridx;
    public string userid = "";
    public string password = "";

    public override bool IsComplete() => userid.Length > 0 && password.Length > 0;
}

/// <summary>Links the guest account with a platform account.</summary>
[CKavProtocol(CProtocolConstants.CMD_PLATFORM_ACCOUNT_SIGNIN, typeof(CPlatfomAccountSignInProtocolResponse))]
public sealed class CPlatfomAccountSignInProtocol
    : PlatformProtocol<CPlatfomAccountSignInProtocolParameter, CPlatfomAccountSignInProtocolResponse>;

public sealed class CPlatfomAccountSignInProtocolParameter : PlatformSignInParameter<CPlatfomAccountSignInProtocolResponse>;

public sealed class CPlatfomAccountSignInProtocolResponse : PlatformAccountResponse;

/// <summary>Asks which player a platform account belongs to.</summary>
[CKavProtocol(CProtocolConstants.CMD_FIND_USER_INFO_WITH_PLATFORM, typeof(CFindUserInfoWithPlatformProtocolResponse))]
public sealed class CFindUserInfoWithPlatformProtocol
    : PlatformProtocol<CFindUserInfoWithPlatformProtocolParameter, CFindUserInfoWithPlatformProtocolResponse>;

public sealed class CFindUserInfoWithPlatformProtocolParameter : PlatformTokenParameter<CFindUserInfoWithPlatformProtocolResponse>;

public sealed class CFindUserInfoWithPlatformProtocolResponse : IProtocolResponse
{
    public string nickname = "";
    public int level;
}

/// <summary>Links the player with another platform account.</summary>
[CKavProtocol(CProtocolConstants.CMD_CHANGE_LINKED_PLATFORM_ACCOUNT, typeof(CChangeLinkedPlatformAccountProtocolResponse))]
public sealed class CChangeLinkedPlatformAccountProtocol
    : PlatformProtocol<CChangeLinkedPlatformAccountProtocolParameter, CChangeLinkedPlatformAccountProtocolResponse>;

public sealed class CChangeLinkedPlatformAccountProtocolParameter : PlatformSignInParameter<CChangeLinkedPlatformAccountProtocolResponse>;

public sealed class CChangeLinkedPlatformAccountProtocolResponse : PlatformAccountResponse;

/// <summary>Changes to the player of another platform account.</summary>
[CKavProtocol(CProtocolConstants.CMD_OTHER_PLATFORM_ACCOUNT_SIGNIN, typeof(COtherPlatformAccountSignInProtocolResponse))]
public sealed class COtherPlatformAccountSignInProtocol
    : PlatformProtocol<COtherPlatformAccountSignInProtocolParameter, COtherPlatformAccountSignInProtocolResponse>;

public sealed class COtherPlatformAccountSignInProtocolParameter : PlatformSignInParameter<COtherPlatformAccountSignInProtocolResponse>;

public sealed class COtherPlatformAccountSignInProtocolResponse : PlatformAccountResponse;

/// <summary>Has the account deleted.</summary>
[CKavProtocol(CProtocolConstants.CMD_DELETE_ACCOUNT, typeof(CDeleteAccountProtocolResponse))]
public sealed class CDeleteAccountProtocol : PlatformProtocol<CDeleteAccountProtocolParameter, CDeleteAccountProtocolResponse>;

public sealed class CDeleteAccountProtocolParameter : ProtocolParameterBase<CDeleteAccountProtocolResponse>;

public sealed class CDeleteAccountProtocolResponse : IProtocolResponse
{
    public string deleted_date = "";
}
