namespace Kav.Minigames.Bricks;

// The balls in play: the main one, which a lost life takes away and brings back, and its clones.
public sealed partial class GameField
{
    public const int kMaxBallCount = 9;
    public const int kSplitBallCount = 2;

    private const float FirstLaunch = 0.5f;

    private Flock<Ball> _ballContainer = null!;

    public Ball Ball { get; private set; } = null!;

    /// <summary>The balls in play, in the order in which they came. The main ball is among them also while it is hidden.</summary>
    public IReadOnlyList<Ball> Balls => _ballContainer.Live;

    public int BallCount => Balls.Count;

    /// <summary>Whether the main ball is out of play. Clones fly on.</summary>
    public bool IsPause { get; private set; }

    public void SetPause(bool isPause)
    {
        IsPause = isPause;
        Ball.Pause();
        Ball.Object.SetActive(!isPause);

        if (isPause)
            return;

        SetupBallPosition();
        Ball.Resume(isInitVelocity: true, FirstLaunch);
    }

    public void SetupBallPosition() => Ball.Object.Position = Paddle.GetOnYourMark();

    public void CloneBall(Vector3 startPosition, int splitBallCount)
    {
        for (var made = 0; made < splitBallCount; made++)
        {
            var clone = _ballContainer.Take(startPosition);

            clone.ForgetLaunch();
            clone.Resume(isInitVelocity: true, xDir: 0);
        }
    }

    /// <summary>Up to three balls each become three. Of more, the lowest are split until there are nine.</summary>
    private void SplitBalls()
    {
        var remaining = Math.Min(kMaxBallCount - BallCount, BallCount * kSplitBallCount);
        var turns = (remaining + 1) / kSplitBallCount;
        using var lease = ListPool<Ball>.Rent(out var inTurn);

        inTurn.AddRange(Balls);

        if (turns < BallCount)
            inTurn.Sort(static (one, other) => one.Place.Y.CompareTo(other.Place.Y));

        foreach (var ball in inTurn)
        {
            // A hidden ball uses up its turn.
            if (turns-- <= 0)
                break;

            if (!ball.Object.ActiveSelf)
                continue;

            CloneBall(ball.Place, Math.Min(remaining, kSplitBallCount));
            remaining -= kSplitBallCount;
        }
    }

    private void AddMainBall()
    {
        _ballContainer = new(Object, "Field_Ball", () => AttachBallEventHandler(new Ball(this)));
        Ball = _ballContainer.Take(Paddle.GetOnYourMark());
        Ball.FollowPaddle(float.PositiveInfinity);
    }

    private void LoseBall(Ball ball)
    {
        if (BallCount == 1)
        {
            SoundHelper.PlaySfx("DeadBall");
            LoseTurn();
            return;
        }

        _ballContainer.Return(ball);
        Ball = Ball == ball ? Balls[0] : Ball;
    }

    private void DropAllBalls()
    {
        for (var index = BallCount - 1; index >= 0; index--)
        {
            if (Balls[index].Object.ActiveSelf)
                Effects.Chime(Balls[index].Place, size: 0.7f, seconds: 0.3f);

            if (Balls[index] != Ball)
                _ballContainer.Return(Balls[index]);
        }

        SetPause(true);
    }
}
