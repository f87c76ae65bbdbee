using Engine.Audio;
using Engine.Graphics;
using Engine.Physics;
using Game.Tests.Screens;
using Kav.Assets;
using Kav.Framework.Components;

namespace Game.Tests.Framework;

public sealed class SmallComponentTests : IDisposable
{
    private readonly UiBench _bench = new();

    public void Dispose() => _bench.Dispose();

    [Theory]
    [InlineData(12_345, "12K")]
    [InlineData(9999, "9999")]
    [InlineData(0, "0")]
    [InlineData(1, "")]
    [InlineData(long.MaxValue, "9223372T")]
    public void A_sprite_number_reads_from_left_to_right_and_is_centred(long value, string expected)
    {
        var number = new SceneObject("Number").Add<CSpriteNumber>();
        number.SetUp(short_: true, 77, "gold_", new SpriteAtlas("numerals"));
        number.SetNumber(value);
        number.SetCommaUse(false);
        number.SetNumber(5);
        number.SetCommaUse(true);

        var shown = number.Object.AllInChildren<WorldSprite>().OrderBy(sprite => sprite.Object.Position.X).ToList();
        var edge = -shown.Sum(sprite => sprite.Picture!.Size.X) / 2;

        Assert.Equal(expected, string.Concat(shown.Select(sprite => sprite.Picture!.Name[^1])), ignoreCase: true);

        foreach (var sprite in shown)
        {
            Assert.Equal(edge + sprite.Picture!.Size.X / 2, sprite.Object.Position.X * 100, 0.1f);
            edge += sprite.Picture.Size.X;
        }
    }

