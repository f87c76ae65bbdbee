namespace Kav.Minigames.Bricks;

/// <summary>A list of rows that are counted from 1.</summary>
public abstract partial class Sheet<TRow> where TRow : SheetRow
{
    private readonly List<TRow> _dataList = [];

    public int DataCount => _dataList.Count;

    /// <param name="isClone">Whoever wears a row down takes a copy.</param>
    public virtual TRow? GetData(int index, bool isClone) =>
        index < 1 ? null : isClone ? (TRow)_dataList[index - 1].Clone() : _dataList[index - 1];

    /// <summary>A copy of the first row that matches.</summary>
    public TRow? Find(Predicate<TRow> matches) => (TRow?)_dataList.Find(matches)?.Clone();

    public void AddData(TRow row) => _dataList.Add(row);

    public void ClearDataList() => _dataList.Clear();
}

public sealed class BlockInfo : Sheet<BlockData>
{
    /// <summary>Finds a block's data; below 1 it is the empty cell's.</summary>
    public override BlockData GetData(int index, bool isClone) => base.GetData(index, isClone) ?? new BlockData();
}

public sealed class BossInfo : Sheet<BossData>;

public sealed class BossPatternInfo : Sheet<BossPatternData>;

public sealed class DeployInfo : Sheet<DeployData>;

public sealed class DifficultyInfo : Sheet<DifficultyData>;

public sealed class ItemDropInfo : Sheet<ItemDropData>;

public sealed class ItemInfo : Sheet<ItemData>;

public sealed class MissileInfo : Sheet<MissileData>;

public sealed class MissionInfo : Sheet<MissionData>;
