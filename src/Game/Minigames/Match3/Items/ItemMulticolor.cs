namespace Kav.Minigames.Match3;

/// <summary>The pilot light, which takes every piece of one colour.</summary>
public sealed class ItemMulticolor : Item
{
    private const float ThreadGap = 0.03f;
    private const float HoldSeconds = 0.25f;
    private const float ColumnGap = 0.07f;

    private readonly List<(float Distance, int Index)> _prey = new(32);

    public override bool Combinable => false;

    /// <summary>Hit by another piece, it takes that one's colour. Else any colour but the last is drawn.</summary>
    internal override void Explode(Blast cause) =>
        DestroyColor(OpenBlast(cause, cause.Color >= 0 ? cause.Color : Board.Rules.Dice.Range(0, Board.Rules.Level.colorLimit - 1)));

    protected override void Check(Item partner, Blast blast)
    {
        if (partner is not ItemMulticolor)
        {
            Board.Pipeline.After(DestroyColor(blast), partner.square, blast, static (square, blast) => square.Item!.Explode(blast));
            return;
        }

        DestroyDoubleMulticolor(blast);
        Board.Remove(partner, blast);
        Board.Remove(this, blast);
    }

    private static void SetTypeByColor(Square square, Blast blast)
    {
        if (square is { CanGoOut: true, Item: ItemSimple { destroying: false } })
            square.Board.SetType(square, blast.Carried, blast.Color);
    }

    /// <summary>Answers the seconds until the pieces burst.</summary>
    private float DestroyColor(Blast blast)
    {
        var squares = Board.squaresArray;

        _prey.Clear();

        for (var index = 0; index < squares.Length; index++)
        {
            if (squares[index].MatchColor == blast.Color)
                _prey.Add((Vector2.Distance(square.Place, squares[index].Place), index));
        }

        _prey.Sort();
        blast.SpreadsJelly &= !Board.Rules.Settings.MulticolorSpreadJellyOnlyUnder;
        Board.Watcher.Lit(this);

        var end = _prey.Count * ThreadGap + HoldSeconds;

        for (var order = 0; order < _prey.Count; order++)
        {
            var prey = squares[_prey[order].Index];

            Board.Watcher.Threaded(blast, prey, order * ThreadGap, end);
            Board.Strike(end, prey, blast);

            if (blast.Carried != ItemsTypes.NONE)
                Board.Pipeline.After(order * ThreadGap, prey, blast, SetTypeByColor);
        }

        Board.Pipeline.After(end, square, blast, static (square, blast) => square.Board.Remove(square.Item!, blast));
        return end;
    }

    private void DestroyDoubleMulticolor(Blast blast)
    {
        foreach (var reached in Board.squaresArray)
        {
            if (!reached.IsBlocked || Board.Rules.Settings.DoubleMulticolorDestroySolid)
                Board.Strike(reached.col * ColumnGap, reached, blast);

            if (reached.row == Board.maxRows / 2)
                Board.Pipeline.After(reached.col * ColumnGap, reached, blast, ShowColumn);
        }

        static void ShowColumn(Square middle, Blast _)
        {
            var column = middle.Board.GetColumnSquare(middle);

            middle.Board.Watcher.StripedShow(middle, column[0], column[^1], horizontal: false);
        }
    }
}
