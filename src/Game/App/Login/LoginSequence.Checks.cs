using System.Text.RegularExpressions;

namespace Kav.App;

// What a real server wants to know before it lets an account play.
public sealed partial class LoginSequence
{
    /// <summary>Whether the player goes on despite what the server says about the account.</summary>
    private static async Task<bool> Admit(CLoginBeforeProtocolResponse standing)
    {
        if (standing.restricted_country)
        {
            await SystemDialogs.Tell("TITLE_RESTRICTED_COUNTRY_POPUP");
            return false;
        }

        if (standing.block_type == ACCOUNT_BLOCK_TYPE.USED_HACK)
        {
            if (await SystemDialogs.Ask("TITLE_BLOCKEDACCOUNT_POPUP", "OK"))
                await WebPages.ShowHelpCenter(standing.useridx);

            return false;
        }

        var deletion = TimeUtils.ParseUTC(standing.deleted_date);

        // The first year of the calendar is how many servers write that there is no date.
        if (string.IsNullOrEmpty(standing.deleted_date) || deletion is { Year: 1 })
            return true;

        // Nothing follows from a date that cannot be read, or whose year the parser had to guess.
        if (deletion is null || !Regex.IsMatch(standing.deleted_date, "[0-9]{4}"))
        {
            await SystemDialogs.Tell("TITLE_NETWORKERROR_POPUP");
            return false;
        }

        if (deletion > Time.UtcNow)
            return await StaysWithAccount("TITLE_ACCOUNTDELETECANCEL_POPUP", "LOGIN");

        // This computer's clock may be ahead, so the title asks the server anew.
        await StaysWithAccount("TITLE_ACCOUNTDELETEFINISH_POPUP");
        return false;
    }

    private async Task<bool> HandleLoginBeforeProcess()
    {
        if (await Insist(AuthManager.Identify(new CLoginBeforeProtocolParameter())) is not { } standing)
            return false;

        if (await Admit(standing).For(title))
            return true;

        CSceneModel.Current.MoveToLoginScene();
        return false;
    }

    private async Task<bool> RequestGdprAgreement()
    {
        if (CGameNetwork.IsOffline || !Preferences.RequireGdprAgreement)
            return true;

        var consent = new GdprAgreementParameter { useridx = CUserInfo.Instance.Useridx, is_gdpr = Preferences.UserAgreement };

        switch (await CGameNetwork.Instance.GdprAgreement(AuthManager.Identify(consent)).For(title))
        {
            case null or { has_error: true }:
                await ShowErrorMessage();
                return false;

            case { is_gdpr: false }:
                CLogger.Log("GDPR Agreement: {0}", false);
                Preferences.UserAgreement = false;
                CSceneModel.Current.MoveToLoginScene();
                return false;

            default:
                Preferences.RequireGdprAgreement = false;
                return true;
        }
    }
}
