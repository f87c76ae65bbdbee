using Engine.Assets.Pictures;
using Kav.Features.Collection;
using Kav.Ui.Hud;

namespace Kav.Features.Scanner;

/// <summary>Lists the scanners that the campaign has just opened.</summary>
public sealed class Piece_ScannerOpenNotice : UiPiece
{
    public const string Key = "piece_scanneropennotice";

    private Image tex_Card = null!;
    private ScrollView sv_NoticeList = null!;
    private ScrollItemContainer<ScrollItem_TxtItem> stm_TxtItem = null!;

    public override void SetData(ISetData data)
    {
        var notice = data as Data_PieceScannerOpenNotice;
        var lines = notice?.noticeList ?? [];

        if (notice?.card is { } card)
            tex_Card.Picture = card;

        stm_TxtItem.Init(() => lines.Count, (index, item) => item.txt_TxtDesc.Text = lines[index]);
        stm_TxtItem.Refresh();
        sv_NoticeList.Enabled = stm_TxtItem.ParentRectTrans!.Height > sv_NoticeList.Rect.Height;
        sv_NoticeList.VerticalPosition = 1;
    }

    private sealed class ScrollItem_TxtItem : ScrollItemBase
    {
        public Label txt_TxtDesc = null!;
    }
}

/// <summary>One line for each scanner that has opened.</summary>
public sealed class Data_PieceScannerOpenNotice : ISetData
{
    public List<string> noticeList = [];

    /// <summary>The first one's card on the collection map.</summary>
    public Picture? card;

    /// <summary>Names each scanner and the game that its tickets play.</summary>
    public static Data_PieceScannerOpenNotice Of(params List<ScannerTableData> found) => new()
    {
        noticeList = found.ConvertAll(scanner => string.Join(
            '\n',
            Words.Of("COMMON_SCANNER_OPEN_TEXT", scanner.scan_name),
            Words.Of("SCAN_OPEN_NOTICE_GAME", MiniGameZones.MissionOf(scanner.game_id, scanner.game_type)))),
        card = found is [var first, ..] ? CCollectionZoneList.Load().Of(first.scan_id).scannerItemData.background : null,
    };
}
