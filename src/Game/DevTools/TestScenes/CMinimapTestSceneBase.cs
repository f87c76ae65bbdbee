/*
 * Walks through an adventure's route without fighting. Setup logs in, begins the stage model and
 * opens the minimap panel, and from then on the model's and minimap's events drive a loop. The win
 * button clears the current stage, OnCleared plays the victory comic and offers the next ways, and
 * a pick enables the button again and plays the entry comic. The handlers share the model, the
 * panel and the comic's manager, so setup has to come before a win or a load.
 */
using Kav.App;
using Kav.Assets;
using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.Battle.Scene.Acting;
using Kav.Features.Adventure;
using Kav.Features.CutEvents;
using static Kav.Data.CUT_EVENT_APPEAR_TYPE_13;

namespace Kav.DevTools.TestScenes;

/// <summary>The route of one adventure with its buttons and comics, where a button stands in for each battle.</summary>
public sealed class CMinimapTestSceneBase : MonoBase
{
    private const string Address = "ui/dev/CMinimapTestSceneBase";
    private const int OverTheScreens = 100;
    private const int LoginPauseMilliseconds = 300;

    /// <summary>
    /// Read by SetupAsync and not by OnCreated, so Open can set it on the finished object, and a
    /// later change counts from the next setup.
    /// </summary>
    public int m_BaseStageID;
    public string m_EnvKey = CStandaloneManager.DefaultEnvironment;

    private Button btn_Win = null!;
    private Button btn_Setup = null!;
    private Button btn_Load = null!;
    private Toggle tgl_Comics = null!;
    private Label txt_Stage = null!;

    /// <summary>
    /// Null until a setup has found the first node, which is why the handlers check it.
    /// </summary>
    private Panel_MinimapSelect? minimapPanel;
    private AdventureStageModel m_AdventureStageModel = null!;
    private CutEventSystemManager? m_CutSceneManager;
    private CBattleSceneConfig battleConfig = null!;

    public static CMinimapTestSceneBase? Instance => BattleService<CMinimapTestSceneBase>.Instance;

    public static bool IsMinimapTestMode => Instance != null;

    public bool m_PlayCutScene { get => tgl_Comics.IsOn; set => tgl_Comics.IsOn = value; }

    public static CMinimapTestSceneBase Open(int stageId)
    {
        var scene = Template.Instantiate<CMinimapTestSceneBase>(Address, Canvas.Create("MinimapTest", OverTheScreens).Object);

        scene.m_BaseStageID = stageId;
        return scene;
    }

    public void Setup() => SetupAsync().Forget();

    /// <summary>Takes up the run that the server has saved.</summary>
    public async Task LoadMinimap()
    {
        // The saved run has to arrive before the model can take it up and the minimap can be
        // refreshed from it.
        await CAdventureSaveManager.Instance.SendLoadProtocol().For(this);
        m_AdventureStageModel.LoadAdventureStatusAsync();
        m_AdventureStageModel.OnNextRefreshMinimap();
        ShowStage();

        // Ways are offered only if the first next id is above zero; an empty list or a leading 0
        // marks the end of the route.
        if (Tables.CampaignAdvStageTable13[m_AdventureStageModel.CurrentAdvStageId] is { next_id: [> 0, ..] } node)
            OfferWays(node);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        BattleService<CMinimapTestSceneBase>.Instance = this;
        (btn_Win.Action, btn_Setup.Action, btn_Load.Action) = (Win, Setup, () => LoadMinimap().Forget());
    }

    protected override void OnStarted() => Setup();

    private async Task SetupAsync()
    {
        UiBoot.Run();
        // Released however the method ends, by the early return or a failure too.
        using var busy = EventSystemScope.Lock();

        // Its minimap reads the tables, which are about to be replaced.
        UiManager.Instance.Clear(isForceAll: true);
        await ActingEventManager.Instance.EndPlaying();
        DestroyCutSceneManager();
        await OnLoadEnvironment();
        await LoadUserRepository();

        battleConfig = new CBattleSceneConfig { StageId = BattleField.NoStage };
        m_AdventureStageModel = AdventureStageModel.Begin(m_BaseStageID);
        m_AdventureStageModel.ObserveClearStage().Subscribe(id => OnCleared(id).Forget()).AddTo(this);
        // Entering a stage removes the victory comic that OnCleared has left on the minimap.
        m_AdventureStageModel.ObserveEnterStage().Subscribe(_ => DestroyCutSceneManager()).AddTo(this);

        // A stage without nodes ends the setup here: no panel is opened and AwaitWin is not
        // reached.
        if (Tables.CampaignAdvStageTable13.FindByStageId(m_BaseStageID) is not [var first, ..])
            return;

        // The model enters the first node before the panel opens and before AwaitWin shows the
        // current stage.
        m_AdventureStageModel.EnterAdvStage(first.adv_stage_id);
        minimapPanel = UiManager.Instance.OpenPanel<Panel_MinimapSelect>();
        OfferWays(first);

        // The panel tells only of its first pick, since in the game a battle follows; its minimap tells of each.
        var minimap = minimapPanel.Object.InChildren<CMinimapManager>()!;
        minimap.SavesRun = false;
        minimap.ObserveMoveToSelectionStage().Subscribe(OnPicked).AddTo(this);
        AwaitWin();
    }

