using Engine.Assets.Pictures;
using Engine.Graphics;

namespace Kav.Minigames.Match3;

/// <summary>When things last happened to one piece. It goes with the piece from square to square.</summary>
internal sealed class PieceMoments
{
    public Moment Born;
    public Moment Landed;
    public Moment Lit;
    public Moment Ticked;

    /// <summary>With the way back to the square that it left.</summary>
    public (Moment At, Vector2 From, bool IsInFront) Swap;

    /// <summary>With the way to its partner.</summary>
    public (Moment At, Vector2 To) Pair;

    public void Forget() => (Born, Landed, Lit, Ticked, Swap, Pair) = (default, default, default, default, default, default);
}

/// <summary>Poses the piece that belongs to one square, wherever on its way there it is. Lengths are in canvas units.</summary>
internal sealed class PieceLook(BoardLook board, Square square)
{
    private const float LandSeconds = 0.14f;
    private const float GrowSeconds = 0.3f;
    private const float HintHopSeconds = 0.28f;
    private const float DirectionHintGap = 4;

    private readonly WorldSprite _sprite = board.AddSprite(null, Depth.Pieces, square.Place);
    private WorldSprite? _number;
    private (ItemsTypes Type, int Color) _shown;
    private float _lift = 1;
    private Vector2 _offset;
    private Vector2 _stretch;
    private float _turn;

    private LevelManager Game => board.Game;

    public void Show(Item item, float shake)
    {
        var moments = board.MomentsOf(item);

        if (_sprite.Picture is null || _shown != (item.currentType, item.color))
            (_sprite.Picture, _shown) = (board.Art.PictureOf(item), (item.currentType, item.color));

        (_offset, _stretch, _turn) = (new Vector2(shake, 0), Vector2.One, 0);
        _sprite.Clip = Area.Everything;
        _sprite.Order = item is ItemSimple or ItemSpiral || !square.CanGoOut ? Depth.Pieces : Depth.Specials;

        if (item.falling)
            Fall(item);

        if (item is not ItemSimple)
            Idle(item, moments);

        AnswerHand(moments);
        Act(item, moments);
        FollowRound(item);
        (_sprite.Offset, _sprite.Stretch, _sprite.Turn) = (_offset, _stretch, _turn);
        ShowNumber(item as itemTimeBomb);
    }

    /// <summary>Shows a picture where no piece is, or nothing.</summary>
    public void ShowRemains(Picture? picture, float size)
    {
        (_sprite.Picture, _sprite.Stretch, _sprite.Order, _shown) = (picture, new Vector2(size), Depth.Pieces, (default, -1));
        ShowNumber(null);
    }

    private void Fall(Item item)
    {
        var along = square.orderInSequence - item.WayLeft;
        var last = square.sequence[Math.Max((int)MathF.Floor(along), 0)];
        var beyond = along - last.orderInSequence;
        var place = last.Place + last.direction * beyond;

        if (along < 0)
        {
            // It comes out from behind the rail.
            _sprite.Clip = Area.Around(board.CanvasOf(last) + BoardLook.OnCanvas(last.direction), new Vector2(3 * BoardLook.Cell));
        }
        else if (last.teleportDestination is { } exit)
        {
            place = beyond < 0.5f ? place : exit.Place - exit.direction * (1 - beyond);
            _stretch *= Math.Abs(2 * beyond - 1);
        }

        _offset += BoardLook.OnCanvas(place - square.Place);
    }

    private void Idle(Item item, PieceMoments moments)
    {
        var phase = item.instanceID * 0.31f;

        switch (item.currentType)
        {
            case ItemsTypes.HORIZONTAL_STRIPED: _stretch.X *= 1 + 0.04f * Moment.Wave(0.7f, phase); break;
            case ItemsTypes.VERTICAL_STRIPED: _stretch.Y *= 1 + 0.04f * Moment.Wave(0.7f, phase); break;
            case ItemsTypes.PACKAGE: _stretch *= 1 + 0.035f * Moment.Wave(1.2f, phase); break;
            case ItemsTypes.MARMALADE: _stretch.X *= 0.95f + 0.05f * Moment.Wave(0.9f, phase); break;
            case ItemsTypes.MULTICOLOR: _turn += 8 * Moment.Wave(1.6f, phase); break;
            case ItemsTypes.TimeBomb:
                _turn += 12 * moments.Ticked.Fall(0.5f, Ease.OutElastic);
                _stretch *= ((itemTimeBomb)item).timer <= BoardLook.AlarmingMoves ? 1.05f + 0.05f * Moment.Wave(0.5f) : 1;
                break;
        }
    }

    private void AnswerHand(PieceMoments moments)
    {
        var isChosen = Game.Chosen == square;

        _lift += Math.Clamp((isChosen ? 1.12f : board.Hovered == square ? 1.06f : 1) - _lift, -Time.Delta, Time.Delta);
        _stretch *= _lift;

        if (isChosen)
            (_turn, _sprite.Order) = (_turn + 4 * Moment.Wave(0.8f), Depth.Moving);

        if (moments.Swap.At.Age < LevelManager.SwapSeconds)
        {
            _offset += BoardLook.OnCanvas(moments.Swap.From) * moments.Swap.At.Fall(LevelManager.SwapSeconds, Ease.OutSine);
            _stretch *= 1 + (moments.Swap.IsInFront ? 0.15f : -0.12f) * moments.Swap.At.Arc(LevelManager.SwapSeconds);
            _sprite.Order = moments.Swap.IsInFront ? Depth.Moving : Depth.Pieces;
        }

        if (board.HintAge is >= 0 and < 2 * HintHopSeconds && (square == Game.Tip?.From || square == Game.Tip?.To))
            _offset.Y += 8 * board.HintStrength * Math.Abs(float.SinPi(board.HintAge / HintHopSeconds));
    }

