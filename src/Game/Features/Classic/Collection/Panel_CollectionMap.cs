/*
 * Fills the collection map in a fixed order: the scanner list comes first and settles which
 * scanner is selected, then the background and zone positions are laid out, then zones and rewards
 * are requested for that scanner. Picking another scanner repeats the last two steps.
 * CurrentScanner and the player's stored scanner index move together in SetSelectScanner, and
 * everything that loads or lays out data reads that stored index. Touching a zone leaves for the
 * scan scene, while touching a reward claims it or explains it.
 */
using Kav.Assets.Data;
using Kav.Features.Collection;
using Kav.Features.Scanner;
using Kav.Sound;

namespace Kav.Features.Classic.Collection;

/// <summary>The collection map as a plain panel, whose zones lead to the scanner and whose rewards are claimed at a touch.</summary>
public sealed class Panel_CollectionMap : UiBase
{
    public const string Key = "panel_collectionmap";

    /// <summary>
    /// How long both the medal effect and the claimed-reward popup stay up, 2.5 seconds. Both waits
    /// use unscaled time, so a slowed or paused game clock does not stretch them.
    /// </summary>
    private const int ShowMilliseconds = 2500;

    public CCollectionScannerItemPresenter? CurrentScanner;

    private readonly List<CCollectionZonePresenter> CollectionZoneList = [];
    private Image sp_BackgroundMap = null!;
    private SceneObject stm_Zone = null!;

    [Child("btn_Reward")]
    private List<CCollectionRewardPresenter> RewardItemList = null!;

    /// <summary>Bronze, silver and gold.</summary>
    [Child("sp_NewMedal")]
    private List<Image> MedalEffectList = null!;

    [Child("stm_Scanner")]
    private SceneObject ScannerPrefab = null!;

    private static CUserInfo User => CUserInfo.Instance;

    /// <summary>
    /// Loaded on first use and then kept for the life of the panel.
    /// </summary>
    private CCollectionZoneList CollectionZoneData => field ??= CCollectionZoneList.Load();

    /// <summary>
    /// Looked up afresh on each read from the stored scanner index, so a new selection has to be
    /// stored before anything reads this.
    /// </summary>
    private CCollectionZone Look => CollectionZoneData.Of(User.CurrentScannerIdx);

    public void Setup() => Fill().Forget();

    public async Task GetScannerList()
    {
        var cells = new List<CCollectionScannerItemPresenter>();

        // The pattern demands an answer with at least one scanner. Otherwise no cell is made, and
        // on a first fill CurrentScanner stays null, which is where Fill stops.
        if (await this.SendLocked(new CGetScannerListProtocolParameter()) is not { scanners: [_, ..] } reply)
            return;

        foreach (var scanner in reply.scanners)
        {
            var cell = InstantiateScannerUI().GetOrAdd<CCollectionScannerItemPresenter>();

            cell.Setup(scanner, CollectionZoneData.Of(scanner.scan_id).scannerItemData);
            // The cell variable is new in each pass, so every handler keeps its own cell.
            cell.ObserveClickScanner().Subscribe(_ => OnChangeScanner(cell).Forget()).AddTo(this);
            cells.Add(cell);
        }

        // Falls back to the first cell when the stored scanner is not in the list; the check above
        // guarantees that there is one.
        SetSelectScanner(cells.Find(cell => cell.ScannerId == User.CurrentScannerIdx) ?? cells[0]);
    }

    public SceneObject InstantiateScannerUI() => Template.Copy(ScannerPrefab);

    public void LoadCollectionMapData()
    {
        SetCollectionZonePosition(Look.spawnPoints);
        sp_BackgroundMap.Picture = Look.background;
    }

    /// <summary>
    /// Pairs zones and positions by index and stops at the shorter list, so with 3 positions only
    /// the first 3 zones move and the rest stay where they were.
    /// </summary>
    public void SetCollectionZonePosition(Vector2[] positions)
    {
        foreach (var (zone, position) in CollectionZoneList.Zip(positions))
            zone.Object.Get<UiRect>()!.AnchoredPosition = position;
    }

    public async Task OnChangeScanner(CCollectionScannerItemPresenter cell)
    {
        // A touch on the scanner already shown would only request the same data again.
        if (cell.ScannerId == User.CurrentScannerIdx)
            return;

        // Selection must come first, because both calls below take the scanner from the index that
        // it stores.
        SetSelectScanner(cell);
        LoadCollectionMapData();
        await SetCollectionInfo();
    }

    public void SetSelectScanner(CCollectionScannerItemPresenter cell)
    {
        // On the first selection CurrentScanner is null, which equals no id, so the method goes on
        // and has no earlier cell to unmark.
        if (CurrentScanner?.ScannerId == cell.ScannerId)
            return;

        CurrentScanner?.SetSelect = false;
        (CurrentScanner, cell.SetSelect) = (cell, true);
        User.SetCurrentScannerIdx(cell.ScannerId);
    }

    /// <summary>
    /// Clears or fills zones and rewards from one answer, then plays the medal effect if the scene
    /// was entered with a new medal. A scanner has to be selected beforehand, since the request
    /// uses its index and the zones its minigame.
    /// </summary>
    public async Task SetCollectionInfo()
    {
        // Without an answer nothing of the scanner before may stay to be touched.
        var reply = await this.SendLocked(new CGetScannerInfoProtocolParameter { scan_id = User.CurrentScannerIdx });

        SetCollectionsInfo(reply?.collections ?? []);
        SetRewardsInfo(reply?.rewards ?? []);

        // The visit's parameters can still say hasNewMedal when this runs again for another
        // scanner; ShowMedalEffect then lights nothing more, because it has already stored the new
        // status.
        if (reply is null || !CSceneModel.Current.TryGetParam(out CCollectionSceneConfig? visit) || visit is not { hasNewMedal: true })
            return;

        ShowMedalEffect(visit.newMedalStatus);
        await this.Delay(ShowMilliseconds, Clock.Unscaled);
        ClearMedalEffect();
    }

