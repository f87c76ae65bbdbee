using Kav.App;
using Kav.Assets;
using Kav.Kept;
using Kav.MockServer;
using Kav.Ui.Hud;

namespace Kav.Features.Classic.Login;

/// <summary>Logs in from the older title screen, as a new game or to continue, and leads to the lobby.</summary>
public sealed class CLoginPresenter : CComponentPresenter<ILoginView>
{
    private const int FirstPauseMilliseconds = 500;
    private const int PauseMilliseconds = 300;

    private bool _isLoggingIn;

    private static CUserInfo User => CUserInfo.Instance;

    private static bool HasGame =>
        CGameNetwork.IsOffline ? MockCommonServer.Instance.Database.ExistUserInfoToFile : !string.IsNullOrEmpty(User.PrefAccountUserId);

    public CLoginPresenter Setup()
    {
        View.OnClickLoginAsObservable().Subscribe(_ => StartOver().Forget()).AddTo(this);
        View.OnClickLoadAsObservable().Subscribe(_ => GuestLogin(isNew: false)).AddTo(this);

        // A reload would take the tables away under a login.
        View.OnChangeEnvLoadingAsObservable().Where(_ => !_isLoggingIn)
            .Subscribe(_ => OnLoadEnvironment(forceReload: true).Forget()).AddTo(this);

        View.DeviceId = CPlatformManager.isDestory ? "EditorWindows" : Preferences.DeviceName;
        View.Version = CMiscFunc.GetAppVersion();
        User.ObserveEnvNickname.Subscribe(name => View.Nickname = name).AddTo(this);
        User.ObserveEnvTableKey.Subscribe(key => View.EnvKey = key).AddTo(this);

        // Writing them back is what announces them.
        User.SetPrefEnvNickname(User.PrefEnvNickname);
        User.SetPrefEnvTableKey(User.PrefEnvTableKey);

        if (CPreferences.NetworkType <= CPreferences.NETWORK_TYPE.MOCK_LOCAL)
            ShowEnvironmentLoading(false);
        else
            CheckRoutingAndLogin();

        return this;
    }

    /// <summary>An account that is linked to a platform logs in by itself.</summary>
    public void CheckRoutingAndLogin()
    {
        ShowEnvironmentLoading(false);

        if (User.PrefAccountPlatform is not (PLATFORM_TYPE.GUEST or PLATFORM_TYPE.NONE))
            Attempt(() => HandleLoginProcess(isNew: false)).Forget();
    }

    public void GuestLogin(bool isNew) => Attempt(async () => await Register() && await HandleLoginProcess(isNew)).Forget();

    public async Task OnLoadEnvironment(bool forceReload)
    {
        if (forceReload)
            ShowEnvironmentLoading(true);

        try
        {
            await Tables.LoadTablesByCdn(forceReload, User.PrefEnvTableKey, nonPlayMode: false).For(this);
        }
        finally
        {
            if (forceReload && IsAlive)
                ShowEnvironmentLoading(false);
        }
    }

    /// <summary>Answers whether the player is on the way to the lobby. If not, they have been told why.</summary>
    public async Task<bool> HandleLoginProcess(bool isNew)
    {
        (View.ButtonInteractable, View.VisibleLoadingUI, View.LoadingProgress) = (false, true, 0);
        View.LoadingMessage = "Initialize...";
        await this.Delay(FirstPauseMilliseconds, Clock.Unscaled);

        View.LoadingMessage = "Load Resources...";
        await OnLoadEnvironment(forceReload: false);

        View.LoadingMessage = "Login...";

        if (!await LogIn(isNew))
            return false;

        if (isNew)
            AuthManager.ForgetLocalProgress();

        await Pause();
        View.LoadingMessage = "Get UserInfo...";

        if (await this.Send(new CGetUserInfoProtocolParameter()) is null)
            return false;

        await LoginSequence.TakeUpGame(this);
        await Pause();

        await LoadScreens();
        View.LoadingMessage = "Transition...";
        await Pause();

        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        LoadHud();
        CApplicationManager.Instance.FuelRemainTimerStart();
        return true;
    }

