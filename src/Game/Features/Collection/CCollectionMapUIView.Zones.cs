using Kav.Sound;

namespace Kav.Features.Collection;

// The zones: how they are drawn, and the way into their minigame.
public sealed partial class CCollectionMapUIView
{
    private const int LineDelayMilliseconds = 100;
    private const int NextZoneMilliseconds = 70;

    private readonly List<CCollectionZonePresenter> m_CollectionZoneList = [];
    private readonly List<Button> _darkZones = [];
    private readonly SerialDisposable _hum = new();
    private bool m_hasTicket;
    private Action? _nextPress;

    [Child("stm_Zone")]
    private SceneObject _zoneTemplate = null!;

    [Child("stm_DarkZone")]
    private SceneObject _darkZoneTemplate = null!;

    [Child("stm_Line")]
    private SceneObject m_LinePrefab = null!;

    [Child("trs_Waves")]
    private SceneObject m_WaveEffect = null!;

    [Child("sp_TurningEye")]
    private SceneObject m_IdleEffect = null!;

    private int[] Medals => [.. m_CollectionZoneList.Select(zone => zone.CollectionStatus)];

    public void SetCollectionZonePosition(Vector2[] spawnPoints)
    {
        foreach (var (zone, dark, point) in m_CollectionZoneList.Zip(_darkZones, spawnPoints))
            zone.Object.Get<UiRect>()!.AnchoredPosition = dark.Object.Get<UiRect>()!.AnchoredPosition = point;
    }

    public void SetCollectionsInfo(CCollectionListPacket?[] collections, bool hasNewMedal)
    {
        foreach (var (index, zone) in m_CollectionZoneList.Index())
            zone.Setup(collections.ElementAtOrDefault(index) ?? new(), index, hasNewMedal);
    }

    public void UpdateInitUI(bool isStart) => InitUI(CurrentScanner.HasTicket, isSelectScanner: !isStart).Forget();

    public async Task InitUI(bool hasTicket, bool isSelectScanner)
    {
        (IsInitUIComplete, m_hasTicket) = (false, hasTicket);

        var shown = m_CollectionZoneList[..GetMiniGameStage()];
        var isArrival = CSceneModel.Current.PrevSceneType == SceneType.Lobby && !User.IsPlayingMiniGame && !isSelectScanner;

        ClearLines();
        RunMachine(hasTicket);
        m_CollectionZoneList.ForEach(zone => zone.FxAppearWavePortalVisible(false));

        if (isArrival && hasTicket)
            await LightOneByOne(shown);
        else
            ShowAtOnce(shown, greetsNewZone: !isSelectScanner);

        m_RewardItemContainer.SetActive(true);
        EnableHud(true);
        IsInitUIComplete = true;
        User.SetIsPlayingMiniGame(false);

        var next = _nextPress;
        _nextPress = null;

        // Meanwhile the player may be on the way out, or have opened a window.
        if (CSceneModel.Current.Switching.IsCompleted && UiManager.Instance.TopPopup is null or { IsRemark: true })
            next?.Invoke();
    }

    public void WhenDrawn(Action press)
    {
        if (IsInitUIComplete)
            press();
        else
            _nextPress = press;
    }

    public void EnterMiniGame() => WhenDrawn(() =>
    {
        if (ZoneRules.Suggested(Medals, m_hasTicket) is >= 0 and var index)
            OnEnterMinigame(m_CollectionZoneList[index], index);
    });

    private int GetMiniGameStage() => IsGetInfoComplete ? ZoneRules.Shown(Medals, m_hasTicket) : 0;

    private void MakeZones()
    {
        foreach (var index in Enumerable.Range(0, CCollectionZone.Count))
        {
            var zone = Template.Copy(_zoneTemplate, active: false).GetOrAdd<CCollectionZonePresenter>();

            zone.Init();
            zone.ObserveEnterScan().Subscribe(_ => WhenDrawn(() => OnEnterMinigame(zone, index))).AddTo(this);
            m_CollectionZoneList.Add(zone);

            var dark = Template.Copy<Button>(_darkZoneTemplate);

            dark.Clicked.Subscribe(_ => WhenDrawn(() => OnDarkZone(zone, index))).AddTo(this);
            _darkZones.Add(dark);
        }
    }

