using Kav.Sound;

namespace Kav.Features.Lobby;

/// <summary>
/// The ring of cards. A tap on one at the side brings it to the middle; a tap on the one in the middle opens it, and so does a double click
/// on one at the side.
/// </summary>
public sealed class Panel_LobbyNew_ScrollView : Carousel
{
    /// <summary>From the end of one click to the beginning of the next. Whoever is slower turns the ring on.</summary>
    private const double DoubleClickSeconds = 0.2;

    /// <summary>How far, in canvas units, the hand may drift between the two clicks.</summary>
    private const float DoubleClickDrift = 24;

    private readonly GridModel_LobbyCell _context = new();
    private readonly List<GridItem_LobbyCell_AnimScroll> _cells = [];
    private SceneObject stm_Card = null!;
    private Func<int, bool>? onSelectionBlock;
    private Action<int>? onSelectionChanged;
    private Action<GridItem_LobbyCell, int, int>? onSelectionCellClick;
    private (GridItem_LobbyCell Cell, int Index, int SubIndex, Vector2 From) _turnedTo;
    private double _turnedAt = double.NegativeInfinity;
    private double _doubleClickedAt = double.NegativeInfinity;

    public int SelectedIndex => _context.SelectedIndex;

    /// <summary>Whether the player has just turned the ring to the card in the middle, or has asked to be taken to it.</summary>
    public bool IsChosen { get; set; }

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

    /// <summary>Shows "Press to enter" on the card in the middle, or nowhere.</summary>
    public void Invite(bool invites)
    {
        for (var index = 0; index < _cells.Count; index++)
            CellAt(index).Invite(invites && index == SelectedIndex);
    }

    public void FocusCell(int index, float duration)
    {
        IsChosen = false;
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
        if (Time.Unscaled - _doubleClickedAt < DoubleClickSeconds || index < 0 || index >= Count || IsBlocked(index))
            return;

        if (index == SelectedIndex)
        {
            onSelectionCellClick?.Invoke(cell, index, subIndex);
            return;
        }

        (_turnedTo, _turnedAt) = ((cell, index, subIndex, InputState.Current.Pointer), Time.Unscaled);
        ScrollTo(index);
    }

    /// <summary>Brings the card that many places to the right into the middle.</summary>
    public void Step(int places) => ScrollTo((SelectedIndex + places + Count) % Count);

    protected override void OnCreated()
    {
        _context.OnCellClicked = SelectCell;
        Position.Subscribe(PlaceCells).AddTo(this);
        Selected.Skip(1).Subscribe(Choose).AddTo(this);
        Position.Select(middle => MathF.Round(middle)).DistinctUntilChanged().Skip(1).Subscribe(_ => Sounds.Play("ui.notch")).AddTo(this);

        // A drag may end on a card that a lesson forbids.
        Settled.Where(index => SelectedIndex >= 0 && index != SelectedIndex).Subscribe(_ => ScrollTo(SelectedIndex)).AddTo(this);
    }

    // The second half of a double click still means the card that the first has sent to the middle, whatever comes under the pointer.
    protected override void OnUpdate()
    {
        var input = InputState.Current;

        if (!input.WasPressed() || InputLock.Current.IsLocked || Time.Unscaled - _turnedAt >= DoubleClickSeconds
            || _turnedTo.Index != SelectedIndex || Vector2.Distance(_turnedTo.From, input.Pointer) > DoubleClickDrift)
            return;

        (_turnedAt, _doubleClickedAt) = (double.NegativeInfinity, Time.Unscaled);
        onSelectionCellClick?.Invoke(_turnedTo.Cell, _turnedTo.Index, _turnedTo.SubIndex);
    }

    // What the game brings to the middle is selected before the ring begins to turn.
    private void Choose(int index)
    {
        IsChosen |= index != SelectedIndex;
        UpdateSelection(index);
    }

    private bool IsBlocked(int index) => index < Count && onSelectionBlock?.Invoke(index) == true;

    private void PlaceCells(float middle)
    {
        for (var index = 0; index < _cells.Count; index++)
            _cells[index].UpdatePosition(0.5f + MathF.IEEERemainder(index - middle, Count) / Count);
    }
}
