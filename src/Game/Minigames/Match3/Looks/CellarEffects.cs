using Engine.Assets.Pictures;
using Engine.Graphics;

namespace Kav.Minigames.Match3;

/// <summary>The pops, crumbs, fires and scores of the board. Speeds and lengths are in canvas units.</summary>
public sealed class CellarEffects
{
    private const float SwellSeconds = 0.06f;
    private const float GatherSeconds = 0.12f;
    private const float FireSpeed = ItemStriped.FireSpeed * BoardLook.Cell;

    /// <summary>How far a young fire's middle is behind its head, in units of the world.</summary>
    private const float FireHead = 0.95f;

    private readonly CellarArt _art;
    private readonly SpriteParticles _motes;
    private readonly Picture _spark = Theme.Current.Picture("glow/spark")!;
    private readonly Flipbook _wings;
    private readonly Flock<AnimateItems> _moths;
    private readonly Flock<FloatingText> _scores;

    public CellarEffects(FlatWorld world, CellarArt art, SceneObject parent)
    {
        (_art, _motes) = (art, world.Particles(Depth.Effects));
        _wings = new Flipbook([art["match3/fx/moth", "open"], art["match3/fx/moth", "shut"]], Seconds: 0.12f);
        _moths = new Flock<AnimateItems>(parent, "Moth", () => new AnimateItems(this, moth => _moths!.Return(moth)));
        _scores = new Flock<FloatingText>(parent, "popupScore",
            () => new FloatingText { Text = "+", Font = "rift", Life = 0.75f, Rise = 0.6f });
    }

    private static Dice Luck => Dice.Effects;

    /// <summary>A picture swells and shrinks to nothing.</summary>
    public void Vanish(Picture picture, Vector3 place)
    {
        var swell = new Mote(picture, place, SwellSeconds) { Scale = (1, 1.2f), FadesFrom = 1 };

        _motes.Emit(swell);
        _motes.Emit(swell with { Life = FieldBoard.BurstSeconds - SwellSeconds, Scale = (1.2f, 0), Delay = SwellSeconds });
    }

    /// <summary>A picture slides into the place where a special piece is born.</summary>
    public void Gather(Picture picture, Vector3 from, Vector3 to) => _motes.Emit(
        new Mote(picture, from, GatherSeconds) { Velocity = Way(from, to) / GatherSeconds, Scale = (1, 0.8f), FadesFrom = 0.7f });

    public void Pop(Vector3 place, int color) => _motes.Emit(
        new Mote(_art["match3/fx/pop"], place, 0.3f) { Scale = (0.4f, 1.3f), Color = _art.TintOf(color), Additive = 1, FadesFrom = 0.2f });

    public void Crumbs(Picture crumb, Vector3 place, int count)
    {
        for (var index = 0; index < count; index++)
        {
            _motes.Emit(new Mote(crumb, place, 0.5f)
            {
                Velocity = Luck.InsideCircle().Normalized() * Luck.Range(300f, 500f) + new Vector2(0, 160),
                Gravity = 1800,
                Turn = Luck.Range(0f, 360f),
                Spin = Luck.Range(-720f, 720f),
                FadesFrom = 0.65f,
            });
        }
    }

    public void Puff(Vector3 place, Color tint) => _motes.Emit(
        new Mote(_art["match3/fx/puff"], place, 0.4f) { Scale = (0.7f, 1.6f), Velocity = new(0, 50), Color = tint.WithAlpha(0.5f) });

    public void Sparks(Vector3 place, int count, float speed)
    {
        for (var index = 0; index < count; index++)
        {
            _motes.Emit(new Mote(_spark, place, 0.45f)
            {
                Velocity = Luck.InsideCircle().Normalized() * speed * Luck.Range(0.6f, 1f),
                Gravity = 200,
                Scale = (Luck.Range(34f, 56f) / _spark.Size.X, 0.05f),
                Color = _art.TintOf(-1),
                Additive = 1,
                FadesFrom = 0.5f,
            });
        }
    }

    /// <summary>Two fires run from a place to the ends of a line, and leave it glowing.</summary>
    public void Fire(Vector3 from, Vector3 first, Vector3 last, bool horizontal)
    {
        var (along, turn) = horizontal ? (Vector2.UnitX, 0) : (-Vector2.UnitY, 90);
        var stretch = new Vector2(Way(first, last).Length() / BoardLook.Cell + 1, 1);

        _motes.Emit(new Mote(_art["match3/fx/scorch"], (first + last) / 2, 0.35f) { Stretch = stretch, Turn = turn, Additive = 1 });
        Run(last, along, turn);
        Run(first, -along, turn + 180);

        void Run(Vector3 end, Vector2 way, float heading) => _motes.Emit(
            new Mote(_art["match3/fx/fire"], from - new Vector3(way * FireHead, 0), Way(from, end).Length() / FireSpeed + 0.1f)
            {
                Velocity = way * FireSpeed,
                Scale = (0.5f, 1.1f),
                Turn = heading,
                FadesFrom = 0.7f,
            });
    }

    public void Explosion(Vector3 place, Color tint, float size = 1)
    {
        var swell = new Mote(_art["match3/fx/blast"], place, 0.16f) { Scale = (0.3f * size, size), Color = tint, FadesFrom = 1 };

        _motes.Emit(swell);
        _motes.Emit(swell with { Life = 0.25f, Scale = (size, 1.08f * size), Delay = swell.Life, FadesFrom = 0, Additive = 0.6f });
        Sparks(place, count: 12, speed: 620);
    }

    public void Thread(Vector3 from, Vector3 to, int color, float delay, float seconds)
    {
        var (way, thread) = (Way(from, to), _art["match3/fx/thread"]);

        _motes.Emit(new Mote(thread, (from + to) / 2, seconds)
        {
            Delay = delay,
            Stretch = new Vector2(way.Length() / thread.Size.X, 1),
            Turn = -way.VectorToDeg(),
            Color = Color.Lerp(_art.TintOf(color), Color.White, 0.3f),
            Additive = 0.5f,
            FadesFrom = 0.9f,
        });
    }

    /// <summary>A picture rises out of the board, grows and fades.</summary>
    public void Lift(Picture picture, Vector3 place, float size)
    {
        _motes.Emit(new Mote(picture, place, 0.9f) { Scale = (size, 1.4f * size), Velocity = new(0, 130), FadesFrom = 0.65f });
        Sparks(place, count: 14, speed: 420);
    }

    public void Moth(Vector3 from, Vector3 to, Square target, Picture? load) => _moths.Take(from).Fly(_wings, load, to, target);

    public void Score(int value, Vector3 place, int color)
    {
        while (_scores.Live is [{ Finished: true } oldest, ..])
            _scores.Return(oldest);

        var text = _scores.Take(place);

        (text.Number, text.FontSize, text.BottomColor) = (value, value >= 150 ? 68 : 52, Color.Lerp(_art.TintOf(color), Color.White, 0.3f));
    }

    private static Vector2 Way(Vector3 from, Vector3 to) => (to - from).AsVector2() * CellarLooks.PixelsPerUnit;
}
