/*
 * Offers the brick-breaker to the developer tools and plays it by pointer alone, looking for
 * broken rules on the way. Each frame Watch checks the hearts and balls; once per reaction time
 * Choose sets a new goal, and the hand moves towards it at limited speed in every frame. Choose
 * starts from the soonest landing that NextLanding finds, adds a random miss, and lets NextGift,
 * Aim and Dodge alter the result. Goal, hand and miss live in fields, since they must last from
 * one glance to the next.
 */
using Kav.Minigames.Bricks;

namespace Kav.DevTools.Minigames;

internal sealed class BricksEntry() : MiniGameEntry("bricks", index: 3)
{
    /// <summary>
    /// A stage code holds mode and zone, both counted from 1: 203 gives 203 / 100 - 1 = 1 and 203 %
    /// 100 - 1 = 2.
    /// </summary>
    public override IEnumerable<(int Mode, int Zone)> Stages =>
        BricksStages.Load().Stages.Keys.Select(code => (code / 100 - 1, code % 100 - 1));

    protected override SimplePlayer MakePlayer(PlayerSkill skill) => skill switch
    {
        PlayerSkill.Clumsy => new BricksPlayer(reaction: 0.3f, slip: 0.5f, handSpeed: 12, foresees: false),
        PlayerSkill.Decent => new BricksPlayer(reaction: 0.22f, slip: 0.36f, handSpeed: 16, foresees: true),
        _ => new BricksPlayer(reaction: 0.17f, slip: 0.24f, handSpeed: 22, foresees: true),
    };
}

/// <summary>
/// Plays the brick-breaker with the mouse: it glances at the field now and then, and moves its hand to where the ball will be.
/// </summary>
/// <param name="reaction">Seconds between two glances.</param>
/// <param name="slip">The usual miss of the landing place, in units.</param>
/// <param name="foresees">Whether it reckons with the walls, aims at what is left, and dodges nibs.</param>
internal sealed class BricksPlayer(float reaction, float slip, float handSpeed, bool foresees) : SimplePlayer
{
    /// <summary>The flattest ball that the walls allow crosses the field's height and back in less.</summary>
    private const float LongestFlight = 65;

    /// <summary>
    /// For each ball, when it was last near the paddle's height, or first seen if it has not been
    /// there yet.
    /// </summary>
    private readonly Dictionary<Ball, double> _lastLow = [];
    private GameField _field = null!;
    private double _nextGlance;
    private float _goal;
    private float _hand;
    /// <summary>
    /// Kept through one ball's descent; a new draw at each glance would make the hand tremble and
    /// average the error out.
    /// </summary>
    private float _miss;
    private float _lastWait;

    protected override void OnStarted() => _field = SceneManager.Current.FindFirst<GameField>()!;

    protected override void Play()
    {
        Watch();

        if (Time.Scaled >= _nextGlance)
            (_goal, _nextGlance) = (Choose(), Time.Scaled + reaction);

        // At 12 units per second and 60 frames per second the hand moves 0.2 units a frame at
        // most, so a distant goal can be reached too late.
        _hand += Math.Clamp(_goal - _hand, -handSpeed * Time.Delta, handSpeed * Time.Delta);
        Hands.MovePointer(_field.World.Camera.WorldToCanvas(new Vector3(_hand, -3.5f, 0)));
    }

    private void Watch()
    {
        var (left, right, top, bottom) = _field.Values.Borders;

        if (_field.GameState is SetupState && _field.HeartPanel.Life < _field.Mission.PlayerLife)
            Complain("A heart was lost before the round began.");

        for (var index = 0; index < _field.BallCount; index++)
        {
            var ball = _field.Balls[index];

            // Since the test for "inside" is negated, a coordinate that is NaN counts as outside
            // too.
            if (!(ball.Place.X > left && ball.Place.X < right && ball.Place.Y < top && ball.Place.Y > bottom))
                Complain($"A ball is outside the field, at {ball.Place}.");

            // The stamp is renewed for as long as the ball is low, so the time measured is that of
            // one flight. A ball at rest or a halted field raises no complaint.
            if (ball.Place.Y < _field.Paddle.GetOnYourMark().Y + 0.5f || !_lastLow.TryGetValue(ball, out var since))
                _lastLow[ball] = Time.Scaled;
            else if (Time.Scaled - since > LongestFlight && ball.Velocity != Vector3.Zero && !_field.IsHalted)
                Complain($"A ball has not come down for {LongestFlight} s.");
        }

        // Removing entries from a Dictionary while enumerating it is allowed in modern .NET;
        // adding them here would throw.
        foreach (var ball in _lastLow.Keys)
        {
            if (!ball.Object.ActiveSelf)
                _lastLow.Remove(ball);
        }
    }

