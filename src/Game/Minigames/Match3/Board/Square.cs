namespace Kav.Minigames.Match3;

/// <summary>One cell of a board: its layers, the piece in it, and its place on the way that pieces fall.</summary>
public sealed class Square
{
    private readonly bool _isHole;

    internal Square(FieldBoard board, int col, int row, SquareBlocks start)
    {
        (Board, this.col, this.row, Start, direction) = (board, col, row, start, start.direction);
        _isHole = start.block == SquareTypes.NONE;
        AddLayers(start.block, start.blockLayer);
        AddLayers(start.obstacle, start.obstacleLayer);
    }

    public FieldBoard Board { get; }

    public int col { get; }

    public int row { get; }

    public Vector2 Place => new(col, row);

    /// <summary>One entry for each layer, the top one last.</summary>
    public List<SquareTypes> subSquares { get; } = new(4);

    /// <summary>The top layer.</summary>
    public SquareTypes type => _isHole ? SquareTypes.NONE : subSquares.Count > 0 ? subSquares[^1] : SquareTypes.EmptySquare;

    /// <summary>A falling piece already belongs to the square in which it will land.</summary>
    public Item? Item
    {
        get;
        set
        {
            field = value;
            value?.square = this;
        }
    }

    /// <summary>The way that pieces fall through it, in columns and rows.</summary>
    public Vector2 direction { get; internal set; }

    public Square? nextSquare { get; internal set; }

    public Square? teleportDestination { get; internal set; }

    public Square? teleportOrigin { get; internal set; }

    /// <summary>The neighbours from which a separator parts it.</summary>
    public List<Square> directionRestriction { get; } = [];

    /// <summary>All squares on its way, from the one through which pieces enter.</summary>
    public List<Square> sequence { get; internal set; } = [];

    public int orderInSequence { get; internal set; }

    /// <summary>The columns and rows that a buried thing covers, noted on its upper left square.</summary>
    public Vector2 sizeInSquares { get; internal set; }

    /// <summary>Whether it is a hole, a pillar or a drain, and so never holds a piece.</summary>
    public bool IsFixture => type is SquareTypes.NONE or SquareTypes.UndestrBlock or SquareTypes.ChocoSpread;

    /// <summary>Whether a block that can be broken fills it.</summary>
    public bool IsBlocked => type is SquareTypes.SolidBlock or SquareTypes.ThrivingBlock;

    /// <summary>Whether a piece may leave it, and another come in.</summary>
    public bool CanGoOut => !IsFixture && !IsBlocked && type != SquareTypes.WireBlock;

    /// <summary>Whether a buried thing lies bare here.</summary>
    public bool isSquareToClear => type is SquareTypes.BigBlock or SquareTypes.Marshmello;

    internal SquareBlocks Start { get; }

    /// <summary>The pass of the cascade in which it last lost a layer. It loses one in a pass.</summary>
    internal int DamagedInPass { get; set; } = -1;

    /// <summary>The colour with which its piece joins a match, or -1. One that still falls has it too, so new pieces heed each other.</summary>
    internal int MatchColor => Item is { Combinable: true, destroying: false } item ? item.color : -1;

    public bool Has(SquareTypes layer) => subSquares.Contains(layer);

    public int LayersOf(SquareTypes layer)
    {
        var layers = 0;

        foreach (var one in subSquares)
            layers += one == layer ? 1 : 0;

        return layers;
    }

    /// <summary>Whether a goal still has work to do here.</summary>
    public bool IsWantedBy(TargetContainer target) => target.collectAction switch
    {
        CollectingTypes.Spread => !IsFixture && !Has(SquareTypes.JellyBlock),
        CollectingTypes.Clear => Has(SquareTypes.BigBlock) || Has(SquareTypes.Marshmello),
        _ => Has(target.Block),
    };

    /// <summary>The square so many columns and rows away; none beyond the board's edge.</summary>
    public Square? Beside(int columns, int rows) => Board.GetSquare(col + columns, row + rows);

    public Square? Beside(Vector2 way) => Beside((int)way.X, (int)way.Y);

    /// <summary>How many neighbours of a colour would stand in one line with a piece here; the longer of the two lines counts.</summary>
    public int GetMatchColorAround(int color) => Math.Max(Run(color, 1, 0) + Run(color, -1, 0), Run(color, 0, 1) + Run(color, 0, -1));

    /// <summary>Whether a piece of that colour here would be the fourth of a square of four.</summary>
    public bool CompletesSquare(int color) =>
        IsCorner(color, 1, 1) || IsCorner(color, 1, -1) || IsCorner(color, -1, 1) || IsCorner(color, -1, -1);

    internal int Run(int color, int columns, int rows)
    {
        var length = 0;

        for (var next = Beside(columns, rows); next?.MatchColor == color; next = next.Beside(columns, rows))
            length++;

        return length;
    }

    private bool IsCorner(int color, int columns, int rows) =>
        Beside(columns, 0)?.MatchColor == color && Beside(0, rows)?.MatchColor == color && Beside(columns, rows)?.MatchColor == color;

    private void AddLayers(SquareTypes layer, int count)
    {
        if (layer is not (SquareTypes.NONE or SquareTypes.EmptySquare or SquareTypes.SpiralBlock))
            subSquares.AddRange(Enumerable.Repeat(layer, count));
    }
}
