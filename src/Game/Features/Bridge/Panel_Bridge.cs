using Engine.Animation;
using Kav.App;
using Kav.Features.Lobby;
using Kav.Ui.Hud;

namespace Kav.Features.Bridge;

/// <summary>The screen between map and battle: what a stage asks and gives, and the five places of the squad that goes.</summary>
public sealed partial class Panel_Bridge : UiBase, IDeployScreen
{
    public const string Key = "panel_bridge";

    private const string MapPanel = "panel_campaignmap";
    private const string OpeningState = "Panel_bridge_Open";
    private const string ListOpenState = "Panel_bridge_Change";
    private const string ListClosedState = "Panel_bridge_Change_undo";
    private const int DirectShowMilliseconds = 500;

    private int stageId;
    private bool isInitialized;
    private bool isEnableAnimationFX;

    private Button btn_Lab = null!;
    private Button btn_Tooltip = null!;
    private SceneObject trs_Tooltip = null!;
    private Button btn_Tooltip_P = null!;
    private SceneObject trs_Tooltip_P = null!;

    /// <summary>Fires with the seconds of the fade when the player steps back to the map.</summary>
    public Subject<float> closePanel { get; } = new();

    private static CUserInfo User => CUserInfo.Instance;

    private static bool IsLabOpen => ContentManager.Instance.IsOpenedContent(CONTENT_OPEN_TYPE.LAB);

    private Animator animator => field ??= Object.Get<Animator>()!;

    public override void SetData(ISetData data) => SetDataAsync(data).Forget();

    public override async Task SetDataAsync(ISetData data)
    {
        var request = (Data_PanelBridge)data;

        if (Tables.CampaignStageTable13[request.stageID] is not { } stage)
        {
            Log.Error($"CampaignStageTable13 에 데이터 없음 : {request.stageID}");

            // It would cover the map, and no HUD would lead back.
            OnHide();
            return;
        }

        await SetUp(stage, request.isDirectShow);
        list_DeploySlot.ForEach(slot => slot.PersonaShowAsync(isFadeInSkip: false).Forget());

        if (!request.isDirectShow)
            return;

        await this.Delay(DirectShowMilliseconds, Clock.Unscaled);

        if (!isSystemView && isEnableAnimationFX)
            animator.Play(ListClosedState, 1);
    }

    public void ActBackClose()
    {
        closePanel.OnNext(UiManager.Instance.fadeDuration);
        Close();
    }

    public void Close()
    {
        UiManager.Instance.GetPanel(MapPanel)?.OnShow();
        Leave();
    }

    public void OnClickGotoLab()
    {
        if (IsLabOpen)
            GoToLab(LAB_CATEGORY.NONE, User.UnlinkedHero).Forget();
        else
            ContentManager.Instance.ShowLockInfoToastMessage(ContentType.Lab);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Lab.Action = OnClickGotoLab;
        btn_Tooltip.Action = () => trs_Tooltip.SetActive(true);
        btn_Tooltip_P.Action = () => trs_Tooltip_P.SetActive(true);
        BindStage();
        BindPlaces();
        BindHeroList();
        BindSquads();
        btn_Battle.Action = OnClickBattle;
    }

    protected override void OnUpdate()
    {
        if (InputState.Current.IsHeld())
            HideTooltips();
    }

    private async Task GoToLab(LAB_CATEGORY page, CUserHeroVO? hero)
    {
        using var busy = EventSystemScope.Lock();

        // The way back shows the stored team, and the player has chosen this one.
        if (DeployedCount > 0)
            await ApplyFormation();

        Close();
        User.SetCurrentStageId(stageId);
        CSceneModel.Current.SetNextScene(SceneType.Lobby, CLobbySceneData.ToLab(ContentType.Bridge, hero, page));
    }

    private async Task SetUp(CampaignStage13Data stage, bool isDirectShow)
    {
        using var busy = EventSystemScope.Lock();

        (stageId, isInitialized, isEnableAnimationFX, m_IsAppliedFormation) = (stage.stage_id, false, false, false);
        animator.Play(OpeningState, isDirectShow ? 1 : 0);
        CLogManager.Instance.SendActionLog("BRIDGE", "ENTER", $"stageID:{stageId}", "");
        UiManager.Instance.SetHUD(new Data_PanelMainHud
        {
            isBack = true, isOnlyTitle = true, contentType = ContentType.Bridge, title = "Bridge", actBack = ActBackClose,
        });

        // All that the client knows is shown before the server is asked, so that the panel never fades in with an older stage.
        btn_Lab.Object.GetOrAdd<UiGroup>().Grey = IsLabOpen ? 0 : 1;
        HideTooltips();
        ShowStage(stage);
        ResetSystemView();
        ResetModels();
        OnLoadLastTeam();
        ApplyDifficultyToUI(User.GetStageDifficulty(stageId)?.difficulty ?? STAGE_DIFFICULTY.UNKNOWN);

        await GetSquadList();
        UpdatePowerUI();

        if (!IsAdventure)
            UpdateDifficulty();

        await this.Until(() => !Object.ActiveInHierarchy || animator.Current is not { NormalizedTime: < 1 });
        (isInitialized, isEnableAnimationFX) = (true, true);
        UiManager.Instance.GetPanel(MapPanel)?.OnHide();
    }

    // The squad stays in sight for the fade, and is set up anew at the next showing.
    private void Leave()
    {
        isEnableAnimationFX = false;
        RemoveAdventureModel();
        list_DeploySlot.ForEach(slot => slot.HidePersona());
        OnHide(UiManager.Instance.fadeDuration, _ => Board.ReleaseAll());
    }

    private void HideTooltips()
    {
        trs_Tooltip.SetActive(false);
        trs_Tooltip_P.SetActive(false);
    }
}

public sealed class Data_PanelBridge : ISetData
{
    public int stageID;

    /// <summary>The scene starts on the bridge, which then skips its opening.</summary>
    public bool isDirectShow;
}
