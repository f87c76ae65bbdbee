/*
 * Draws the paddle as two sprites, the walker and the yoke. Bounce, Catch, Stumble and Cheer note
 * the moment of an event, and OnLateUpdate works out the poses from the age of those moments.
 * Position, width, skill and respawn are read from the paddle in every frame, so a change there
 * needs no call here.
 */
using Engine.Assets.Pictures;
using Engine.Graphics;

namespace Kav.Minigames.Bricks;

/// <summary>Knellby and his yoke: he walks under the paddle, gives way under the ball, and shows its size and skill.</summary>
public sealed class PaddleLook(Paddle paddle, BricksEffects effects) : Component
{
    private const float StrideLength = 40;
    private const float ShortestStride = 0.06f;
    private const float FeetBelow = 160;
    private const float BlinkSeconds = 1;
    private const float CatchSeconds = 0.15f;

    private static readonly Color Teal = Color.FromRgb(0x6FF0E0);
    private static readonly Color Harm = Color.FromRgb(0xFF2A4A);

    private readonly Dictionary<string, Picture> _pictures = [];
    private WorldSprite _knellby = null!;
    private WorldSprite _yoke = null!;
    private (Moment At, float Side) _bounce;
    private (Moment At, bool IsHarmful) _catch;
    private (Moment At, float From, float To) _resize = (default, Paddle.MiddleWidth, Paddle.MiddleWidth);
    private (Moment At, float Way, bool IsSecondFoot) _stride;
    private Moment _moved;
    private Moment _stumble;
    private Moment _cheer;
    private float _lastX;

    public void Bounce(Vector3 spot, float hitFactor)
    {
        // The hit factor is 0.5 at the paddle's right end and -0.5 at its left, so doubling it
        // spans -1 to 1. A ball 0.53 right of the middle of a paddle 2.12 wide gives 0.25, and a
        // Side of 0.5.
        _bounce = (Moment.Now, Math.Clamp(hitFactor * 2, -1, 1));
        effects.Chime(spot, size: 0.5f, seconds: 0.18f, Teal);
    }

    public void Catch(ItemData item, Vector3 place)
    {
        // Divided by CatchSeconds below, this way becomes the velocity that covers it in just that
        // time.
        var way = (Object.Position - place).AsVector2() * effects.PixelsPerUnit;

        _catch = (Moment.Now, item.IsHarmful);
        effects.Emit(new Mote(effects.PictureOf(item), place, CatchSeconds)
        {
            Velocity = way / CatchSeconds,
            Scale = (1, 0.2f),
            FadesFrom = 0.8f,
        });
    }

    public void Stumble() => _stumble = Moment.Now;

    public void Cheer() => _cheer = Moment.Now;

    protected override void OnCreated()
    {
        _knellby = WorldSprite.Create(Object, "bricks/knellby_stand", Depth.Paddle);
        _knellby.Pivot = new Vector2(0.5f, 0.5f - FeetBelow / _knellby.Picture!.Size.Y);
        _yoke = WorldSprite.Create(Object, null, Depth.Paddle);
    }

    protected override void OnLateUpdate()
    {
        var give = _bounce.At.Fall(0.18f, Ease.OutBack);
        // One whole sine wave without its sign makes two hops and ends on the ground.
        var hop = 44 * Math.Abs(float.SinPi(2 * _cheer.Rise(0.7f)));
        var alpha = paddle.IsRespawnFlag ? 0.45f : 1;

        Walk();
        _knellby.Stretch = Vector2.Lerp(Vector2.One, new Vector2(1.1f, 0.88f), give);
        (_knellby.Offset, _knellby.Alpha) = (new Vector2(0, hop - FeetBelow), alpha);

        if (paddle.Width != _resize.To)
            _resize = (Moment.Now, _resize.To, paddle.Width);

        _yoke.Picture = Picture(YokeAddress());
        // The new picture is shown at once, so it starts out stretched to the old width: from 2.12
        // to 2.69 it grows from 0.79 of its width to 1.
        _yoke.Stretch = new Vector2(float.Lerp(_resize.From / _resize.To, 1, _resize.At.Rise(0.2f, Ease.OutBack)), 1);
        (_yoke.Offset, _yoke.Turn, _yoke.Flash) = (new Vector2(0, hop - 8 * give), 4 * _bounce.Side * give, _catch.At.Fall(0.25f));
        _yoke.Color = Color.Lerp(Color.White, Harm, _catch.IsHarmful ? _yoke.Flash : 0).WithAlpha(alpha);
    }

    private void Walk()
    {
        var way = (paddle.X - _lastX) * effects.PixelsPerUnit;

        _lastX = paddle.X;
        _stride.Way += Math.Abs(way);

        if (way != 0)
            (_moved, _knellby.FlipX) = (Moment.Now, way < 0);

        // A step needs both the distance and the time, so a fast paddle can't make his feet
        // flicker.
        if (_stride is { Way: >= StrideLength, At.Age: >= ShortestStride })
            _stride = (Moment.Now, 0, !_stride.IsSecondFoot);

        // The order is the priority: a stumble hides the walk, and he stands only after 0.1
        // seconds without a move.
        _knellby.Picture = Picture(
            _stumble.Age < 0.9f ? "bricks/knellby_oops"
            : _moved.Age > 0.1f ? "bricks/knellby_stand"
            : _stride.IsSecondFoot ? "bricks/knellby_step_b" : "bricks/knellby_step_a");
    }

    private string YokeAddress()
    {
        // In the last second the wave turns the skill's picture off and on. While it is off, the
        // choice below falls through to the width, which is the middle one for both skills.
        var showsSkill = paddle.Duration > BlinkSeconds || Moment.Wave(0.2f) > 0;

        return paddle switch
        {
            { IsMagnet: true } when showsSkill => "bricks/yoke_magnet",
            { IsMissile: true } when showsSkill => "bricks/yoke_rockets",
            { Width: Paddle.SmallWidth } => "bricks/yoke_small",
            { Width: Paddle.BigWidth } => "bricks/yoke_big",
            _ => "bricks/yoke_middle",
        };
    }

    private Picture Picture(string address) =>
        _pictures.TryGetValue(address, out var known) ? known : _pictures[address] = BricksEffects.Picture(address);
}
