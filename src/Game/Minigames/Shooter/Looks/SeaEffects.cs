using Engine.Assets.Pictures;
using Engine.Graphics;

namespace Kav.Minigames.Shooter;

/// <summary>The order in which the arena shooter's sprites are drawn, from the back.</summary>
internal static class Depth
{
    public const int Water = 0;
    public const int Shore = 1;
    public const int Walls = 2;
    public const int Fog = 3;
    public const int Night = 4;
    public const int Lamplight = 5;
    public const int Wakes = 6;
    public const int Foam = 7;

    /// <summary>Gifts and mission objects, which must never hide a monster.</summary>
    public const int Missions = 8;

    /// <summary>Monsters and the tub, of which the lower on the screen is in front.</summary>
    public const int Afloat = 9;

    public const int Shots = 10;
    public const int Bursts = 11;
}

/// <summary>The splashes, rings, sparks and wakes of the sea. Sizes are shares of the pictures; ways are canvas units.</summary>
public sealed class SeaEffects(FlatWorld world)
{
    /// <summary>Rings on the water are seen at a slant.</summary>
    private static readonly Vector2 Flattened = new(1, 0.65f);

    private static readonly Color Gold = Color.FromRgb(0xFFD060);
    private static readonly Color Violet = Color.FromRgb(0xE0B8FF);
    private static readonly Color Pink = Color.FromRgb(0xFF6AA0);

    private readonly SpriteParticles _above = world.Particles(Depth.Bursts);
    private readonly SpriteParticles _onWater = world.Particles(Depth.Wakes);
    private readonly Picture _dim = Picture("splash_dim");
    private readonly Picture _fire = Picture("splash_fire");
    private readonly Picture _gold = Picture("splash_gold");
    private readonly Picture _water = Picture("splash_water");
    private readonly Picture _ring = Picture("ring");
    private readonly Picture _spark = Picture("spark");
    private readonly Picture _plank = Picture("plank");
    private readonly Picture _smoke = Picture("smoke");
    private readonly Picture _whiteWake = Picture("wake_white");
    private readonly Picture _redWake = Picture("wake_red");

    private static Dice Luck => Dice.Effects;

    public static Picture Picture(string name) => Theme.Current.Picture($"shooter/{name}")!;

    /// <summary>Makes a sprite show a template's foam, or nothing.</summary>
    public static void ShowFoam(WorldSprite sprite, Foam? foam) =>
        (sprite.Picture, sprite.Offset, sprite.Turn) = (foam?.Picture, new Vector2(0, -foam?.Drop ?? 0), foam?.Turn ?? 0);

    public void Kill(Vector3 place, bool isFiery)
    {
        Splash(isFiery ? _fire : _dim, place, 1.15f);
        Ripple(place, isFiery ? Gold : Violet);
        Sparks(place, 7);
    }

    public void Surface(Vector3 place) => Ripple(place, Pink);

    public void Dive(Vector3 place)
    {
        Splash(_water, place, 0.7f);
        Ripple(place, Color.White);
    }

    public void Gift(Vector3 place) => Splash(_gold, place, 0.7f);

    public void Point(Vector3 place)
    {
        Splash(_gold, place, 1.2f);
        Ripple(place, Gold, width: 380);
        Sparks(place, 9, reach: 1.4f);
    }

    public void Bomb(Vector3 place)
    {
        _above.Emit(new Mote(_ring, place, 0.5f) { Scale = (0.3f, 2400 / _ring.Size.X), Color = Gold, Additive = 0.6f, FadesFrom = 0.5f });
        world.Shake(14, 0.4f);
    }

    public void ShieldBreaks(Vector3 place)
    {
        Splash(_water, place, 1.6f);
        Sparks(place, 12, reach: 1.7f);
        world.Shake(8, 0.2f);
    }

    public void Wreck(Vector3 place)
    {
        for (var blast = 0; blast < 3; blast++)
            Splash(_fire, place + Angles.Direction(Luck.Range(0f, 360f)) * (0.3f * blast), 1.5f, delay: 0.1f * blast);

        Ripple(place, Gold, width: 460);
        Planks(place);
        world.Shake(12, 0.35f);
    }

    public void Sinking(Vector3 place)
    {
        Splash(_fire, place, 1.6f);
        Ripple(place, Color.White, width: 520);
        Planks(place);
        world.Shake(16, 0.4f);
    }

    /// <param name="yaw">The course of what leaves it.</param>
    public void Wake(Vector3 place, float yaw, bool isMonster)
    {
        var size = isMonster ? 0.5f : 1;

        _onWater.Emit(new Mote(isMonster ? _redWake : _whiteWake, place, 0.6f)
        {
            Scale = (1.25f * size, 2.3f * size),
            Turn = yaw,
            Color = Color.White.WithAlpha(0.8f),
        });
    }

    public void Smoke(Vector3 place) =>
        _onWater.Emit(new Mote(_smoke, place, 0.5f) { Scale = (0.7f, 1.6f), Velocity = Luck.InsideCircle() * 24 });

    public void Sparks(Vector3 place, int count, float reach = 1)
    {
        const float Seconds = 0.35f;

        for (var spark = 0; spark < count; spark++)
        {
            _above.Emit(new Mote(_spark, place, Seconds)
            {
                Velocity = Around(spark, count) * (Luck.Range(90f, 130f) * reach / Seconds),
                Scale = (Luck.Range(1.1f, 1.6f), 0.7f),
                Spin = Luck.Range(-200f, 200f),
                FadesFrom = 0.7f,
            });
        }
    }

    /// <summary>One of several directions that are spread, but not evenly, around the circle.</summary>
    private static Vector2 Around(int index, int count)
    {
        var (sin, cos) = float.SinCosPi(2 * (index + Luck.NextFloat()) / count);

        return new Vector2(cos, sin);
    }

    private void Splash(Picture picture, Vector3 place, float size, float delay = 0) =>
        _above.Emit(new Mote(picture, place, 0.3f)
        {
            Scale = (0.5f * size, 1.15f * size),
            Turn = Luck.Range(0f, 360f),
            FadesFrom = 0.5f,
            Delay = delay,
        });

    private void Ripple(Vector3 place, Color tint, float width = 260) =>
        _onWater.Emit(new Mote(_ring, place, 0.45f)
        {
            Scale = (60 / _ring.Size.X, width / _ring.Size.X),
            Stretch = Flattened,
            Color = tint,
            FadesFrom = 0.3f,
        });

    private void Planks(Vector3 place)
    {
        const int Count = 8;
        const float Seconds = 0.7f;

        for (var plank = 0; plank < Count; plank++)
        {
            _above.Emit(new Mote(_plank, place, Seconds)
            {
                Velocity = Around(plank, Count) * (Luck.Range(160f, 240f) / Seconds) + new Vector2(0, 260),
                Gravity = 740,
                Turn = Luck.Range(0f, 360f),
                Spin = Luck.Range(-720f, 720f),
                FadesFrom = 0.75f,
            });
        }
    }
}
