using Engine.Assets;
using Engine.Physics;
using Kav.Assets.Data;
using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

/// <summary>What all stages of the runner share, as content/records/minigames/runner.yaml has it.</summary>
public sealed class RunnerSetup : ICheckedRecord
{
    public required RunnerCommonData Common { get; init; }

    /// <summary>The world y of the middle of the screen.</summary>
    public required float CameraHeight { get; init; }

    public required RunnerHeroData Hero { get; init; }

    public required RunnerRoadData Road { get; init; }

    public required RunnerBox Trigger { get; init; }

    public required Dictionary<E_Mode, string[]> Backdrops { get; init; }

    public required RunnerLayerData[] BackdropLayers { get; init; }

    /// <summary>The obstacles by the words that stand for them in the sectors.</summary>
    public required Dictionary<string, RunnerMapObstacleData> Obstacles { get; init; }

    /// <inheritdoc cref="Obstacles"/>
    public required Dictionary<string, RunnerMapItemData> Finds { get; init; }

    public required string[] Milestones { get; init; }

    public required RunnerMonsterData Hound { get; init; }

    public required RunnerBossData Smother { get; init; }

    public required MiniGameSounds Sounds { get; init; }

    public static RunnerSetup Load() => AssetStore.Current.Load<RunnerSetup>($"{RunnerDefine.Path.AddressableRoot}/Setup.asset");

    public IEnumerable<string> Faults()
    {
        var looks = Obstacles.Values.Select(obstacle => obstacle.Name).Concat(Finds.Values.Select(find => find.Name)).Concat(Milestones);
        var sounds = Enum.GetValues<RunnerDefine.Sound>().Where(sound => sound is >= RunnerDefine.Sound.Timer and < BGM_Normal_1);

        return looks.Except(RunnerLooks.Load().Looks.Keys).Select(name => $"There is no look for {name}.")
            .Concat(sounds.Select(sound => $"{sound}").Except(Sounds.Effects.Keys).Select(name => $"There is no sound for {name}."))
            .Concat(Obstacles.Values.Where(thing => (thing.isRush || thing.IsMover) && thing.speed <= 0)
                .Select(thing => $"{thing.Name} needs a speed."))
            .Concat(Sounds.Faults());
    }
}

/// <summary>An upright box that is centred on its thing.</summary>
public sealed record RunnerBox(float Width, float From, float To)
{
    /// <param name="lift">Added to both edges.</param>
    public BoxCollider Fit(BoxCollider collider, float lift = 0)
    {
        (collider.Centre, collider.Size) = (new Vector3(0, (From + To) / 2 + lift, 0), new Vector3(Width, To - From, 1));
        return collider;
    }
}

/// <summary>The character's boxes, and the x at which it runs in each mode.</summary>
public sealed record RunnerHeroData(RunnerBox Body, RunnerBox Slide, RunnerBox TakeArea, Dictionary<E_Mode, float> Start);

/// <summary>The road's tiles.</summary>
/// <param name="Box">What carries the character.</param>
/// <param name="DrawnTop">The upper edge of a tile's picture.</param>
/// <param name="Deadline">The upper edge of what catches a character that has fallen.</param>
public sealed record RunnerRoadData(RunnerBox Box, float DrawnTop, float Deadline, string[] Kinds);

/// <summary>One layer of the backdrops.</summary>
/// <param name="Bottom">Its lower edge, from the top of the screen.</param>
/// <param name="Speed">In widths a second.</param>
public sealed record RunnerLayerData(string Name, float Bottom, float Speed);

/// <summary>What kind of obstacle a template makes.</summary>
public sealed class RunnerMapObstacleData
{
    public required string Name { get; init; }

    public required RunnerBox Box { get; init; }

    /// <summary>Touching it hurts. Otherwise it is solid, and pushes.</summary>
    public bool isCollision { get; init; } = true;

    public bool isRush { get; init; }

    /// <summary>When set off it falls if it has a speed, and else rises.</summary>
    public bool isBehavior { get; init; }

    /// <summary>Seconds before a rush begins.</summary>
    public float delay { get; init; }

    public float speed { get; init; }

    /// <summary>Whether the obstacle slides along without sound or delay when set off.</summary>
    public bool IsMover { get; init; }

    /// <summary>Whether the obstacle's box is counted from where it is placed, and not from the road.</summary>
    public bool Flies { get; init; }

    /// <summary>The height at which it waits, unless the sector gives one.</summary>
    public float From { get; init; }

    /// <summary>How many tiles before it its trigger stands.</summary>
    public float Lead { get; init; }
}

/// <summary>The chaser of the escape mode.</summary>
public sealed record RunnerMonsterData(float Start, RunnerBox Box, float runSpeed, float[] phaseRunSpeedMultiple, float attackDuration = 0);

/// <summary>Where the boss hangs, and how its attacks fly.</summary>
public sealed record RunnerBossData(Vector2 Home, Vector2[] AttackPositions, Dictionary<E_BossSkillType, RunnerAttackData> Attacks);

/// <summary>One kind of attack: it flies level, at a low or a high y, from one x to another.</summary>
/// <param name="WindUp">Seconds from its start until it flies or burns.</param>
public sealed record RunnerAttackData(float Low, float High, float From, float To, float Duration, float WindUp, RunnerBox Box);

internal sealed class RunnerSetupReader : DataAssetReader<RunnerSetup>;
