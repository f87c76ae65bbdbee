namespace Kav.Minigames.Match3;

// The player's hand: a piece is dragged towards its neighbour, or the two are clicked one after the other.
// A swap that comes while pieces fall is kept, and made as soon as the board rests.
public sealed partial class LevelManager
{
    /// <summary>The way in one frame that counts as a swap, in units of the world.</summary>
    private const float Flick = 0.1f;

    /// <summary>The way from where the piece was pressed that counts as a swap, however slow, in units of the world.</summary>
    private const float SlowDrag = 0.27f;

    /// <summary>What the way from canvas to world may add to a drag that is exactly diagonal.</summary>
    private const float Rounding = 0.001f;

    private InputHandler inputHandler = null!;
    private Vector2? mousePos;
    private Square? _chosenBefore;
    private (Item Piece, int Life, Vector2 Way)? _kept;

    /// <summary>The square whose piece is held, or was clicked and waits for a neighbour.</summary>
    public Square? Chosen { get; private set; }

    public Square? Hovered => TakesInput && SquareAt(inputHandler.Pointer) is { Item: not null, CanGoOut: true } square ? square : null;

    /// <summary>Whether a swap would be made at once.</summary>
    public bool TakesInput => HearsInput && !DragBlocked;

    private bool HearsInput => GameStatus is GameState.Playing or GameState.Tutorial && !IsOutOfPlay;

    private void ListenTo(InputHandler handler)
    {
        inputHandler = handler;
        handler.OnDown += MouseDown;
        handler.OnMove += MouseMove;
        handler.OnUp += MouseUp;
        handler.OnDownRight += MouseDownRight;
    }

    private Square? SquareAt(Vector2 pos) => Looks.Board.SquareAt(pos);

    private void MouseDown(Vector2 pos)
    {
        skipWin |= GameStatus == GameState.PreWinAnimations;

        if (!HearsInput || InputHandler.IsOverUi)
            return;

        (_chosenBefore, Chosen, Cursor) = (Chosen, null, null);

        if (SquareAt(pos) is not { } square || (square.Item is null && !(square.IsBlocked && AdditionalSettings.SelectableSolidBlock)))
            return;

        if (GameStatus == GameState.Tutorial && square != Tip?.From && square != Tip?.To)
            return;

        OnStartPlay?.Invoke();

        if (!square.CanGoOut)
        {
            Refuse(square);
            return;
        }

        (Chosen, mousePos) = (square, pos);
        Sounds.PlaySoundByName("snd_hold");
    }

    private void MouseMove(Vector2 pos)
    {
        if (mousePos is not { } start || Chosen is not { } held || !HearsInput)
            return;

        var flick = -inputHandler.GetMouseDelta();

        SwitchDirection(held, flick.Length() > Flick ? flick : Vector2.Distance(pos, start) > SlowDrag ? pos - start : Vector2.Zero);
    }

    private void SwitchDirection(Square held, Vector2 way)
    {
        if (Math.Abs(Math.Abs(way.X) - Math.Abs(way.Y)) < Rounding)
            return;

        // Rows count downwards.
        var neighborSquare = Math.Abs(way.X) > Math.Abs(way.Y) ? held.Beside(Math.Sign(way.X), 0) : held.Beside(0, -Math.Sign(way.Y));

        if (neighborSquare is not null)
            Switching(new Move(held, neighborSquare));
    }

    // The second click swaps on its release, so that the second piece can still be dragged elsewhere.
    private void MouseUp(Vector2 pos)
    {
        var wasHeld = mousePos is not null && HearsInput;
        var wasClick = wasHeld && SquareAt(pos) == Chosen;

        mousePos = null;

        // Pulled towards what it cannot be swapped with.
        if (wasHeld && !wasClick && Chosen is { } held)
            Refuse(held);

        if (!wasClick || Chosen == _chosenBefore)
            Chosen = null;
        else if (_chosenBefore is not null)
            Switching(new Move(_chosenBefore, Chosen!));
    }

    private void Refuse(Square square)
    {
        Looks.Board.Rattle(square);
        Sounds.PlaySoundByName("snd_wrong_match");
    }

    /// <summary>Makes the swap that came too early, if its piece is still there.</summary>
    private bool MakeKeptSwap()
    {
        if (_kept is not var (piece, life, way))
            return false;

        _kept = null;

        if (piece.Life == life && piece.square.Item == piece && piece.square.Beside(way) is { } neighbour)
            Switching(new Move(piece.square, neighbour));

        return DragBlocked;
    }

    private void StartTutorial()
    {
        Tip = AI.FindMove(field);
        OnWaitForTutorial?.Invoke();
    }
}
