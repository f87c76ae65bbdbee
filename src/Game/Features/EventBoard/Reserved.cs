namespace Kav.Features.EventBoard;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class ScannerEventGameData
{
    public void ClearJewelData(int level) => JewelsOf(level).Clear();

    public void ClearJewelCollectPositionData(int level)
    {
        foreach (var jewel in JewelsOf(level))
            (jewel.collectPosition, jewel.blockIndexList) = (JewelPlacementData.NoSlot, []);
    }

    /// <summary>The corner cell of the first jewel of that kind that is still to be found, or -1.</summary>
    public int GetJewelPlacementData(int level, int jewelIndex) =>
        JewelsOf(level).Find(jewel => jewel.jewelIndex == jewelIndex && !jewel.isCollected)?.blockIndex ?? -1;

    /// <summary>The slots of the jewels that the cell covers.</summary>
    public List<int> GetCollectPositionsByBlockIndex(int level, int blockIndex) => [.. JewelsOf(level)
        .Where(jewel => jewel.collectPosition >= 0 && jewel.blockIndexList.Contains(blockIndex)).Select(jewel => jewel.collectPosition)];
}
