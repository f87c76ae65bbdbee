namespace Kav.Features.EventBoard;

/// <summary>One wall of the scanner event: its blocks and the jewels behind them.</summary>
public sealed class StageData
{
    public const int NoBlock = 0;

    /// <summary>A block that cannot be shot. All higher states are looks of the stone that can.</summary>
    public const int FixedBlock = 1;

    /// <summary>One state for each cell, row by row from the top left.</summary>
    public List<int> blockStates = [];

    public List<JewelPlacementData> jewelPlacements = [];
    public bool isCompleted;

    public static StageData From(CScanEventBoardInfoPacket board) => new()
    {
        blockStates = [.. board.blocks],
        isCompleted = board.is_completed,
        jewelPlacements = [.. board.jewels.Select(jewel => new JewelPlacementData
        {
            collectPosition = jewel.collect_idx - 1,
            blockIndex = jewel.location,
            jewelIndex = jewel.type,
            isCollected = jewel.is_collected,
        })],
    };
}

/// <summary>One jewel of a wall.</summary>
public sealed class JewelPlacementData
{
    public const int NoSlot = -1;

    public UiRect? jewelObjectInstanced;

    /// <summary>The cell of its top left corner.</summary>
    public int blockIndex;

    /// <summary>The jewel's kind, from 1.</summary>
    public int jewelIndex;

    /// <summary>The jewel's slot on the wall's tablet, from 0.</summary>
    public int collectPosition = NoSlot;

    public bool isCollected;

    /// <summary>The cells that cover it. Filled only where no server tells when it is free.</summary>
    public List<int> blockIndexList = [];
}
