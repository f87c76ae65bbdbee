/*
 * Checks how a Body moves: bouncing, landing, sliding, passing ledges and standing still, along
 * with the collider events that go with it. FlatWorld.Create comes first, as it sets the plane and
 * the clock that physics runs on. Box then places solid colliders without a body and Mover an
 * object with collider and body, and the expected numbers follow from sizes, speeds and ticked
 * seconds.
 */
using Engine.Graphics;
using Engine.Physics;

namespace Engine.Tests.Physics;

public sealed class BodyTests : EngineTest
{
    private static readonly Vector3 Down = new(0, -10, 0);

    /// <summary>
    /// In a stepped frame at speed 400 the ball covers 6.7 units, far more than the wall's
    /// thickness of 0.1, so testing only the end position would miss the wall.
    /// </summary>
    [Theory]
    [InlineData(Clock.Scaled, 30, 20)]
    [InlineData(Clock.Scaled, 144, 20)]
    [InlineData(Clock.Fixed, 60, 400)]
    [InlineData(Clock.Stepped, 60, 400)]
    public void A_fast_ball_is_reflected_by_a_thin_wall_and_loses_none_of_its_way(Clock clock, int framesPerSecond, float speed)
    {
        FlatWorld.Create(null, 100, clock);

        var wall = Box(new Vector2(3.1f, 0), new Vector2(0.1f, 9));
        var ball = Mover(new CircleCollider { Radius = 0.05f }, Vector2.Zero, new Body { Velocity = Vector3.UnitX * speed, Bounce = 1 });
        var heard = new List<(Collider, Vector3)>();

        ball.Collided += (other, normal) => heard.Add((other, normal));
        wall.Hit += (other, normal) => heard.Add((other, normal));
        Tick(framesPerSecond, 1f / framesPerSecond);

        // Both sides hear of it once, the ball first, and with the same normal, which points from
        // the wall to the ball.
        Assert.Equal([(wall, -Vector3.UnitX), (ball.Object.Get<Collider>()!, -Vector3.UnitX)], heard);
        // The wall's face is at 3.05 and the radius is 0.05, so the centre turns at 3. Of 20
        // units, 17 are left for the way back: 3 - 17 = -14, which is 6 - 20.
        Assert.Equal(6 - speed, ball.Object.Position.X, 0.01f);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(1, true)]
    [InlineData(192, true)]
    public void A_tall_box_lands_on_its_foot_slides_over_seams_and_falls_off_the_end(float unit, bool holdsOnlyFromAbove)
    {
        FlatWorld.Create(null, 100, Clock.Fixed);

        // The tiles' tops form a floor at height 0 that ends at x = 7.5 units, with seams where a
        // sliding box could catch. The large unit repeats the test at the scale of pixels.
        for (var tile = 0; tile < 8; tile++)
            Box(new Vector2(tile, -0.5f) * unit, new Vector2(unit)).HoldsOnlyFromAbove = holdsOnlyFromAbove;

        var box = Mover(new BoxCollider { Size = new Vector3(1, 2, 1) * unit }, new Vector2(0, 3 * unit), new() { Gravity = Down * unit });
        var (landings, leavings) = (0, 0);

        box.Collided += (_, _) => landings++;
        box.Separated += _ => leavings++;
        Tick(120);
        Assert.Equal((1, 0), (landings, leavings));
        // The box is 2 units tall, so it rests with its centre 1 above the floor.
        Assert.Equal(1, box.Object.Position.Y / unit, 0.002f);

        box.Velocity = new Vector3(3 * unit, 0, 0);
        Tick(120);
        Assert.Equal(0, Vector3.Distance(new Vector3(6, 1, 0), box.Object.Position / unit), 0.01f);

        Tick(120);
        Assert.True(box.Object.Position.Y < -unit);
        // Sliding from tile to tile may add landings, so only the balance is checked: each one
        // must be matched by a separation.
        Assert.Equal(landings, leavings);
    }

    [Fact]
    public void A_ledge_lets_a_body_through_from_below_and_carries_it_afterwards()
    {
        FlatWorld.Create(null, 100);
        Box(new Vector2(0, 2), new Vector2(9, 0.2f)).HoldsOnlyFromAbove = true;

        var box = Mover(new BoxCollider(), Vector2.Zero, new Body { Velocity = -Down, Gravity = Down });

        Tick(180);
        // The ledge's top is at 2.1 and half the box is 0.5. Thrown up at 10 against a gravity of
        // 10, the box rises to 5 in one second and has two more to come down.
        Assert.Equal(2.6f, box.Object.Position.Y, 0.002f);
    }

    [Theory]
    [InlineData("scale")]
    [InlineData("pause")]
    [InlineData("frozen")]
    public void A_body_that_is_stopped_keeps_its_place_and_its_speed(string how)
    {
        FlatWorld.Create(null, 100);

        var body = Mover(new CircleCollider(), Vector2.Zero, new Body { Velocity = Vector3.UnitX, Gravity = Down });

        (Time.Scale, body.IsFrozen) = (how == "scale" ? 0 : 1, how == "frozen");

        if (how == "pause")
            Time.BattlePause.Push();

        Tick(30);
        // Gravity is on, so the speed would show a pull that went on adding up while the body
        // stood still.
        Assert.Equal((Vector3.Zero, Vector3.UnitX), (body.Object.Position, body.Velocity));
    }

    [Fact]
    public void A_trigger_hears_of_a_collider_that_turns_into_a_trigger_and_back_while_inside()
    {
        FlatWorld.Create(null, 100);

        var (gate, guest, heard) = (Box(Vector2.Zero, Vector2.One), Box(Vector2.Zero, Vector2.One), "");

        gate.IsTrigger = true;
        gate.Entered += _ => heard += "in ";
        gate.Exited += _ => heard += "out ";

        // The guest never moves. It is sensed while solid, lost as a trigger, sensed again when
        // solid, and kept in the last round because the gate then senses triggers; so that round
        // adds no event.
        foreach (var (isTrigger, senses) in new[] { (false, false), (true, false), (false, false), (true, true) })
        {
            (guest.IsTrigger, gate.SensesTriggers) = (isTrigger, senses);
            Tick(2);
        }

        Assert.Equal("in out in ", heard);
    }

    [Fact]
    public void The_ground_plane_comes_back_when_the_flat_world_goes()
    {
        FlatWorld.Create(null, 100);
        // The single load drops the flat world with its scene, and the settings must be back
        // without a tick.
        SceneManager.Current.Load("Next", LoadMode.Single, static () => { });

        Assert.Equal((false, Clock.Stepped), (PhysicsWorld.Current.IsUpright, PhysicsWorld.Current.Clock));
    }

    private static BoxCollider Box(Vector2 place, Vector2 size) =>
        new SceneObject("solid") { Position = new Vector3(place, 0) }.Add(new BoxCollider { Size = new Vector3(size, 1) });

    private static Body Mover(Collider collider, Vector2 place, Body body)
    {
        // The boxes stay on their default layer, so the mover is told to be stopped by every
        // layer.
        body.SolidLayers = PhysicsWorld.AllLayers;
        return new SceneObject("mover") { Position = new Vector3(place, 0) }.Add(collider).Object.Add(body);
    }
}
