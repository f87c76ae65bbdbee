using Engine.Assets.Downloads;
using Kav.Assets;
using Pressed = Engine.Input.Key;

namespace Kav.App;

/// <summary>The title screen: it shows the game getting ready, and tells a newcomer the prologue first.</summary>
public sealed partial class Panel_Login : UiBase
{
    public const string Key = "panel_login";

    /// <summary>Whoever wants full screen, another window or out does not mean the game.</summary>
    private static readonly Pressed[] OtherWishes = [Pressed.F11, Pressed.Alt, Pressed.Escape];

    /// <summary>How much of the gauge the login tasks fill; the rest is the road to the lobby.</summary>
    private const float GettingReadyShare = 0.8f;

    /// <summary>How long the title has the screen to itself after the prologue, before a dialog may cover it.</summary>
    private const int EntranceMilliseconds = 1500;

    private readonly LoginSequence _road;
    private SceneObject trs_Title = null!;
    private SceneObject trs_LoadingGauge = null!;
    private Image sp_GageBar = null!;
    private Label txt_Loading = null!;
    private Label txt_AppVersion = null!;
    private Button btn_GameStart = null!;
    private SceneObject trs_GaugeInHeader = null!;
    private SceneObject trs_GaugeAtFoot = null!;
    private Label txt_Start = null!;
    [Child("trs_Prologue")] private UIPrologueView prologueView = null!;
    private DownloadOperation? downloadBundleHandle;

    public Panel_Login() => _road = new(this);

    public static Panel_Login? Opened => UiManager.Instance.GetPanel(Key) as Panel_Login;

    public async Task WaitForPrologue()
    {
        // From here on the game waits for the player, not the player for the game.
        trs_LoadingGauge.SetActive(false);

        if (!prologueView.IsPlaying)
            return;

        await this.Until(() => !prologueView.IsPlaying);
        await this.Delay(EntranceMilliseconds, Clock.Unscaled);
    }

    public override void OnEscape()
    {
        if (prologueView.IsPlaying)
            prologueView.End();
        else if (btn_GameStart.IsUsable)
            UiManager.Instance.AskToLeave();
    }

    protected override void OnCreated()
    {
        var pipeline = LoginProcessManager.Instance;

        MessageBroker.Receive<OnBundleDownloadStart>().Subscribe(OnBundleDownloadStart).AddTo(this);
        pipeline.CurrentTaskType.Skip(1).Subscribe(OnChangeCurrentTask).AddTo(this);
        pipeline.OnCompleteAsObservable().Subscribe(_ => OnLoginProcessCompleted()).AddTo(this);
        pipeline.OnStoppedAsObservable().Subscribe(_ => OfferStart("TITLE_TRY_AGAIN")).AddTo(this);
        btn_GameStart.Clicked.Subscribe(_ => OnClickGameStart()).AddTo(this);
        _road.Progress.Subscribe(step => ShowProgress(GettingReadyShare + (1 - GettingReadyShare) * step.Share, step.Text)).AddTo(this);
        prologueView.Ended.Subscribe(_ => trs_Title.SetActive(true)).AddTo(this);

        // A newcomer meets the title as the prologue's last picture, unless a server keeps both waiting.
        trs_Title.SetActive(UIPrologueView.IsPrologueSeen || CPreferences.NetworkType > CPreferences.NETWORK_TYPE.MOCK_LOCAL);
        SetUpDevInformation();
    }

    protected override void OnUpdate()
    {
        // The prologue's caption needs the foot of the screen.
        trs_LoadingGauge.SetParent(prologueView.IsPlaying ? trs_GaugeInHeader : trs_GaugeAtFoot);

        if (downloadBundleHandle is { IsDone: false } download)
            ShowProgress(download.Progress, Piece_ResourcesDownload.Describe(download, "TITLE_RESOURCE_UPDATE_TEXT"));

        var input = InputState.Current;

        // The pointer has the button, which fills the screen.
        if (btn_GameStart.IsUsable && input.AnyPressed && !input.WasPressed() && !Array.Exists(OtherWishes, input.IsHeld)
            && !UiManager.Instance.HasOpenPopups)
            OnClickGameStart();
    }

    private void OnChangeCurrentTask(LoginTaskType taskType)
    {
        var progress = (float)taskType / (float)LoginTaskType.Max * GettingReadyShare;

        switch (taskType)
        {
            case LoginTaskType.LoadTables:
                ShowProgress(progress, Words.Or("TITLE_PROGRESS_BAR_TEXT_INITIALIZE_DATAS", "Initialize Datas..."));
                break;

            // All bundles may have shipped, and then there is no download for the prologue to begin with.
            case LoginTaskType.UserAgreement:
                PlayPrologue();
                break;

            case LoginTaskType.SoundLoadAssets:
                ShowProgress(progress, Words.Or("TITLE_PROGRESS_BAR_TEXT_INITIALIZE_SOUNDS", "Initialize Sounds..."));
                break;
        }

        ShowEnvironmentLoading(taskType == LoginTaskType.LoadTables);
        ShowEnvironment();
    }

    private void OnBundleDownloadStart(OnBundleDownloadStart message)
    {
        downloadBundleHandle = message.opHandle;
        PlayPrologue();
    }

    private void PlayPrologue()
    {
        prologueView.PlayPrologue();
        trs_Title.SetActive(!prologueView.IsPlaying);
    }

    private void OnLoginProcessCompleted()
    {
        if (prologueView.HasPlayed)
            OfferStart("TITLE_GAME_START");
        else
            GoOn().Forget();
    }

    // The change that has led back to the title may end with a dialog that says why.
    private async Task GoOn()
    {
        await this.Until(() => CSceneModel.Current.Switching.IsCompleted && !UiManager.Instance.HasOpenPopups);
        await _road.SignInWithPlatformAsync(PLATFORM_TYPE.GUEST);
    }

    private void OfferStart(string key)
    {
        trs_LoadingGauge.SetActive(false);
        txt_Start.Text = Words.Of(key);
        btn_GameStart.Object.SetActive(true);
    }

    private void OnClickGameStart()
    {
        btn_GameStart.Object.SetActive(false);

        if (LoginProcessManager.Instance.IsTasksCompleted)
            _road.SignInWithPlatformAsync(PLATFORM_TYPE.GUEST).Forget();
        else
            LoginProcessManager.Instance.RestartProcess();
    }

    private void ShowProgress(float progress, string message)
    {
        trs_LoadingGauge.SetActive(true);
        sp_GageBar.Amount = progress;
        txt_Loading.Text = message;
    }
}

public sealed class Data_PanelLogin : ISetData;
