namespace Kav.Minigames.Match3;

/// <summary>All that a board needs to know beside its own layout.</summary>
public sealed record BoardRules(LevelData Level, Match3Data Data, AdditionalSettings Settings, DebugSettings Debug, Dice Dice);

/// <summary>One board of the match-3 with its rules. It knows nothing of the engine, and tells a watcher what there is to show.</summary>
public sealed partial class FieldBoard
{
    private readonly List<List<Square>> _sequences = [];
    private readonly List<Square> _line = new(16);
    private readonly List<Square> _around = new(9);

    /// <summary>Lays out the squares. They get their pieces from <see cref="CreateField"/>.</summary>
    public FieldBoard(FieldData field, BoardRules rules)
    {
        var rows = field.Rows();

        (fieldData, Rules, maxCols, maxRows) = (field, rules, rows[0].Length, rows.Length);
        squaresArray = [.. rows.SelectMany((line, row) => line.Select((sign, col) => new Square(this, col, row, rules.Data.Legend[sign])))];
        CombineManager = new CombineManager(rules.Data.Shapes);
        Pipeline = new DestroyingPipeline(this);
        AddFeatures();
        SetOrderInSequence();
    }

    /// <summary>The steps to a square's four neighbours.</summary>
    public static Vector2[] Sides { get; } = [Vector2.UnitX, Vector2.UnitY, -Vector2.UnitX, -Vector2.UnitY];

    public FieldData fieldData { get; }

    public BoardRules Rules { get; }

    public int maxCols { get; }

    public int maxRows { get; }

    /// <summary>Row by row, holes included.</summary>
    public Square[] squaresArray { get; }

    public CombineManager CombineManager { get; }

    public DestroyingPipeline Pipeline { get; }

    public IBoardWatcher Watcher { get; private set; } = null!;

    /// <param name="safe">Whether a place beyond the edge gives the nearest square, or else none.</param>
    public Square? GetSquare(int col, int row, bool safe = false) =>
        safe ? squaresArray[Math.Clamp(col, 0, maxCols - 1) + maxCols * Math.Clamp(row, 0, maxRows - 1)]
        : (uint)col < maxCols && (uint)row < maxRows ? squaresArray[col + maxCols * row]
        : null;

    public IEnumerable<Item> GetItems(bool onlySimple = false) =>
        squaresArray.Select(square => square.Item).OfType<Item>().Where(item => !item.destroying && (!onlySimple || item is ItemSimple));

    /// <summary>Plain pieces, as many as there are at most.</summary>
    public List<Item> GetRandomItems(int count)
    {
        var items = GetItems(onlySimple: true).ToList();

        Rules.Dice.Shuffle(items);
        return [.. items.Take(count)];
    }

    public IEnumerable<Item> GetAllExtaItems() => GetItems().Where(item => item.IsBonus);

    /// <summary>The squares that fire from this one reaches, from the left. The list holds until the next line is asked for.</summary>
    public List<Square> GetRowSquare(Square square) => LineThrough(square, Vector2.UnitX);

    /// <summary>The squares of the column through a square, from the top.</summary>
    public List<Square> GetColumnSquare(Square square) => LineThrough(square, Vector2.UnitY);

    /// <summary>Three by three, or fewer at an edge. The list holds until the next call.</summary>
    public List<Square> GetSquaresAroundSquare(Square square)
    {
        _around.Clear();

        for (var index = 0; index < 9; index++)
        {
            if (square.Beside(index % 3 - 1, index / 3 - 1) is { } near)
                _around.Add(near);
        }

        return _around;
    }

    private List<Square> LineThrough(Square square, Vector2 way)
    {
        while (Burns(square.Beside(-way)))
            square = square.Beside(-way)!;

        _line.Clear();

        for (var next = square; next == square || Burns(next); next = next!.Beside(way))
            _line.Add(next!);

        return _line;

        bool Burns(Square? next) =>
            next is not null && !(Rules.Settings.StripedStopByUndestroyable && next.type == SquareTypes.UndestrBlock);
    }

    private Square At(Vector2 place) => GetSquare((int)place.X, (int)place.Y)!;

    private void AddFeatures()
    {
        foreach (var square in squaresArray.Where(square => fieldData.Rising.Contains(square.col)))
            square.direction = -Vector2.UnitY;

        foreach (var (from, to) in fieldData.Teleports)
            (At(from).teleportDestination, At(to).teleportOrigin) = (At(to), At(from));

        foreach (var (one, other) in fieldData.Separators)
        {
            At(one).directionRestriction.Add(At(other));
            At(other).directionRestriction.Add(At(one));
        }

        foreach (var (from, to) in fieldData.Buried)
        {
            At(from).sizeInSquares = to - from + Vector2.One;

            foreach (var square in squaresArray.Where(square => Covers(At(from), square)))
                square.subSquares.Insert(0, square == At(from) ? SquareTypes.Marshmello : SquareTypes.BigBlock);
        }
    }

    // Ways never join: a square takes its pieces from one other, or else is an entry.
    private void SetOrderInSequence()
    {
        var fed = squaresArray.Where(square => square.teleportOrigin is not null).ToHashSet();

        foreach (var square in squaresArray.Where(square => !square.IsFixture))
        {
            square.nextSquare = square.teleportDestination
                ?? (square.Beside(square.direction) is { IsFixture: false } next && next.direction != -square.direction
                    && !square.directionRestriction.Contains(next) && fed.Add(next) ? next : null);
        }

        foreach (var entry in squaresArray.Where(square => !square.IsFixture && !fed.Contains(square)))
        {
            var sequence = new List<Square>();

            for (var square = entry; square is { sequence.Count: 0 }; square = square.nextSquare)
            {
                (square.sequence, square.orderInSequence) = (sequence, sequence.Count);
                sequence.Add(square);
            }

            _sequences.Add(sequence);
        }
    }
}