    [Fact]
    public void Credits_wait_stand_still_under_the_finger_and_end_once()
    {
        var root = UiBench.Make("<trs size='400 500'><AutoScrolling Speed='500'/><sv at='fill' content='400 1000'/></trs>");
        var (view, ends) = (root.InChildren<ScrollView>()!, 0);

        root.Get<AutoScrolling>()!.Init(() => ends++);
        _bench.Pilot.Run(0.9f);
        _bench.Pilot.Press(Vector2.Zero);
        _bench.Pilot.Run(1);
        Assert.Equal(1, view.VerticalPosition);

        _bench.Pilot.Release();
        _bench.Pilot.Run(1);
        Assert.Equal((0.5, 0), (Math.Round(view.VerticalPosition, 1), ends));

        _bench.Pilot.Run(2);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void Credits_that_were_hidden_while_held_roll_again()
    {
        var root = UiBench.Make("<trs size='400 500'><AutoScrolling Speed='500'/><sv at='fill' content='400 1000'/></trs>");
        var (credits, ends) = (root.Get<AutoScrolling>()!, 0);

        credits.Init(null);
        _bench.Pilot.Press(Vector2.Zero);
        root.SetActive(false);
        _bench.Pilot.Release();
        root.SetActive(true);

        credits.Init(() => ends++);
        _bench.Pilot.Run(4);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void A_drag_is_told_in_shares_of_the_rectangle_also_beyond_its_edge()
    {
        var receiver = UiBench.Make("<touch is='UIEventReceiver' at='c' size='200 100' pivot='0 0'/>").Get<UIEventReceiver>()!;
        var (bounds, points) = (receiver.Rect.CanvasBounds, new List<Vector2>());
        using var watch = receiver.OnDownEvent.Merge(receiver.OnDragEvent.Select(drag => drag.viewportPoint)).Subscribe(points.Add);

        _bench.Pilot.Drag(bounds.Centre, bounds.At(new Vector2(1.5f, -1)));

        Assert.Equal((new Vector2(0.5f), new Vector2(1.5f, -1)), (points[0], points[^1]));
    }

    [Fact]
    public void What_blocks_the_view_is_hidden_only_while_it_does()
    {
        var (player, wall, behind) = (Thing(10), Thing(5), Thing(14));
        var sight = new SceneObject("Camera") { Position = new Vector3(0, 12, 0) }.Add(new MakeTransparent { player = player.Object });

        Assert.Equal([true, false, true], Seen());
        sight.Enabled = false;
        Assert.Equal([true, true, true], Seen());
        sight.Enabled = true;
        Assert.Equal([true, false, true], Seen());
        wall.Object.Position += Vector3.UnitX * 3;
        Assert.Equal([true, true, true], Seen());

        bool[] Seen()
        {
            _bench.Pilot.Frames();
            return [player.Visible, wall.Visible, behind.Visible];
        }

        static Visual Thing(float z) =>
            new SceneObject("Thing") { Position = Vector3.UnitZ * z }.Add<CircleCollider>().Object.Add<Effect>();
    }

    [Fact]
    public void A_flight_bends_by_its_control_point_and_ends_on_the_target()
    {
        var (holder, flier) = (new SceneObject("Holder") { Position = Vector3.UnitZ }, new SceneObject("Flier"));
        var (target, bend) = (new SceneObject("Target") { Position = new(8, 0, 5) }, new SceneObject("Bend") { Position = new(0, -16, 0) });
        holder.Add(new MoveToTarget { _object = flier, _target = target, _control1 = bend, _duration = 2 });

        _bench.Pilot.Frames(61);
        Assert.Equal(0, Vector3.Distance(new Vector3(4, 1, 1), flier.Position), 0.01f);

        _bench.Pilot.Run(1.1f);
        Assert.Equal(new Vector3(8, 0, 1), flier.Position);
    }

    [Fact]
    public void An_object_takes_its_socket_without_the_scale_of_it_and_may_then_leave()
    {
        var body = new SceneObject("Body") { LocalScale = new Vector3(2) };
        _ = new SceneObject("Hand", body) { LocalPosition = Vector3.UnitY };
        var spark = new SceneObject("Spark", body, active: false) { LocalPosition = Vector3.UnitX };

        spark.Add(new TransformSetter { parent_name = "Hand", ignore_parent_scale = true, is_attach = false });
        spark.SetActive(true);

        Assert.Equal((null, new Vector3(2, 2, 0), Vector3.One), (spark.Parent, spark.Position, spark.Scale));
    }

    [Fact]
    public void A_camera_is_fitted_to_the_shape_of_the_picture_and_follows_it()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        var limiter = camera.Object.Add<CameraAspectRatioLimiter>();
        camera.Object.Add<CameraAspectFieldOfView>();

        Assert.Equal(54, camera.FieldOfView, 0.01f);
        Assert.Equal((Vector2.One, 0.125f), (limiter.Viewport.Size, limiter.ViewportAt(1).Min.Y));
        Assert.Equal(0.06f, limiter.ViewportAt(3000f / 1080).Min.X, 0.001f);

        var upright = new SceneObject("Upright").Add<Camera>();
        upright.Object.Add<CameraFovScaler>();
        upright.SetFieldOfView(64);
        Assert.Equal((64, 18), (upright.GetFieldOfView(), upright.FieldOfView));

        Canvas.FitTo(1024, 768);
        _bench.Pilot.Frames(1);
        Assert.Equal(60, camera.FieldOfView, 0.01f);
        Assert.Equal(24, upright.FieldOfView, 0.01f);
    }

    [Fact]
    public void A_follower_tilts_with_the_camera_and_an_upright_billboard_only_turns()
    {
        var camera = new SceneObject("Camera") { Position = Vector3.UnitY * 10, Rotation = Angles.Euler(30, 45, 0) }.Add<Camera>().Object;
        var follower = new SceneObject("Follower").Add<CFollowCamera>().Object;
        var board = new SceneObject("Board").Add(new Billboard { freezeXZAxis = true, towardCamValue = 2 }).Object;

        _bench.Pilot.Frames(5);

        Assert.Equal((camera.Position + camera.Forward * 0.1f, camera.Rotation), (follower.Position, follower.Rotation));
        Assert.Equal(0, Vector3.Distance(Angles.Direction(45), board.Forward), 0.001f);
        Assert.Equal(Vector3.UnitY * 2, board.Position);
    }

    [Fact]
    public void A_row_takes_all_children_and_a_column_only_the_sprites_that_are_shown()
    {
        var group = new SceneObject("Group").Add(new CSpriteLayoutGroup { W_Gap = 2, H_Gap = 1 });

        foreach (var shown in (bool[])[true, false, true])
            new SceneObject("Sprite", group.Object, active: shown).Add<WorldSprite>();

        group.GetDirectChildObject();
        group.WidthApply();
        group.GetSpriteRendererChildObject();
        group.HeightApply();

        Assert.Equal([new(-2, 0.5f, 0), Vector3.Zero, new(2, -0.5f, 0)], group.Object.Children.Select(child => child.LocalPosition));
    }

    [Fact]
    public void A_fade_ends_at_full_volume_at_most_and_can_be_stopped()
    {
        var (loud, quiet) = (new SceneObject("Loud").Add(new AudioSource { Volume = 0 }), new SceneObject("Quiet").Add<AudioSource>());
        loud.FadeVolume(1.5f, 1);
        quiet.FadeVolume(0, 1);

        _bench.Pilot.Run(0.5f);
        quiet.KillTweens();
        var stoppedAt = quiet.Volume;
        _bench.Pilot.Run(1);

        Assert.Equal((1, stoppedAt), (loud.Volume, quiet.Volume));
        Assert.InRange(stoppedAt, 0.01f, 0.99f);
    }

    [Fact]
    public void A_scope_leaves_its_group_as_it_was_last_told()
    {
        var group = new SceneObject("Group").Add<UiGroup>();

        using (var scope = new CanvasInteractScope(group))
            scope.SetInteractable(false);

        Assert.False(group.Interactable);
        new CanvasInteractScope(group).Dispose();
        Assert.True(group.Interactable);
    }
}
