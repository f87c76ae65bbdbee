using Engine.Graphics;
using Engine.Physics;

namespace Kav.DevTools.Gallery;

/// <summary>What a 2D game is made of: sprites in every pose, and bodies that fall, bounce and rest.</summary>
internal sealed class SpriteShelf : IGalleryShelf
{
    private const float PixelsPerUnit = 100;
    private const string Figure = "mascot/glowing";

    private static readonly string[] Moods = ["glowing", "blazing", "flickering", "guttering"];

    public IEnumerable<GalleryPage> Pages() => [new("flat", "sprites", ShowSprites), new("flat", "bodies", _ => ShowBodies())];

    internal static FlatWorld SetStage()
    {
        var ground = WorldSprite.Create(null, Theme.PlainPicture, order: -1);

        (ground.Size, ground.Color, ground.IsFixedToScreen) = (Canvas.Core.Size, Theme.Current.Color("panel"), true);
        return FlatWorld.Create(null, PixelsPerUnit);
    }

    private static void ShowSprites(SceneObject stage)
    {
        var world = SetStage();
        var book = new Flipbook([.. Moods.Select(mood => Theme.Current.Picture($"mascot/{mood}")!)], 2);

        (string Title, Action<WorldSprite> Pose)[] cases =
        [
            ("plain", _ => { }),
            ("object turned", sprite => sprite.Object.LocalRotation = Angles.Euler(0, 0, 30)),
            ("object scaled by -1, 0.5", sprite => sprite.Object.LocalScale = new Vector3(-1, 0.5f, 1)),
            ("pivot at the foot", sprite => (sprite.Pivot, sprite.Turn) = (new Vector2(0.5f, 0), 40)),
            ("flipped", sprite => sprite.FlipY = true),
            ("tiled", sprite => (sprite.TileSize, sprite.Scroll) = (new Vector2(80), new Vector2(30, 10))),
            ("frames", sprite => sprite.Play(book)),
            ("sweep", sprite => sprite.Sweep = 0.7f),
            ("flash", sprite => sprite.Flash = 0.8f),
            ("grey", sprite => sprite.Grey = 1),
            ("additive", sprite => sprite.Additive = 1),
            ("behind a later order", sprite => WorldSprite.Create(sprite.Object, "icon/ticket", order: 1)),
        ];

        foreach (var (index, (title, pose)) in cases.Index())
        {
            var place = new Vector3(index % 4 * 3.6f - 3.6f, 3.4f - index / 4 * 3.2f, 0);
            var sprite = WorldSprite.Create(null, Figure, order: 0, place);
            var label = UiRect.Create(title, stage).Object.Add<Label>();

            sprite.Size = new Vector2(220);
            pose(sprite);
            (label.Text, label.Alignment) = (title, new Vector2(0.5f));
            label.Rect.Pin(new Vector2(0.5f), world.Camera.WorldToCanvas(place) - new Vector2(0, 140), new Vector2(340, 32));
        }
    }

    private static void ShowBodies()
    {
        var world = SetStage();

        foreach (var (x, y, width, turn) in (ReadOnlySpan<(float, float, float, float)>)
            [(2, -4.5f, 13, 0), (2, 4.5f, 13, 0), (-4.5f, 0, 9, 90), (8.5f, 0, 9, 90), (5, -1, 4, 25)])
        {
            AddBox(new Vector3(x, y, 0), new Vector2(width, 0.1f), "line").Rotation = Angles.Euler(0, 0, turn);
        }

        var crate = AddBox(new Vector3(-2, -1, 0), new Vector2(1, 2), "gold");
        var ball = WorldSprite.Create(null, "badge", order: 1);
        var spark = Theme.Current.Picture(Theme.SparkPicture)!;

        crate.Add(new Body { Gravity = new Vector3(0, -10, 0), SolidLayers = PhysicsWorld.AllLayers });
        ball.Size = new Vector2(40);
        ball.Object.Add(new CircleCollider { Radius = 0.2f });
        ball.Object.Add(new SpriteTrail { Picture = spark, Width = 60, Color = Theme.Current.Accent });
        ball.Object.Add(new Body { Velocity = new Vector3(17, 11, 0), Bounce = 1, SolidLayers = PhysicsWorld.AllLayers })
            .Collided += (_, _) => world.Particles(2).Emit(new Mote(spark, ball.Object.Position, 0.5f) { Scale = (0.2f, 1), Additive = 1 });
    }

    private static SceneObject AddBox(Vector3 place, Vector2 size, string colour)
    {
        var sprite = WorldSprite.Create(null, Theme.PlainPicture, order: 0, place);

        (sprite.Size, sprite.Color) = (size * PixelsPerUnit, Theme.Current.Color(colour));
        return sprite.Object.Add(new BoxCollider { Size = new Vector3(size, 1) }).Object;
    }
}
