using Kav.Features.Tutorial;
using Kav.Kept;
using Kav.MockServer;

namespace Kav.App;

/// <summary>
/// The road from the title to the lobby, once all login tasks are done. Wherever it breaks off, the player is told and the title begins anew.
/// </summary>
/// <param name="title">The road ends with it.</param>
public sealed partial class LoginSequence(ILifetime title)
{
    private readonly Subject<(float Share, string Text)> _progress = new();

    /// <summary>How much of the road lies behind, from 0 to 1, and what comes next.</summary>
    public Observable<(float Share, string Text)> Progress => _progress;

    public async Task SignInWithPlatformAsync(PLATFORM_TYPE platformType)
    {
        try
        {
            if (CGameNetwork.IsOffline || (await SignIn(platformType) && await HandleLoginBeforeProcess()))
                await HandleLoginProcess();
        }
        catch (IOException fault)
        {
            await AskAboutLockedAccount(fault);
            CSceneModel.Current.MoveToLoginScene();
        }
        catch (UserLoginException refusal)
        {
            CLogger.LogError(refusal.msg);
            await ShowErrorMessage();
        }
        catch (Exception fault) when (fault is not OperationCanceledException)
        {
            Log.Fault(fault, "The login");
            await ShowErrorMessage();
        }
    }

    /// <summary>What follows every login once the player's data are there, whichever title it began at.</summary>
    internal static async Task TakeUpGame(ILifetime title)
    {
        await KeptRequests.Current.DeliverAfterLogin().For(title);
        CUserInfo.Instance.SwitchOffLockedBattleOptions();
        await CApplicationManager.Instance.SaveTroubles.TellOfLogin().For(title);

        // The login may have found the save damaged, and that is to be read before the new game begins.
        await title.Until(() => !UiManager.Instance.HasOpenPopups);
    }

    private static async Task ShowErrorMessage(KAV_COMMON_EXCEPTION_ERROR_CODE errorCode = 0)
    {
        await SystemDialogs.Tell("TITLE_NETWORKERROR_POPUP", message: errorCode.GetError());
        CSceneModel.Current.MoveToLoginScene();
    }

    private void ShowProgress(float share, string text) => _progress.OnNext((share, text));

    private async Task<bool> SignIn(PLATFORM_TYPE platformType)
    {
        while (await AuthManager.Instance.SignInWithPlatformAsync(platformType).For(title) is (false, var code))
        {
            if (code != KAV_COMMON_EXCEPTION_ERROR_CODE.ALREADY_LINKED_ACCOUNT)
            {
                await ShowErrorMessage(code);
                return false;
            }

            TakeNewDeviceId();
            await SystemDialogs.Tell("TITLE_CREATEACCOUNTERROR_POPUP");
        }

        return true;
    }

    private async Task HandleLoginProcess()
    {
        ShowProgress(0, Words.Or("TITLE_PROGRESS_BAR_TEXT_LOGIN", "Login..."));

        if (CGameNetwork.IsOffline)
            MockCommonServer.Instance.RestartsUnfinishedTutorial = true;

        if (await Insist(AuthManager.Identify(new CLoginProtocolParameter { appsflyerId = AttributionManager.InstallId })) is null)
            return;

        AttributionManager.Event_Login();

        if (!await RequestGdprAgreement())
            return;

        ShowProgress(1, Words.Or("TITLE_PROGRESS_BAR_TEXT_GET_ACCOUNT_INFO", "Get UserInfo..."));

        if (await Insist(new CGetUserInfoProtocolParameter()) is null)
            return;

        await TakeUpGame(title);

        var tutorial = EntryTutorialManager.Instance;

        if (tutorial.SkipsUnasked && EntryTutorialManager.IsDue && await Insist(new CSkipTutorialProtocolParameter()) is null)
            return;

        tutorial.OnLoginEnded(out var proceedNext);

        if (!proceedNext)
            return;

        CApplicationManager.Instance.FuelRemainTimerStart();
        CLogManager.Instance.SendActionLog("LOGIN", Preferences.DeviceName, "LOGIN SUCCESSED", "");
        CSceneModel.Current.SetNextScene(SceneType.Lobby);
    }

    /// <summary>Sends until it succeeds. Null if the player gave up, or if the command layer has ended the session.</summary>
    private async Task<TResponse?> Insist<TResponse>(IProtocolParameter<TResponse> request) where TResponse : IProtocolResponse
    {
        var network = CGameNetwork.Instance;

        while (true)
        {
            var reply = await network.SendForCode(request).For(title);

            if (!reply.has_error)
                return reply;

            if (network.HasEndedSession(reply))
                return null;

            if (reply.rsp_code == (int)KAV_COMMON_EXCEPTION_ERROR_CODE.WRONG_CREDENTIALS_PROVIDED)
            {
                if (await StaysWithUnknownAccount().For(title))
                    continue;

                CSceneModel.Current.MoveToLoginScene();
                return null;
            }

            if (!await SystemDialogs.Ask("TITLE_LOGINREFUSED_POPUP", "RETRY", "QUIT", network.Explain(request, reply)).For(title))
            {
                GameLoop.Current.RequestQuit();
                return null;
            }
        }
    }
}
