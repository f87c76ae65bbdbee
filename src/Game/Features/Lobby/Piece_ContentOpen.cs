using Kav.Features.Tutorial;
using Kav.Sound;

namespace Kav.Features.Lobby;

/// <summary>Which part of the game has opened.</summary>
public sealed class Data_PieceContentOpen : ISetData
{
    public CONTENT_OPEN_TYPE type;
}

/// <summary>Announces a part of the game that has just opened, with its picture and name.</summary>
public sealed class Piece_ContentOpen : UiPiece
{
    public const string Key = "piece_contentopen";

    private static readonly Vector2 WindowSize = new(1040, 640);

    private Label txt_Desc = null!;
    private Label txt_ContentOpenName = null!;

    [Child("grp_Thumbnail")]
    private Dictionary<int, Group_Thumbnail> dic_Thumbnail = null!;

    /// <summary>Shows the dialog, and offers the way to what has a card in the lobby. The tutorial leads the way by itself.</summary>
    public static void Announce(CONTENT_OPEN_TYPE type)
    {
        if (EntryTutorialManager.Instance.IsDoingTutorial)
            return;

        ButtonInfo[] buttons = LobbyDoors.Current.Find(ContentManager.Instance.contentOpenTypeToContentType(type)) is null
            ? [new(Words.Of("COMMON_OK_TEXT"))]
            : [new(Words.Of("CONTENT_OPEN_POPUP_GO"), () => GoToContent(type)), new(Words.Of("CONTENT_OPEN_POPUP_LATER"))];

        Sounds.Play("reward.rare");
        UiManager.Instance.DisplayDialogWithPiece(new(Words.Of("CONTENT_OPEN_POPUP_TITLE"), "", WindowSize, buttons)
        {
            str_PieceName = Key,
            pieceData = new Data_PieceContentOpen { type = type },
        });
    }

    /// <summary>Brings the content's card to the middle of the lobby, from wherever the player is.</summary>
    public static void GoToContent(CONTENT_OPEN_TYPE type)
    {
        var contents = ContentManager.Instance;
        var card = contents.contentOpenTypeToContentType(type);

        if (card == ContentType.None)
            return;

        contents.gotoContentType = type;

        if (CSceneModel.Current.CurrentSceneType != SceneType.Lobby)
        {
            CSceneModel.Current.SetNextScene(SceneType.Lobby, new CLobbySceneData { destContent = ContentType.Lobby, openContent = card });
            return;
        }

        if (!contents.IsCurrentPanelLobby())
            UiManager.Instance.GetMainHud()?.btn_Home.Click();

        Panel_LobbyNew.Instance?.ScrollMoveToSelectCell(card);
    }

    public override void SetData(ISetData data)
    {
        var type = ((Data_PieceContentOpen)data).type;

        foreach (var (key, group) in dic_Thumbnail)
            group.trs_Thumb.Parent!.SetActive(key == (int)type);

        txt_Desc.Text = type == CONTENT_OPEN_TYPE.BATTLE_MODE
            ? Words.Of("CONTENT_OPEN_POPUP_MESSAGE_02")
            : Words.Of("CONTENT_OPEN_POPUP_MESSAGE", UseOf(type));
        txt_ContentOpenName.Text = Words.Of("CONTENT_OPEN_POPUP_TYPE", Tables.ContentOpenTable.FindByContentType(type)?.name);
    }

    // What has a card is introduced with the remark that its card gets.
    private static string UseOf(CONTENT_OPEN_TYPE type)
    {
        var card = ContentManager.Instance.contentOpenTypeToContentType(type);

        return LobbyDoors.Current.Find(card) is null ? Words.Of("CONTENT_OPEN_POPUP_PLAIN") : CardWords.Remark(card);
    }

    private sealed class Group_Thumbnail
    {
        public SceneObject trs_Thumb = null!;
    }
}