    private async Task OnLoadEnvironment()
    {
        await CStandaloneManager.Instance.OnLoad(forceReloadTables: true, m_EnvKey, AddressableLabel.Battle).For(this);
        await CStandaloneManager.LoadLabel("CutEvents").For(this);
    }

    private async Task LoadUserRepository()
    {
        // Without an answer to the login the setup stops here, before it asks for the user's data.
        _ = await this.Send(AuthManager.Identify(new CLoginProtocolParameter())) ?? throw new InvalidOperationException("No login.");
        // Unscaled, so the pause keeps its length whatever the speed of the game's time.
        await this.Delay(LoginPauseMilliseconds, Clock.Unscaled);
        await this.Send(new CGetUserInfoProtocolParameter());

        var user = CUserInfo.Instance;
        Log.Info($"Minerals: {user.GetUserResource(USER_RESOURCE_TYPE_12.Minerals)} / "
            + $"Fuels: {user.GetUserResource(USER_RESOURCE_TYPE_12.Fuels)}");

        await this.Delay(LoginPauseMilliseconds, Clock.Unscaled);
    }

    private void AwaitWin()
    {
        btn_Win.Interactable = true;
        ShowStage();
    }

    private void ShowStage() => txt_Stage.Text = $"At {m_AdventureStageModel.CurrentAdvStageId}";

    private void Win()
    {
        // Stays off until the next pick calls AwaitWin, so one stage is not won twice. After the
        // last node no ways are offered, and it remains off.
        btn_Win.Interactable = false;
        // The model reports the cleared stage to OnCleared, which carries the route on.
        m_AdventureStageModel.ClearAdvStage(m_AdventureStageModel.CurrentAdvStageId);
    }

    private void OnPicked(int stageId)
    {
        AwaitWin();
        // Not awaited, so the win button already works while the comic plays.
        PlayCutSceneAsync(stageId, ENTER_STAGE).Forget();
    }

    private async Task OnCleared(int advStageId)
    {
        // At the end of the route this returns before the victory comic, so the last node shows
        // none.
        if (Tables.CampaignAdvStageTable13[advStageId] is not { next_id: [> 0, ..] } node || minimapPanel == null)
            return;

        await PlayCutSceneAsync(advStageId, VICTORY_STAGE);
        // PlayCutSceneAsync leaves a victory comic alive, and its frame moves onto the minimap
        // here. A stage without a comic leaves no manager, hence the null check.
        m_CutSceneManager?.CutEventFramePresenter.Object.SetParent(minimapPanel.trs_Minimap);
        minimapPanel.InitButtonAnimation();
        OfferWays(node);
    }

    private void OfferWays(CampaignAdvStage13Data node) => minimapPanel?.Setup(node.next_id, battleConfig, fromBattle: false);

    // Most nodes have no comic, and the route must go on after them too.
    private async Task PlayCutSceneAsync(int stageID, CUT_EVENT_APPEAR_TYPE_13 appearType)
    {
        if (!m_PlayCutScene)
            return;

        // Comes before the look for a new comic, so that a stage without one also clears the old.
        DestroyCutSceneManager();

        if (!BattleScene.HasCutScene(stageID, appearType))
            return;

        m_CutSceneManager = await BattleScene.PlayCutSceneWithActing(stageID, appearType).For(this);

        // A victory comic stays, without its background, for OnCleared to place; an entry comic
        // has done its work once it has played.
        if (appearType == VICTORY_STAGE)
            m_CutSceneManager.SetActiveBG(false);
        else
            DestroyCutSceneManager();

        ActingEventManager.Instance.ClearActingEventResults();
    }

    private void DestroyCutSceneManager()
    {
        if (m_CutSceneManager != null)
            m_CutSceneManager.Destroy();

        // Forgotten as well as destroyed, so this can be called at any time and repeatedly.
        m_CutSceneManager = null;
    }
}
