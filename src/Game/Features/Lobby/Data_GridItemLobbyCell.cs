using Engine.Assets.Pictures;

namespace Kav.Features.Lobby;

/// <summary>One card of the lobby. The dual fields are those of a split card's lower half.</summary>
public sealed class Data_GridItemLobbyCell : ISetData
{
    public bool isDual;
    public ContentType contentType;
    public Picture? btnImage;
    public CellLockState lockState;
    public CellLockState dualLockState;
    public bool isNew;
    public ContentType dualContentType = ContentType.None;
    public Picture? btndualImage;
    public bool isDualNew;

    public ContentType ContentOf(int subIndex) => subIndex == GridItem_LobbyCell.LowerHalf ? dualContentType : contentType;

    public ref CellLockState LockOf(int subIndex) => ref subIndex == GridItem_LobbyCell.LowerHalf ? ref dualLockState : ref lockState;
}

public enum CellLockState
{
    Lock,
    UnLock,

    /// <summary>The lock is breaking.</summary>
    UnLocking,
}

/// <summary>What all cards share.</summary>
public sealed class GridModel_LobbyCell
{
    public int SelectedIndex = -1;

    /// <summary>The card, its place in the row, and the half that was tapped.</summary>
    public Action<GridItem_LobbyCell, int, int>? OnCellClicked;
}
