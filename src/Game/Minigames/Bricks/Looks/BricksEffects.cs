using Engine.Assets.Pictures;
using Engine.Graphics;

namespace Kav.Minigames.Bricks;

/// <summary>The order in which the brick-breaker's sprites are drawn, from the back.</summary>
internal static class Depth
{
    public const int Sky = 0;
    public const int Town = 1;
    public const int Room = 2;
    public const int Bricks = 3;
    public const int Boss = 4;
    public const int Items = 5;
    public const int Paddle = 6;
    public const int Tower = 7;
    public const int Trails = 8;
    public const int Balls = 9;
    public const int Bursts = 10;
}

/// <summary>The chimes, shards, dust and shakes of the field. Sizes are shares of the pictures as they were drawn.</summary>
public sealed class BricksEffects(FlatWorld world)
{
    private readonly Picture _chime = Picture("bricks/chime");
    private readonly Picture _dust = Picture("bricks/dust");
    private readonly Picture[] _shards = [Picture("bricks/shard_a"), Picture("bricks/shard_b")];
    private readonly Dictionary<(string, int, string), Picture?> _numbered = [];
    private readonly SpriteParticles _motes = world.Particles(Depth.Bursts);

    public float PixelsPerUnit => world.Camera.PixelsPerUnit;

    private static Dice Luck => Dice.Effects;

    public static Picture Picture(string address) => Theme.Current.Picture(address)!;

    public Picture PictureOf(ItemData item) => Numbered("item", item.Index, "")!;

    /// <summary>A brick as it looks after some hits. A kind without pictures of damage stays whole.</summary>
    public Picture PictureOf(BlockData block, int hits) =>
        Numbered("brick", block.Index, hits switch { 0 => "", 1 => "_cracked", _ => "_split" }) ?? PictureOf(block, hits - 1);

    public void Shake(float strength, float seconds) => world.Shake(strength, seconds);

    public void Emit(in Mote mote) => _motes.Emit(mote);

    public void Chime(Vector3 place, float size, float seconds, Color? tint = null, float delay = 0) =>
        Emit(new Mote(_chime, place, seconds)
        {
            Scale = (size / 2, size),
            Color = tint ?? Color.White,
            Additive = 1,
            Delay = delay,
            FadesFrom = 0.3f,
        });

    public void Shards(Vector3 place, Color tint, int count)
    {
        for (var shard = 0; shard < count; shard++)
        {
            var size = Luck.Range(0.6f, 1.1f);

            Emit(new Mote(Luck.Pick(_shards), place, Luck.Range(0.45f, 0.6f))
            {
                Velocity = Luck.InsideCircle().Normalized() * Luck.Range(250f, 450f) + new Vector2(0, 80),
                Gravity = 1600,
                Scale = (size, size),
                Turn = Luck.Range(0f, 360f),
                Spin = Luck.Range(-720f, 720f),
                Color = tint,
                FadesFrom = 0.6f,
            });
        }
    }

    public void Dust(Vector3 place, int count = 3, float size = 1)
    {
        for (var puff = 0; puff < count; puff++)
        {
            Emit(new Mote(_dust, place, 0.5f)
            {
                Velocity = Luck.InsideCircle() * 110 * size,
                Scale = (0.7f * size, 1.5f * size),
                Turn = Luck.Range(0f, 360f),
                Color = Color.White.WithAlpha(0.3f),
            });
        }
    }

    private Picture? Numbered(string family, int number, string ending) =>
        _numbered.TryGetValue((family, number, ending), out var known)
            ? known
            : _numbered[(family, number, ending)] = Theme.Current.FindPicture($"bricks/{family}_{number}{ending}");
}
