using Engine.Animation;
using Kav.Sound;
using static Kav.UserData.CONFIRMATION_TYPE;

namespace Kav.Features.Campaign;

public sealed class Data_PanelWarp : ISetData
{
    /// <summary>The planet to show first. With none it is the one that the player is on.</summary>
    public int? destinationId;
}

/// <summary>The planets side by side: how much has been won on each, and the way to those that are open.</summary>
public sealed partial class Panel_Warp : UiBase
{
    private const string CellAddress = "Assets/AddressableResources/Campaign/Prefabs/Warp/UI_PlanetCell.prefab";
    private const int PlanetList = 1;

    private readonly List<CWarpPlanetPresenter> m_SpaceList = [];
    private readonly Subject<Unit> m_OnClosedWarp = new();
    [Child("trs_planetScroll")] private PlanetCarousel m_SpaceScroll = null!;
    [Child("grp_Info")] private List<Group_Info> list_Info = null!;
    private SceneObject trs_Space_Description = null!;
    private SceneObject trs_On = null!;
    private SceneObject trs_Off = null!;
    private Label txt_TitleOn = null!;
    private Label txt_TitleOff = null!;
    private Label txt_OffDesc = null!;
    private SceneObject trs_Warp = null!;
    private Button btn_Warp = null!;
    private SceneObject trs_Transition = null!;
    private Image sp_transition_planet = null!;
    private int m_FromSpaceId;
    private int m_CurrentSpaceId;
    private int m_OpenSpaceId;
    private int m_AlarmSpaceId;

    public enum SpaceGaugeType
    {
        Star,
        Trophy,
        Collection,
    }

    /// <summary>Fires when the player goes back to the map they came from.</summary>
    public Observable<Unit> ObserveClosedWarp() => m_OnClosedWarp;

    public override void SetData(ISetData data)
    {
        m_FromSpaceId = CUserInfo.Instance.CurrentSpaceId;
        UiManager.Instance.SetHUD(Panel_CampaignMap.HudFor(m_FromSpaceId, ContentType.Warp, Words.Of("CAMPAIGN_WARP"), () =>
        {
            m_OnClosedWarp.OnNext(Unit.Default);
            UiManager.Instance.DestroyPanel(nameof(Panel_Warp));
        }));

        (m_AlarmSpaceId, m_OpenSpaceId) = (Math.Max(CAMPAIGN_STAGE_UNLOCK.Value(), 0), Math.Max(WARP_OPEN_SPACE.Value(), 0));
        m_CurrentSpaceId = m_OpenSpaceId > 0 ? m_OpenSpaceId - 1 : ((Data_PanelWarp)data).destinationId ?? m_FromSpaceId;
        sp_transition_planet.Picture = CWarpPlanetView.PictureOf(m_CurrentSpaceId, WarpPlanetState.On);

        m_SpaceList.Clear();
        m_SpaceScroll.Clear();
        trs_Warp.SetActive(false);
        Object.Get<Animator>()!.Play("Intro", 0);
        Sounds.Play("story.ship");
    }

    /// <summary>Called by the intro.</summary>
    [TemplateMember]
    public void ShowMainContents(int type)
    {
        if (type == PlanetList)
            SetWarpContents();
    }

    /// <summary>Called by the intro.</summary>
    [TemplateMember]
    public void EndIntro() => trs_Transition.SetActive(false);

    /// <summary>A planet whose opening has yet to be played still counts as locked.</summary>
    public WarpPlanetState GetSpaceState(int spaceId) =>
        Tables.CampaignSpaceTable13[spaceId] is { } space
        && (CUserInfo.Instance.Ge.CurrentValue < space.demand_ge || spaceId == m_OpenSpaceId)
            ? WarpPlanetState.Off
            : WarpPlanetState.On;

    public CWarpPlanetPresenter? GetPlanetPresenter(int spaceId) => m_SpaceList.Find(planet => planet.SpaceId == spaceId);

    public int GetScrollIdxBySpaceId(int spaceId) => Math.Max(m_SpaceList.FindIndex(planet => planet.SpaceId == spaceId), 0);

    public void GoToSelectScroll(int spaceId) => m_SpaceScroll.ScrollTo(GetScrollIdxBySpaceId(spaceId));

    public void SetStartingSpace(int initSpaceId) => m_SpaceScroll.ScrollTo(GetScrollIdxBySpaceId(initSpaceId), 0);

    public void PlaySpaceAniBySpaceId(int spaceId, string ani) => GetPlanetPresenter(spaceId)?.PlaySpaceAni(ani);

    public void AddSpace(WarpPlanetState state, int spaceId)
    {
        var planet = m_SpaceScroll.Add(CellAddress, isOpen: state == WarpPlanetState.On);

        planet.Setup(spaceId, state);
        planet.ObserveClickSpace().Subscribe(OnClickWarp).AddTo(planet);
        m_SpaceList.Add(planet);
    }

    public void OnClickWarp((int SpaceId, WarpPlanetState State) value)
    {
        if (value.SpaceId != m_CurrentSpaceId)
        {
            GoToSelectScroll(value.SpaceId);
        }
        else if (value.State == WarpPlanetState.On)
        {
            MoveToCampaignMap();
        }
        else
        {
            PlaySpaceAniBySpaceId(value.SpaceId, "Warp_Planet_Locked_Click");
            Sounds.Play("ui.locked");
        }
    }

    public void MoveToCampaignMap()
    {
        if (m_CurrentSpaceId == m_FromSpaceId)
            UiManager.Instance.ActionBackHUD();
        else
            Travel(new() { spaceId = m_CurrentSpaceId }).Forget();
    }

    internal static async Task Travel(CCampaignSceneConfig map)
    {
        if (await CSceneModel.Current.MoveToCampaignScene(map, belowHudPanelCloseAll: true))
            CUserInfo.Instance.SetCurrentSpaceId(map.spaceId);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Warp.Action = MoveToCampaignMap;
        m_SpaceScroll.Selected.Skip(1).Where(index => index < m_SpaceList.Count).Subscribe(index =>
        {
            if (m_SpaceList[index].SpaceId != m_CurrentSpaceId)
                Sounds.Play("ui.swipe");

            SetSpaceInfo(m_SpaceList[index].SpaceId);
        }).AddTo(this);

        // A drag that ends where it began centres no other planet, and the same one must wake again.
        m_SpaceScroll.Dragging.Skip(1).Subscribe(isDragging =>
        {
            if (isDragging)
                SetSpaceDefault();
            else
                SetSpaceInfo(m_CurrentSpaceId);
        }).AddTo(this);
    }

    protected override void OnUpdate()
    {
        if (ArrowKeys.Step is not 0 and var step && m_SpaceList.Count > 0 && !UiManager.Instance.HasOpenPopups)
            m_SpaceScroll.ScrollTo(Math.Clamp(m_SpaceScroll.Selected.CurrentValue + step, 0, m_SpaceList.Count - 1));
    }

    private void SetWarpContents()
    {
        foreach (var spaceId in Tables.CampaignSpaceTable13.Keys.Where(id => id >= Tables.ConfigTable12.Data.init_era_id))
            AddSpace(GetSpaceState(spaceId), spaceId);

        SetSpaceInfo(m_CurrentSpaceId);
        SetStartingSpace(m_CurrentSpaceId);
        PlaySpaceAniBySpaceId(m_AlarmSpaceId, "Warp_Planet_Alarm");
        PlayWarpDirector().Forget();
    }
}
