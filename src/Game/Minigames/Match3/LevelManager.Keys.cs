namespace Kav.Minigames.Match3;

// The keyboard: arrows lead a mark over the board, Space or Enter takes up its piece, and the next arrow swaps it.
public sealed partial class LevelManager
{
    /// <summary>The square that the arrows have reached. None until they are used, and once the mouse is.</summary>
    public Square? Cursor { get; private set; }

    private void ReadKeys()
    {
        var (input, way) = (InputState.Current, PadKeys.Pressed);
        var isTake = input.WasPressed(Key.Space) || input.WasPressed(Key.Enter);

        skipWin |= isTake && GameStatus == GameState.PreWinAnimations;

        if (GameStatus != GameState.Playing || !HearsInput || EventSystemManager.IsLock || (!isTake && way == Vector2.Zero))
            return;

        if (Cursor is null)
            Cursor = Chosen ?? Nearest(new Vector2(field.maxCols - 1, field.maxRows - 1) / 2);
        else if (isTake)
            TakeUp(Cursor);
        else if (Chosen is { } held)
            Pull(held, way);
        else
            Cursor = Ahead(Cursor, way * new Vector2(1, -1)) ?? Cursor;
    }

    private void Pull(Square held, Vector2 way)
    {
        SwitchDirection(held, way);

        if (Chosen == held)
            Refuse(held);
    }

    private void TakeUp(Square square)
    {
        var isHeld = Chosen == square;

        Chosen = isHeld || square is not { Item: not null, CanGoOut: true } ? null : square;
        Sounds.PlaySoundByName(isHeld || Chosen is not null ? "snd_hold" : "snd_wrong_match");
        OnStartPlay?.Invoke();
    }

    /// <summary>The next square with a piece on that way, over any hole.</summary>
    private Square? Ahead(Square from, Vector2 way)
    {
        for (var step = 1; step < Math.Max(field.maxCols, field.maxRows); step++)
        {
            if (from.Beside(way * step) is { Item: not null } square)
                return square;
        }

        return null;
    }

    private Square? Nearest(Vector2 place) =>
        field.squaresArray.Where(square => square.Item is not null).MinBy(square => Vector2.DistanceSquared(square.Place, place));
}