    private void Act(Item item, PieceMoments moments)
    {
        if (moments.Landed.Age < LandSeconds)
        {
            var (squash, way) = (moments.Landed.Arc(LandSeconds), Vector2.Abs(square.direction));

            _stretch *= Vector2.One + (new Vector2(way.Y, way.X) * 0.12f - way * 0.14f) * squash;
            _offset += BoardLook.OnCanvas(square.direction) * 0.06f * squash;
        }

        if (moments.Born.Age < GrowSeconds)
            _stretch *= 1 + 0.5f * moments.Born.Fall(GrowSeconds, Ease.OutBack);

        if (moments.Pair.At.Age < Item.PairSeconds)
        {
            var half = BoardLook.OnCanvas(moments.Pair.To) / 2;
            var angle = MathF.Tau * moments.Pair.At.Rise(Item.PairSeconds, Ease.InOutSine);

            _offset += half - Vector2.Transform(half, Matrix3x2.CreateRotation(angle)) * (1 - 0.4f * moments.Pair.At.Arc(Item.PairSeconds));
            (_stretch, _sprite.Order) = (_stretch * (1 + 0.3f * moments.Pair.At.Arc(Item.PairSeconds)), Depth.Moving);
        }

        if (moments.Lit.HasHappened)
        {
            _stretch *= 1 + (item is ItemPackage ? 0.4f : 0.5f) * moments.Lit.Rise(ItemPackage.FuseSeconds, Ease.OutCubic);
            _turn += item is ItemPackage ? 6 * Moment.Wave(0.07f) : 540 * moments.Lit.Age * moments.Lit.Age;
            _sprite.Order = Depth.Moving;
        }
        else if (board.Fuse.At.Age < ItemPackage.FuseSeconds && board.Fuse.Place - square.Place is var pull && pull.LengthSquared() < 3)
        {
            _offset += BoardLook.OnCanvas(pull).Normalized() * 6 * board.Fuse.At.Rise(ItemPackage.FuseSeconds);
        }
    }

    private void FollowRound(Item item)
    {
        var dropped = Math.Clamp((board.Dealt.Age - 0.04f * (square.Board.maxRows - square.row)) / GrowSeconds, 0, 1);

        (_sprite.Alpha, _sprite.Grey) = (Math.Min(3 * dropped, 1), 0);
        _offset.Y += dropped < 1 ? 90 * (1 - Ease.OutBounce.At(dropped)) : 0;

        if (item is ItemSimple && square.CanGoOut)
        {
            _stretch *= Game.gameStatus == GameState.RegenLevel
                ? Math.Clamp((LevelManager.RummageSeconds - Game.StateAge) / GrowSeconds, 0, 1)
                : board.Reshuffled.Age < GrowSeconds ? board.Reshuffled.Rise(GrowSeconds, Ease.OutBack) : 1;
        }

        if (board.End is ({ HasHappened: true } won, HasMedal: true))
        {
            _offset.Y += won.Age < 2 ? 26 * float.SinPi(Math.Clamp((won.Age % 1 - 0.07f * square.col) / GrowSeconds, 0, 1)) : 0;
        }
        else if (board.End.At.HasHappened)
        {
            _sprite.Grey = 0.85f * board.End.At.Rise(0.6f);
            _offset.Y -= 10 * board.End.At.Rise(0.6f, Ease.OutQuad);
        }
        else if (square.direction != Vector2.UnitY && square.CanGoOut && Game.TakesInput)
        {
            var nudged = (Game.IdleSeconds % DirectionHintGap - 3 - 0.07f * square.orderInSequence) / GrowSeconds;

            _offset += BoardLook.OnCanvas(square.direction).Normalized() * 10 * float.SinPi(Math.Clamp(nudged, 0, 1));
        }
    }

    private void ShowNumber(itemTimeBomb? bomb)
    {
        _number?.Visible = bomb is not null;

        if (bomb is null)
            return;

        var toPlate = _sprite.Picture!.Spots["number"] - _sprite.Picture.Size / 2;

        _number ??= board.AddSprite(null, Depth.Numbers, square.Place);
        _number.Picture = board.Art.Number(bomb.timer);
        _number.Order = _sprite.Order == Depth.Moving ? Depth.MovingNumbers : Depth.Numbers;

        // The pivot is the clock's middle, so that the number stays on its plate however the clock turns and swells.
        _number.Pivot = new Vector2(0.5f) + toPlate * new Vector2(-1, 1) / _number.Picture.Size;
        (_number.Offset, _number.Stretch, _number.Turn) = (_offset, _stretch, _turn);
        (_number.Clip, _number.Alpha) = (_sprite.Clip, _sprite.Alpha);
    }
}
