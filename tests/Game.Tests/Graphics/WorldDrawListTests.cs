using Engine.Assets;
using Engine.Graphics;
using Engine.Tests;

namespace Game.Tests.Graphics;

public sealed class WorldDrawListTests : EngineTest
{
    private readonly Camera _camera;
    private readonly WorldDrawList _list = new();

    public WorldDrawListTests() =>
        _camera = new SceneObject("camera") { Position = new Vector3(0, 9, -12), Rotation = Angles.Euler(30, 0, 0) }.Add<Camera>();

    [Fact]
    public void Every_effect_shows_sound_quads_that_depend_on_its_age_alone_and_none_once_it_is_over()
    {
        var effect = new SceneObject("effect").Add<Effect>();

        foreach (var entry in AssetStore.Current.Catalogue.OfType(nameof(EffectModel)))
        {
            effect.Model = AssetStore.Current.Load<EffectModel>(entry);
            var early = QuadsAt(0.11f);
            QuadsAt(0.3f);

            Assert.True(early.Length > 0 && early.All(corner => float.IsFinite(corner.Position.Length())), entry.Address);
            Assert.Equal(early, QuadsAt(0.11f));
            Assert.Equal(effect.Model.Loops, QuadsAt(effect.Model.Length + 0.01f).Length > 0);
            Assert.Equal(effect.Model.Loops, !effect.Finished);
        }

        QuadCorner[] QuadsAt(float age)
        {
            effect.Age = age;
            Fill();
            return [.. _list.Sprites.Corners, .. _list.Smoke.Corners, .. _list.Ground.Corners];
        }
    }

    [Fact]
    public void A_box_on_the_ground_turns_with_its_object_and_only_what_is_raised_escapes_the_dark_layer()
    {
        var box = new SceneObject("box") { Yaw = 90 }.Add(new GroundShape { Kind = GroundShapeKind.Box, Size = new Vector2(4, 10) });
        StageLook.Current.DarkLayer = 0.8f;

        Fill();
        var dimmed = _list.Ground.Corners[2];
        box.Object.Layer = Visual.RaisedLayer;
        Fill();

        Assert.InRange(dimmed.Position.X, 5, 5.5f);
        Assert.InRange(dimmed.Position.Z, -2.5f, -2);
        Assert.InRange(dimmed.Color >> 24, 1u, 100u);
        Assert.Equal(255u, _list.Ground.Corners[2].Color >> 24);
    }

    [Fact]
    public void Of_two_lamps_beside_a_fight_only_the_far_ones_halo_is_seen_from_the_side()
    {
        var halo = new EffectLayer
        {
            Mark = Mark.Glow, Count = 1, Life = 1, Position = new Vector3(6, 3, 5), Rotation = Quaternion.Identity,
            Radius = Vector2.One, Tall = 1, Color = Vector3.One, EndColor = Vector3.One, Alpha = 1,
        };
        var lamps = new EffectModel("ambience", true, [halo, halo with { Position = new Vector3(-6, 3, 5) }]);
        var layout = new ArenaLayout(new Vector2(10, 20), default, [], [], lamps);
        new SceneObject("arena").Add<Arena>().Show(new ArenaModel("arena", StageTheme.Studio, [], [layout]), layout.Field);

        Fill();
        Assert.Equal(2 * 4, _list.Sprites.Corners.Length);

        (_camera.Object.Position, _camera.Object.Rotation) = (new Vector3(16, 9, 5), Angles.Euler(30, -90, 0));
        Fill();
        Assert.Equal(4, _list.Sprites.Corners.Length);
        Assert.InRange(_list.Sprites.Corners[0].Position.X, -8, -4);
    }

    [Fact]
    public void Hits_on_one_spot_are_shown_side_by_side_and_go_when_their_time_is_up()
    {
        VisibleWorld.Current.Watch();

        for (var hit = 0; hit < 4; hit++)
            new SceneObject("hit").Add(new FloatingText { Number = 100 + hit, DestroyWhenFinished = true });

        Tick(20);
        var labels = Canvases.Current.Sorted()[0].Object.FindByName("Texts")!.Children.Select(child => child.Get<Label>()!).ToList();
        var areas = labels.ConvertAll(label => Area.Around(label.Rect.AnchoredPosition, new Vector2(label.PreferredWidth, 26)));

        Assert.Equal(["100", "101", "102", "103"], labels.Select(label => label.Text).Order());
        Assert.All(areas, area => Assert.Single(areas, area.Overlaps));

        Tick(60);
        Assert.DoesNotContain(labels, label => label.Enabled);
    }

    [Fact]
    public void A_running_fight_makes_no_garbage()
    {
        var ui = new DrawList();
        VisibleWorld.Current.Watch();
        Arena.Create("arena/wick_street", new Vector2(20, 50));
        Effect.Play("fx/street_of_lamps", Vector3.Zero).Loop = true;
        Figure.Create("figure/argand").Play("idle");
        var unit = Figure.Create("figure/knellby").Object;
        unit.Add<HealthBar>();
        unit.Add<GroundShape>();
        unit.Add(new FloatingText { Number = 1284, Burst = true, Caption = "Critical", Life = 99 });
        unit.Add(new FloatingText { Text = "+", Number = 3, Life = 99 });

        Play();

        Assert.Equal(0, Garbage.Of(Play));

        void Play()
        {
            for (var frame = 0; frame < 120; frame++)
            {
                Tick();
                Fill();
                ui.Build();
            }
        }
    }

    private void Fill() => _list.Fill(_camera.View, VisibleWorld.Current.Visuals);
}
