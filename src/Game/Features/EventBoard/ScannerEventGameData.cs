using Engine.Assets.Pictures;

namespace Kav.Features.EventBoard;

/// <summary>What the event board plays on: its pictures, the walls and the shots that are left. A level is a wall's index from 0.</summary>
public sealed partial class ScannerEventGameData
{
    /// <summary>The walls are played without a server.</summary>
    public bool isTest;

    /// <summary>The wall, from 1, with which a test begins.</summary>
    public int stage = 1;

    public int laserCount;
    public SceneObject blockBreakEffectPrefab = null!;

    /// <summary>The looks of blocks, from state 1 on.</summary>
    public List<Picture> blockTexture = [];

    /// <summary>The looks of jewels, from kind 1 on. A picture's size is the jewel's size on the wall.</summary>
    public List<Picture> jewelTexture = [];

    public List<StageData> stageDataList = [];

    /// <summary>The first wall that is not completed, or -1.</summary>
    public int GetStage() => stageDataList.FindIndex(wall => !wall.isCompleted);

    public JewelPlacementData? FindJewelPlacementByBlockIndex(int level, int blockIndex) =>
        JewelsOf(level).Find(jewel => jewel.blockIndex == blockIndex);

    public JewelPlacementData? FindJewelPlacementByCollectPosition(int level, int collectPosition) =>
        JewelsOf(level).Find(jewel => jewel.collectPosition == collectPosition);

    public JewelPlacementData? FindJewelPlacementByBlockIndexList(int level, int blockIndex) =>
        JewelsOf(level).Find(jewel => jewel.blockIndexList.Contains(blockIndex));

    public void SetJewelObjectInstanced(int level, int blockIndex, UiRect obj) =>
        FindJewelPlacementByBlockIndex(level, blockIndex)?.jewelObjectInstanced = obj;

    public void ClearBlock(int level, int blockIndex) => stageDataList[level].blockStates[blockIndex] = StageData.NoBlock;

    private List<JewelPlacementData> JewelsOf(int level) => stageDataList[level].jewelPlacements;
}
