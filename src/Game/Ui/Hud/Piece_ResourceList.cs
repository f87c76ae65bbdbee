namespace Kav.Ui.Hud;

/// <summary>Says of each resource in the bar what it is good for and where it is found.</summary>
public sealed class Piece_ResourceList : UiPiece
{
    private const int EntryHeight = 100;
    private const int FrameHeight = 268;

    // In this size its buttons lie over nothing that a second click would change: the lock of gear, or the scanner's bet.
    private const int Width = 1160;
    private const int Tallest = 868;

    [Child("grp_Resources")]
    private Dictionary<int, Group_Resources> dic_Resources = null!;

    private ScrollView sv_Piece_ResourceList = null!;

    public static void Open(List<HUD_RESOURCE_TYPE> resources, ButtonInfo? button = null) => UiManager.Instance.DisplayDialogWithPiece(new()
    {
        mb_Title = Words.Of("COMMON_INFO_TITLE"),
        windowSize = new Vector2(Width, Math.Min(EntryHeight * resources.Count + FrameHeight, Tallest)),
        str_PieceName = "piece_resourcelist",
        pieceData = new Data_PieceResourceList { showResources = resources },
        mb_BtnInfos = [button ?? new ButtonInfo(Words.Of("COMMON_INFO_BUTTON_1"))],
    });

    public override void SetData(ISetData data)
    {
        var shown = (data as Data_PieceResourceList)?.showResources ?? [];

        foreach (var (type, entry) in dic_Resources)
            entry.trs_GroupRoot.SetActive(shown.Contains((HUD_RESOURCE_TYPE)type));

        sv_Piece_ResourceList.VerticalPosition = 1;
    }

    private sealed class Group_Resources
    {
        private Label txt_Contents = null!;

        public SceneObject trs_GroupRoot => txt_Contents.Object.Parent!;
    }
}

/// <summary>The resources to explain.</summary>
public sealed class Data_PieceResourceList : ISetData
{
    public List<HUD_RESOURCE_TYPE> showResources = [];
}
