using Engine.Assets.Pictures;
using Kav.Sound;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Collection;

/// <summary>A scanner's card in the strip of the collection map. Only an open scanner can be chosen.</summary>
public sealed class CCollectionScannerItemPresenter : Presenter<ICollectionScannerItemView>
{
    private readonly Subject<CCollectionScannerItemPresenter> m_OnClickScanner = new();
    private CScannerListPacket m_data = new();

    public int ScannerId => m_data.scan_id;

    public string ScannerName => m_data.scan_name;

    public string SpaceName => m_data.space_name;

    public int TicketCount => m_data.ticket_count;

    public bool HasTicket => m_data.ticket_count > 0;

    public int MinigameId => m_data.minigame_id;

    public int MinigameType => m_data.minigame_type;

    public bool IsNew { get; private set; }

    public bool IsOpen => m_data.is_enabled == (int)ScannerStatus.OPEN;

    public bool SetSelect { set => View.SetSelectBG(value); }

    public bool SetNewIcon
    {
        set
        {
            View.SetNewIcon(value);
            IsNew = false;
        }
    }

    public Observable<CCollectionScannerItemPresenter> ObserveClickScanner() => m_OnClickScanner;

    public void Setup(CScannerListPacket data, CollectionScannerItemData uiData)
    {
        var theme = Theme.Current;

        (m_data, IsNew) = (data, data.is_new);
        (View.StageName, View.ScannerName, View.TicketCount) = (data.space_name, data.scan_name, data.ticket_count);
        View.SetBackground(uiData.background, uiData.selectImage, uiData.ticketBg, data.is_enabled, data.is_new, data.open_stage_info);
        View.SetTextColor(data.is_enabled, theme.Color(uiData.stageTextColor), theme.Color(uiData.scannerTextColor),
            theme.Color(uiData.lockStageTextColor), theme.Color(uiData.lockScannerTextColor));
        View.SetRewardStatus(data.rw_stat);
        View.OnClickScannerAsObservable().Subscribe(_ => OnClicked()).AddTo(this);
    }

    public void UpdateRewardStatus(int rw_stat) => View.SetRewardStatus(rw_stat);

    public void Choose()
    {
        View.SetNewIcon(false);
        View.SetSelectBG(true);
        m_OnClickScanner.OnNext(this);
    }

    private void OnClicked()
    {
        if (!IsOpen)
            Sounds.Play("ui.locked");
        else if (View.CollectionMapUIView is { } map)
            map.WhenDrawn(Choose);
        else
            Choose();
    }
}

/// <summary>What the presenter of a scanner's card needs of its widgets.</summary>
public interface ICollectionScannerItemView
{
    string StageName { set; }

    string ScannerName { set; }

    /// <summary>The map whose drawing a tap must wait for, if any.</summary>
    CCollectionMapUIView? CollectionMapUIView { get; set; }

    int TicketCount { set; }

    /// <summary>Shows a medal for each reward that was collected.</summary>
    void SetRewardStatus(int status);

    void SetBackground(Picture bg, Picture selectBg, Picture ticketBg, int isEnable, bool isNew, string openStageInfo);

    void SetNewIcon(bool isShown);

    void SetTicketCount(bool isShown);

    void SetSelectBG(bool isShown);

    void SetTextColor(int isEnable, Color stageTextColor, Color scannerTextColor, Color lockStageTextColor, Color lockScannerTextColor);

    Observable<Unit> OnClickScannerAsObservable();
}
