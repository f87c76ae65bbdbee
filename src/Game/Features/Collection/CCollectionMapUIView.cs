using Engine.Animation;
using Engine.Assets.Pictures;
using Kav.Features.Scanner.Widgets;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.Collection;

/// <summary>The collection map: a scanner's machine among its seven zones, the strip of scanners, and the three medal rewards.</summary>
public sealed partial class CCollectionMapUIView : View, ICollectionMapUIView
{
    private readonly List<CCollectionScannerItemPresenter> m_ScannerList = [];
    private readonly Subject<CCollectionScannerItemPresenter> m_OnClickScanner = new();

    [Child("tex_Background")]
    private Image m_BackGround = null!;

    [Child("trs_Machine")]
    private SceneObject m_ScanMachine = null!;

    [Child("Btn_ScanMachine")]
    private Button m_ScanButton = null!;

    [Child("stm_Scanner")]
    private SceneObject m_ScannerPrefab = null!;

    [Child("snap_Scanners")]
    private ScannerStrip m_ScannerScroll = null!;

    [Child("trs_EventTimer")]
    private CScannerEventTimerPresenter m_EventTimerPresenter = null!;

    public Picture Background { set => m_BackGround.Picture = value; }

    public CCollectionZoneList CollectionZoneData => field ??= CCollectionZoneList.Load();

    public CCollectionScannerItemPresenter CurrentScanner { get; private set; } = null!;

    public CScannerEventTimerPresenter EventTimer => m_EventTimerPresenter;

    public bool IsInitUIComplete { get; private set; }

    public bool IsGetInfoComplete { get; set; }

    private static CUserInfo User => CUserInfo.Instance;

    public Observable<int> ObserveRefreshUI() => m_ScannerScroll.Selected.Skip(1).Select(index => m_ScannerList[index].ScannerId);

    public Observable<CCollectionScannerItemPresenter> ObserveClickScanner() => m_OnClickScanner;

    public Observable<bool> ObserveDragScroll() => m_ScannerScroll.Dragging;

    public Observable<Unit> OnClickScannerAsObservable() => m_ScanButton.Clicked;

    public void InitInfo()
    {
        _hum.AddTo(this);
        MakeZones();
        MakeRewards();
    }

    public void AddScanner(CScannerListPacket record)
    {
        var cell = Template.Copy(m_ScannerPrefab);
        var card = cell.GetOrAdd<CCollectionScannerItemPresenter>();

        card.View.CollectionMapUIView = this;
        card.Setup(record, CollectionZoneData.Of(record.scan_id).scannerItemData);
        card.ObserveClickScanner().Subscribe(m_OnClickScanner.OnNext).AddTo(this);
        m_ScannerList.Add(card);
    }

    public void SetStartingScanner(int scannerId)
    {
        Select(m_ScannerList.Find(card => card.ScannerId == scannerId) ?? m_ScannerList[0], 0);

        // From the campaign map, the player has come to the new one itself.
        var news = m_ScannerList.FindIndex(card => card is { IsOpen: true, IsNew: true });

        if (news >= 0 && CSceneModel.Current.PrevSceneType == SceneType.Lobby)
            m_ScannerScroll.ScrollTo(news, 0);
    }

    public void SetSelectScanner(CCollectionScannerItemPresenter card)
    {
        if (!IsInitUIComplete || card.ScannerId == CurrentScanner.ScannerId)
            return;

        CurrentScanner.SetSelect = false;
        Select(card, Carousel.SnapSeconds);
        User.SetCurrentScannerIdx(card.ScannerId);
        User.SetMiniGameIdx(card.MinigameId);
        User.SetMiniGameType(card.MinigameType);

        // Zones and rewards are the last scanner's until the server has answered.
        HideZones();
        m_RewardItemContainer.SetActive(false);
        EnableHud(false);
        m_ScanMachine.Get<Animator>()!.Play("Appear", 0);
        Sounds.Play("scan.open");
    }

    // The top HUD outlives the map.
    protected override void OnDestroyed()
    {
        if (UiManager.Exists)
            EnableHud(true);
    }

    private static void EnableHud(bool isEnabled) => UiManager.Instance.GetMainHud()?.EnableButton(isEnabled);

    /// <summary>The campaign map no longer marks a scanner as new once it has been looked at here.</summary>
    private static void CheckScannerOpenConfrimation(int scannerId)
    {
        const string Mark = nameof(CONFIRMATION_TYPE.CAMPAIGN_STAGE_SCANNER_OPEN);

        foreach (var objectId in CConfirmationManager.Instance.GetConfirmationValueListByType(Mark))
        {
            if (Tables.CampaignMapObjectTable13.Values.FirstOrDefault(row => row.object_id == objectId)?.uid == scannerId)
                CConfirmationManager.Instance.RemoveConfirmation($"{Mark}_{objectId}");
        }
    }

    private void Select(CCollectionScannerItemPresenter card, float scrollSeconds)
    {
        (CurrentScanner, card.SetSelect) = (card, true);
        CheckScannerOpenConfrimation(card.ScannerId);
        m_ScannerScroll.ScrollTo(m_ScannerList.IndexOf(card), scrollSeconds);

        if (UIHUDManager.Instance.GetCurrentHudView()?.Get<ICollectionHud>() is { } ownHud)
        {
            ownHud.SetHudTitle(card.SpaceName, card.ScannerName);
            return;
        }

        var title = Words.With("SCAN_COLLECTION_HUD_TITLE", "{SpaceName}", "{ScannerName}", card.SpaceName, card.ScannerName);
        UiManager.Instance.SetHudTitle(title);
    }
}
