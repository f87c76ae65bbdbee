using Kav.Battle.Adventure;
using static Kav.Net.KAV_COMMON_EXCEPTION_ERROR_CODE;

namespace Kav.App;

/// <summary>Turns a sign-in into the account that is stored on this device. It shows nothing: its callers tell the player.</summary>
public sealed class AuthManager : CSingleton<AuthManager>
{
    /// <summary>The services that have been asked for so far.</summary>
    public Dictionary<PLATFORM_TYPE, IAuthImpl?> auths { get; } = [];

    /// <exception cref="IOException">The pass code cannot be read, so there may well be an account.</exception>
    public static bool IsSignIn => User.PrefAccountUserId.Length > 0 && !string.IsNullOrEmpty(User.PrefAccountPassCode);

    private static CUserInfo User => CUserInfo.Instance;

    /// <inheritdoc cref="AccountParameter.TakeStoredAccount"/>
    public static T Identify<T>(T request) where T : AccountParameter
    {
        request.TakeStoredAccount();
        return request;
    }

    /// <summary>Makes sure that an account is stored: the one that is there, whatever its platform, or else a new one.</summary>
    public async Task<AuthOutcome> SignInWithPlatformAsync(PLATFORM_TYPE platformType)
    {
        if (IsSignIn)
            return AuthOutcome.Done;

        var (token, failure) = await SignInPlatformAndGetToken(platformType);

        return token is null ? failure : await SignInAsync(platformType, token);
    }

    /// <summary>Whether a player can sign in there from this game: it takes a server, and a library that the game may not carry.</summary>
    public bool IsAvailable(PLATFORM_TYPE platformType) =>
        !CGameNetwork.IsOffline && CreateAuthWithLoginType(platformType) is { IsAvailable: true };

    /// <summary>Registers a new account for a sign-in, and stores it.</summary>
    public static async Task<AuthOutcome> SignInAsync(PLATFORM_TYPE platformType, string token)
    {
        try
        {
            var reply = await CGameNetwork.Instance.Register(platformType, token);

            if (reply is not { msg: null or "", userid.Length: > 0, password.Length: > 0 })
                return AuthOutcome.Failed(reply?.err ?? 0);

            User.SetPrefAccount(platformType, reply.userid, reply.password);
            return AuthOutcome.Done;
        }
        catch (UserRegisterException refusal)
        {
            CLogger.LogError(refusal.msg);
            return AuthOutcome.Failed(refusal.err);
        }
    }

    public async Task<AuthOutcome> LinkGuestAccountWithPlatform(PLATFORM_TYPE platformType)
    {
        if (platformType.IsValidSignInType() && User.PrefAccountPlatform != PLATFORM_TYPE.GUEST)
            return new(false, ALREADY_LINKED_ACCOUNT);

        var outcome = await Link(platformType, new CPlatfomAccountSignInProtocolParameter());

        if (outcome.Success)
            AttributionManager.Event_CompleteRegistration();

        return outcome;
    }

    public Task<AuthOutcome> ChangeLinkedPlatformAccountAsync(PLATFORM_TYPE platformType) =>
        Link(platformType, new CChangeLinkedPlatformAccountProtocolParameter());

    /// <summary>Who plays with that sign-in, or else why that is not known. The stored account is left alone.</summary>
    public async Task<(AuthUserInfo? Found, AuthOutcome Outcome)> FindUserInfoWithPlatform(PLATFORM_TYPE platformType)
    {
        var (token, failure) = await GetLinkableToken(platformType);

        if (token is null)
            return (null, failure);

        var reply = await CGameNetwork.Instance.SendForCode(
            new CFindUserInfoWithPlatformProtocolParameter { platform_type = (int)platformType, platform_token = token });

        return reply.has_error ? (null, Refusal(reply)) : (new(reply.nickname, reply.level, token, platformType), AuthOutcome.Done);
    }

    public async Task<AuthOutcome> SignInWithOtherPlatformAsync(PLATFORM_TYPE platformType, string authToken)
    {
        if (authToken.Length == 0)
            return new(false, INVALID_OAUTH_ACCESS_TOKEN);

        var outcome = await Adopt(platformType, authToken, new COtherPlatformAccountSignInProtocolParameter());

        if (outcome.Success)
            ForgetLocalProgress();

        return outcome;
    }

