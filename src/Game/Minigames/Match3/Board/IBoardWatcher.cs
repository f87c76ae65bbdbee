namespace Kav.Minigames.Match3;

/// <summary>Hears what happens on a board, in order to show it. It changes nothing there.</summary>
public interface IBoardWatcher
{
    /// <summary>A piece is new on the board. Pieces are pooled, so it may have been seen before.</summary>
    void Made(Item item);

    /// <summary>A special piece has appeared in the place of another.</summary>
    void Born(Item item);

    void Landed(Item item);

    /// <summary>A lamp or a pilot light is about to go off.</summary>
    void Lit(Item item);

    /// <summary>Two special pieces were swapped, and are about to go off together.</summary>
    void Paired(Item one, Item other);

    void Burst(Item item, Blast blast);

    /// <summary>Fire runs from a square to both ends of a line.</summary>
    void StripedShow(Square from, Square first, Square last, bool horizontal);

    /// <summary>A lamp has gone off.</summary>
    void Exploded(Square square);

    /// <summary>A moth sets out.</summary>
    void Flew(Blast blast, Square to);

    /// <summary>A pilot light holds a piece from one time to another, in seconds from now.</summary>
    void Threaded(Blast blast, Square to, float from, float until);

    /// <summary>A square has lost a layer.</summary>
    void Damaged(Square square, SquareTypes layer);

    /// <summary>Honey or gloam has spread onto a square.</summary>
    void Covered(Square square, Square from);

    /// <summary>The thing that was buried from this square on has come free.</summary>
    void Unearthed(Square main);

    void ShowPopupScore(int value, Square square, int color);

    void TurnEnded(bool isGloamAsleep);
}
