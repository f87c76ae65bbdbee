namespace Kav.Minigames.Match3;

/// <summary>One goal of a level, as it is written.</summary>
/// <param name="name">One of the three constants, or a <see cref="SquareTypes"/>.</param>
/// <param name="count">How many pieces or parcels are wanted.</param>
/// <param name="color">The colour of those pieces, or the kind of those parcels.</param>
/// <param name="pays">What each of them scores beyond a piece's usual points.</param>
public sealed record TargetContainer(string name, int count = 0, int color = 0, int pays = 0, bool NotFinishUntilMoveOut = false)
{
    /// <summary>The goal that the gold score meets.</summary>
    public const string Stars = "Stars";
    public const string CollectItems = "CollectItems";
    public const string Ingredients = "Ingredients";

    /// <summary>The kind of layer that the goal is about, if any.</summary>
    public SquareTypes Block { get; } = Enum.TryParse<SquareTypes>(name, out var block) ? block : SquareTypes.NONE;

    public SetCount setCount => Block == SquareTypes.NONE ? SetCount.Manually : SetCount.FromLevel;

    public CollectingTypes collectAction =>
        name == Ingredients ? CollectingTypes.ReachBottom
        : Block == SquareTypes.JellyBlock ? CollectingTypes.Spread
        : Block == SquareTypes.Marshmello ? CollectingTypes.Clear
        : CollectingTypes.Destroy;

    public bool IsKnown => name is Stars or CollectItems or Ingredients
        || Block is (>= SquareTypes.SugarSquare and <= SquareTypes.JellyBlock) or SquareTypes.Marshmello;
}

/// <summary>What is left of one goal in the round that is being played.</summary>
public sealed class TargetCounter(TargetContainer target, LevelManager game)
{
    private int count = target.count;

    public TargetContainer targetLevel => target;

    /// <summary>What is still to do on all boards together; for the score goal, the points that gold still lacks.</summary>
    public int GetCount()
    {
        if (target.setCount == SetCount.Manually)
            return target.name == TargetContainer.Stars ? Math.Max(game.levelData.star3 - game.Score, 0) : count;

        var left = 0;

        foreach (var board in game.fieldBoards)
            left += GetCountForSquares(board);

        return left;
    }

    public int GetCountForSublevel() => target.setCount == SetCount.FromLevel ? GetCountForSquares(game.field) : GetCount();

    /// <summary>Counts a piece that leaves the board, and answers whether this goal wanted it.</summary>
    public bool FulfillTarget(Item item)
    {
        var isWanted = count > 0 && item.color == target.color
            && (target.collectAction == CollectingTypes.ReachBottom ? item is ItemIngredient : item.Combinable);

        count -= isWanted ? 1 : 0;
        return isWanted;
    }

    private int GetCountForSquares(FieldBoard board)
    {
        var left = 0;

        foreach (var square in board.squaresArray)
            left += square.IsWantedBy(target) && (target.collectAction != CollectingTypes.Clear || square.Has(target.Block)) ? 1 : 0;

        return left;
    }
}
