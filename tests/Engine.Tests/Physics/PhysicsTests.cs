/*
 * Checks the collision geometry and the queries of PhysicsWorld, then bodies and triggers on the
 * ground plane, where y is height. Wall puts a box collider on a layer of its own and Unit a
 * circle collider on the default layer, so a mask can tell them apart. Queries are asked right
 * after the objects are placed; bodies and triggers need ticks.
 */
using Engine.Physics;

namespace Engine.Tests.Physics;

public sealed class PhysicsTests : EngineTest
{
    private const int Walls = 3;

    [Fact]
    public void A_cast_stops_where_stepping_along_would_first_overlap()
    {
        // The fixed seed makes the 500 pairs of shapes the same in every run, so a failure can be
        // repeated.
        var dice = new Dice(7);

        for (var round = 0; round < 500; round++)
        {
            var (mover, target) = (AnyShape(dice), AnyShape(dice));
            // Aims near the target instead of straight at it, so that glancing hits and misses
            // occur too.
            var direction = (target.Centre + dice.InsideCircle() * 3 - mover.Centre).Normalized();
            // The slow reference answer: it moves the shape on by 0.01 up to 29.99 and takes the
            // first overlap, or infinity if there is none. It can be late by one step, hence the
            // tolerance of 0.011.
            var stepped = Enumerable.Range(0, 3000).Select(step => step * 0.01f)
                .FirstOrDefault(way => (mover with { Centre = mover.Centre + direction * way }).Overlaps(target), float.PositiveInfinity);

            Assert.Equal(stepped, mover.TravelTo(target, direction), 0.011f);
        }
    }

    [Fact]
    public void Queries_see_turned_boxes_layers_and_only_what_is_enabled()
    {
        var plank = Wall(new Vector3(0, 0, 5), new Vector3(1, 1, 10), yaw: 45);
        var unit = Unit(new Vector3(3, 0, 8));
        var found = new Collider[4];

        // The plank runs along the diagonal through (3, 8), 4.24 from its centre and within its
        // half length of 5. The query's height of 9 does not matter.
        Assert.Equal(2, PhysicsWorld.Current.OverlapCircle(new Vector3(3, 9, 8), 0.1f, found));
        // The mirrored point would lie on the plank if it were turned the wrong way.
        Assert.Equal(0, PhysicsWorld.Current.OverlapCircle(new Vector3(-3, 0, 8), 0.1f, found));
        // This thin strip, turned by 20 degrees, crosses the plank as well; the mask of layer 0
        // leaves only the unit.
        Assert.Equal(1, PhysicsWorld.Current.OverlapBox(Vector3.Zero, new Vector3(0.1f, 1, 20), 20, found, PhysicsWorld.MaskOf(0)));
        Assert.Same(unit, found[0]);

        plank.Enabled = false;
        unit.Object.Destroy();
        // No tick comes before this query, so disabling and destroying must take effect at once.
        Assert.Equal(0, PhysicsWorld.Current.OverlapCircle(new Vector3(3, 0, 8), 0.1f, found));
    }

    [Fact]
    public void A_ray_gives_the_nearest_hit_whatever_came_first()
    {
        Wall(new Vector3(0, 0, 20), Vector3.One);
        var near = Wall(new Vector3(0, 0, 10), new Vector3(2));

        Assert.True(PhysicsWorld.Current.Raycast(Vector3.Zero, Vector3.UnitZ, 100, out var hit));
        // The near wall is 2 deep around z = 10, so its face is at 9. The farther wall was added
        // first, to show that order does not decide.
        Assert.Equal(new CastHit(near, new Vector3(0, 0, 9), -Vector3.UnitZ, 9), hit);
        Assert.False(PhysicsWorld.Current.Raycast(Vector3.Zero, Vector3.UnitZ, 8.9f, out _));
    }

    [Fact]
    public void A_body_slides_into_a_corner_and_is_put_back_when_thrown_into_a_wall()
    {
        Wall(new Vector3(10, 0, 0), new Vector3(10, 2, 100));
        Wall(new Vector3(0, 0, 15), new Vector3(100, 2, 10));
        var body = Unit(Vector3.Zero).Object.Add(new Body { Velocity = new Vector3(9, 0, 9), SolidLayers = PhysicsWorld.MaskOf(Walls) });

        Tick(120);
        // The walls' faces are at x = 5 and z = 10 and the unit's radius is 0.5. It meets the x
        // wall first and must keep its z speed to reach 9.5.
        Assert.Equal(0, Vector3.Distance(new Vector3(4.5f, 0, 9.5f), body.Object.Position), 0.001f);

        (body.Velocity, body.Object.Position) = (Vector3.Zero, new Vector3(8, 0, 0));
        Tick();
        // At x = 8 the centre is 3 inside the wall, which reaches from 5 to 15, so the shortest
        // way out is back to 4.5.
        Assert.Equal(4.5f, body.Object.Position.X, 0.001f);
    }

    [Fact]
    public void A_trigger_tells_once_who_comes_and_once_who_goes()
    {
        var (gate, heard) = (Wall(new Vector3(0, 0, 3), Vector3.One), new List<string>());
        gate.IsTrigger = true;
        gate.Entered += _ => heard.Add("in");
        gate.Exited += _ => heard.Add("out");
        // The gate's layer is among the solid ones, yet a trigger must not stop the body: in two
        // seconds it goes from 0 to 6, right through the gate between 2.5 and 3.5.
        Unit(Vector3.Zero).Object.Add(new Body { Velocity = Vector3.UnitZ * 3, SolidLayers = PhysicsWorld.AllLayers });

        Tick(120);

        Assert.Equal(["in", "out"], heard);
    }

    private static Shape AnyShape(Dice dice) => dice.Chance(0.5)
        ? Shape.Circle(dice.InsideCircle() * 10, dice.Range(0.2f, 2))
        : Shape.Box(dice.InsideCircle() * 10, new Vector2(dice.Range(0.2f, 3), dice.Range(0.2f, 3)), dice.Range(0f, 360));

    private static BoxCollider Wall(Vector3 place, Vector3 size, float yaw = 0) =>
        new SceneObject("wall") { Position = place, Yaw = yaw, Layer = Walls }.Add(new BoxCollider { Size = size });

    private static CircleCollider Unit(Vector3 place) => new SceneObject("unit") { Position = place }.Add<CircleCollider>();
}
