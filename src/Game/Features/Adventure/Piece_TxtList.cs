/*
 * Shows a list of strings as rows of a dialog: Open sizes the window to the lines and passes them
 * on, and SetData fills the rows.
 */
using Kav.Ui.Hud;

namespace Kav.Features.Adventure;

public sealed class Data_PieceTxtList : ISetData
{
    public List<string> txtList = [];
}

/// <summary>Lines of text in a dialog, which scroll when there are more than fit.</summary>
public sealed class Piece_TxtList : UiPiece
{
    private const int Width = 850;
    private const int FrameHeight = 272;
    private const int LineHeight = 76;
    private const int MostLinesInSight = 3;

    private ScrollView sv_TxtList = null!;
    private ScrollItemContainer<ScrollItem_TxtItem> stm_TxtItem = null!;

    public static void Open(string title, List<string> lines)
    {
        // The window grows by 76 a line up to three: one line gives 348, three or more give 500.
        var size = new Vector2(Width, FrameHeight + LineHeight * Math.Min(lines.Count, MostLinesInSight));

        UiManager.Instance.DisplayDialogWithPiece(
            new MessageBoxInfo(title, "", size, new ButtonInfo(Words.Of("COMMON_MINIMAP_CLOSE_TEXT")))
            {
                str_PieceName = "piece_txtlist",
                pieceData = new Data_PieceTxtList { txtList = lines },
            });
    }

    public override void SetData(ISetData data)
    {
        var lines = ((Data_PieceTxtList)data).txtList;

        // The callbacks read the list that was passed in, without a copy, so it should stay
        // unchanged while the dialog is open.
        stm_TxtItem.Init(() => lines.Count, (index, item) => item.txt_TxtDesc.Text = lines[index]);
        // The rows are filled before Range is read, which decides whether dragging is allowed.
        stm_TxtItem.Refresh();
        (sv_TxtList.Draggable, sv_TxtList.VerticalPosition) = (sv_TxtList.Range > 0, 1);
    }

    private sealed class ScrollItem_TxtItem : ScrollItemBase
    {
        public Label txt_TxtDesc = null!;
    }
}
