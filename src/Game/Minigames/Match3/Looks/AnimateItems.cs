using Engine.Assets.Pictures;
using Engine.Graphics;

namespace Kav.Minigames.Match3;

/// <summary>Something that flies a curve and drops sparks: a moth, or a piece on its way to the goal that wanted it.</summary>
/// <param name="gone">Called on arrival.</param>
public sealed class AnimateItems(CellarEffects effects, Action<AnimateItems> gone) : Component
{
    private const float Bow = 160 / CellarLooks.PixelsPerUnit;
    private const float SparkGap = 0.03f;

    private WorldSprite _sprite = null!;
    private WorldSprite _load = null!;
    private (Vector3 From, Vector3 Bend, Vector3 To) _way;
    private (Square Square, Action<Square>? Call) _arrival;
    private Moment _started;
    private Moment _sparked;

    /// <summary>From where it was put. A flipbook flies head first.</summary>
    public void Fly(Flipbook wings, Picture? load, Vector3 to, Square target)
    {
        Fly(wings.Frames[0], to, target, null);
        _sprite.Play(wings);
        _load.Picture = load;
    }

    public void Fly(Picture picture, Vector3 to, Square square, Action<Square>? callback)
    {
        var from = Object.Position;
        var aside = new Vector3(to.Y - from.Y, from.X - to.X, 0).Normalized() * (Dice.Effects.Chance(0.5) ? 2 : -2) * Bow;

        (_way, _arrival, _started) = ((from, (from + to) / 2 + aside, to), (square, callback), Moment.Now);
        (_sprite.Picture, _sprite.Turn, _load.Picture) = (picture, 0, null);
    }

    protected override void OnCreated()
    {
        _load = Object.Add(new WorldSprite { Order = Depth.Effects, Stretch = new Vector2(0.7f), Offset = new Vector2(0, -48) });
        _sprite = Object.Add(new WorldSprite { Order = Depth.Fliers });
    }

    protected override void OnLateUpdate()
    {
        var share = _started.Rise(ItemMarmalade.FlightSeconds, Ease.InOutSine);
        var (early, late) = (Vector3.Lerp(_way.From, _way.Bend, share), Vector3.Lerp(_way.Bend, _way.To, share));

        Object.Position = Vector3.Lerp(early, late, share);
        _sprite.Stretch = new Vector2(1 - 0.3f * share + 0.3f * float.SinPi(share));

        if (_sprite.Playing is not null)
            _sprite.Turn = float.RadiansToDegrees(MathF.Atan2(late.X - early.X, late.Y - early.Y));

        if (_sparked.Age >= SparkGap)
        {
            _sparked = Moment.Now;
            effects.Sparks(Object.Position, count: 1, speed: 60);
        }

        if (_started.Age < ItemMarmalade.FlightSeconds)
            return;

        effects.Pop(_way.To, color: -1);
        MiniGameSoundBase.Instance.PlaySoundLimitByName("snd_arrive");
        _arrival.Call?.Invoke(_arrival.Square);
        gone(this);
    }
}
