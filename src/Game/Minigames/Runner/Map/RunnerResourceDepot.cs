using Engine.Assets;
using Engine.Assets.Pictures;
using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>Hands out the map's elements and road sprites by name, in the look of a phase, and takes the elements back.</summary>
public sealed class RunnerResourceDepot : Singletone<RunnerResourceDepot>
{
    private static readonly (string ExName, string Folder)[] RoadLooks =
        [("", "day"), (ResourcePhaseExName.Jungle_Night, "night"), (ResourcePhaseExName.Cave_Morning, "cave")];

    private readonly Dictionary<string, ObjectPool<RunnerMapElement>> dicMapElement = [];
    private readonly Dictionary<(string Name, string ExName), Picture> dicRoadSprtie = [];

    public void Register(string name, Func<RunnerMapElement> make) =>
        dicMapElement.Add(name, RunnerMapElement.MakePool(name, Object, make));

    /// <summary>The pool of a template's variant for a phase, else of the template itself, else none.</summary>
    public ObjectPool<RunnerMapElement>? FindPool(string name, string exName)
    {
        Span<char> variant = stackalloc char[name.Length + exName.Length];

        name.CopyTo(variant);
        exName.CopyTo(variant[name.Length..]);
        return dicMapElement.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(variant, out var pool)
            ? pool : dicMapElement.GetValueOrDefault(name);
    }

    /// <summary>An active element, or none for an unknown name.</summary>
    public RunnerMapElement? GetMapElement(string name, string exName) =>
        FindPool(name, exName) is { } pool ? RunnerMapElement.TakeFrom(pool) : null;

    public Picture? GetRoadSprite(string name, string exName) => dicRoadSprtie.GetValueOrDefault((name, exName));

    /// <summary>A part of a pooled element stays with that; anything else that has no pool is destroyed.</summary>
    public void Release(RunnerMapElement pooledItem)
    {
        if (pooledItem.Pool is { } pool)
        {
            pool.Return(pooledItem);
            pooledItem.Object.SetParent(Object);
        }
        else if (pooledItem.Object.Parent?.Get<RunnerMapElement>() == null)
        {
            pooledItem.Object.Destroy();
        }
    }

    protected override void OnCreated()
    {
        var setup = RunnerGameManager.Instance.Setup;

        base.OnCreated();
        Register(RunnerMapRoad.Template, () => new RunnerMapRoad(setup.Road));
        Register(RunnerMapTrigger.Template, () => new RunnerMapTrigger(setup.Trigger));
        Register(RunnerMapTriggerBoss.Template, () => new RunnerMapTriggerBoss(setup.Trigger));
        Register(RunnerMapDeadline.Template, () => new RunnerMapDeadline());

        foreach (var milestone in setup.Milestones)
            Register(milestone, () => new RunnerMapTrigger(setup.Trigger, isSeen: true));

        foreach (var obstacle in setup.Obstacles.Values.DistinctBy(obstacle => obstacle.Name))
            Register(obstacle.Name, () => RunnerMapObstacle.Of(obstacle));

        foreach (var find in setup.Finds.Values)
            Register(find.Name, () => new RunnerMapItem(find));

        foreach (var name in setup.Road.Kinds.SelectMany(kind => Enumerable.Range(1, 6).Select(number => $"{kind}_0{number}")))
        {
            foreach (var (exName, folder) in RoadLooks)
                dicRoadSprtie[(name, exName)] = AssetStore.Current.Load<Picture>($"{RunnerDefine.Path.AddressableSprite}/{folder}/{name}");
        }
    }
}

/// <summary>A registry of the obstacles alone, which loads them by itself, for a scene without a depot.</summary>
public sealed class RunnerResourceManager : Singletone<RunnerResourceManager>
{
    private readonly Dictionary<string, ObjectPool<RunnerMapElement>> dicMapElement = [];

    public void LoadData()
    {
        foreach (var obstacle in RunnerSetup.Load().Obstacles.Values)
            dicMapElement.TryAdd(obstacle.Name, RunnerMapElement.MakePool(obstacle.Name, Object, () => RunnerMapObstacle.Of(obstacle)));
    }

    public RunnerMapElement? Get(string name) => dicMapElement.TryGetValue(name, out var pool) ? RunnerMapElement.TakeFrom(pool) : null;

    public void Release(RunnerMapElement obj)
    {
        if (dicMapElement.TryGetValue(obj.Name, out var pool))
            pool.Return(obj);
        else
            obj.Object.Destroy();
    }
}
