/*
 * Sets up a fixed battle scene from two tables of figures, with a camera, an arena, ground shapes,
 * damage numbers and shots in flight. Show builds it all once; after that AddFigure's handler
 * keeps each clip going by starting it again whenever it completes. Nothing here computes hits or
 * damage, so all positions and values are written out by hand and have to agree with each other.
 */
using Engine.Graphics;

namespace Kav.DevTools.Gallery;

/// <summary>A fight without rules, played over and over, which shows an arena with all that a battle puts into it.</summary>
internal static class SampleFight
{
    private static readonly Vector3 Centre = new(0, 0, 16.5f);

    /// <summary>
    /// Key names the figure and Clip the animation it repeats. Effect is a name under "fx/", or
    /// null for none.
    /// </summary>
    private static readonly (string Key, float X, float Z, float Yaw, string Clip, string? Effect)[] Heroes =
    [
        ("knellby", 0.3f, 20, 12, "attack0", null), ("linstock", -4.3f, 19, -18, "attack0", "slash_fire"),
        ("wenna", 4.6f, 15.4f, 16, "attack0", null), ("tisane", -2.6f, 14.6f, 8, "autoskill", "heal"),
        ("noctuelle", 1.6f, 13.8f, 14, "attack0", "muzzle_dark"), ("argand", -5.8f, 17.6f, 10, "idle", null),
    ];

    private static readonly (string Key, float X, float Z, float Yaw, string Clip, string? Effect, int Grade)[] Foes =
    [
        ("lord_curfew", 0.4f, 29.6f, 184, "warning", null, 4), ("ashhound", -4.9f, 21.4f, 165, "hit", null, 0),
        ("gloamling", 0.9f, 22, 190, "hit", "burn", 0), ("gloamling", -1.6f, 23.2f, 170, "run", null, 0),
        ("gloam_matron", -4.4f, 26, 172, "run", null, 1), ("clinker", 5.9f, 23, 205, "warning", null, 2),
        ("sootwing", 7.2f, 19.8f, 230, "attack0", null, 0), ("snufferman", 3.2f, 25, 190, "idle", "burst_dark", 0),
        ("sergeant_bucket", -7.6f, 24, 150, "run", null, 3),
    ];

    public static void Show(string arena)
    {
        // Works out to an eye at (0, 8.3, 4) that looks at (0, 0.9, 21.3), between the heroes and
        // the foes.
        AddCamera(Centre + new Vector3(0, 8.3f, -12.5f), Centre + new Vector3(0, 0.9f, 4.8f));
        Arena.Create(arena, new Vector2(20, 50));

        foreach (var (key, x, z, yaw, clip, effect) in Heroes)
        {
            var hero = AddFigure(key, new Vector3(x, 0, z), yaw, clip, effect);
            var color = Color.From(new Vector4(hero.Model!.Color, 1));

            // Spirits get no team ring. The others wear one in the colour of their model.
            if (!hero.IsSpirit)
                hero.Object.Add(new GroundShape { Kind = GroundShapeKind.TeamRing, Radius = 0.66f, Fill = 0.7f, Color = color });
        }

        foreach (var (key, x, z, yaw, clip, effect, grade) in Foes)
        {
            var foe = AddFigure(key, new Vector3(x, 0, z), yaw, clip, effect);
            var gem = Color.From(new Vector4(foe.Model!.Color, 1));
            // A child of the foe, raised by the height of its model, so the bar sits at the top of
            // small and large foes alike and moves with them.
            new SceneObject("Bar", foe.Object) { LocalPosition = Vector3.UnitY * foe.Model.Height }
                .Add(new HealthBar { Grade = grade, Value = 0.7f, GemColor = gem });
        }

        At(new Vector3(-0.2f, 0, 17.3f)).Add(new GroundShape { Radius = 2.3f, Fill = 0.6f });
        // Shares the position and yaw of the clinker in Foes, so that the fan spreads out from it.
        // Move both together.
        At(new Vector3(5.9f, 0, 23), 205).Add(new GroundShape { Kind = GroundShapeKind.Fan, Radius = 4.4f, Angle = 68, Fill = 0.45f });
        // The two numbers hang beside the ashhound and the first gloamling, which play "hit". They
        // do not follow if those rows change.
        At(new Vector3(-4.7f, 2, 21.4f)).Add(new FloatingText { Number = 1284, FontSize = 62, Burst = true });
        At(new Vector3(1.2f, 1.6f, 22)).Add(new FloatingText { Number = 342 });
        Effect.Play("fx/arrow_wind", new Vector3(5.6f, 1.1f, 18.6f), 16);
        Effect.Play("fx/bolt_dark", new Vector3(2.5f, 1.2f, 19), 12);
    }

    public static Camera AddCamera(Vector3 eye, Vector3 target)
    {
        var carrier = At(eye);
        // LookAt needs the carrier to be in its place already, as the direction depends on where
        // it stands.
        carrier.LookAt(target);
        return carrier.Add<Camera>();
    }

    private static SceneObject At(Vector3 position, float yaw = 0) => new("Sample") { Position = position, Yaw = yaw };

    private static Figure AddFigure(string key, Vector3 position, float yaw, string clip, string? effect)
    {
        var figure = Figure.Create($"figure/{key}");
        (figure.Object.Position, figure.Object.Yaw) = (position, yaw);
        figure.Play(clip);
        // Starts the same clip again at its end, so that a clip which plays only once goes on too.
        figure.Completed += _ => figure.Play(clip);

        if (effect is not null)
            Effect.Play($"fx/{effect}", position, yaw).Loop = true;

        return figure;
    }
}
