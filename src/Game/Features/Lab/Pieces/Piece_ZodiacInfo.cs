namespace Kav.Features.Lab;

public sealed class Data_PieceZodiacInfo : ISetData
{
    public ZODIAC_TYPE zodiac;
}

/// <summary>Shows one sign, and says what signs are good for.</summary>
public sealed class Piece_ZodiacInfo : UiPiece
{
    private static readonly Vector2 DialogSize = new(1200, 700);

    private Image sp_Zodiac = null!;
    private Label txt_TitleDesc = null!;

    public static void Open(ZODIAC_TYPE zodiac) => UiManager.Instance.DisplayDialogWithPiece(new MessageBoxInfo
    {
        mb_Title = Words.Find("LAB_ZODIAC_TITLE"),
        windowSize = DialogSize,
        str_PieceName = "piece_zodiacinfo",
        pieceData = new Data_PieceZodiacInfo { zodiac = zodiac },
        mb_BtnInfos = [new ButtonInfo(Words.Of("LAB_ZODIAC_BUTTON_1"))],
    });

    public static void ShowSign(Image icon, Label name, ZODIAC_TYPE zodiac) =>
        (icon.Picture, name.Text) = (CLabUtils.CommonAtlas.GetSprite($"{zodiac}"), CLabUtils.GetZodiacClientString(zodiac));

    public override void SetData(ISetData data) => ShowSign(sp_Zodiac, txt_TitleDesc, ((Data_PieceZodiacInfo)data).zodiac);
}
