using Engine.Assets;
using Engine.Assets.Pictures;
using Kav.Assets.Data;

namespace Kav.Minigames.Shooter;

/// <summary>The arena shooter's monsters, items and stages, as content/records/minigames/shooter_stages.yaml has them.</summary>
public sealed record TTStageData : ICheckedRecord
{
    /// <summary>The hero aims but never fires.</summary>
    public bool testNoBullet { get; init; }

    /// <summary>A monster's touch does not hurt the hero.</summary>
    public bool testNeverDie { get; init; }

    /// <summary>The hero fires its own choice of projectile instead of the stage's.</summary>
    public bool testBullet { get; init; }

    /// <summary>The template of each <see cref="MonsterKind"/>.</summary>
    public required MonsterTemplate[] monsterPrefab { get; init; }

    public required MissionTemplates missionPrefab { get; init; }

    public required Dictionary<TTItemType, FloatTemplate> dropItemPrefab { get; init; }

    /// <summary>One list of stages for each mode.</summary>
    public required ListWrapper[] StageDataList { get; init; }

    public static TTStageData Load() => AssetStore.Current.Load<TTStageData>($"{ShooterScene.Folder}/Stages.asset");

    public FloatTemplate? GetItemObj(TTItemType type) => dropItemPrefab.GetValueOrDefault(type);

    /// <summary>A zone that the mode does not have plays its last one.</summary>
    public StageData StageOf(int mode, int zone)
    {
        var stages = StageDataList[mode].stageData;

        return stages[Math.Min(zone, stages.Length - 1)];
    }

    public IEnumerable<string> Faults()
    {
        if (StageDataList.Length != MiniGameRound.Modes || StageDataList.Any(mode => mode.stageData.Length == 0))
            yield return $"Each of the {MiniGameRound.Modes} modes needs a stage.";

        if (monsterPrefab is not [{ Mass: > 0 }, { Mass: > 0 }, { Rocket: not null }])
            yield return "There are two monsters with a mass, and then a rocket.";

        foreach (var stage in StageDataList.SelectMany(mode => mode.stageData))
        {
            foreach (var fault in stage.Faults(this, ShooterScene.Load()))
                yield return $"{stage.gameMode} {stage.stage}: {fault}";
        }
    }
}

public sealed record ListWrapper(StageData[] stageData);

/// <summary>The three things that the modes ask the player to reach.</summary>
public sealed record MissionTemplates(FloatTemplate Treasure, RescueShipTemplate RescueShip, MonsterTemplate EvilShip);

/// <param name="RotateSpeed">Degrees a second.</param>
public sealed record RescueShipTemplate(FloatTemplate Look, float Speed, float RotateSpeed);

/// <summary>The look of something harmless that floats.</summary>
public sealed record FloatTemplate(Picture Picture, Foam Foam);

/// <summary>The ring of foam under something that floats.</summary>
/// <param name="Drop">How far below the middle it lies, in canvas units.</param>
public sealed record Foam(Picture Picture, float Scale, float Drop = 0, float Turn = 0);

/// <summary>Body and look of one kind of monster.</summary>
public sealed class MonsterTemplate
{
    public float Mass { get; init; }

    /// <summary>The side of the square that shots hit. Without one it cannot be shot.</summary>
    public float Box { get; init; }

    /// <summary>The frames for each number of hits left, from 1. The last also serves all higher numbers.</summary>
    public required Picture[][] Looks { get; init; }

    public float FrameSeconds { get; init; } = 1;

    public required Gait Gait { get; init; }

    public Foam? Foam { get; init; }

    public RocketValues? Rocket { get; init; }

    /// <summary>The least and the most degrees a second by which it turns on the spot.</summary>
    public Vector2? Spin { get; init; }
}

/// <param name="Speed">Multiplies the wave's speed to give units a second.</param>
/// <param name="RotateSpeed">The largest turn in one fixed step, in degrees.</param>
public sealed record RocketValues(float Speed, float RotateSpeed);

/// <summary>How a monster is seen to move, and what it leaves behind.</summary>
public enum Gait
{
    Pulse,
    Swim,
    Fly,
    Anchored,
}

internal sealed class TTStageDataReader : DataAssetReader<TTStageData>;
