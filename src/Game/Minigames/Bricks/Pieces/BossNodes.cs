/*
 * Supplies the leaves of the boss's tree: conditions that guard a branch, and tasks that act. The
 * fever checks ask the boss anew at each evaluation, whereas the pattern checks settle their
 * answer when they are built and so need a filled list. The tasks steer the tree by what they
 * return: FAILURE lets a selector go on to its next child, and RUNNING stops it there.
 */
using Kav.Minigames.Behaviour;

namespace Kav.Minigames.Bricks;

internal sealed class CheckBossFever(Boss boss) : Condition
{
    protected override bool Holds => boss.IsInFever;
}

internal sealed class CheckBossNormal(Boss boss) : Condition
{
    protected override bool Holds => !boss.IsInFever;
}

internal sealed class ContainsPatternData(string targetPattern, List<BossPatternData> patterns) : Condition
{
    protected override bool Holds { get; } = patterns.Exists(pattern => pattern.Name == targetPattern);
}

internal sealed class ExceptsPatternData(string targetPattern, List<BossPatternData> patterns) : Condition
{
    protected override bool Holds { get; } = !patterns.Exists(pattern => pattern.Name == targetPattern);
}

/// <summary>Sways the launcher and loads it. It fails until the frame in which it fires, and warns a second before.</summary>
internal sealed class TaskBullet(Boss boss, float loadingTime, float speed) : Node
{
    public const float WarningSeconds = 1;

    private float _timer;
    private bool _isPremonitor;

    public override NodeState Evaluate()
    {
        boss.Launcher.LocalPosition = boss.Launcher.LocalPosition with { X = (float)Math.Sin(Time.Scaled) };

        // With a loading time of 3 the warning comes at 2 and the shot at 3, after which both
        // fields start over.
        if ((_timer += Time.Delta) >= loadingTime)
        {
            boss.Fire(speed);
            (_timer, _isPremonitor) = (0, false);
            return NodeState.RUNNING;
        }

        if (_timer >= loadingTime - WarningSeconds && !_isPremonitor)
        {
            _isPremonitor = true;
            boss.PlayOddEye();
        }

        return NodeState.FAILURE;
    }
}

/// <summary>Moves from one waypoint to any other, and rests a second at each.</summary>
internal sealed class TaskPatrol(SceneObject mover, Vector2[] waypoints, float speed) : Node
{
    private const float kWaitTime = 1;

    private int _waypointIndex;
    /// <summary>
    /// Starts full, so that he sets out at once instead of resting first.
    /// </summary>
    private float _waitingTimer = kWaitTime;

    public override NodeState Evaluate()
    {
        var target = new Vector3(waypoints[_waypointIndex], 0);

        // The next waypoint is drawn on arrival from the whole array, so the same one may come up,
        // and then he rests there again.
        if (_waitingTimer < kWaitTime)
            _waitingTimer += Time.Delta;
        else if (Vector3.Distance(mover.Position, target) < 0.01f)
            (mover.Position, _waitingTimer, _waypointIndex) = (target, 0, Dice.Rules.Range(0, waypoints.Length));
        else
            mover.Position = mover.Position.MoveTowards(target, speed * Time.Delta);

        return NodeState.RUNNING;
    }
}
