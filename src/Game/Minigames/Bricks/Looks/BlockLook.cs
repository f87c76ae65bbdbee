using Engine.Graphics;

namespace Kav.Minigames.Bricks;

/// <summary>How a brick arrives, cracks and breaks. It is switched off while the brick stands still.</summary>
/// <param name="gone">Called when nothing is left of a broken brick.</param>
public sealed class BlockLook(BricksEffects effects, Action gone) : Component
{
    private const float BreakSeconds = 0.2f;
    private const float SwellSeconds = 0.05f;
    private const float LongestMotion = 0.3f;

    private static readonly Color Lost = Color.FromRgb(0xFF2A5A);

    private WorldSprite _sprite = null!;
    private BlockData _whole = null!;
    private (Moment At, Vector2 From, float Seconds) _move;
    private Moment _dropped;
    private Moment _popped;
    private Moment _cracked;
    private Moment _broken;
    private Moment _latest;

    public void Setup(BlockData data)
    {
        (_move, _dropped, _popped, _cracked, _broken) = (default, default, default, default, default);
        (_whole, _sprite.Picture) = (data, effects.PictureOf(data, hits: 0));
    }

    public void DropIn(float delay) => _move = (_dropped = Wake(delay), new Vector2(0, 40), 0.25f);

    public void Pop() => _popped = Wake();

    public void SlideDown(float way) => _move = (Wake(), new Vector2(0, way), 0.15f);

    public void Nudge(Vector2 way) => _move = (Wake(), way, 0.12f);

    /// <param name="push">The direction of the blow.</param>
    public void PlayCrushed(int hardnessLeft, Vector2 push)
    {
        _sprite.Picture = effects.PictureOf(_whole, _whole.Hardness - hardnessLeft);
        _cracked = Wake();
        Nudge(push * 4);
        effects.Shards(Object.Position, _whole.Tint, 3);
    }

    public void PlayDestroy(bool isLost)
    {
        var (place, isHard) = (Object.Position, _whole.Hardness > 1);

        _broken = Wake();
        effects.Chime(place, size: 1, seconds: 0.22f, isLost ? Lost : null);
        effects.Shards(place, isLost ? Lost : _whole.Tint, isHard ? 14 : 7);
        effects.Dust(place);
        effects.Shake(isHard ? 5 : 2, isHard ? 0.12f : 0.06f);
    }

    protected override void OnCreated() => _sprite = Object.Add(new WorldSprite { Order = Depth.Bricks });

    protected override void OnLateUpdate()
    {
        var size = !_broken.HasHappened ? _popped.Rise(0.2f, Ease.OutBack)
            : _broken.Age < SwellSeconds ? float.Lerp(1, 1.15f, _broken.Rise(SwellSeconds))
            : 1.15f * (1 - Vectors.InverseLerp(SwellSeconds, BreakSeconds, _broken.Age));

        _sprite.Stretch = new Vector2(size);
        _sprite.Offset = _move.From * _move.At.Fall(_move.Seconds, Ease.OutCubic);
        _sprite.Alpha = _dropped.Rise(0.12f);
        _sprite.Flash = _broken.HasHappened || _cracked.Age < 0.05f ? 1 : 0;
        Enabled = _latest.Age < LongestMotion;

        if (_broken is { HasHappened: true, Age: >= BreakSeconds })
            gone();
    }

    private Moment Wake(float delay = 0)
    {
        Enabled = true;
        return _latest = Moment.In(delay);
    }
}