    private static void LoadHud()
    {
        if (CSceneBase.UseNewUiSystem)
        {
            UiManager.Instance.SetHUD(new Data_PanelMainHud { isOption = true, isHome = true });
            return;
        }

        // The lobby shows it.
        UIHUDManager.Instance.LoadHUD();
        UIHUDManager.Instance.SetActiveMainHUD(false);
    }

    // The game that would be given up is the one that the ordinary start plays.
    private async Task StartOver()
    {
        // This start erases a linked game too.
        if (!HasGame || await Popup_Account_Option.AskToStartOver("DESC_FOR_GUEST").For(this))
            GuestLogin(isNew: true);
    }

    // The offline server keeps no accounts.
    private async Task<bool> Register()
    {
        if (CGameNetwork.IsOffline || !string.IsNullOrEmpty(User.PrefAccountUserId))
            return true;

        var (isRegistered, code) = await AuthManager.SignInAsync(PLATFORM_TYPE.GUEST, Preferences.DeviceID).For(this);

        if (code == KAV_COMMON_EXCEPTION_ERROR_CODE.ALREADY_LINKED_ACCOUNT)
        {
            LoginSequence.TakeNewDeviceId();
            (isRegistered, code) = await AuthManager.SignInAsync(PLATFORM_TYPE.GUEST, Preferences.DeviceID).For(this);
        }

        if (!isRegistered)
            await SystemDialogs.Tell("TITLE_NETWORKERROR_POPUP", message: code.GetError()).For(this);

        return isRegistered;
    }

    private async Task<bool> LogIn(bool isNew)
    {
        var (network, request) = (CGameNetwork.Instance, AuthManager.Identify(new CLoginProtocolParameter { is_new = isNew }));

        // What the old game has yet to report would be booked into the new one: the account stays the same.
        if (isNew)
            KeptRequests.Current.Drop();

        var reply = await network.SendForCode(request).For(this);

        if (reply.rsp_code == (int)KAV_COMMON_EXCEPTION_ERROR_CODE.WRONG_CREDENTIALS_PROVIDED)
        {
            if (!await LoginSequence.StaysWithUnknownAccount().For(this))
                CSceneModel.Current.MoveToLoginScene();
        }
        else if (reply.has_error && !network.HasEndedSession(reply))
            network.Notices.ShowRefusal(network.Explain(request, reply));

        return !reply.has_error;
    }

    /// <summary>Wherever a login breaks off, the buttons come back. Whoever gives up an account that stands in the way begins a new game.</summary>
    private async Task Attempt(Func<Task<bool>> login)
    {
        var (isIn, isGivenUp) = (false, false);
        (_isLoggingIn, View.ButtonInteractable) = (true, false);

        try
        {
            isIn = await login();
        }
        catch (IOException fault)
        {
            isGivenUp = await LoginSequence.AskAboutLockedAccount(fault).For(this);
        }
        finally
        {
            if (!isIn && IsAlive)
                (_isLoggingIn, View.ButtonInteractable, View.VisibleLoadingUI) = (false, true, false);
        }

        if (isGivenUp)
            GuestLogin(isNew: true);
    }

    private async Task LoadScreens()
    {
        var progress = new Value<float>();
        using var shown = progress.Subscribe(share => View.LoadingProgress = share);

        await CAddressableLoader.Instance.LoadAsyncByLabel("Login", progress).For(this);
        progress.Value = 1;
        await Pause();
    }

    private async Task Pause() => await this.Delay(PauseMilliseconds, Clock.Unscaled);

    private void ShowEnvironmentLoading(bool isLoading) => (View.IsEnvironmentLoading, View.ButtonInteractable) = (isLoading, !isLoading);
}
