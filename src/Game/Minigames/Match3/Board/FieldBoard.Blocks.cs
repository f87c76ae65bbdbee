namespace Kav.Minigames.Match3;

// How layers break and spread, and what happens between two turns.
public sealed partial class FieldBoard
{
    private readonly List<(Square From, Square To)> _reachOfGloam = [];

    /// <summary>Whether gloam was hit since the last turn ended.</summary>
    public bool thrivingBlockDestroyed { get; private set; }

    /// <summary>The clock with the fewest moves left.</summary>
    public itemTimeBomb? NextBomb
    {
        get
        {
            itemTimeBomb? next = null;

            foreach (var square in squaresArray)
            {
                if (square.Item is itemTimeBomb bomb && bomb.timer < (next?.timer ?? int.MaxValue))
                    next = bomb;
            }

            return next;
        }
    }

    /// <summary>The clocks tick, and gloam that was left in peace grows.</summary>
    public void EndTurn()
    {
        foreach (var square in squaresArray)
            (square.Item as itemTimeBomb)?.Tick();

        if (!thrivingBlockDestroyed)
            SpreadGloam();

        Watcher.TurnEnded(isGloamAsleep: thrivingBlockDestroyed);
        thrivingBlockDestroyed = false;
    }

    private static bool Covers(Square main, Square square) =>
        square.Place - main.Place is { X: >= 0, Y: >= 0 } way && way.X < main.sizeInSquares.X && way.Y < main.sizeInSquares.Y;

    private void DestroyBlock(Square square, Blast blast)
    {
        var layer = square.type;

        if ((square.IsBlocked || layer is SquareTypes.SugarSquare or SquareTypes.WireBlock) && square.DamagedInPass != Pass)
        {
            square.subSquares.RemoveAt(square.subSquares.Count - 1);
            square.DamagedInPass = Pass;
            thrivingBlockDestroyed |= layer == SquareTypes.ThrivingBlock;

            if (layer == SquareTypes.WireBlock)
                square.Item?.SparedInPass = Pass;

            Pay(Rules.Data.LayerScore, blast);
            Pipeline.Linger(BurstSeconds);
            Watcher.Damaged(square, layer);
            CheckBigBlocksCleared();
        }
        else if (layer == SquareTypes.EmptySquare && blast.SpreadsJelly)
        {
            square.subSquares.Add(SquareTypes.JellyBlock);
            Pay(Rules.Data.LayerScore, blast);
            Watcher.Covered(square, from: square);
        }
    }

    private void CheckBigBlocksCleared()
    {
        foreach (var main in squaresArray)
        {
            if (main.type != SquareTypes.Marshmello || !CheckClearTarget(main))
                continue;

            var blast = Pipeline.Open(main, -1);

            foreach (var square in squaresArray)
            {
                if (Covers(main, square))
                {
                    square.subSquares.Clear();
                    Pay(Rules.Data.LayerScore, blast);
                }
            }

            Watcher.Unearthed(main);
        }
    }

    private bool CheckClearTarget(Square main)
    {
        foreach (var square in squaresArray)
        {
            if (Covers(main, square) && !square.isSquareToClear)
                return false;
        }

        return true;
    }

    private void SpreadGloam()
    {
        _reachOfGloam.Clear();

        foreach (var square in squaresArray)
        {
            foreach (var side in Sides)
            {
                if (square.type is SquareTypes.ThrivingBlock or SquareTypes.ChocoSpread
                    && square.Beside(side) is { Item: ItemSimple, CanGoOut: true } prey)
                    _reachOfGloam.Add((square, prey));
            }
        }

        if (_reachOfGloam.Count == 0)
            return;

        var (from, to) = Rules.Dice.Pick(_reachOfGloam);

        to.subSquares.Add(SquareTypes.ThrivingBlock);
        Watcher.Covered(to, from);
        Recycle(to.Item!);
    }
}
