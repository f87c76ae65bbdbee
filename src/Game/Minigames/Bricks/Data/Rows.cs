namespace Kav.Minigames.Bricks;

/// <summary>A row of one of the brick-breaker's sheets.</summary>
public abstract class SheetRow
{
    /// <summary>The row's number, from 1; in a sheet with a row for each stage, the stage's code.</summary>
    public int Index { get; set; }

    public string Name { get; set; } = "";

    /// <summary>Lists are shared with the copy.</summary>
    public SheetRow Clone() => (SheetRow)MemberwiseClone();
}

/// <summary>A row that belongs to one stage.</summary>
public abstract class StageRow : SheetRow
{
    public int StageCode { get; set; }
}

/// <summary>One kind of brick.</summary>
public sealed class BlockData : SheetRow
{
    public int Type { get; set; }

    /// <summary>The hits that break it.</summary>
    public int Hardness { get; set; }

    public int Points { get; set; }

    public int DropItem { get; set; }

    public string Description { get; set; } = "";

    /// <summary>The letter that stands for the brick in a written wall.</summary>
    public char Sign { get; set; }

    /// <summary>The colour of its shards.</summary>
    public Color Tint { get; set; }
}

/// <summary>One kind of falling item. Its name is the skill that it gives.</summary>
public sealed class ItemData : SheetRow
{
    public string Hangul { get; set; } = "";

    public int DurationType { get; set; }

    /// <summary>Seconds that a magnet or launcher lasts.</summary>
    public float Duration { get; set; }

    public int MissionApplied { get; set; }

    public bool IsHarmful => Name is "REDUCE" or "FAST";
}

/// <summary>The boss of a stage. Speeds are units a second.</summary>
public sealed class BossData : StageRow
{
    public int Level { get; set; }

    public int Hardness { get; set; }

    public float Speed { get; set; }

    public int OnceBulletAmount { get; set; } = 1;

    public float BulletSpeed { get; set; }

    public float BulletCooltime { get; set; }

    public int CollisionPoints { get; set; }

    public int KillPoints { get; set; }

    /// <summary>Bit k chooses the pattern in row k + 1.</summary>
    public int Pattern { get; set; }
}

/// <summary>One thing that a boss can do. Play goes by its name alone.</summary>
public sealed class BossPatternData : SheetRow
{
    public string Hangul { get; set; } = "";

    public int TriggerType { get; set; }

    public int TriggerBasis { get; set; }

    public float AddSpeed { get; set; }
}

/// <summary>
/// A stage's wall, and the rows that rain in or grow back, as kinds of brick: twelve to a row, below 1 for an empty cell.
/// </summary>
public sealed class DeployData : SheetRow
{
    public bool IsUsingStaticStrips { get; set; } = true;

    public IReadOnlyList<int> StaticStrips { get; set; } = [];

    public bool IsUsingDynamicStrips { get; set; }

    public IReadOnlyList<int> DynamicStrips { get; set; } = [];
}

/// <summary>How fast a stage's bricks rain in or grow back.</summary>
public sealed class DifficultyData : StageRow
{
    public float SpawnInterval { get; set; }
}

/// <summary>What a stage's bricks drop, in per cent.</summary>
public sealed partial class ItemDropData : StageRow
{
    /// <summary>The chance that a broken brick drops anything. The others share out what is dropped.</summary>
    public float DropProb { get; set; }

    public float MissileProb { get; set; }

    public float EnlargeProb { get; set; }

    public float ReduceProb { get; set; }

    public float SlowProb { get; set; }

    public float FastProb { get; set; }

    public float DisruptionProb { get; set; }

    public float MagnetProb { get; set; }

    public float LifeProb { get; set; }

    /// <summary>Each item's share of the drops, in the order of the items' sheet.</summary>
    public float[] Shares() => [MissileProb, EnlargeProb, ReduceProb, SlowProb, FastProb, DisruptionProb, MagnetProb, LifeProb];
}

/// <summary>Describes a missile; play has its own numbers.</summary>
public sealed class MissileData : SheetRow
{
    public int OwnerType { get; set; }

    public int Damage { get; set; }

    public float Interval { get; set; }

    public int RPM { get; set; }
}

/// <summary>The rules that a stage is played by.</summary>
public enum MissionKind
{
    Clear = 1,
    Boss,
    Rain,
    Refill,
}

/// <summary>A stage's rules, limits and medals.</summary>
public sealed partial class MissionData : StageRow
{
    public const int FinalStage = 7;

    public MissionKind Mission { get; set; }

    /// <summary>The number of the stage, from 1.</summary>
    public int Stage => StageCode % 100;

    public int AppliedDeploy { get; set; }

    public int PlayerLife { get; set; }

    public float RespawnTime { get; set; }

    public float RemainingTime { get; set; }

    public int TargetScore { get; set; }

    /// <summary>The per cent of the target at which bronze, silver and gold are won.</summary>
    public float[] Rates { get; set; } = [];

    public float BronzeRate => Rates[0];

    public float SilverRate => Rates[1];

    public float GoldRate => Rates[2];

    /// <summary>The least score that wins a medal, 1 to 3.</summary>
    public int ScoreFor(int medal) => (int)Math.Ceiling((decimal)Rates[medal - 1] * TargetScore / 100);

    public int MedalFor(int score) => MiniGameRound.MedalFor(score, ScoreFor(1), ScoreFor(2), ScoreFor(3));
}
