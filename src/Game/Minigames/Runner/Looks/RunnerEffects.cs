using Engine.Assets.Pictures;
using Engine.Graphics;
using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>The runner's puffs, sparks and fireworks. Sizes are shares of the pictures as they were drawn.</summary>
public sealed class RunnerEffects(FlatWorld world)
{
    private readonly Picture _puff = Load("puff"), _soot = Load("soot"), _spark = Load("spark");
    private readonly Picture _streak = Load("streak"), _rocket = Load("rocket"), _pull = Load("pull");
    private readonly Picture[] _bursts = [Load("burst_gold"), Load("burst_teal"), Load("burst_pink")];
    private readonly SpriteParticles _dust = world.Particles((int)RunnerDepth.Dust);
    private readonly SpriteParticles _lights = world.Particles((int)RunnerDepth.Effect);

    /// <summary>The colours of a firework.</summary>
    public enum Tone { Gold, Teal, Pink }

    private static Dice Luck => Dice.Effects;

    private static Vector2 RoadVelocity => new(-RunnerMapManager.Instance.ScrollSpeed, 0);

    /// <summary>Dust that stays behind with the road.</summary>
    public void Puffs(Vector3 place, int count = 1, float size = 1, float delay = 0)
    {
        for (var puff = 0; puff < count; puff++)
        {
            _dust.Emit(new Mote(_puff, place + new Vector3((puff - (count - 1) / 2f) * 44, 0, 0), 0.4f)
            {
                Velocity = RoadVelocity * 0.8f + new Vector2(0, 50) + Luck.InsideCircle() * 50,
                Scale = (0.4f * size, size),
                Turn = Luck.Range(-20f, 20f),
                FadesFrom = 0.2f,
                Delay = delay,
            });
        }
    }

    public void Soot(Vector3 place, int count)
    {
        for (var puff = 0; puff < count; puff++)
        {
            var velocity = RoadVelocity + new Vector2(Luck.Range(-320f, 320f), Luck.Range(60f, 320f));

            _lights.Emit(
                new Mote(_soot, place, 0.5f) { Velocity = velocity, Scale = (0.4f, 1.1f), Spin = Luck.Range(-90f, 90f), FadesFrom = 0.3f });
        }
    }

    /// <param name="drift">The share of the road's speed with which they stay behind.</param>
    public void Sparks(Vector3 place, int count = 1, float drift = 0.6f)
    {
        for (var spark = 0; spark < count; spark++)
        {
            _lights.Emit(new Mote(_spark, place, Luck.Range(0.25f, 0.45f))
            {
                Velocity = RoadVelocity * drift + new Vector2(0, 120) + Luck.InsideCircle() * 280,
                Gravity = 700,
                Scale = (Luck.Range(0.7f, 1.2f), 0.3f),
                Spin = Luck.Range(-300f, 300f),
                FadesFrom = 0.5f,
            });
        }
    }

    public void Burst(Tone tone, Vector3 place, float size = 1, float delay = 0) =>
        _lights.Emit(new Mote(_bursts[(int)tone], place, 0.45f)
        {
            Scale = (0.25f * size, 1.15f * size),
            Turn = Luck.Range(0f, 360f),
            FadesFrom = 0.45f,
            Delay = delay,
        });

    /// <summary>Bursts that go off one after the other, scattered round a place.</summary>
    public void Fireworks(Vector3 middle, Vector2 spread, int count, float seconds)
    {
        for (var burst = 0; burst < count; burst++)
            Burst(
                (Tone)(burst % 3), middle + new Vector3(Luck.InsideCircle() * spread, 0), Luck.Range(0.9f, 1.6f), burst * seconds / count);
    }

    /// <summary>A line of speed that crosses the screen.</summary>
    public void Streak() =>
        _lights.Emit(new Mote(_streak, new Vector3(ScreenEdge + 300, Luck.Range(40f, 720f), 0), 0.6f)
        {
            Velocity = new Vector2(-4400, 0),
            Stretch = new Vector2(Luck.Range(-1.6f, -0.9f), 1),
            FadesFrom = 0.9f,
        });

    /// <summary>A ring that shrinks onto a place.</summary>
    public void Pull(Vector3 place) =>
        _lights.Emit(new Mote(_pull, place, 0.5f) { Scale = (2.2f, 0.7f), Color = Color.White.WithAlpha(0.5f), FadesFrom = 0.2f });

    public void Rocket(Vector3 from, Vector3 to, float seconds)
    {
        const int Trail = 7;

        var way = (to - from).AsVector2();
        var turn = -way.VectorToDeg();

        _lights.Emit(new Mote(_rocket, from, seconds) { Velocity = way / seconds, Turn = turn, FadesFrom = 0.99f });

        for (var puff = 0f; puff < Trail; puff++)
            Puffs(Vector3.Lerp(from, to, puff / Trail), size: 0.8f, delay: seconds * puff / Trail);
    }

    private static Picture Load(string name) => Theme.Current.Picture($"runner/fx/{name}")!;
}
