namespace Kav.Minigames.Match3;

/// <summary>One level of the match-3. A round plays a copy, whose limit and counters run down.</summary>
public sealed record LevelData
{
    public int levelNum { get; init; }

    /// <summary>The last word of the backdrop's address.</summary>
    public required string Room { get; init; }

    /// <summary>The address of the picture on the card beside the board.</summary>
    public required string Card { get; init; }

    /// <summary>The boards, which are played one after the other.</summary>
    public required FieldData[] fields { get; init; }

    /// <summary>The first goal decides whether pieces score, and where moths fly.</summary>
    public TargetContainer[] targets { get; init; } = [new(TargetContainer.Stars)];

    public LIMIT limitType { get; init; }

    /// <summary>The moves left, or the level's seconds.</summary>
    public required int limit { get; set; }

    public required int colorLimit { get; init; }

    public required int star1 { get; init; }

    public required int star2 { get; init; }

    public required int star3 { get; init; }

    /// <summary>Whether a square of four is a match.</summary>
    public bool enableMarmalade { get; init; } = true;

    public int currentSublevelIndex { get; set; }

    public List<TargetCounter> TargetCounters { get; private init; } = [];

    /// <summary>Whether pieces score. Where the goal is crates, jam or honey, only those do.</summary>
    public bool DoPiecesScore => targets[0].Block is not (SquareTypes.SugarSquare or SquareTypes.SolidBlock or SquareTypes.JellyBlock);

    public LevelData DeepCopyForPlay() => this with { currentSublevelIndex = 0, TargetCounters = [] };

    public FieldData GetField() => fields[currentSublevelIndex];

    public bool IsTotalTargetReached() => TargetCounters.TrueForAll(static counter => counter.GetCount() < 1);

    public bool IsTargetReachedSublevel() => TargetCounters.TrueForAll(static counter => counter.GetCountForSublevel() < 1);

    /// <summary>Whether the level goes on to its limit even when its goals are met.</summary>
    public bool WaitForMoveOut() => TargetCounters.Exists(static counter => counter.targetLevel.NotFinishUntilMoveOut);

    public int ScoreFor(int medal) => medal switch { 0 => 0, 1 => star1, 2 => star2, _ => star3 };
}

/// <summary>One board of a level. Places are a column and a row, counted from 0 at the upper left.</summary>
public sealed record FieldData
{
    /// <summary>One line for each row, one sign of the legend for each square.</summary>
    public required string levelSquares { get; init; }

    /// <summary>The columns that fall upwards.</summary>
    public int[] Rising { get; init; } = [];

    public SpawnerData[] spawners { get; init; } = [];

    /// <summary>What falls into the first square of a pair goes on in the second.</summary>
    public SquarePair[] Teleports { get; init; } = [];

    /// <summary>Pairs of neighbours between which nothing is swapped or falls.</summary>
    public SquarePair[] Separators { get; init; } = [];

    /// <summary>The upper left and the lower right square of each buried thing.</summary>
    public SquarePair[] Buried { get; init; } = [];

    /// <summary>The moves with which a clock starts.</summary>
    public int bombTimer { get; init; } = 15;

    public bool noRegenLevel { get; init; }

    /// <summary>Whether a board without a move gives way to the next one.</summary>
    public bool switchSublevelNoMatch { get; init; }

    public string[] Rows() => levelSquares.Split(['\n', ' '], StringSplitOptions.RemoveEmptyEntries);
}

/// <summary>What a square holds at the start. Without an item or a block that fills it, it gets a plain piece.</summary>
public sealed record SquareBlocks
{
    public SquareTypes block { get; init; } = SquareTypes.EmptySquare;

    public int blockLayer { get; init; } = 1;

    /// <summary>Lies over the block.</summary>
    public SquareTypes obstacle { get; init; }

    public int obstacleLayer { get; init; } = 1;

    /// <summary>The way that pieces fall through it, in columns and rows.</summary>
    public Vector2 direction { get; init; } = Vector2.UnitY;

    public ItemsTypes item { get; init; }

    /// <summary>The colour of the piece; without one, it is drawn.</summary>
    public int? color { get; init; }
}

/// <summary>Turns a share of the pieces that enter in some columns into another kind.</summary>
public sealed record SpawnerData(Spawners SpawnerType, int[] Columns, int SpawnPersentage)
{
    public ItemsTypes Item => SpawnerType switch
    {
        Spawners.SpiralBlock => ItemsTypes.SPIRAL,
        Spawners.TimeBomb => ItemsTypes.TimeBomb,
        Spawners.Ingredient => ItemsTypes.INGREDIENT,
        Spawners.HORIZONTAL_STRIPED => ItemsTypes.HORIZONTAL_STRIPED,
        Spawners.VERTICAL_STRIPED => ItemsTypes.VERTICAL_STRIPED,
        Spawners.MARMALADE => ItemsTypes.MARMALADE,
        Spawners.MULTICOLOR => ItemsTypes.MULTICOLOR,
        _ => ItemsTypes.NONE,
    };
}

/// <summary>Two places on a board.</summary>
public sealed record SquarePair(Vector2 From, Vector2 To);
