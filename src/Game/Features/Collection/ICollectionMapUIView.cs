using Engine.Assets.Pictures;
using Kav.Features.Scanner.Widgets;

namespace Kav.Features.Collection;

/// <summary>What the collection map's presenter needs of its screen.</summary>
public interface ICollectionMapUIView
{
    Picture Background { set; }

    CCollectionZoneList CollectionZoneData { get; }

    CCollectionScannerItemPresenter CurrentScanner { get; }

    CScannerEventTimerPresenter EventTimer { get; }

    /// <summary>Whether the last drawing of the zones has ended. Cards, zones and the scan button wait for it.</summary>
    bool IsInitUIComplete { get; }

    /// <summary>Whether the chosen scanner's medals have arrived. Zones wait for it.</summary>
    bool IsGetInfoComplete { get; set; }

    void InitInfo();

    void AddScanner(CScannerListPacket record);

    void SetStartingScanner(int scannerId);

    void SetSelectScanner(CCollectionScannerItemPresenter card);

    void SetCollectionZonePosition(Vector2[] spawnPoints);

    /// <param name="hasNewMedal">The zone that was just played keeps its old medal until <see cref="UpdateMedalStatus"/>.</param>
    void SetCollectionsInfo(CCollectionListPacket?[] collections, bool hasNewMedal);

    /// <param name="hasNewMedal">The gauges keep their old counts until <see cref="UpdateMedalStatus"/>.</param>
    void SetRewardsInfo(CCollectionRewardPacket?[] rewards, bool hasNewMedal);

    void ShowMedalEffect(int newStatus);

    void ClearMedalEffect();

    void UpdateMedalStatus();

    /// <summary>Does what was pressed. While the zones are being drawn, it keeps the last press and does that afterwards.</summary>
    void WhenDrawn(Action press);

    Task InitUI(bool hasTicket, bool isSelectScanner);

    void UpdateInitUI(bool isStart);

    /// <summary>Enters the zone that is most worth playing.</summary>
    void EnterMiniGame();

    /// <summary>The scanner whose card the strip begins to bring to its middle.</summary>
    Observable<int> ObserveRefreshUI();

    Observable<CCollectionScannerItemPresenter> ObserveClickScanner();

    Observable<bool> ObserveDragScroll();

    /// <summary>Clicks of the scan button.</summary>
    Observable<Unit> OnClickScannerAsObservable();
}
