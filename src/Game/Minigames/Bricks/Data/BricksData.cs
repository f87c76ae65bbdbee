using Engine.Assets;
using Kav.Assets;
using Kav.Assets.Data;

namespace Kav.Minigames.Bricks;

/// <summary>What all stages of the brick-breaker share, as content/records/minigames/bricks.yaml has it.</summary>
public sealed class BricksData : ICheckedRecord
{
    internal const string Folder = $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/MiniGame/MiniGame_3";

    public required BricksScene Scene { get; init; }

    public required BlockData[] Blocks { get; init; }

    public required ItemData[] Items { get; init; }

    public required string[] BossPatterns { get; init; }

    public required MissileData[] Missiles { get; init; }

    public required MiniGameSounds Sounds { get; init; }

    public static BricksData Load() => AssetStore.Current.Load<BricksData>($"{Folder}/Data.asset");

    /// <summary>The kinds of brick in a written wall; 0 for any sign that is no brick's.</summary>
    public int[] KindsOf(string wall) =>
        [.. wall.Where(sign => sign != '\n').Select(sign => Array.FindIndex(Blocks, block => block.Sign == sign) + 1)];

    public IEnumerable<string> Faults() =>
        RecordFaults.MissingPictures(
            [.. Blocks.Select((_, index) => $"bricks/brick_{index + 1}"), .. Items.Select((_, index) => $"bricks/item_{index + 1}")])
            .Concat(Sounds.Faults());
}

/// <summary>The measures of the field, in units of the world.</summary>
public sealed record BricksScene(
    float PixelsPerUnit, BorderValues Borders, SpawnValues Spawn, BallValues Ball, PaddleValues Paddle, float ItemRadius, BossValues Boss,
    float StartDelay);

public sealed record BorderValues(float Left, float Right, float Top, float Bottom);

public sealed record SpawnValues(Vector2 Position, float Scale);

/// <param name="ShiftGearsGap">What one fast or slow item adds to the speed or takes from it.</param>
public sealed record BallValues(float Speed, float ShiftGearsGap, float Radius);

/// <param name="OnYourMark">Where the ball waits, from the paddle's middle.</param>
public sealed record PaddleValues(float Y, float Height, Vector2 OnYourMark, float KeySpeed, float[] MissilesAt, Vector2 MissileBox);

public sealed record BossValues(float Radius, float BulletRadius, Vector2[] Waypoints);

internal sealed class BricksDataReader : DataAssetReader<BricksData>;
