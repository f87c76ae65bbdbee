using Engine.Graphics;

namespace Kav.Minigames.Match3;

/// <summary>Draws one board. Every frame's poses follow from the board's state and from when things last happened on it.</summary>
public sealed partial class BoardLook(FieldBoard board, LevelManager game) : Component
{
    /// <summary>A square's side, in canvas units.</summary>
    public const float Cell = LevelManager.squareWidth * CellarLooks.PixelsPerUnit;

    /// <summary>Seconds at rest before a hint is shown, and between its repeats.</summary>
    private const float HintAfter = 2;
    private const float HintGap = 2.5f;

    /// <summary>Seconds from the first sign, which only the stuck notice, to a hint that nobody misses.</summary>
    private const float HintGrowth = 10;
    private const float FaintestHint = 0.2f;
    private const float HintWithArrow = 0.5f;

    private SquareLook[] _squares = [];
    private WorldSprite _chosenMark = null!;
    private WorldSprite _cursorMark = null!;
    private WorldSprite _hintMark = null!;

    public bool ArePiecesHidden { get; set; }

    internal LevelManager Game => game;

    internal CellarArt Art => game.Looks.Art;

    internal bool IsGloamAsleep { get; private set; }

    /// <summary>The square under the pointer, if its piece can be taken up.</summary>
    internal Square? Hovered { get; private set; }

    /// <summary>Seconds into the hint's present showing; below 0 while there is none.</summary>
    internal float HintAge { get; private set; }

    /// <summary>How plain the hint is, up to 1.</summary>
    internal float HintStrength => Math.Clamp((game.IdleSeconds - HintAfter) / HintGrowth, FaintestHint, 1);

    internal Moment Dealt { get; private set; }

    internal Moment Reshuffled { get; private set; }

    internal (Moment At, bool HasMedal) End { get; private set; }

    /// <summary>The latest lamp that was lit, towards which its neighbours lean.</summary>
    internal (Moment At, Vector2 Place) Fuse { get; private set; }

    private Vector2 Middle => new Vector2(board.maxCols - 1, board.maxRows - 1) / 2;

    /// <summary>Turns a way in columns and rows into one on the canvas.</summary>
    public static Vector2 OnCanvas(Vector2 way) => way * new Vector2(Cell, -Cell);

    /// <summary>Where a place in columns and rows lies in the world.</summary>
    public Vector3 WorldOf(Vector2 place) => Object.Position + LocalOf(place);

    /// <summary>Where the middle of a square is on the canvas.</summary>
    public Vector2 CanvasOf(Square square) => game.Looks.World.Camera.WorldToCanvas(WorldOf(square.Place));

    public Square? SquareAt(Vector2 world)
    {
        var place = Vector2.Round((world - Object.Position.AsVector2()) / LevelManager.squareWidth * new Vector2(1, -1) + Middle);

        return board.GetSquare((int)place.X, (int)place.Y);
    }

    public void ShowEnd(bool hasMedal) => End = (Moment.Now, hasMedal);

    public void GrowBack() => Reshuffled = Moment.Now;

    internal WorldSprite AddSprite(string? picture, int order, Vector2 place) =>
        WorldSprite.Create(Object, picture is null ? null : $"match3/{picture}", order, LocalOf(place));

    protected override void OnCreated()
    {
        BoardFrame.Build(this, board);
        _squares = [.. board.squaresArray.Select(square => new SquareLook(this, square))];
        _chosenMark = AddSprite("mark/chosen", Depth.Marks, default);
        _cursorMark = AddSprite("mark/chosen", Depth.Marks, default);
        _hintMark = AddSprite("mark/hint", Depth.Effects, default);

        foreach (var main in board.squaresArray.Where(square => square.Has(SquareTypes.Marshmello)))
        {
            _buried[main] = AddSprite("bear", Depth.Buried, main.Place + (main.sizeInSquares - Vector2.One) / 2);
            _buried[main].Size = new Vector2(Math.Min(main.sizeInSquares.X, main.sizeInSquares.Y) * Cell);
        }
    }

    protected override void OnLateUpdate()
    {
        var isPlayed = game.field == board;

        if (game.gameStatus == GameState.WaitForPopup)
            Dealt = Moment.In(-game.StateAge);

        Hovered = isPlayed ? game.Hovered : null;
        HintAge = isPlayed && game is { Tip: not null, Chosen: null, TakesInput: true } ? (game.IdleSeconds - HintAfter) % HintGap : -1;
        ShowMarks(isPlayed ? game.Chosen : null, isPlayed ? game.Cursor : null);

        foreach (var square in _squares)
            square.Show();
    }

    private Vector3 LocalOf(Vector2 place) => new(OnCanvas(place - Middle) / CellarLooks.PixelsPerUnit, 0);

    private void ShowMarks(Square? chosen, Square? cursor)
    {
        var arrow = Math.Max(0, (HintStrength - HintWithArrow) / (1 - HintWithArrow));

        (_chosenMark.Visible, _hintMark.Visible) = (chosen is not null, HintAge >= 0 && arrow > 0);
        _cursorMark.Visible = cursor is not null && chosen is null;

        if (cursor is not null)
            (_cursorMark.Offset, _cursorMark.Alpha) = (OnCanvas(cursor.Place), 0.85f);

        if (chosen is not null)
            (_chosenMark.Offset, _chosenMark.Alpha) = (OnCanvas(chosen.Place), 0.85f + 0.15f * Moment.Wave(0.9f));

        if (HintAge < 0 || game.Tip is not var (from, to))
            return;

        (_hintMark.Offset, _hintMark.Turn) = (OnCanvas((from.Place + to.Place) / 2), from.row == to.row ? 0 : 90);
        _hintMark.Alpha = arrow * Math.Min(2 * float.SinPi(Math.Min(HintAge / 1.6f, 1)), 1);
    }
}