    /// <summary>Forgets the account and all that is bound to it; the next login makes a new guest.</summary>
    public void ClearAuths()
    {
        AuthSignOut();
        ForgetLocalProgress();
        CPlatformManager.ResetDeviceId();
        User.ClearPrefAccount(CPreferences.NetworkType);
    }

    public void AuthSignOut()
    {
        foreach (var service in auths.Values)
            service?.SignOut();
    }

    /// <summary>One for each platform, made at its first use. None for a platform without a sign-in.</summary>
    public IAuthImpl? CreateAuthWithLoginType(PLATFORM_TYPE platformType) => auths[platformType] = auths.GetValueOrDefault(platformType)
        ?? platformType switch { PLATFORM_TYPE.AOS => new GoogleAuth(), PLATFORM_TYPE.FACEBOOK => new FacebookAuth(), _ => null };

    /// <summary>What the command layer has answered with a dialog of its own needs no second one.</summary>
    internal static AuthOutcome Refusal(IProtocolResponse reply) =>
        AuthOutcome.Failed(CGameNetwork.Instance.HasEndedSession(reply) ? 0 : reply.rsp_code);

    /// <summary>Forgets where one player was going, and all that this device remembers of them.</summary>
    public static void ForgetLocalProgress()
    {
        PlayerSettings.Forget();
        User.isFabricatorGrowthGoalHeroPopupShow = false;
        User.collectionFromLobby = true;
        User.notedEventId = 0;
        User.ClearLobbyDestContent();
        ContentManager.Instance.gotoContentType = CONTENT_OPEN_TYPE.NONE;
        AttendanceManager.Instance.ResetRecvData();
        CConfirmationManager.Instance.Reset();
        CAdventureSaveManager.Instance.ResetLocalSave();
        User.SetScanBetLevel(0);
    }

    private static async Task<AuthOutcome> Adopt<TResponse>(
        PLATFORM_TYPE platformType, string token, PlatformSignInParameter<TResponse> request)
        where TResponse : PlatformAccountResponse
    {
        (request.platform_type, request.platform_token, request.device_id) = ((int)platformType, token, Preferences.DeviceID);

        var reply = await CGameNetwork.Instance.SendForCode(request);

        if (reply.has_error)
            return Refusal(reply);

        User.SetPrefAccount(platformType, reply.userid, reply.password);
        return AuthOutcome.Done;
    }

    private async Task<AuthOutcome> Link<TResponse>(PLATFORM_TYPE platformType, PlatformSignInParameter<TResponse> request)
        where TResponse : PlatformAccountResponse
    {
        var (token, failure) = await GetLinkableToken(platformType);

        return token is null ? failure : await Adopt(platformType, token, request);
    }

    private async Task<(string? Token, AuthOutcome Failure)> GetLinkableToken(PLATFORM_TYPE platformType) =>
        platformType.IsValidSignInType() ? await SignInPlatformAndGetToken(platformType) : (null, new(false, UNSUPPORTED_PLATFORM));

    private async Task<(string? Token, AuthOutcome Failure)> SignInPlatformAndGetToken(PLATFORM_TYPE platformType)
    {
        if (platformType == PLATFORM_TYPE.GUEST)
            return (Preferences.DeviceID, default);

        using var service = CreateAuthWithLoginType(platformType);

        if (service is null)
        {
            CLogger.LogError("is not supported in the editor");
            return (null, new(false, UNSUPPORTED_PLATFORM));
        }

        var signed = await service.Sign();

        if (signed is { result: AuthSignInResult.Succeed, user.id_token: { Length: > 0 } token })
            return (token, default);

        CLogger.LogError("failed {0} signin. {1} {2}", platformType, signed.result, (signed with { user = null }).ToJson());

        return (null, new(false, signed.result switch
        {
            AuthSignInResult.Canceled => 0,
            AuthSignInResult.NotImplemented => UNSUPPORTED_PLATFORM,
            _ => ABNORMAL_PLATFORM_COMMUNICATION,
        }));
    }
}

/// <summary>How a change of account ended. A failure without a code needs no word: the player cancelled, or has been told.</summary>
public readonly record struct AuthOutcome(bool Success, KAV_COMMON_EXCEPTION_ERROR_CODE Code)
{
    public static AuthOutcome Done => new(true, 0);

    public static AuthOutcome Failed(int code) => new(false, (KAV_COMMON_EXCEPTION_ERROR_CODE)code);
}

/// <summary>The player behind a sign-in, and the token that found them.</summary>
public sealed record AuthUserInfo(string nickname, int level, string token, PLATFORM_TYPE platformType);
