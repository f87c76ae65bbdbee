namespace Kav.Minigames.Match3;

/// <summary>A swap of the pieces in two neighbouring squares. The player holds the one that starts in <see cref="From"/>.</summary>
public readonly record struct Move(Square From, Square To)
{
    /// <summary>Whether the pieces can be swapped at all, be it only to slide back.</summary>
    public bool IsPossible =>
        From is { Item: not null, CanGoOut: true } && To is { Item: not null, CanGoOut: true }
        && Vector2.DistanceSquared(From.Place, To.Place) == 1 && !From.directionRestriction.Contains(To);

    /// <summary>Whether the swap would be kept.</summary>
    public bool Stands => IsPossible && (Item.IsSwitchBonus(From.Item!, To.Item!) || Matches || Reversed.Matches);

    /// <summary>Whether the held piece would join a match.</summary>
    public bool Matches
    {
        get
        {
            if (!IsPossible || Item.NeverSwap(From.Item!, To.Item!))
                return false;

            Exchange();

            var matches = CombineManager.IsMatched(To);

            Exchange();
            return matches;
        }
    }

    public Move Reversed => new(To, From);

    public void Exchange() => (From.Item, To.Item) = (To.Item, From.Item);
}

/// <summary>Looks for moves by the very rule that judges a swap, so that no hint is ever refused.</summary>
public static class AI
{
    /// <summary>The first match from the left that scores, or else any match, or else a pair of special pieces.</summary>
    public static Move? FindMove(FieldBoard board)
    {
        Move? match = null, pair = null;

        for (var index = 0; index < board.squaresArray.Length; index++)
        {
            var square = board.GetSquare(index / board.maxRows, index % board.maxRows)!;

            foreach (var side in FieldBoard.Sides)
            {
                if (square.Beside(side) is not { } other || new Move(square, other) is not { IsPossible: true } move)
                    continue;

                if (move.Matches)
                {
                    if (Scores(move))
                        return move;

                    match ??= move;
                }
                else if (Item.IsSwitchBonus(square.Item!, other.Item!))
                {
                    pair ??= move;
                }
            }
        }

        return match ?? pair;
    }

    // On some levels pieces are worth nothing, and only what lies under or beside them counts.
    private static bool Scores(Move move)
    {
        var board = move.From.Board;
        var level = board.Rules.Level;

        if (level.DoPiecesScore)
            return true;

        var scores = false;

        move.Exchange();

        foreach (var combine in board.CombineManager.GetCombines(board))
        {
            foreach (var item in combine.items)
                scores |= Reaches(item.square, level.targets[0].Block);
        }

        move.Exchange();
        return scores;
    }

    private static bool Reaches(Square square, SquareTypes goal)
    {
        var reaches = square.Has(goal);

        if (goal == SquareTypes.SolidBlock)
        {
            foreach (var side in FieldBoard.Sides)
                reaches |= square.Beside(side)?.Has(goal) == true;
        }

        return reaches;
    }
}
