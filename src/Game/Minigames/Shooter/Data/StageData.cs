using System.Text.Json.Serialization;

namespace Kav.Minigames.Shooter;

public enum TTGameMode
{
    None,
    TIME_SURVIVAL,
    TREASURE,
    RESCUE_SHIP,
    EVIL_SHIP,
}

public enum TTItemType
{
    Bomb,
    Shield,
    SpeedUp,
    Treasure,
}

/// <summary>The indexes of the lists that have an entry for each kind of monster.</summary>
public static class MonsterKind
{
    public const int Normal = 0;
    public const int Speed = 1;
    public const int Tracing = 2;
    public const int Count = 3;
}

/// <param name="rate">The chance, out of <see cref="Certain"/>.</param>
public sealed record DropItem(TTItemType type, int rate)
{
    public const int Certain = 999;
}

/// <summary>One stage of the arena shooter. Times are seconds, and speeds units a second.</summary>
public sealed record StageData
{
    public int stage { get; init; }

    public required TTGameMode gameMode { get; init; }

    public required int gameTime { get; init; }

    public required float moveSpeed { get; init; }

    /// <summary>What each speed-up adds to the hero's speed.</summary>
    public float speedUpValue { get; init; }

    public int bulletPrefabIdx { get; init; }

    public bool isShootBullet { get; init; } = true;

    /// <summary>The force that pushes a projectile off.</summary>
    public float bulletSpeed { get; init; } = 200;

    public float bulletCooltime { get; init; } = 0.1f;

    /// <summary>The targets of bronze, silver and gold.</summary>
    public required int[] missionScore { get; init; }

    public DropItem[] dropItemList { get; init; } = [];

    public required WaveData[] waveDataList { get; init; }

    /// <summary>The index of the last wave that has started by a second of play.</summary>
    public int WaveAt(int second)
    {
        var index = waveDataList.Length - 1;

        while (index > 0 && waveDataList[index].waveStartTime > second)
            index--;

        return index;
    }

    internal IEnumerable<string> Faults(TTStageData all, ShooterScene scene)
    {
        var waves = waveDataList;

        (bool Holds, string Rule)[] rules =
        [
            (gameMode != TTGameMode.None && gameTime > 0 && moveSpeed > 0, "It needs a mode, time and a speed."),
            (missionScore is [>= 0 and var bronze, var silver, var gold] && bronze < silver && silver < gold, "The three targets rise."),
            (gameMode != TTGameMode.TIME_SURVIVAL || missionScore.LastOrDefault() <= gameTime, "Gold takes longer than the clock runs."),
            (bulletCooltime > 0 && (uint)bulletPrefabIdx < scene.Projectiles.Length, "The gun needs a projectile and a pause."),
            (dropItemList.All(drop => all.GetItemObj(drop.type) is not null), "Each item that it drops needs a template."),
            (waves is [{ waveStartTime: 0 }, ..], "The first wave starts at 0."),
            (waves.Zip(waves.Skip(1)).All(pair => pair.First.waveStartTime < pair.Second.waveStartTime), "Waves stand in their order."),
            (waves.All(wave => wave is { monsterSpeed: [> 0, > 0, > 0], monsterHp: [> 0, > 0, > 0] }), "Each kind needs speed and hp."),
            (gameMode != TTGameMode.EVIL_SHIP || waves.Any(wave => wave.tracingMonsterAmounts > 0), "Only rockets can sink the ship."),
        ];

        return rules.Where(rule => !rule.Holds).Select(rule => rule.Rule);
    }
}

/// <summary>What comes at the hero from one second of a stage until the next wave.</summary>
public sealed record WaveData
{
    [JsonPropertyName("at")]
    public int waveStartTime { get; init; }

    /// <summary>The force that pushes each <see cref="MonsterKind"/> off, or the factor of a rocket's speed.</summary>
    public required int[] monsterSpeed { get; init; }

    /// <summary>The hit points of each <see cref="MonsterKind"/>.</summary>
    public required int[] monsterHp { get; init; }

    public int normalMonsterStartCount { get; init; }

    public float normalMonsterCooltime { get; init; }

    public int normalMonsterAmounts { get; init; }

    public int speedMonsterStartCount { get; init; }

    public float speedMonsterCooltime { get; init; }

    public int speedMonsterAmounts { get; init; }

    public int tracingMonsterStartCount { get; init; }

    public float tracingMonsterCooltime { get; init; }

    public int tracingMonsterAmounts { get; init; }

    /// <summary>A rocket's lifetime, of which only the whole seconds count; 0 for no end.</summary>
    public float destroyTime { get; init; }

    // The short forms in which the record writes a kind's three values.
    public float[] Normal { init => (normalMonsterStartCount, normalMonsterCooltime, normalMonsterAmounts) = Split(value); }

    public float[] Speed { init => (speedMonsterStartCount, speedMonsterCooltime, speedMonsterAmounts) = Split(value); }

    public float[] Tracing { init => (tracingMonsterStartCount, tracingMonsterCooltime, tracingMonsterAmounts) = Split(value); }

    public (int StartCount, float Cooltime, int Amounts) BatchesOf(int kind) => kind switch
    {
        MonsterKind.Normal => (normalMonsterStartCount, normalMonsterCooltime, normalMonsterAmounts),
        MonsterKind.Speed => (speedMonsterStartCount, speedMonsterCooltime, speedMonsterAmounts),
        _ => (tracingMonsterStartCount, tracingMonsterCooltime, tracingMonsterAmounts),
    };

    private static (int, float, int) Split(float[] written) => written is [var first, var pause, var later]
        ? ((int)first, pause, (int)later)
        : throw new FormatException("Write [start count, pause, amount].");
}
