using Kav.Features.CutEvents;
using Kav.Features.Popups;
using Kav.Features.Scanner;

namespace Kav.Features.Campaign;

// What the scene lays over its map: banners, the scanner dialog, comics and the tutorial's dim.
public sealed partial class CCampaignSceneBase
{
    private const int NoticeMilliseconds = 2500;

    private Lifetime? m_NoticePopupCancel;
    private CutEventSystemManager? m_CutSceneManager;
    private bool isShowScannerOpenPopup;

    public static bool HasCutScene(int stageID, CUT_EVENT_APPEAR_TYPE_13 appearType) =>
        Tables.CutEventTable13.FindByStageId(stageID, appearType) is not null;

    /// <summary>Plays a stage's comic to its end and answers its player, for the caller to take away; null if there is none.</summary>
    public async Task<CutEventSystemManager?> PlayCampaignCutScene(int stageID, CUT_EVENT_APPEAR_TYPE_13 appearType, bool skip)
    {
        if (Tables.CutEventTable13.FindByStageId(stageID, appearType) is not { } row)
            return null;

        var player = CutEventSystemManager.Create();
        var ended = player.ObserveAllCutEndedEvent().FirstOrDefaultAsync();

        player.Setup(row.event_id, CutEventSystemManager.DefaultConfig, CUT_EVENT_TYPE.CAMPAIGN);

        if (skip)
            player.CutEventFramePresenter.SkipEvents();

        await ended.For(this);
        return player;
    }

    public void DestroyCutSceneManager()
    {
        m_CutSceneManager?.Destroy();
        m_CutSceneManager = null;
    }

    /// <summary>Shows a banner for some seconds. A newer banner takes its place, and cancels this call.</summary>
    public async Task ShowNoticePopup(string notice, string ani)
    {
        m_NoticePopupCancel?.Dispose();
        Screens.ClosePopup(nameof(Popup_CampaignNotice));
        Screens.OpenPopup<Popup_CampaignNotice>(new Data_PopupCampaignNotice { spaceName = notice }).PlayAni(ani);

        m_NoticePopupCancel = new Lifetime(this);
        await m_NoticePopupCancel.Delay(NoticeMilliseconds, Clock.Scaled);
        Screens.ClosePopup(nameof(Popup_CampaignNotice));
    }

    public void ShowScannerOpenPopup()
    {
        var found = CONFIRMATION_TYPE.CAMPAIGN_STAGE_SCANNER_NOTICE.Values()
            .Select(id => Tables.CampaignMapObjectTable13.Values
                .FirstOrDefault(row => row.object_id == id && row.situation == CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13.STAGE_CLEAR))
            .Select(row => Tables.ScannerTable[row?.uid ?? 0])
            .OfType<ScannerTableData>();

        var ok = new ButtonInfo(Words.Of("COMMON_OK_TEXT"), () => isShowScannerOpenPopup = true);

        Screens.DisplayDialogWithPiece(new MessageBoxInfo("", "", MessageBoxInfo.UsualSize, ok)
        {
            str_PieceName = Piece_ScannerOpenNotice.Key,
            pieceData = Data_PieceScannerOpenNotice.Of([.. found]),
        });

        CONFIRMATION_TYPE.CAMPAIGN_STAGE_SCANNER_NOTICE.RemoveAll();
    }

    /// <summary>Brings the stars, the next stage's light and the gold button, which the tutorial's map lacks.</summary>
    public void ShowWhatTutorialHid()
    {
        foreach (var stage in m_StageList.Values)
        {
            stage.ShowGrade();
            stage.ShowInfo(true);
        }

        ReturnToPlayableStage();
        ShowAsItStands();
    }

    public SceneObject? GetTutorialDim() => _ground.TutorialDim;

    public void ShowTutorialDim(bool show) => GetTutorialDim()?.SetActive(show);

    /// <summary>Lifts one stage's slot, numbered from 1, above the dim.</summary>
    public void SetTutorialObjectOnDim(int trsIdx)
    {
        GetTutorialDim()?.SetAsLastSibling();
        _ground.StageSlot(trsIdx)?.SetAsLastSibling();
    }
}
