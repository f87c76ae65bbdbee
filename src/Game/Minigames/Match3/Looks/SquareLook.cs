/*
 * Draws one square of the board from three parts: a floor sprite, a block sprite and a PieceLook.
 * Rattled, Held, Covered and Swallowed are set from outside, and Show turns their ages into
 * offsets and stretches. Pictures are chosen anew only when the square's state has changed, while
 * the pose is worked out afresh in each call.
 */
using Engine.Assets.Pictures;
using Engine.Graphics;

namespace Kav.Minigames.Match3;

/// <summary>Shows what lies and stands in one square: jam or honey, a block or tape, and the piece.</summary>
internal sealed class SquareLook(BoardLook board, Square square)
{
    private const float SpreadSeconds = 0.3f;
    private const float RattleSeconds = 0.2f;

    private readonly PieceLook _piece = new(board, square);
    private readonly WorldSprite _floor = board.AddSprite(null, Depth.Floor, square.Place);
    private readonly WorldSprite _block = board.AddSprite(null, Depth.Tape, square.Place);
    /// <summary>
    /// What the pictures were last chosen for. A change that shows in none of these three values
    /// does not renew them.
    /// </summary>
    private (SquareTypes Top, int Layers, bool IsAsleep) _shown;

    public Moment Rattled { get; set; }

    /// <summary>When a pilot light's thread reached it, and for how long.</summary>
    public (Moment From, float Seconds) Held { get; set; }

    /// <summary>When honey or gloam spread onto it, and the way to where that came from.</summary>
    public (Moment At, Vector2 From, SquareTypes Layer) Covered { get; set; }

    /// <summary>The piece that spreading gloam is closing over.</summary>
    public Picture? Swallowed { get; set; }

    public void Show()
    {
        if (square.type == SquareTypes.NONE)
            return;

        // In 0.2 seconds the sine runs through 0.2 * 95 = 19 radians, about three full swings of
        // up to 5 either way.
        var shake = Rattled.Age is >= 0 and < RattleSeconds ? 5 * MathF.Sin(Rattled.Age * 95) : 0;
        var tremble = Held.From.Age >= 0 && Held.From.Age < Held.Seconds ? 4 * Moment.Wave(0.07f, square.col * 0.3f) : 0;

        if (_shown != (square.type, square.subSquares.Count, board.IsGloamAsleep))
            ChoosePictures();

        if (_floor.Picture is not null)
            _floor.Stretch = new Vector2(Covered.Layer == SquareTypes.JellyBlock ? Covered.At.Rise(SpreadSeconds, Ease.OutBack) : 1);

        if (_block.Picture is not null)
            PoseBlock(shake);

        if (square.Item is { } item && !board.ArePiecesHidden)
            _piece.Show(item, shake + tremble);
        else
            _piece.ShowRemains(Covered.At.Age < SpreadSeconds ? Swallowed : null, Covered.At.Fall(SpreadSeconds, Ease.InQuad));
    }

    private void ChoosePictures()
    {
        // Sugar wins over jelly. With neither, the choice stays on jelly and the Has test below
        // leaves the floor without a picture.
        var floor = square.Has(SquareTypes.SugarSquare) ? SquareTypes.SugarSquare : SquareTypes.JellyBlock;

        _shown = (square.type, square.subSquares.Count, board.IsGloamAsleep);
        _floor.Picture = square.Has(floor) ? board.Art.PictureOf(floor, square.LayersOf(floor)) : null;
        _floor.Alpha = square.Has(SquareTypes.BigBlock) || square.Has(SquareTypes.Marshmello) ? 0.8f : 1;
        _block.Picture = square.CanGoOut ? null : board.Art.PictureOf(square.type, square.LayersOf(square.type), board.IsGloamAsleep);
    }

    private void PoseBlock(float shake)
    {
        (_block.Offset, _block.Stretch) = (new Vector2(shake, 0), Vector2.One);

        if (square.type != SquareTypes.ThrivingBlock)
            return;

        // Column and row shift the wave, so that neighbours breathe out of step: column 2, row 1
        // shifts it by 0.74 + 0.21 = 0.95.
        var breath = 0.03f * Moment.Wave(board.IsGloamAsleep ? 3 : 1.7f, square.col * 0.37f + square.row * 0.21f);

        _block.Offset += BoardLook.OnCanvas(Covered.From) * Covered.At.Fall(SpreadSeconds, Ease.InOutQuad);
        _block.Stretch += new Vector2(-breath, breath);
        // A From of (1, 0) gives (0.6, -0.2) times the arc: longer along the way it came, thinner
        // across it.
        _block.Stretch += (Vector2.Abs(Covered.From) * 0.8f - new Vector2(0.2f)) * Covered.At.Arc(SpreadSeconds);
    }
}