    public void SetCollectionsInfo(CCollectionListPacket?[] zones)
    {
        foreach (var (index, zone) in CollectionZoneList.Index())
        {
            // Each zone is hidden before its record is looked at, so one with a null record, or
            // beyond the end of the array, does not keep showing the scanner before.
            zone.Object.SetActive(false);

            if (zones.ElementAtOrDefault(index) is not { } record)
                continue;

            zone.Setup(record, index, hasNewMedal: false);
            zone.Show(Look.zoneItemBG, CurrentScanner!.MinigameId);
            zone.View.IsUnplayed = false;
        }
    }

    public void SetRewardsInfo(CCollectionRewardPacket?[] rewards) => CCollectionRewardPresenter.Show(RewardItemList, rewards, false);

    /// <summary>Shows each medal that the zone did not have before.</summary>
    public void ShowMedalEffect(int newStatus)
    {
        var pictures = CollectionIconData.Current.GetCurrentScannerCollectionSprite();

        // Counts down from the new status to just above the stored one. With 3 new and 1 stored it
        // lights 3 and then 2, at indexes 2 and 1. The cap keeps the index inside the list, and a
        // negative stored status counts as 0, so index 0 is the lowest reached.
        for (var status = Math.Min(newStatus, MedalEffectList.Count); status > Math.Max(User.CurrentCollectionStatus, 0); status--)
        {
            MedalEffectList[status - 1].Picture = pictures[status - 1];
            MedalEffectList[status - 1].Object.SetActive(true);
            Sounds.Play($"ui.star.{status}");
        }

        // Becomes the baseline for the next comparison, so the same medals are not shown twice.
        User.SetCurrentCollectionStatus(newStatus);
    }

    public void ClearMedalEffect() => MedalEffectList.ForEach(medal => medal.Object.SetActive(false));

    public void OnEnterScan(CCollectionZonePresenter zone)
    {
        // The zone and its present status are stored before leaving; that status is what
        // ShowMedalEffect later compares a new medal with.
        User.SetCurrentCollectionIdx(zone.CollectionId);
        User.SetCurrentCollectionStatus(zone.CollectionStatus);
        CSceneModel.Current.SetNextScene(SceneType.Scan, new CScanSceneConfig { scannerId = User.CurrentScannerIdx });
    }

    /// <summary>
    /// A collected reward ignores the touch, a full one is claimed at once, and any other opens the
    /// popup that describes it.
    /// </summary>
    public void OnCollectReward(CCollectionRewardPresenter cell)
    {
        if (cell.IsCollected)
            return;

        if (cell.IsFull)
        {
            Claim(cell).Forget();
            return;
        }

        CCollectionRewardInfoPopupPresenter.Open(Describe(cell));
    }

    protected override void OnCreated()
    {
        base.OnCreated();

        // Tops the list up to the fixed number of zones. The copies start inactive and are shown
        // only once SetCollectionsInfo has a record for them.
        while (CollectionZoneList.Count < CCollectionZone.Count)
        {
            var zone = Template.Copy(stm_Zone, active: false).GetOrAdd<CCollectionZonePresenter>();

            zone.Init();
            zone.ObserveEnterScan().Subscribe(OnEnterScan).AddTo(this);
            CollectionZoneList.Add(zone);
        }

        foreach (var cell in RewardItemList)
        {
            cell.Init();
            cell.ObserveClickCollect().Subscribe(OnCollectReward).AddTo(this);
        }
    }

    // The server names only items.
    private static CCollectionRewardInfoPopupConfig Describe(CCollectionRewardPresenter cell)
    {
        // Fuel takes its name, picture and description from the game's own texts; every other type
        // uses what the cell carries.
        var (name, thumbnail, description) = cell.ItemType == (int)USER_RESOURCE_TYPE_12.Fuels
            ? (Words.Of("ASSET_FUEL_NAME"), "fuel", Words.Of("ASSET_FUEL_DESC"))
            : (cell.RewardName, cell.RewardThumnail, cell.RewardDesc);

        return new() { name = name, thumbnailUrl = thumbnail, count = $"{cell.RewardCount}", description = description };
    }

    private async Task Fill()
    {
        await GetScannerList();

        if (CurrentScanner == null)
            return;

        LoadCollectionMapData();
        await SetCollectionInfo();
    }

    private async Task Claim(CCollectionRewardPresenter cell)
    {
        var claim = new CCollectCollectionRewardProtocolParameter { scan_id = User.CurrentScannerIdx, reward_idx = cell.RewardIndex };

        // With no answer or a refusal the cell is left unchanged, so it can be touched again.
        if (await this.SendLocked(claim) is not { isCollected: true } reply)
            return;

        var reward = Describe(cell);

        CCollectionRewardSuccessPopupPresenter.Open(new() { name = reward.name, thumbnailUrl = reward.thumbnailUrl });
        cell.CollectReward(reply);
        await this.Delay(ShowMilliseconds, Clock.Unscaled);
        CPopupModel.Current.CloseAll();
    }
}

/// <summary>A scene that shows nothing but <see cref="Panel_CollectionMap"/>.</summary>
public sealed class CollectionUITestScene : Component
{
    protected override void OnStarted() => UiManager.Instance.OpenPanel<Panel_CollectionMap>().Setup();
}
