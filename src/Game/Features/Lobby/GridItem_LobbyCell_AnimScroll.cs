namespace Kav.Features.Lobby;

/// <summary>Carries a card along the row: large and lit in the middle, ever smaller and darker towards the ends.</summary>
public sealed class GridItem_LobbyCell_AnimScroll : UiComponent
{
    private const float Middle = 0.5f;
    private const float CentreReach = 0.1f;

    private GridItem_LobbyCell gridItem = null!;
    private UiGroup _shade = null!;

    /// <summary>How it looks at even steps from the middle of the row to its end.</summary>
    public float[] Offsets { get; set; } = [0];

    public Vector2[] Sizes { get; set; } = [];

    public float[] TitleSizes { get; set; } = [];

    public float[] Dims { get; set; } = [];

    public float[] Alphas { get; set; } = [];

    public float[] Lights { get; set; } = [];

    public void Initialize(int index, GridModel_LobbyCell context)
    {
        (gridItem, _shade) = (Object.Get<GridItem_LobbyCell>()!, Object.GetOrAdd<UiGroup>());

        foreach (var subIndex in (int[])[GridItem_LobbyCell.Whole, GridItem_LobbyCell.UpperHalf, GridItem_LobbyCell.LowerHalf])
            gridItem.Face(subIndex).btn_Menu.Action = () => context.OnCellClicked?.Invoke(gridItem, index, subIndex);
    }

    public void UpdateContent(Data_GridItemLobbyCell card) => gridItem.Show(card);

    /// <param name="position">From 0 to 1 along the row.</param>
    public void UpdatePosition(float position)
    {
        var step = Math.Min(Math.Abs(position - Middle) / Middle, 1) * (Offsets.Length - 1);
        var from = Math.Min((int)step, Offsets.Length - 2);
        var share = step - from;

        Rect.AnchoredPosition = new Vector2(MathF.CopySign(Between(Offsets), position - Middle), 0);
        Rect.SizeDelta = Vector2.Lerp(Sizes[from], Sizes[from + 1], share);
        (_shade.Dim, _shade.Alpha) = (Between(Dims), Between(Alphas));
        gridItem.Light(Between(Lights), Between(TitleSizes));
        gridItem.animator.SetBool("IsCenter", Math.Abs(position - Middle) < CentreReach);

        float Between(float[] values) => float.Lerp(values[from], values[from + 1], share);
    }
}
