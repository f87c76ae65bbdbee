using Kav.Ui.Hud;

namespace Kav.Features.Scanner;

/// <summary>Lists the scanners that the campaign has just opened.</summary>
public sealed class Piece_ScannerOpenNotice : UiPiece
{
    public const string Key = "piece_scanneropennotice";

    private ScrollView sv_NoticeList = null!;
    private ScrollItemContainer<ScrollItem_TxtItem> stm_TxtItem = null!;

    public override void SetData(ISetData data)
    {
        var lines = (data as Data_PieceScannerOpenNotice)?.noticeList ?? [];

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
}
