using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>The sectors of one stage, in their order.</summary>
public sealed record RunnerMapData(List<RunnerSectorData> data);

/// <summary>One stretch of road with all that stands on it.</summary>
/// <param name="areaSize">Its length in tiles.</param>
public sealed record RunnerSectorData(List<RunnerElementData> data, float areaSize)
{
    /// <summary>What its trails of coins ask of a player who follows them.</summary>
    public List<RunnerTrail> Trails { get; init; } = [];
}

/// <summary>One thing placed in a sector.</summary>
/// <param name="name">Its template in the depot.</param>
/// <param name="position">From the sector's left end and the road, in world units.</param>
public sealed partial record RunnerElementData(string name, E_MapElementType type, Vector3 position)
{
    /// <summary>The element's turn, in degrees.</summary>
    public Vector3 rotation { get; init; }

    public Vector3 scale { get; init; } = Vector3.One;

    /// <summary>A trigger sets off the obstacles of its sector that have its number; 0 is no link.</summary>
    public int connectIndex { get; init; }

    public string roadSpriteName { get; init; } = "";

    /// <summary>The middle of a deadline's box.</summary>
    public Vector2 offset { get; init; }

    /// <summary>The size of a deadline's box.</summary>
    public Vector2 size { get; init; }

    public List<RunnerBossSkillData> bossSkillData { get; init; } = [];
}

/// <summary>One attack of the boss. Places are in the world.</summary>
/// <param name="delay">Seconds after its trigger.</param>
/// <param name="duration">Seconds of its flight.</param>
public sealed partial record RunnerBossSkillData(E_BossSkillType type, float delay, float duration, Vector3 startPos, Vector3 endPos);

/// <summary>What a player does to follow a trail of coins.</summary>
public enum RunnerMove { Run, Slide, Jump, DoubleJump }

/// <summary>A trail of coins in a sector.</summary>
/// <param name="X">Where the jump has its top or the slide its middle, from the sector's left end.</param>
public readonly record struct RunnerTrail(RunnerMove Move, float X)
{
    /// <summary>The time between the two jumps on whose path the coins of a double jump lie.</summary>
    public const float SecondJumpSeconds = 0.32f;
}
