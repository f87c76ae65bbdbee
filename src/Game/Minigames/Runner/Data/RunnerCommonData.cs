using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>The speeds, times and targets of one stage. Speeds are in tiles a second, times in seconds.</summary>
public sealed record RunnerCommonData
{
    private const float EarthGravity = 9.81f;

    public float runSpeed { get; init; }

    /// <summary>How long the road stands still after a hit or a fall.</summary>
    public float knockBackDuration { get; init; }

    /// <summary>How long the character cannot be hurt once it runs again.</summary>
    public float immuneDuration { get; init; }

    public float jumpPower { get; init; }

    public float gravityScale { get; init; }

    public float[] phaseRunSpeedMultiple { get; init; } = [];

    public float totalTime { get; init; }

    /// <summary>The steps from medal to medal in sectors. In every mode they also begin the phases and end the run.</summary>
    public int[] targetSectorCount { get; init; } = [];

    public int[] targetCoinCount { get; init; } = [];

    public int[] targetBossHp { get; init; } = [];

    public int lifeAmount { get; init; }

    /// <summary>A record may carry it; no rule reads it.</summary>
    public float playTime { get; init; }

    /// <inheritdoc cref="playTime"/>
    public float damageTime { get; init; }

    /// <summary>The pull downwards, in world units a second, each second.</summary>
    public float Gravity => EarthGravity * gravityScale * UnitSize;

    /// <summary>The seconds from a jump to its top.</summary>
    public float RiseSeconds => TakeOffSpeed(frameSeconds: 0) / Gravity;

    /// <summary>
    /// The upward speed that gives a jump the same arc at any frame rate, which is the arc that <see cref="jumpPower"/> has in fixed
    /// steps. A body loses half a step's gravity on its way.
    /// </summary>
    public float TakeOffSpeed(float frameSeconds) => jumpPower * UnitSize + Gravity * (frameSeconds - Time.FixedSeconds) / 2;

    /// <summary>How far a jump has lifted the character that many seconds after it began.</summary>
    public float JumpHeight(float seconds) => (TakeOffSpeed(frameSeconds: 0) - Gravity * seconds / 2) * seconds;
}

/// <summary>Reads a stage's medal targets.</summary>
public static class RunnerDataExtension
{
    /// <summary>The steps from medal to medal in what that mode counts.</summary>
    public static int[] GetTargetCount(this RunnerCommonData data, E_Mode mode) =>
        mode switch { E_Mode.Boss => data.targetBossHp, E_Mode.Collect => data.targetCoinCount, _ => data.targetSectorCount };

    /// <summary>The sum of the steps up to and with that one.</summary>
    public static int SumTo(this int[] steps, int last) => last < 0 ? 0 : steps[last] + steps.SumTo(last - 1);
}
