namespace Kav.App;

// What becomes of a stored account that stands in the way. Nothing is cleared unasked: server, clock or disk may be wrong.
public sealed partial class LoginSequence
{
    /// <summary>
    /// Whether the player chooses the first button. The second is a new game, which gives the account up as soon as its word is typed;
    /// the title then has to begin anew, with or without the account.
    /// </summary>
    private static async Task<bool> StaysWithAccount(string dialog, string stay = "RETRY", string? message = null)
    {
        if (await SystemDialogs.Ask(dialog, stay, "NEW", message))
            return true;

        await GivesAccountUp();
        return false;
    }

    private static async Task<bool> GivesAccountUp()
    {
        if (!await Popup_Account_Option.AskToStartOver())
            return false;

        AuthManager.Instance.ClearAuths();
        return true;
    }

    internal static Task<bool> StaysWithUnknownAccount()
    {
        const string dialog = "TITLE_UNKNOWNACCOUNT_POPUP";
        var refusal = KAV_COMMON_EXCEPTION_ERROR_CODE.WRONG_CREDENTIALS_PROVIDED.GetError();

        return StaysWithAccount(dialog, message: $"{refusal}\n{Words.Of($"{dialog}_DESC_1")}");
    }

    /// <summary>
    /// Whether the player gives the account up. A pass code that cannot be read is not a missing one: a new guest would take the
    /// account's place for good.
    /// </summary>
    internal static async Task<bool> AskAboutLockedAccount(IOException fault)
    {
        const string dialog = "TITLE_CREDENTIALS_POPUP";
        var file = DataFolder.Current.PathOf(FileCredentialStore.FileName);

        Log.Warning(fault.Message);
        return !await SystemDialogs.Ask(dialog, "RETRY", "NEW", Words.Of($"{dialog}_DESC_1", file)) && await GivesAccountUp();
    }

    /// <summary>For a registration under an id that is taken, as it is when the answer to the first one was lost.</summary>
    internal static void TakeNewDeviceId()
    {
        // The agreement is filed under the device id, and it is still the same player who gave it.
        var (agreed, unreported) = (Preferences.UserAgreement, Preferences.RequireGdprAgreement);

        CPlatformManager.ResetDeviceId();
        (Preferences.UserAgreement, Preferences.RequireGdprAgreement) = (agreed, unreported);
    }
}
