namespace Engine.Graphics;

/// <summary>Where a bone is at one moment of a clip.</summary>
public readonly record struct PoseKey(float Time, BonePose Pose);

/// <summary>The keys of one bone in a clip. Speed flows through the keys, so a swing overshoots a little by itself.</summary>
public readonly record struct Track(PoseKey[] Keys)
{
    private const float Flow = 0.85f;

    /// <param name="period">The clip's length if it loops, else 0.</param>
    public BonePose Sample(float time, float period)
    {
        if (Keys.Length < 2)
            return Keys.Length == 0 ? BonePose.Rest : Keys[0].Pose;

        var index = -1;

        while (index + 1 < Keys.Length && Keys[index + 1].Time <= time)
            index++;

        var (before, from, to, after) = (At(index - 1, period), At(index, period), At(index + 1, period), At(index + 2, period));
        var span = to.Time - from.Time;

        if (span <= 0)
            return from.Pose;

        var u = (time - from.Time) / span;
        var leave = before.Time < from.Time ? (u * u * u - 2 * u * u + u) * Flow * span / (to.Time - before.Time) : 0;
        var arrive = after.Time > to.Time ? (u * u * u - u * u) * Flow * span / (after.Time - from.Time) : 0;
        var eased = u * u * (3 - 2 * u);

        return from.Pose * (1 - eased - arrive) + to.Pose * (eased + leave) + before.Pose * -leave + after.Pose * arrive;
    }

    private PoseKey At(int index, float period)
    {
        if (period <= 0)
            return Keys[Math.Clamp(index, 0, Keys.Length - 1)];

        var laps = (int)MathF.Floor(index / (float)Keys.Length);
        var key = Keys[index - laps * Keys.Length];
        return key with { Time = key.Time + laps * period };
    }
}
