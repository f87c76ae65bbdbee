using Engine.Graphics;
using Engine.Physics;
using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>Anything that a sector is made of. Elements come from pools and go back to them; each carries its template's name.</summary>
public abstract partial class RunnerMapElement : Component
{
    /// <summary>What its sector says about it; none for one that stands in no sector.</summary>
    public RunnerElementData? Entry { get; private set; }

    public E_MapElementType type => Entry?.type ?? E_MapElementType.Obstacle;

    public int connectIndex => Entry?.connectIndex ?? 0;

    /// <summary>Where it goes back to; none for a part of another element.</summary>
    public ObjectPool<RunnerMapElement>? Pool { get; private set; }

    /// <summary>Makes the pool of a template, whose elements are made below <paramref name="parent"/>.</summary>
    public static ObjectPool<RunnerMapElement> MakePool(string name, SceneObject parent, Func<RunnerMapElement> make)
    {
        ObjectPool<RunnerMapElement> pool = null!;

        return pool = new(() =>
        {
            var element = new SceneObject(name, parent, active: false).Add(make());

            element.Pool = pool;
            return element;
        });
    }

    /// <summary>Takes an element out of a pool, and wakes it.</summary>
    public static RunnerMapElement TakeFrom(ObjectPool<RunnerMapElement> pool)
    {
        var element = pool.Take();

        element.Object.ResetPlacement();
        element.Object.SetActive(true);
        return element;
    }

    /// <summary>Puts it where an entry of its sector says.</summary>
    public virtual void Place(RunnerElementData entry) =>
        (Entry, Object.LocalPosition, Object.LocalRotation, Object.LocalScale) =
            (entry, entry.position, Angles.Euler(entry.rotation), entry.scale);

    /// <summary>Whether its template's name contains a word, in any case.</summary>
    public bool IsNamed(string word) => Name.Contains(word, StringComparison.OrdinalIgnoreCase);

    /// <summary>Adds a box that tells when the character comes into it, also while that is a trigger itself.</summary>
    protected BoxCollider AddSensor(Action<RunnerCharacterController> entered)
    {
        var sensor = Object.Add(new BoxCollider { IsTrigger = true, SensesTriggers = true, SensedLayers = Layers.MaskOf(Layer.Player) });

        (Object.Layer, Object.Tag) = (Layer.Obstacle, Tag.Obstacle);
        sensor.Entered += other => entered(other.Object.Get<RunnerCharacterController>()!);
        return sensor;
    }
}

/// <summary>An element without a behaviour of its own, for what is only to be seen.</summary>
public sealed class RunnerItems : RunnerMapElement;

/// <summary>Marks a scene in which the boss is fought.</summary>
public sealed class RunnerBossMapManager : Singletone<RunnerBossMapManager>;

/// <summary>One tile of road, whose pivot is its left end. It carries only from above, so that no edge shoves the character.</summary>
public sealed partial class RunnerMapRoad(RunnerRoadData road) : RunnerMapElement
{
    public const string Template = "Road";

    public WorldSprite render { get; private set; } = null!;

    /// <param name="number">1 begins a stretch, 2 to 5 continue it, 6 ends it.</param>
    public static RunnerElementData EntryOf(string kind, int number, int tile, float height = 0) =>
        new(Template, E_MapElementType.Road, new Vector3(tile * UnitSize, height, 0)) { roadSpriteName = $"{kind}_0{number}" };

    protected override void OnCreated()
    {
        (Object.Layer, Object.Tag) = (Layer.Ground, Tag.Ground);
        road.Box.Fit(Object.Add(new BoxCollider { HoldsOnlyFromAbove = true })).Centre += new Vector3(UnitSize / 2, 0, 0);
        render = Object.Add(
            new WorldSprite { Order = (int)RunnerDepth.Road, Pivot = new Vector2(0, 1), Offset = new Vector2(0, road.DrawnTop) });

        // A hair wider than its place, or the backdrop would glimmer through the seams.
        render.Stretch = new Vector2(1 + 1.5f / UnitSize, 1);
    }
}

/// <summary>Sets off obstacles when the character reaches it.</summary>
public interface RunnerIMapTrigger
{
    int ConnectIndex { get; }

    SceneObject MyTrans { get; }

    void Run();
}

/// <summary>Something that a trigger with its link number sets off.</summary>
public interface RunnerIMapCommand
{
    int ConnectIndex { get; }

    void Execute();
}

/// <summary>A line across the road. Its box lies behind the line and is deep, so that no slow frame skips it.</summary>
public abstract class RunnerMapLine(RunnerBox box) : RunnerMapElement
{
    public abstract void Run();

    protected override void OnCreated() => box.Fit(AddSensor(_ => Run())).Centre += new Vector3(box.Width / 2, 0, 0);
}

/// <summary>Sets off the obstacles of its sector that have its link number. A milestone is one with a look and without a link.</summary>
public sealed class RunnerMapTrigger(RunnerBox box, bool isSeen = false) : RunnerMapLine(box), RunnerIMapTrigger
{
    public const string Template = "Trigger";

    private RunnerRig? _look;

    public int ConnectIndex => connectIndex;

    public SceneObject MyTrans => Object;

    public override void Run()
    {
        foreach (var command in RunnerMapManager.Instance.GetConnectElements(this))
            command.Execute();

        _look?.Show(AnimationName.Obstacle.Hit, then: AnimationName.Obstacle.Loop);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _look = isSeen ? RunnerRig.Create(Name, Object) : null;
        _look?.Keep(AnimationName.Obstacle.Loop);
    }
}

/// <summary>Starts a list of the boss's attacks.</summary>
public sealed class RunnerMapTriggerBoss(RunnerBox box) : RunnerMapLine(box)
{
    public const string Template = "TriggerBoss";

    public List<RunnerBossSkillData> data => Entry!.bossSkillData;

    public override void Run() => RunnerBossAIStrategy.Instance.Attack(data);
}

/// <summary>Catches a character that has left the road, and takes away what its finds gave it.</summary>
public sealed class RunnerMapDeadline : RunnerMapElement
{
    public const string Template = "Deadline";

    private BoxCollider _box = null!;

    public override void Place(RunnerElementData entry)
    {
        base.Place(entry);
        (_box.Centre, _box.Size) = (new Vector3(entry.offset, 0), new Vector3(entry.size, 1));
    }

    protected override void OnCreated() => _box = AddSensor(Catch);

    private void Catch(RunnerCharacterController character)
    {
        if (RunnerEventManager.Instance.IsOver)
            return;

        character.abilitySpeed.Resume();
        character.abilitySpeed.Reset();
        character.abilityImmune.Reset();
        character.abilityShield.Reset();

        if (Object.Position.Y < 0)
            character.ReturnRise();
        else
            character.Return();
    }
}
