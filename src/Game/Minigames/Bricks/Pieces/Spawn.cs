namespace Kav.Minigames.Bricks;

/// <summary>The grid of bricks: it lays the wall, lets rows rain in or grow back, and takes out what is broken.</summary>
public sealed partial class Spawn(GameField game) : Component
{
    public const int kColumn = 12;

    /// <summary>The first row, from 0, in which a raining brick is lost.</summary>
    public const int kMaxRow = 11;

    private const float _xDiff = 1.145f;
    private const float _yDiff = 0.62f;
    private const float SecondsBetweenRows = 0.04f;

    private static readonly Vector2 _basisPosition = new(-4.69f, 6.52f);

    /// <summary>From the top.</summary>
    private readonly List<Block?[]> _staticContainer = [];

    private readonly List<int[]> _dynamicContainer = [];

    /// <summary>The wall as it was laid, from the top.</summary>
    private List<int[]> _wall = [];

    private float _sinceRepair;

    /// <summary>What the stage's own bricks and boss are worth, for those who set its target.</summary>
    private int _totalScore;

    public Flock<Block> Blocks { get; private set; } = null!;

    public bool IsUsingStaticStrips { get; private set; } = true;

    public bool IsUsingDynamicStrips { get; private set; }

    /// <summary>Bricks made, less those that balls and missiles have broken.</summary>
    public int BlockCount { get; private set; }

    /// <summary>The row of the lowest brick, or -1.</summary>
    public int LowestRow => _staticContainer.FindLastIndex(static row => Array.Exists(row, static block => block != null));

    /// <summary>The height in the world below which raining bricks are lost.</summary>
    public float LineY => (PlaceOf(kMaxRow - 1, 0).Y + PlaceOf(kMaxRow, 0).Y) / 2;

    public Block? this[int row, int column] =>
        (uint)row < _staticContainer.Count && (uint)column < kColumn ? _staticContainer[row][column] : null;

    public void DeployBlock(DeployData deployData, BlockInfo blockInfo)
    {
        Blocks.ReturnAll();
        _staticContainer.Clear();
        (BlockCount, IsUsingStaticStrips, _sinceRepair) = (0, deployData.IsUsingStaticStrips, 0);

        _wall = IsUsingStaticStrips ? [.. deployData.StaticStrips.Chunk(kColumn)] : [];

        foreach (var (row, kinds) in _wall.Index())
        {
            _staticContainer.Add(new Block?[kColumn]);

            for (var column = 0; column < kinds.Length; column++)
                CreateBlock(kinds[column], row, column, blockInfo)?.Look.DropIn((_wall.Count - 1 - row) * SecondsBetweenRows);
        }

        _totalScore = Blocks.Live.Sum(block => block.Points);
        CLogger.Log("Block score is {0:#,###}", _totalScore);
    }

    public void CachingBlock(DeployData deployData)
    {
        _dynamicContainer.Clear();

        if (IsUsingDynamicStrips = deployData.IsUsingDynamicStrips)
            _dynamicContainer.AddRange(deployData.DynamicStrips.Chunk(kColumn));
    }

    /// <summary>Pushes the wall down by a new row, and answers whether that lost any brick.</summary>
    public bool RainingBlock(BlockInfo blockInfo)
    {
        var isLost = false;

        foreach (var block in Blocks.Live)
        {
            if (block.IsBroken)
                continue;

            block.Object.Position = PlaceOf(++block.Row, block.Col);
            block.Look.SlideDown(_yDiff * Object.Scale.Y * game.Values.PixelsPerUnit);

            if (block.Row < kMaxRow)
                continue;

            block.DestroySelf();
            isLost = true;
        }

        if (_staticContainer.Count == kMaxRow)
            _staticContainer.RemoveAt(kMaxRow - 1);

        _staticContainer.Insert(0, new Block?[kColumn]);
        Fill(Dice.Rules.Pick(_dynamicContainer), row: 0, blockInfo);
        return isLost;
    }

    /// <summary>Lays one of the stage's patterns into the empty cells of one row.</summary>
    public void RefillBlock(BlockInfo blockInfo) =>
        Fill(Dice.Rules.Pick(_dynamicContainer), Dice.Rules.Range(0, _staticContainer.Count), blockInfo);

    /// <summary>Called in every frame of play; lays the barest row of the first wall anew whenever the seconds are over.</summary>
    public void RepairWall(float interval, BlockInfo blockInfo)
    {
        // The count goes on from life to life. The boss takes them so fast that it would otherwise never end.
        if ((_sinceRepair += Time.Delta) < interval)
            return;

        _sinceRepair = 0;
        var row = Enumerable.Range(0, _wall.Count).MaxBy(GapsIn);

        Fill(_wall[row], row, blockInfo);

        int GapsIn(int row) => _wall[row].Index().Count(cell => cell.Item > 0 && this[row, cell.Index] == null);
    }

    public void RemoveBlock(Block block, ItemInfo itemInfo)
    {
        if (this[block.Row, block.Col] != block)
            return;

        BlockCount--;
        _staticContainer[block.Row][block.Col] = null;

        foreach (var (down, right) in (ReadOnlySpan<(int, int)>)[(0, 1), (0, -1), (1, 0), (-1, 0)])
            this[block.Row + down, block.Col + right]?.Look.Nudge(new Vector2(right, -down) * 3);

        CreateItem(block.Object.Position, itemInfo);
    }

    protected override void OnCreated()
    {
        var values = game.Values;

        (Object.LocalPosition, Object.LocalScale) = (new Vector3(values.Spawn.Position, 0), new Vector3(values.Spawn.Scale));
        Blocks = new(Object, "Field_Block", () => new Block(game, new Vector2(_xDiff, _yDiff) * values.Spawn.Scale));
        Items = new(game.Object, nameof(Item), () => new Item(this, game.Effects, values.ItemRadius));
        Bullets = new(game.Object, nameof(Bullet), () => new Bullet(this, values.Boss.BulletRadius));
    }

    private Vector3 PlaceOf(int row, int column) =>
        Object.ToWorld(new Vector3(_basisPosition + new Vector2(column * _xDiff, -row * _yDiff), 0));

    private void Fill(int[] pattern, int row, BlockInfo blockInfo)
    {
        for (var column = 0; column < pattern.Length; column++)
        {
            if (this[row, column] == null)
                CreateBlock(pattern[column], row, column, blockInfo)?.Look.Pop();
        }
    }

    private Block? CreateBlock(int kind, int row, int column, BlockInfo blockInfo)
    {
        if (kind < 1)
            return null;

        var block = _staticContainer[row][column] = Blocks.Take(PlaceOf(row, column));

        (block.Row, block.Col) = (row, column);
        block.Setup(blockInfo.GetData(kind, isClone: false));
        BlockCount++;
        return block;
    }
}
