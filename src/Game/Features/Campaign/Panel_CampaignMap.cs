using Engine.Animation;
using Kav.Features.Lobby;
using Kav.Features.Tutorial;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.Campaign;

public sealed class Data_PanelCampaignMap : ISetData
{
    public int spaceId;
}

/// <summary>The frame around a planet's map, with the buttons for warping, finding and going on. The scene answers them.</summary>
public sealed partial class Panel_CampaignMap : UiBase
{
    private const int PlaceMilliseconds = 500;
    private const int SwitchMilliseconds = 1000;

    /// <summary>The holder of the map's scroll view, which is its first child.</summary>
    public SceneObject trs_MapScroll = null!;

    private readonly Subject<Unit> m_OnMapPlace = new();
    private readonly Subject<bool> m_OnFinder = new();
    private readonly Subject<Unit> m_OnClosedWarp = new();
    private readonly Subject<int> _enterStage = new();
    private Button btn_place = null!;
    private Button btn_Finder_Star = null!;
    private Button btn_Finder_Trophy = null!;
    private Button btn_Finder_StarOff = null!;
    private Button btn_Finder_TrophyOff = null!;
    private SceneObject trs_TrophyFinder = null!;
    private Button btn_warp = null!;
    private SceneObject trs_Next = null!;
    private Label txt_NextNote = null!;
    private Label txt_NextTitle = null!;
    private Button btn_Enter = null!;
    [Child("Warp")] private Animator m_MapWarpButtonAnimator = null!;
    [Child("Place")] private Animator m_PlaceButtonAnimator = null!;
    [Child("Finder")] private Animator m_FinderButtonAnimator = null!;
    [Child("trs_Hud")] private Animator m_SpaceOpenAnimator = null!;
    private int _spaceId;
    private bool m_ClckedWarpBtn;
    private bool m_ShowPlaceBtn;

    /// <summary>While the map is on its way to a stage, the place button stays as it is.</summary>
    public bool MovePlace { private get; set; }

    public Observable<Unit> ObserveMapPlace() => m_OnMapPlace;

    /// <summary>Tells which finder was pressed: true for the star finder, false for the trophy finder.</summary>
    public Observable<bool> ObserveFinder() => m_OnFinder;

    public Observable<Unit> ObserveClosedWarp() => m_OnClosedWarp;

    /// <summary>The stage that the player enters by the gold button.</summary>
    public Observable<int> ObserveEnterStage() => _enterStage;

    public override void SetData(ISetData data)
    {
        _spaceId = ((Data_PanelCampaignMap)data).spaceId;
        var hud = HudFor(_spaceId, ContentType.Campaign, "", Leave);

        trs_TrophyFinder.SetActive(hud.resources.Contains(HUD_RESOURCE_TYPE.Trophies));
        UiManager.Instance.SetHUD(hud);
        CountTrophies();

        m_ShowPlaceBtn = false;
        m_PlaceButtonAnimator.Play("Hit", 1);
        m_SpaceOpenAnimator.Play("On", 1);
    }

    public void SetStageInfo(string space, string episode) => UiManager.Instance.SetHudTitle($"<color=#c6c9ff>{space} -</color> {episode}");

    public void SetWarpButtonVisible(bool visible) => m_MapWarpButtonAnimator.SetActive(visible);

    /// <summary>The button calls for attention while a planet has news that the player has not seen.</summary>
    public void SetWarpButtonAnimation() => m_MapWarpButtonAnimator.Play(
        CONFIRMATION_TYPE.WARP_OPEN_SPACE.IsPending() || CONFIRMATION_TYPE.CAMPAIGN_STAGE_UNLOCK.IsPending() ? "Loop" : "On");

    public void SetWarpButtonAnimationIntro()
    {
        m_SpaceOpenAnimator.Play("Intro", 0);
        Sounds.Play("story.ship");
    }

    public void PlayScrollAni(string name) => Object.Get<Animator>()!.Play(name, 0);

    public void ShowPlaceBtn(bool show)
    {
        if (MovePlace || show == m_ShowPlaceBtn)
            return;

        m_ShowPlaceBtn = show;
        m_PlaceButtonAnimator.Play(show ? "In" : "Hit", 0);
    }

