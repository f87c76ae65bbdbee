namespace Kav.Minigames.Match3;

/// <summary>The long match, whose fire runs along its row or its column.</summary>
public sealed class ItemStriped : Item
{
    /// <summary>Squares a second.</summary>
    public const float FireSpeed = 24;

    private const float WideFireDelay = 0.1f;

    internal override void Explode(Blast cause)
    {
        Burn(square, currentType == ItemsTypes.HORIZONTAL_STRIPED, OpenBlast(cause, color));
        Board.Remove(this, cause);
    }

    /// <summary>With another long match it burns a cross; with a lamp, three rows and three columns.</summary>
    protected override void Check(Item partner, Blast blast)
    {
        if (partner is ItemPackage)
            Board.Pipeline.After(WideFireDelay, partner.square, blast, CheckStripePackage);
        else
            CheckStripes(square, blast);

        Board.Remove(partner, blast);
        Board.Remove(this, blast);
    }

    private static void CheckStripes(Square middle, Blast blast)
    {
        Burn(middle, horizontal: true, blast);
        Burn(middle, horizontal: false, blast);
    }

    private static void CheckStripePackage(Square middle, Blast blast)
    {
        CheckStripes(middle, blast);
        middle.Board.Watcher.Exploded(middle);

        foreach (var side in FieldBoard.Sides)
        {
            if (middle.Beside(side) is { } near)
                Burn(near, horizontal: side.X == 0, blast);
        }
    }

    private static void Burn(Square from, bool horizontal, Blast blast)
    {
        var line = horizontal ? from.Board.GetRowSquare(from) : from.Board.GetColumnSquare(from);

        from.Board.Watcher.StripedShow(from, line[0], line[^1], horizontal);

        foreach (var reached in line)
            from.Board.Strike(Vector2.Distance(from.Place, reached.Place) / FireSpeed, reached, blast);
    }
}

/// <summary>The lamp, which swells for a moment and then clears three squares by three.</summary>
public sealed class ItemPackage : Item
{
    public const float FuseSeconds = 0.35f;

    internal override void Explode(Blast cause)
    {
        Board.Watcher.Lit(this);
        Board.Pipeline.After(FuseSeconds, square, OpenBlast(cause, color), DestroyItemsAround);
    }

    private static void DestroyItemsAround(Square middle, Blast blast)
    {
        middle.Board.Remove(middle.Item!, blast);
        middle.Board.Watcher.Exploded(middle);

        foreach (var near in middle.Board.GetSquaresAroundSquare(middle))
            middle.Board.Strike(0, near, blast);
    }
}
