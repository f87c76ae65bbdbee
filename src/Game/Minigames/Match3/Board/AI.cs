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
    /// <summary>The first match from the left, or else a pair of special pieces.</summary>
    public static Move? FindMove(FieldBoard board)
    {
        Move? pair = null;

        for (var index = 0; index < board.squaresArray.Length; index++)
        {
            var square = board.GetSquare(index / board.maxRows, index % board.maxRows)!;

            foreach (var side in FieldBoard.Sides)
            {
                if (square.Beside(side) is not { } other || new Move(square, other) is not { IsPossible: true } move)
                    continue;

                if (move.Matches)
                    return move;

                if (Item.IsSwitchBonus(square.Item!, other.Item!))
                    pair ??= move;
            }
        }

        return pair;
    }
}
