namespace Kav.Features.Campaign;

public sealed class Data_PieceSummary : ISetData
{
    public string subTitle = "";

    /// <summary>The text itself.</summary>
    public string strKey = "";
}

/// <summary>A stage's story in a few lines.</summary>
public sealed class Piece_Summary : UiPiece
{
    private static readonly Vector2 WindowSize = new(1200, 720);

    private Label txt_TitleDesc = null!;
    private ScrollView sv_Summury = null!;
    private Label txt_Summury = null!;

    public static void Open(string subTitle, string text) => UiManager.Instance.DisplayDialogWithPiece(new MessageBoxInfo(
        Words.Of("STAGE_SELECT_BUTTON_SUMMARY_POPUP_TITLE"), "", WindowSize,
        new ButtonInfo(Words.Of("STAGE_SELECT_BUTTON_SUMMARY_POPUP_BUTTON_1")))
    {
        str_PieceName = "piece_summary",
        pieceData = new Data_PieceSummary { subTitle = subTitle, strKey = text },
    });

    public override void SetData(ISetData data)
    {
        var summary = (Data_PieceSummary)data;

        (txt_TitleDesc.Text, txt_Summury.Text) = (summary.subTitle, summary.strKey);
        sv_Summury.VerticalPosition = 1;
    }
}
