using Kav.Sound;

namespace Kav.Features.Lobby;

/// <summary>The ring of cards. A tap on one at the side brings it to the middle; a tap on the one in the middle opens it.</summary>
public sealed class Panel_LobbyNew_ScrollView : Carousel
{
    private readonly GridModel_LobbyCell _context = new();
    private readonly List<GridItem_LobbyCell_AnimScroll> _cells = [];
    private SceneObject stm_Card = null!;
    private Func<int, bool>? onSelectionBlock;
    private Action<int>? onSelectionChanged;
    private Action<GridItem_LobbyCell, int, int>? onSelectionCellClick;

    public int SelectedIndex => _context.SelectedIndex;

    public void OnSelectionBlock(Func<int, bool> callback) => onSelectionBlock = callback;

    public void OnSelectionChanged(Action<int> callback) => onSelectionChanged = callback;

    public void OnSelectionCellClick(Action<GridItem_LobbyCell, int, int> callback) => onSelectionCellClick = callback;

    public GridItem_LobbyCell CellAt(int index) => _cells[index].Object.Get<GridItem_LobbyCell>()!;

    public void UpdateData(IReadOnlyList<Data_GridItemLobbyCell> items)
    {
        VirtualCount = items.Count;

        while (_cells.Count < items.Count)
        {
            var cell = Template.Copy<GridItem_LobbyCell_AnimScroll>(stm_Card);
            cell.Initialize(_cells.Count, _context);
            _cells.Add(cell);
        }

        foreach (var (index, item) in items.Index())
            _cells[index].UpdateContent(item);

        PlaceCells(Position.CurrentValue);
    }

    public void FocusCell(int index, float duration)
    {
        UpdateSelection(index);
        ScrollTo(index, duration);
    }

    public void UpdateSelection(int index)
    {
        if (index == SelectedIndex || IsBlocked(index))
            return;

        _context.SelectedIndex = index < Count ? index : 0;
        onSelectionChanged?.Invoke(SelectedIndex);
    }

    public void SelectCell(GridItem_LobbyCell cell, int index, int subIndex)
    {
        if (index < 0 || index >= Count || IsBlocked(index))
            return;

        if (index == SelectedIndex)
            onSelectionCellClick?.Invoke(cell, index, subIndex);
        else
            FocusCell(index, SnapSeconds);
    }

    /// <summary>Brings the card that many places to the right into the middle.</summary>
    public void Step(int places) => ScrollTo((SelectedIndex + places + Count) % Count);

    protected override void OnCreated()
    {
        _context.OnCellClicked = SelectCell;
        Position.Subscribe(PlaceCells).AddTo(this);
        Selected.Skip(1).Subscribe(UpdateSelection).AddTo(this);
        Position.Select(middle => MathF.Round(middle)).DistinctUntilChanged().Skip(1).Subscribe(_ => Sounds.Play("ui.notch")).AddTo(this);

        // A drag may end on a card that a lesson forbids.
        Settled.Where(index => SelectedIndex >= 0 && index != SelectedIndex).Subscribe(_ => ScrollTo(SelectedIndex)).AddTo(this);
    }

    private bool IsBlocked(int index) => index < Count && onSelectionBlock?.Invoke(index) == true;

    private void PlaceCells(float middle)
    {
        for (var index = 0; index < _cells.Count; index++)
            _cells[index].UpdatePosition(0.5f + MathF.IEEERemainder(index - middle, Count) / Count);
    }
}
