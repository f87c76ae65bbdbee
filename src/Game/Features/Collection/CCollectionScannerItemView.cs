using Engine.Assets.Pictures;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Collection;

/// <summary>The widgets of a scanner's card. A closed one is veiled and names the stage that opens it.</summary>
public sealed class CCollectionScannerItemView : View, ICollectionScannerItemView
{
    private Image sp_Ground = null!;
    private Image sp_Chosen = null!;
    private Image sp_Tickets = null!;
    private Label txt_Planet = null!;
    private Label txt_Name = null!;
    private Label txt_Opens = null!;
    private Label txt_Tickets = null!;
    private SceneObject trs_Closed = null!;
    private SceneObject sp_Veil = null!;
    private SceneObject sp_Lock = null!;
    private SceneObject trs_New = null!;
    private CCollectionZoneMedalView trs_Medals = null!;

    public string StageName { set => txt_Planet.Text = value; }

    public string ScannerName { set => txt_Name.Text = value; }

    public CCollectionMapUIView? CollectionMapUIView { get; set; }

    public int TicketCount
    {
        set
        {
            txt_Tickets.SetAmount(value);
            SetTicketCount(value > 0);
        }
    }

    public void SetRewardStatus(int status) => trs_Medals.Setup(status);

    public void SetBackground(Picture bg, Picture selectBg, Picture ticketBg, int isEnable, bool isNew, string openStageInfo)
    {
        var isOpen = isEnable == (int)ScannerStatus.OPEN;

        (sp_Ground.Picture, sp_Chosen.Picture, sp_Tickets.Picture) = (bg, selectBg, ticketBg);
        txt_Opens.Text = Words.With("SCAN_SCANNER_TITLE_TEXT", "{STAGE_NO}", openStageInfo);

        sp_Veil.SetActive(!isOpen);
        trs_Closed.SetActive(!isOpen);
        trs_Medals.Object.SetActive(isOpen);
        sp_Lock.SetActive(isEnable == (int)ScannerStatus.LOCK);
        SetNewIcon(isOpen && isNew);
    }

    public void SetNewIcon(bool isShown) => trs_New.SetActive(isShown);

    public void SetTicketCount(bool isShown) => sp_Tickets.Object.SetActive(isShown);

    public void SetSelectBG(bool isShown) => sp_Chosen.Object.SetActive(isShown);

    public void SetTextColor(
        int isEnable, Color stageTextColor, Color scannerTextColor, Color lockStageTextColor, Color lockScannerTextColor) =>
        (txt_Planet.Color, txt_Name.Color) =
            isEnable == (int)ScannerStatus.OPEN ? (stageTextColor, scannerTextColor) : (lockStageTextColor, lockScannerTextColor);

    public Observable<Unit> OnClickScannerAsObservable() => Object.Get<Button>()!.Clicked;
}
