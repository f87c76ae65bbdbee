/*
 * Builds the levels of a test from table rows: random stone first, then the listed blocks, then
 * the jewels with the cells that cover them. ScannerEventGame checks those cover lists to tell
 * when a shot frees a jewel. Both setters skip fixed cells, so the block states must be in place
 * before any jewel is set.
 */
namespace Kav.Features.EventBoard;

// Laying out walls without a server.
public sealed partial class ScannerEventGameData
{
    /// <summary>Takes its walls from the tables of an event.</summary>
    public void LayOut(int eventId, int columns, int rows)
    {
        stageDataList.Clear();

        foreach (var (level, row) in Tables.ScannerEventStageTable.Values.Where(row => row.id == eventId).Index())
        {
            // The added 1 lifts the lower bound from 1 to 2, so the random fill itself makes no
            // empty or fixed cell.
            var states = Enumerable.Range(0, columns * rows).Select(_ => Dice.Effects.Range(StageData.FixedBlock, blockTexture.Count) + 1);
            stageDataList.Add(new() { blockStates = [.. states] });

            foreach (var (cell, state) in row.block_location.Zip(row.block))
                stageDataList[level].blockStates[cell] = state;

            foreach (var (slot, (corner, kind)) in row.jewel_location.Zip(row.jewel).Index())
            {
                var size = Tables.ScannerEventJewelSettingTable[kind]!.size;
                // Must precede the cover loop, which finds the jewel by its slot and adds nothing
                // if there is none.
                SetJewelPlacementData(level, corner, kind, slot);

                // Walks the jewel's area row by row. With 7 columns, corner 10 and size 2 by 2,
                // parts 0 to 3 give cells 10, 11, 17 and 18.
                for (var part = 0; part < size[0] * size[1]; part++)
                    SetJewelCollectPosition(level, corner + part / size[0] * columns + part % size[0], slot);
            }
        }
    }

    /// <summary>Puts a jewel with its corner on the cell, or changes the one that is there. A negative kind takes it away.</summary>
    public void SetJewelPlacementData(int level, int blockIndex, int newJewelIndex, int newCollectPosition)
    {
        if (newJewelIndex < 0)
        {
            JewelsOf(level).RemoveAll(jewel => jewel.blockIndex == blockIndex);
            return;
        }

        if (IsFixed(level, blockIndex))
            return;

        // A jewel already at this corner keeps its cover list; only its kind and slot change.
        if (FindJewelPlacementByBlockIndex(level, blockIndex) is not { } placed)
            JewelsOf(level).Add(placed = new() { blockIndex = blockIndex });

        (placed.jewelIndex, placed.collectPosition) = (newJewelIndex, newCollectPosition);
    }

    /// <summary>Counts the cell among those that cover the jewel of a slot. A jewel with its corner there moves to that slot.</summary>
    public void SetJewelCollectPosition(int level, int blockIndex, int newCollectPosition)
    {
        // A jewel comes free once its cover cells are empty, so a block that cannot be shot must
        // not be counted.
        if (IsFixed(level, blockIndex))
            return;

        var isRemoval = newCollectPosition == JewelPlacementData.NoSlot;
        var anchored = FindJewelPlacementByBlockIndex(level, blockIndex);
        anchored?.collectPosition = newCollectPosition;

        if (isRemoval)
            anchored?.blockIndexList.Clear();

        if (FindJewelPlacementByCollectPosition(level, newCollectPosition) is not { blockIndexList: var cover } jewel)
            return;

        Log.Info($"Updated jewelPlacement - blockIndex: {jewel.blockIndex}, jewelIndex: {jewel.jewelIndex}, "
            + $"collectPosition: {jewel.collectPosition}, blockIndexList: {string.Join(',', cover)}");

        if (cover.Contains(blockIndex))
            return;

        if (isRemoval)
            RemoveBlockIndexFromAllJewelPlacements(blockIndex);
        else
            cover.Add(blockIndex);
    }

    /// <summary>
    /// Takes no level, so the cell leaves the cover lists of every wall.
    /// </summary>
    public void RemoveBlockIndexFromAllJewelPlacements(int blockIndex)
    {
        foreach (var jewel in stageDataList.SelectMany(wall => wall.jewelPlacements))
            jewel.blockIndexList.Remove(blockIndex);
    }

    private bool IsFixed(int level, int blockIndex) => stageDataList[level].blockStates[blockIndex] == StageData.FixedBlock;
}
