namespace Kav.Minigames.Match3;

/// <summary>The moth, which releases fliers that each hit the square where they help most.</summary>
public sealed class ItemMarmalade : Item
{
    public const float FlightSeconds = 0.55f;

    /// <summary>The shortest flight, in squares. Nearer pieces are passed over, so that the flier is seen to fly.</summary>
    private const float ShortestFlight = 2;

    internal override void Explode(Blast cause) => CreateMarmalade(cause, ItemsTypes.NONE, color);

    /// <summary>The moth's fliers carry a long match or a lamp with them. Another moth releases its own.</summary>
    protected override void Check(Item partner, Blast blast)
    {
        if (partner is ItemMarmalade)
        {
            base.Check(partner, blast);
            return;
        }

        Board.Remove(partner, blast);
        CreateMarmalade(blast, blast.Carried, blast.Color);
    }

    private static void ReachItem(Square square, Blast blast)
    {
        var board = square.Board;

        // A flier always counts, also where something else has struck while it flew.
        square.DamagedInPass = -1;

        if (blast.Carried != ItemsTypes.NONE && square is { CanGoOut: true, Item: null or ItemSimple { destroying: false } })
            board.GenItem(square, blast.Carried, blast.Color);

        board.Hit(square, blast);
    }

    private void CreateMarmalade(Blast cause, ItemsTypes carried, int tint)
    {
        for (var flier = 0; flier < Board.Rules.Data.MothsReleased; flier++)
        {
            if (FindTarget(isLaden: carried != ItemsTypes.NONE) is not { } target)
                break;

            var blast = OpenBlast(cause, tint);

            blast.Carried = carried;
            Board.Watcher.Flew(blast, target);
            Board.Pipeline.After(FlightSeconds, target, blast, ReachItem);
            blast.Origin = target;
        }

        Board.Remove(this, cause);
    }

    private Square? FindTarget(bool isLaden)
    {
        var (best, bestRank) = ((Square?)null, (Set: int.MaxValue, Distance: 0f));

        foreach (var candidate in Board.squaresArray)
        {
            if (SetOf(candidate) is not { } set || Board.Pipeline.IsAimedAt(candidate))
                continue;

            // What a flier carries can only be set down in the place of a loose plain piece.
            var rank = (set + (isLaden && candidate is not { CanGoOut: true, Item: ItemSimple } ? 10 : 0), DistanceTo(candidate));

            if (rank.CompareTo(bestRank) < 0)
                (best, bestRank) = (candidate, rank);
        }

        return best;
    }

    /// <summary>How soon a square is chosen, from 0 on; none for one that a flier cannot harm.</summary>
    private int? SetOf(Square candidate)
    {
        var item = candidate.Item;
        var isPrey = item is { destroying: false, IsExplodable: true } && item.SparedInPass != Board.Pass
            && (item is not ItemMulticolor || Board.Rules.Settings.MulticolorDestroyByBoostAndMarmalade);

        return !isPrey && !candidate.IsBlocked ? null
            : candidate.IsWantedBy(Board.Rules.Level.targets[0]) && !candidate.isSquareToClear ? 0
            : candidate.IsBlocked ? 4
            : candidate.type == SquareTypes.WireBlock || IsLonely(candidate) ? 1
            : candidate.type != SquareTypes.JellyBlock && DistanceTo(candidate) >= ShortestFlight ? 2
            : 3;
    }

    private float DistanceTo(Square other) => Vector2.Distance(square.Place, other.Place);

    // Gaps that the running pass has torn do not count: they are about to be filled.
    private static bool IsLonely(Square candidate)
    {
        foreach (var side in FieldBoard.Sides)
        {
            if (candidate.Beside(side) is { CanGoOut: true })
                return false;
        }

        return true;
    }
}
