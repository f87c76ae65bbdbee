using Kav.Features.GrowthGoals;
using Kav.Features.Lobby;
using Kav.Features.Popups;
using Kav.Features.Scanner;
using Kav.Features.Scanner.Widgets;
using Kav.Ui.Hud;

namespace Kav.Features.Collection;

/// <summary>Asks the server for the player's scanners and their medals, and decides what the collection map shows of them.</summary>
public sealed class CCollectionMapUIPresenter : Presenter<ICollectionMapUIView>, IEventEntryHost
{
    public const int MedalEffectMilliseconds = 1500;

    private bool m_MedalEffectFlag;
    private Task<CGetScannerListProtocolResponse?> _scanners = null!;

    /// <summary>Whether the map is drawn, so that its machine takes a tap.</summary>
    public bool IsMachineReady => View.IsInitUIComplete;

    /// <summary>Whether the server has named no scanner, so that the map stays empty.</summary>
    public bool HasFailed { get; private set; }

    private static CUserInfo User => CUserInfo.Instance;

    // Taken once: as soon as another scene is asked for, the parameter is that one's.
    private CCollectionSceneConfig Visit =>
        field ??= CSceneModel.Current.TryGetParam(out CCollectionSceneConfig? given) && given is not null ? given : new();

    public void Setup()
    {
        View.InitInfo();
        View.ObserveClickScanner().Subscribe(card => OnChangeScanner(card).Forget()).AddTo(this);
        View.OnClickScannerAsObservable().Subscribe(_ => View.WhenDrawn(EnterScanner)).AddTo(this);
        LoadCollectionMapData();

        // Asked while the loading screen still lies over the map, which would otherwise stand empty for that long.
        _scanners = this.SendLocked(new CGetScannerListProtocolParameter());
    }

    /// <summary>The first load.</summary>
    public async Task SetUIInfo()
    {
        if (await _scanners is not { scanners: [var first, ..] } reply)
        {
            HasFailed = true;
            return;
        }

        if (!Array.Exists(reply.scanners, scanner => scanner.scan_id == User.CurrentScannerIdx))
        {
            User.SetCurrentScannerIdx(first.scan_id);
            LoadCollectionMapData();
        }

        Array.ForEach(reply.scanners, View.AddScanner);
        StartEventTimer(reply.event_info);

        if (!UiManager.Instance.HasOpenPopups && ShouldShowEventPopup(reply.event_info))
            CScanEventOpenPopup.Open(reply.event_info, () => CheckUncollectedEventReward(reply).Forget());
        else
            CheckUncollectedEventReward(reply).Forget();

        View.SetStartingScanner(User.CurrentScannerIdx);
        await SetCollectionInfo(isStart: true);
    }

    public static bool ShouldShowEventPopup(CScanEventInfoPacket? eventInfo) => Panel_LobbyNew.ShouldShowEventPopup(eventInfo);

    public Task CheckUncollectedEventReward(CGetScannerListProtocolResponse res) =>
        CScanEventUncollectedRewardPopup.Offer(this, res.event_info, eventId => GetUncollectedReward(eventId).Forget());

    public Task GetUncollectedReward(int eventId) => CScanEventUncollectedRewardPopup.Claim(this, eventId, HUD_RESOURCE_TYPE.Fuels);

    public async Task OnChangeScanner(CCollectionScannerItemPresenter scanner)
    {
        if (User.CurrentScannerIdx == scanner.ScannerId)
            return;

        User.SetCurrentScannerIdx(scanner.ScannerId);
        User.SetCurrentScannerName(scanner.ScannerName);
        LoadCollectionMapData();
        View.SetSelectScanner(scanner);

        await SetCollectionInfo(isStart: false);
    }

    /// <summary>Loads the medals and rewards of the chosen scanner and draws its zones.</summary>
    public async Task SetCollectionInfo(bool isStart)
    {
        CGetScannerInfoProtocolResponse? reply;

        // Without an answer the zones are drawn empty: the player keeps the scanner and every way out.
        using (EventSystemScope.Lock())
            reply = await this.SendUnasked(new CGetScannerInfoProtocolParameter { scan_id = View.CurrentScanner.ScannerId });

        var hasNewMedal = Visit.hasNewMedal && reply is not null;

        View.SetCollectionsInfo(reply?.collections ?? [], hasNewMedal);
        View.SetRewardsInfo(reply?.rewards ?? [], hasNewMedal);

        if (hasNewMedal && !m_MedalEffectFlag)
            await ShowNewMedal();

        Visit.hasNewMedal = false;

        if (Visit.hasNewTicket && View.CurrentScanner.HasTicket && reply is not null)
            Invite();
        else if (!isStart)
            MascotAnnouncer.Dismiss();

        View.IsGetInfoComplete = reply is not null;
        View.UpdateInitUI(isStart);
    }

    public void LoadCollectionMapData()
    {
        var layout = View.CollectionZoneData.Of(User.CurrentScannerIdx);

        View.SetCollectionZonePosition(layout.spawnPoints);
        View.Background = layout.background;
    }

    public void EnterMiniGame() => View.EnterMiniGame();

    public void HoldEventGameEnter()
    {
    }

    private void StartEventTimer(CScanEventInfoPacket? info)
    {
        if (info is not { event_id: > 0 })
            return;

        var timer = View.EventTimer;
        (User.scannerEventId, timer.currentTime, timer.laserPoint) = (info.event_id, info.remain_time, info.point);

        if (info.remain_time > 0)
            timer.StartRemainTime(this);

        timer.SetEventLaserCount(info.point);
    }

    private async Task ShowNewMedal()
    {
        m_MedalEffectFlag = true;
        View.ShowMedalEffect(Visit.newMedalStatus);
        await this.Delay(MedalEffectMilliseconds, Clock.Unscaled);

        View.UpdateMedalStatus();
        View.ClearMedalEffect();
    }

    private void Invite() => MascotAnnouncer.Say(new Data_PopupDavuzazSpeech
    {
        msg = Words.Of("COLLECTION_VISUAL_BUBBLE_PORTAL"),
        btnString = Words.Or("COLLECTION_VISUAL_BUBBLE_PORTAL_BTN", "OK"),
        place = MascotPlace.Right,
        okAction = () =>
        {
            EnterMiniGame();
            MascotAnnouncer.Dismiss();
        },
    });

    private void EnterScanner()
    {
        var card = View.CurrentScanner;

        UiManager.Instance.ClearAllToastMessages();
        User.SetCurrentScannerName(card.ScannerName);
        User.SetMiniGameTicketCount(card.TicketCount);

        CSceneModel.Current.SetNextScene(SceneType.Scan, new CScanSceneConfig
        {
            scannerId = User.CurrentScannerIdx,
            collectionFromLobby = Visit.fromLobby,
            ticketCount = card.TicketCount,
            scannnerName = card.ScannerName,
        });

        User.ClearLobbyDestContent();
    }
}
