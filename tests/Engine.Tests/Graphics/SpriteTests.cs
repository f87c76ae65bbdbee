/*
 * Checks where sprites land on the canvas by building a DrawList and reading its vertices and
 * runs. Each test creates a FlatWorld first, at 100 canvas pixels to the world unit; it sits on
 * the main camera's object, where some poses look it up. Sprite and Page then make a picture of
 * 200 by 100 on its own object, time is advanced if needed, and Draw collects the result.
 */
using Engine.Assets.Pictures;
using Engine.Graphics;
using Engine.Physics;

namespace Engine.Tests.Graphics;

public sealed class SpriteTests : EngineTest
{
    /// <summary>Where the top left corner of a picture of 200 by 100 is drawn, when its object stands at (100, 0) of the canvas.</summary>
    private static readonly Dictionary<string, (Action<WorldSprite> Pose, Vector2 Corner)> Poses = new()
    {
        ["plain"] = (_ => { }, new(0, 50)),
        ["object turned"] = (sprite => sprite.Object.Rotation = Angles.Euler(0, 0, 90), new(50, -100)),
        ["object scaled by -3"] = (sprite => sprite.Object.LocalScale = new Vector3(-3), new(400, -150)),
        ["parent scaled"] = (sprite => sprite.Object.SetParent(new SceneObject("parent") { LocalScale = new Vector3(2) }), new(0, 100)),
        ["pivot"] = (sprite => sprite.Pivot = new Vector2(0.25f, 0), new(50, 100)),
        ["flipped about the pivot"] = (sprite => (sprite.Pivot, sprite.FlipX) = (new Vector2(0.25f, 0), true), new(150, 100)),
        ["picture turned and moved"] = (sprite => (sprite.Turn, sprite.Offset) = (90, new Vector2(0, 7)), new(150, 107)),
        ["camera moved"] = (_ => Camera.Main!.Object.Get<FlatWorld>()!.Focus = Vector3.UnitY, new(0, -50)),
        ["fixed to the screen"] = (
            sprite => (Camera.Main!.Object.Get<FlatWorld>()!.Focus, sprite.IsFixedToScreen) = (Vector3.UnitY, true), new(0, 50)),
    };

    public static TheoryData<string> PoseNames => [.. Poses.Keys];

    /// <summary>
    /// Plain: the centre is at (100, 0) and y points up, so half the size away lies (0, 50).
    /// Turning the object by 90 goes counterclockwise and takes the offset (-100, 50) to (-50,
    /// -100). Turn goes clockwise and takes it to (50, 100), and Offset then adds its 7 pixels
    /// unturned, which gives (150, 107).
    /// </summary>
    [Theory]
    [MemberData(nameof(PoseNames))]
    public void A_sprite_is_drawn_with_its_whole_transform(string name)
    {
        FlatWorld.Create(null, 100);
        Poses[name].Pose(Sprite("a", Vector3.UnitX));

        // The corner is found by its texture coordinate, not its index, so a flip or a negative
        // scale shows up as a moved corner.
        var corner = Assert.Single(Draw().Vertices.ToArray(), vertex => vertex.Uv == Vector2.Zero);

        Assert.Equal(0, Vector2.Distance(Poses[name].Corner, corner.Position), 0.01f);
    }

    [Fact]
    public void Seen_from_above_sprites_lie_on_the_ground_and_the_pointer_finds_them()
    {
        var world = FlatWorld.Create(null, 100, isUpright: false);

        Sprite("a", new Vector3(1, 0, 2)).Object.Yaw = 90;

        // A yaw of 90 turns clockwise as seen from above: the corner offset (-100, 50) becomes
        // (50, 100) around the centre (100, 200).
        Assert.Equal(0, Vector2.Distance(new Vector2(150, 300), Draw().Vertices[0].Position), 0.01f);
        Assert.Equal(0, Vector3.Distance(new Vector3(1, 0, 2), world.ToWorld(new Vector2(100, 200))), 0.001f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-12345.5f)]
    [InlineData(70)]
    public void Tiles_cover_the_rectangle_exactly_however_far_they_have_scrolled(float scroll)
    {
        FlatWorld.Create(null, 100);

        var sprite = Sprite("a");

        (sprite.Size, sprite.TileSize, sprite.Scroll) = (new Vector2(700, 250), new Vector2(200, 100), new Vector2(scroll));

        var corners = Draw().Vertices.ToArray();

        // Corners 1 and 3 of a quad are opposite, so their difference is its size. Tiles cut at
        // the edge must still add up to 175000 square pixels; a gap or an overlap would change the
        // sum.
        Assert.Equal(700 * 250, corners.Chunk(4).Select(quad => quad[1].Position - quad[3].Position).Sum(size => size.X * size.Y), 5f);
        Assert.All(corners, corner => Assert.InRange(corner.Uv.X, -0.001f, 1.001f));
    }

    [Fact]
    public void Sprites_are_drawn_by_order_then_by_height_and_frames_follow_scaled_time()
    {
        FlatWorld.Create(null, 100);
        Sprite("front").Order = 2;

        var (low, high, book) = (Sprite("low", -Vector3.UnitY), Sprite("high"), Sprite(""));

        (low.SortsByHeight, high.SortsByHeight, book.Order) = (true, true, -1);
        // The 0.3 seconds are for the whole book, 0.1 a page. Nine frames of 1/60 make 0.15
        // seconds, which is page two, and it must still show after sixty frames at scale 0.
        book.Play(new Flipbook([Page("one"), Page("two"), Page("three")], 0.3f, Loops: false));
        Tick(9);
        Time.Scale = 0;
        Tick(60);
        Assert.Equal(["two", "high", "low", "front"], Draw().Runs.ToArray().Select(run => run.Texture.Page));

        Time.Scale = 1;
        Tick(60);
        Assert.Equal(("three", true), (book.Picture!.Page, book.HasFinished));
    }

    [Fact]
    public void A_body_in_fixed_steps_is_drawn_evenly_at_any_frame_rate()
    {
        FlatWorld.Create(null, 100, Clock.Fixed);

        var sprite = Sprite("a");

        sprite.BlendsFixedSteps = true;
        // 1.44 units a second are 144 pixels, so one pixel a frame at 144 frames. Such a frame is
        // shorter than a fixed step, so unblended the sprite would stand still in some frames and
        // jump in others.
        sprite.Object.Add(new Body { Velocity = Vector3.UnitX * 1.44f });
        Tick(10, 1f / 144);

        for (var frame = 0; frame < 20; frame++)
        {
            var before = Draw().Vertices[0].Position.X;

            Tick(1, 1f / 144);
            Assert.Equal(1, Draw().Vertices[0].Position.X - before, 0.01f);
        }
    }

    private static Picture Page(string name) =>
        new() { Name = name, Page = name, PageWidth = 200, PageHeight = 100, Texels = new TexelRect(0, 0, 200, 100), Scale = 1 };

    private static WorldSprite Sprite(string page, Vector3 place = default) =>
        new SceneObject(page) { Position = place }.Add(new WorldSprite { Picture = Page(page) });

    private static DrawList Draw()
    {
        var list = new DrawList();

        list.Build();
        return list;
    }
}