    /// <summary>Names the stage to play next beside the gold button, which warps if that lies on another planet.</summary>
    public void ShowNextStage(CampaignStage13Data? stage)
    {
        // The tutorial points to the next stage itself, until its last lesson speaks of this button.
        trs_Next.SetActive(stage is not null && EntryTutorialManager.Instance.entryStep is EntryTutorialStep.NONE or EntryTutorialStep.STEP_12);

        if (stage is null)
            return;

        var isHere = stage.space_id == _spaceId;

        txt_NextNote.Text = isHere ? Words.Of("CAMPAIGN_NEXT_STAGE", stage.title3) : Words.Of("CAMPAIGN_NEXT_PLANET");
        txt_NextTitle.Text = isHere ? stage.title : Tables.CampaignSpaceTable13.Require(stage.space_id).title;
        btn_Enter.Label!.Text = Words.Of(isHere ? "CAMPAIGN_ENTER" : "CAMPAIGN_WARP");
        btn_Enter.Action = isHere ? () => _enterStage.OnNext(stage.stage_id) : () => OpenWarp(stage.space_id).Forget();
    }

    /// <summary>The top bar of the map and of the warp panel.</summary>
    internal static Data_PanelMainHud HudFor(int spaceId, ContentType content, string title, Action back) => new()
    {
        isBack = true,
        isOption = true,
        isHome = true,
        contentType = content,
        title = title,
        resources = CountersOf(spaceId),
        actBack = back,
    };

    /// <summary>What the top bar counts on a planet. Not all have adventures, and so trophies.</summary>
    internal static List<HUD_RESOURCE_TYPE> CountersOf(int spaceId) => CCampaignUtils.GetStageClearProgressBySpaceId(spaceId).trophyTotal > 0
        ? [HUD_RESOURCE_TYPE.Stars, HUD_RESOURCE_TYPE.Trophies]
        : [HUD_RESOURCE_TYPE.Stars];

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_warp.Pressed.Subscribe(_ => m_MapWarpButtonAnimator.Play("Click", 0)).AddTo(this);
        btn_warp.Left.Where(_ => !m_ClckedWarpBtn).Subscribe(_ => SetWarpButtonAnimation()).AddTo(this);
        btn_warp.Action = () => OpenWarp().Forget();
        btn_place.Action = () => ReturnToPlace().Forget();
        btn_Finder_Star.Action = () => Find(true, "Finder_Star");
        btn_Finder_Trophy.Action = () => Find(false, "Finder_Trophy");
        btn_Finder_StarOff.Action = () => SwitchFinder(true, "Switching_Star").Forget();
        btn_Finder_TrophyOff.Action = () => SwitchFinder(false, "Switching_Trophy").Forget();
    }

    private void CountTrophies() =>
        CUserInfo.Instance.SetTrophies(CCampaignUtils.GetStageClearProgressBySpaceId(_spaceId).trophyCount);

    private void Leave()
    {
        OnHide();
        CSceneModel.Current.SetNextScene(
            SceneType.Lobby, new CLobbySceneData { destContent = ContentType.Lobby, entryContent = ContentType.Campaign });
    }

    internal async Task OpenWarp(int? destinationId = null)
    {
        if (m_ClckedWarpBtn)
            return;

        using var busy = EventSystemScope.Lock();
        m_ClckedWarpBtn = true;

        try
        {
            await this.Until(() => m_MapWarpButtonAnimator.Current is not { Name: "Click", NormalizedTime: < 1 });
        }
        finally
        {
            m_ClckedWarpBtn = false;
        }

        var data = new Data_PanelWarp { destinationId = destinationId };
        var warp = (Panel_Warp)await UiManager.Instance.OpenPanelAsync(nameof(Panel_Warp), data: data).For(this);

        warp.ObserveClosedWarp().Take(1).Subscribe(_ =>
        {
            m_OnClosedWarp.OnNext(Unit.Default);
            SetWarpButtonAnimation();
            CountTrophies();
        }).AddTo(warp);

        CUserInfo.Instance.ClearLobbyDestContent();
    }

    private async Task ReturnToPlace()
    {
        using var busy = EventSystemScope.Lock();

        ShowPlaceBtn(false);
        MovePlace = true;
        m_OnMapPlace.OnNext(Unit.Default);
        await this.Delay(PlaceMilliseconds, Clock.Scaled);
        MovePlace = false;
    }

    private void Find(bool isStar, string state)
    {
        m_FinderButtonAnimator.Play(state, 0);
        m_OnFinder.OnNext(isStar);
    }

    private async Task SwitchFinder(bool isStar, string state)
    {
        using var busy = EventSystemScope.Lock();

        Find(isStar, state);
        await this.Delay(SwitchMilliseconds, Clock.Scaled);
    }
}