    private float Choose()
    {
        var (wait, landing) = NextLanding();

        // A longer wait than at the last glance means that another ball is now to be played.
        if (wait > _lastWait)
            _miss = (Luck.Range(-1f, 1f) + Luck.Range(-1f, 1f) + Luck.Range(-1f, 1f)) * slip;

        _lastWait = wait;

        // A gift is fetched only if the ball leaves more than 0.9 s. Aim is subtracted because the
        // paddle must stand left of the landing place for the ball to strike right of its middle.
        var goal = wait > 0.9f && NextGift() is { } gift ? gift : landing + _miss - (foresees ? Aim(landing) : 0);

        // The clamp comes last, as both the miss and the dodge can push the goal past the paddle's
        // reach.
        return Math.Clamp(foresees ? Dodge(goal) : goal, -Paddle.Reach, Paddle.Reach);
    }

    private (float Wait, float X) NextLanding()
    {
        var (height, edge) = (_field.Paddle.GetOnYourMark().Y, _field.Values.Borders.Right - _field.Values.Ball.Radius);
        // If no ball is coming down, the wait stays infinite and the hand follows the field's main
        // ball.
        var next = (Wait: float.PositiveInfinity, _field.Ball.Place.X);

        for (var index = 0; index < _field.BallCount; index++)
        {
            var (place, velocity) = (_field.Balls[index].Place, _field.Balls[index].Velocity);
            var wait = (height - place.Y) / velocity.Y;

            if (velocity.Y < 0 && wait > 0 && wait < next.Wait)
                next = (wait, place.X + velocity.X * wait);
        }

        // Folds a straight flight back between the walls as if it had bounced. With edge 3, a
        // landing at 4 gives 3 - |7 % 12 - 6| = 2, and one at -4 gives -2.
        var folded = edge - Math.Abs(Math.Abs(next.X + edge) % (4 * edge) - 2 * edge);

        return (next.Wait, foresees ? folded : Math.Clamp(next.X, -edge, edge));
    }

    /// <summary>How far from the paddle's middle the ball must land to fly at the boss, or at the brick most easily reached.</summary>
    private float Aim(float landing)
    {
        var from = new Vector3(landing, _field.Paddle.GetOnYourMark().Y, 0);
        var lean = _field.Spawn.Boss is { } boss ? LeanTo(boss) : float.PositiveInfinity;
        var (bricks, highestRow) = (_field.Spawn.Blocks.Live, _field.Mission.Mission == MissionKind.Rain ? _field.Spawn.LowestRow : 0);

        // Bricks count only while no boss is alive. The smallest lean wins, which is the target
        // most nearly straight above the landing place.
        for (var index = 0; index < bricks.Count && !_field.Spawn.IsBossAlive; index++)
        {
            if (!bricks[index].IsBroken && bricks[index].Row >= highestRow && Math.Abs(LeanTo(bricks[index])) < Math.Abs(lean))
                lean = LeanTo(bricks[index]);
        }

        // A target 2 to the right and 8 up leans 0.25, so the ball should strike a quarter of the
        // width off the middle. The limit of 0.3 keeps the strike away from the paddle's ends, and
        // also tames the infinite lean left when there is no target.
        return Math.Clamp(lean, -0.3f, 0.3f) * _field.Paddle.Width;

        float LeanTo(Component target) => (target.Object.Position.X - from.X) / (target.Object.Position.Y - from.Y);
    }

    private float? NextGift()
    {
        var items = _field.Spawn.Items.Live;

        for (var index = 0; index < items.Count; index++)
        {
            var place = items[index].Object.Position;

            if (!items[index].ItemData.IsHarmful && place.Y - _field.Values.Paddle.Y is > -0.4f and < 1.2f)
                return place.X;
        }

        return null;
    }

    private float Dodge(float goal)
    {
        var (nibs, clearance) = (_field.Spawn.Bullets.Live, _field.Paddle.Width / 2 + 0.25f);

        for (var index = 0; index < nibs.Count; index++)
        {
            var place = nibs[index].Object.Position;

            // The goal moves to the side of the nib where it already lies, unless the nib is so
            // near a wall that only the inner side has room. With a clearance of 0.75, a nib at 1
            // moves a goal of 0.8 to 0.25. Later nibs are compared with the goal as already moved.
            if (place.Y - _field.Values.Paddle.Y is > -0.3f and < 1.8f && Math.Abs(goal - place.X) < clearance)
                goal = place.X + (Math.Abs(place.X) > Paddle.Reach - clearance ? -Math.Sign(place.X) : goal < place.X ? -1 : 1) * clearance;
        }

        return goal;
    }
}