    /// <summary>A zone that is shown lies over its dark twin and takes the press itself, also one that came before it was lit.</summary>
    private void OnDarkZone(CCollectionZonePresenter zone, int index)
    {
        if (zone.Object.ActiveSelf)
            OnEnterMinigame(zone, index);
        else
            Refusal.Toast(!IsGetInfoComplete ? Words.Of($"SERVER_ERROR_{ResultCodes.Unanswered}")
                : m_hasTicket ? Words.Of("COLLECTION_ZONE_DARK", GetMiniGameStage())
                : Words.Of("SYSMSG_MINIGAME_NO_TICKET"));
    }

    private void ShowAtOnce(List<CCollectionZonePresenter> zones, bool greetsNewZone)
    {
        foreach (var zone in zones)
        {
            ShowZone(zone, m_hasTicket);

            if (m_hasTicket)
                Connect(zone);

            if (zone.CollectionStatus == 0 && greetsNewZone)
            {
                zone.FxAppearWavePortalVisible(true);
                zone.Play("Appear");
                Sounds.Play("lamp.light");
            }
        }

        EventTimer.UpdateAppear();
    }

    private async Task LightOneByOne(List<CCollectionZonePresenter> zones)
    {
        foreach (var zone in zones)
        {
            ShowZone(zone, hasTicket: true);
            zone.FxAppearWavePortalVisible(true);
            Sounds.PlayInRun("lamp.light", zone.CollectionId / 2);
            await this.Delay(LineDelayMilliseconds, Clock.Unscaled);

            Connect(zone);
            await this.Delay(NextZoneMilliseconds, Clock.Unscaled);
        }

        EventTimer.UpdateAppear();
        await this.Delay(LineDelayMilliseconds, Clock.Unscaled);

        zones.ForEach(zone => zone.Play("Appear"));
        CurrentScanner.SetNewIcon = false;
    }

    private void ShowZone(CCollectionZonePresenter zone, bool hasTicket)
    {
        var layout = CollectionZoneData.Of(CurrentScanner.ScannerId);
        zone.Show(hasTicket ? layout.zoneItemBG : layout.zoneDisableBG, CurrentScanner.MinigameId);
    }

    private void Connect(CCollectionZonePresenter zone)
    {
        CreateLine(zone.CollectionId);
        zone.FxZoneVisible(true);
        zone.Play("Idle");
    }

    private void CreateLine(int index) => Template.Copy<CollectionLine>(m_LinePrefab)
        .SetPoints(CCollectionZone.Machine, m_CollectionZoneList[index].Object.Get<UiRect>()!.AnchoredPosition);

    private void ClearLines()
    {
        foreach (var line in m_LinePrefab.Parent!.Children.Where(child => child != m_LinePrefab).ToList())
            line.Destroy();
    }

    private void HideZones()
    {
        ClearLines();
        RunMachine(false);
        m_CollectionZoneList.ForEach(zone => zone.Object.SetActive(false));
    }

    private void RunMachine(bool isRunning)
    {
        m_WaveEffect.SetActive(isRunning);
        m_IdleEffect.SetActive(isRunning);
        _hum.Disposable = null;

        if (isRunning)
            _hum.Disposable = Sounds.Loop("scan.hum");
    }

    private void OnEnterMinigame(CCollectionZonePresenter zone, int stageIndex)
    {
        if (!IsGetInfoComplete)
            return;

        zone.Play(m_hasTicket ? "Press" : "Refuse");
        Sounds.Play(m_hasTicket ? "scan.ticket" : "ui.locked");

        if (!m_hasTicket)
        {
            UiManager.Instance.ToastMessageOnceInDuration(Words.Of("SYSMSG_MINIGAME_NO_TICKET"));
            return;
        }

        User.SetMiniGameTicketCount(CurrentScanner.TicketCount);
        User.SetCurrentCollectionIdx(zone.CollectionId);
        User.SetCurrentCollectionStatus(zone.CollectionStatus);
        User.SetMiniGameIdx(CurrentScanner.MinigameId);
        User.SetMiniGameType(CurrentScanner.MinigameType);
        User.SetMiniGameStage(stageIndex);
        CSceneModel.Current.SetNextScene(SceneType.MiniGame);
    }
}
