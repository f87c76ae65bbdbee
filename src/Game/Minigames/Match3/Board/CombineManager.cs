namespace Kav.Minigames.Match3;

/// <summary>Pieces of one colour that go together. It holds until its manager searches again.</summary>
public sealed class Combine
{
    public List<Item> items { get; } = new(16);

    public int color => items[0].color;

    /// <summary>The special piece that it leaves behind.</summary>
    public ItemsTypes nextType { get; internal set; }
}

/// <summary>Finds the matches on a board: lines of three or more, and squares of four where the level allows moths.</summary>
public sealed class CombineManager(IEnumerable<ItemCombineBehaviour> shapes)
{
    private readonly BonusItemCombiner bonusItemCombiner = new(shapes);
    private readonly List<Combine> match3Combines = [];
    private readonly List<Combine> _made = [];
    private readonly HashSet<Item> _seen = new(128);
    private readonly List<Item> _covered = new(16);

    /// <summary>Whether the piece in a square is part of a match.</summary>
    public static bool IsMatched(Square square) => square.MatchColor >= 0 && (IsInLine(square) || IsInSquare(square));

    /// <summary>Lines and squares that share a piece are one match.</summary>
    public List<Combine> GetCombines(FieldBoard field)
    {
        match3Combines.Clear();
        _seen.Clear();

        foreach (var square in field.squaresArray)
        {
            if (!IsMatched(square) || _seen.Contains(square.Item!))
                continue;

            if (_made.Count == match3Combines.Count)
                _made.Add(new Combine());

            var combine = _made[match3Combines.Count];

            combine.items.Clear();
            AddItemToCombine(combine, square);
            SetNextItemType(combine);
            match3Combines.Add(combine);
        }

        return match3Combines;
    }

    private static bool IsInLine(Square square) => square.GetMatchColorAround(square.MatchColor) > 1;

    private static bool IsInSquare(Square square) => square.Board.Rules.Level.enableMarmalade && square.CompletesSquare(square.MatchColor);

    private static bool AreJoined(Square square, Vector2 side)
    {
        var (color, columns, rows) = (square.MatchColor, (int)side.X, (int)side.Y);

        if (square.Beside(side) is not { } other || other.MatchColor != color)
            return false;

        return square.Run(color, columns, rows) + square.Run(color, -columns, -rows) > 1 || (IsInSquare(square) && IsInSquare(other));
    }

    private void AddItemToCombine(Combine combine, Square square)
    {
        if (!_seen.Add(square.Item!))
            return;

        combine.items.Add(square.Item!);

        foreach (var side in FieldBoard.Sides)
        {
            if (AreJoined(square, side))
                AddItemToCombine(combine, square.Beside(side)!);
        }
    }

    // No line is ever lost; other pieces go only where the special piece's shape covers them.
    private void SetNextItemType(Combine combine)
    {
        combine.nextType = bonusItemCombiner.Fit(combine.items, _covered);

        for (var index = combine.items.Count - 1; index >= 0 && combine.nextType != ItemsTypes.NONE; index--)
        {
            if (!IsInLine(combine.items[index].square) && !_covered.Contains(combine.items[index]))
                combine.items.RemoveAt(index);
        }
    }
}

/// <summary>Says which special piece the shape of a match earns.</summary>
public sealed class BonusItemCombiner(IEnumerable<ItemCombineBehaviour> shapes)
{
    private readonly (ItemsTypes Type, Vector2[] Cells)[] bonusCombinesPatterns =
    [
        .. from shape in shapes
           orderby shape.priority
           from drawing in shape.matrix
           from quarters in Enumerable.Range(0, 4)
           where quarters % 2 == 0 || shape.itemType is not (ItemsTypes.HORIZONTAL_STRIPED or ItemsTypes.VERTICAL_STRIPED)
           select (shape.itemType, SimplifyArray(drawing).Select(cell => Turn(cell, quarters)).ToArray()),
    ];

    /// <param name="covered">Filled with the pieces under the first shape that fits.</param>
    public ItemsTypes Fit(List<Item> items, List<Item> covered)
    {
        foreach (var (type, cells) in bonusCombinesPatterns)
        {
            foreach (var first in items)
            {
                covered.Clear();

                while (covered.Count < cells.Length && first.square.Beside(cells[covered.Count] - cells[0])?.Item is { } item
                    && items.Contains(item))
                    covered.Add(item);

                if (covered.Count == cells.Length)
                    return type;
            }
        }

        return ItemsTypes.NONE;
    }

    private static IEnumerable<Vector2> SimplifyArray(string drawing) =>
        from row in drawing.Split(' ').Index()
        from sign in row.Item.Index()
        where sign.Item == '#'
        select new Vector2(sign.Index, row.Index);

    private static Vector2 Turn(Vector2 cell, int quarters) => quarters == 0 ? cell : Turn(new Vector2(-cell.Y, cell.X), quarters - 1);
}
