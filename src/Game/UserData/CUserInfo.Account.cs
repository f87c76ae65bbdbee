namespace Kav.UserData;

// The account on this device. Each network type has its own.
public sealed partial class CUserInfo
{
    public const string ACCOUNT_USERIDX = "KAV_ACCOUNT_USERIDX";
    public const string ACCOUNT_USERID = "KAV_ACCOUNT_USERID";
    public const string ACCOUNT_PASSCODE = "KAV_ACCOUNT_PASSCODE";
    public const string ACCOUNT_PLATFORM = "KAV_ACCOUNT_PLATFORM";

    private readonly Subject<Unit> _accountPlatformChanged = new();

    public long PrefUserIdx => long.TryParse(Settings.Current.GetString(AccountKey(ACCOUNT_USERIDX)), out var index) ? index : 0;

    /// <summary>The account's user id. Empty while nobody is signed in.</summary>
    public string PrefAccountUserId => Settings.Current.GetString(AccountKey(ACCOUNT_USERID));

    /// <exception cref="IOException">The credential store cannot be read, so there may well be one.</exception>
    public string? PrefAccountPassCode => ICredentialStore.ReadOrTakeOver(AccountKey(ACCOUNT_PASSCODE));

    public PLATFORM_TYPE PrefAccountPlatform =>
        (PLATFORM_TYPE)Settings.Current.GetInt(AccountKey(ACCOUNT_PLATFORM), (int)PLATFORM_TYPE.GUEST);

    public Observable<Unit> OnChangeAccountPlatformAsObservable() => _accountPlatformChanged;

    public void SetPrefUserIdx(long index) => Settings.Current.Set(AccountKey(ACCOUNT_USERIDX), index.ToString());

    public void SetPrefAccountUserId(string id) => Settings.Current.Set(AccountKey(ACCOUNT_USERID), id);

    public void SetPrefAccountPassCode(string passcode) => ICredentialStore.Current.Write(AccountKey(ACCOUNT_PASSCODE), passcode);

    public void SetPrefAccountPlatform(PLATFORM_TYPE platform)
    {
        Settings.Current.Set(AccountKey(ACCOUNT_PLATFORM), (int)platform);
        _accountPlatformChanged.OnNext(Unit.Default);
    }

    public void SetPrefAccount(PLATFORM_TYPE platform, string id, string passcode)
    {
        // The one step that can fail goes first, so that no id is ever stored without its pass code.
        SetPrefAccountPassCode(passcode);
        SetPrefAccountUserId(id);
        SetPrefAccountPlatform(platform);
        Settings.Current.Save();
    }

    public void ClearPrefAccount(CPreferences.NETWORK_TYPE networkType)
    {
        Settings.Current.Delete(AccountKey(ACCOUNT_USERID, networkType));
        Settings.Current.Delete(AccountKey(ACCOUNT_PLATFORM, networkType));
        SafeFile.Attempt(FileCredentialStore.FileName, () => ICredentialStore.Current.Delete(AccountKey(ACCOUNT_PASSCODE, networkType)));
        Settings.Current.Save();
    }

    private static string AccountKey(string key) => AccountKey(key, CPreferences.NetworkType);

    private static string AccountKey(string key, CPreferences.NETWORK_TYPE type) =>
        $"{key}_{(type == CPreferences.NETWORK_TYPE.API_LOCAL ? CPreferences.NETWORK_TYPE.API_REMOTE : type)}";
}
