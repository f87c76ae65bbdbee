using Kav.Battle.Adventure;

namespace Kav.Features.Adventure;

public sealed class Data_PieceMapInfo : ISetData
{
    public int stageID;
}

/// <summary>A small minimap that shows an adventure before it is begun.</summary>
public sealed class Piece_MapInfo : UiPiece
{
    private static readonly Vector2 WindowSize = new(1250, 750);

    [Child("UI_Minimap")] private CMinimapManager minimapManager = null!;
    private int stageID;

    public static void Open(int stageId) => UiManager.Instance.DisplayDialogWithPiece(new MessageBoxInfo(
        Words.Of("STAGE_SELECT_BUTTON_MAP_POPUP_TITLE"), "", WindowSize, new ButtonInfo(Words.Of("STAGE_SELECT_BUTTON_MAP_POPUP_BUTTON_1")))
    {
        str_PieceName = "piece_mapinfo",
        pieceData = new Data_PieceMapInfo { stageID = stageId },
    });

    public override void SetData(ISetData data)
    {
        if (((Data_PieceMapInfo)data).stageID is var asked && asked == stageID)
            return;

        // The model is not registered, where it would be taken for a running adventure or be hidden by one.
        var preview = new AdventureStageModel();

        stageID = asked;
        preview.SetupAdventure(stageID);
        minimapManager.RemoveAllStages();
        minimapManager.Setup(CMinimapManager.MINIMAP_TYPE.SMALL, preview);
    }
}
