using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>Builds sectors from pooled elements in the look of a phase, and takes them apart again.</summary>
public sealed class RunnerSectorLoader(SceneObject parent)
{
    private const string Night = ResourcePhaseExName.Jungle_Night;
    private const string Cave = ResourcePhaseExName.Cave_Morning;

    /// <summary>With more columns and more triggers than this, a sector's columns share one sound.</summary>
    private const int Few = 3;

    private static readonly Dictionary<E_Mode, string[]> dicExName = new()
    {
        [E_Mode.Normal] = ["", Night, Night],
        [E_Mode.Collect] = ["", Night, Cave],
        [E_Mode.Escape] = ["", Night, Cave],
        [E_Mode.Boss] = [Cave, Cave, Cave],
    };

    private readonly ObjectPool<RunnerMapSector> queSector =
        new(() => new SceneObject("Sector", parent, active: false).Add<RunnerMapSector>());
    private readonly HashSet<int> lstCheckSound = [];
    private E_Mode gameMode;
    private int currentIndex;

    private static RunnerResourceDepot Depot => RunnerResourceDepot.Instance;

    public void SetGameMode(E_Mode mode) => gameMode = mode;

    public string GetPhaseExName(int phase) => dicExName[gameMode][phase];

    /// <summary>An entry whose template is unknown is left out.</summary>
    public RunnerMapSector Load(RunnerSectorData sectorData, int phase)
    {
        var (sector, many) = (queSector.Take(), CheckManySound(sectorData.data));
        RunnerMapElement? previous = null;

        (sector.Data, sector.Number) = (sectorData, ++currentIndex);
        sector.Object.SetActive(true);
        lstCheckSound.Clear();

        foreach (var entry in sectorData.data)
        {
            if (Build(entry, sector, phase, previous) is not { } element)
                continue;

            if (element is RunnerMapObstacle obstacle)
                (obstacle.isMultiSound, obstacle.isManySound) = (CheckMultiSound(entry.connectIndex), many && IsColumn(entry));

            previous = element;
        }

        return sector;
    }

    public void Release(RunnerMapSector sector)
    {
        while (sector.Object.Children is [.., var last])
            Depot.Release(last.Get<RunnerMapElement>()!);

        queSector.Return(sector);
    }

    /// <summary>Gives a sector the look of a phase. An element without a variant for it stays, and goes on with what it is doing.</summary>
    public void ChangeMapElement(RunnerMapSector sector, int phase)
    {
        using var lease = ListPool<RunnerMapElement>.Rent(out var elements);
        RunnerMapElement? previous = null;

        foreach (var old in sector.Object.AllInChildren(elements))
        {
            if (old.Entry is not { } entry || old is RunnerMapItem { IsTaken: true })
                continue;

            previous = Depot.FindPool(entry.name, GetPhaseExName(phase)) == old.Pool ? old : Replace(old, sector, phase, previous);
            Pave(previous, phase);
        }
    }

    private static bool IsColumn(RunnerElementData entry) =>
        entry.type == E_MapElementType.Obstacle && entry.name.Contains("columnrock", StringComparison.OrdinalIgnoreCase);

    private static bool CheckManySound(List<RunnerElementData> entries) =>
        entries.Count(static entry => IsColumn(entry)) > Few && entries.Count(static entry => entry.type == E_MapElementType.Trigger) > Few;

    /// <summary>Whether an obstacle of that link has been built in this sector before.</summary>
    private bool CheckMultiSound(int connectIndex) => connectIndex > 0 && !lstCheckSound.Add(connectIndex);

    private RunnerMapElement? Build(RunnerElementData entry, RunnerMapSector sector, int phase, RunnerMapElement? previous)
    {
        if (Depot.GetMapElement(entry.name, GetPhaseExName(phase)) is not { } element)
            return null;

        element.Object.SetParent(sector.Object);
        element.Place(entry);
        Pave(element, phase);

        if (element is not RunnerMapObstacle obstacle)
            return element;

        if (gameMode == E_Mode.Escape)
            obstacle.MakeTrigger();

        // Equal obstacles that touch act as one block.
        if (obstacle.Sides is { } sides && previous is RunnerMapObstacle { Sides: { } before } && previous.Name == obstacle.Name
            && entry.position.X - previous.Object.LocalPosition.X <= obstacle.Collider.Size.X + 1)
        {
            before.HideRight();
            sides.HideLeft();
        }

        return element;
    }

    private RunnerMapElement Replace(RunnerMapElement old, RunnerMapSector sector, int phase, RunnerMapElement? previous)
    {
        if (Build(old.Entry!, sector, phase, previous) is not { } element)
            return old;

        element.Object.LocalPosition = old.Object.LocalPosition;

        if (old is RunnerMapObstacle { isCommandExcuted: true } executed && element is RunnerMapObstacle successor)
            successor.TakeOverFrom(executed);

        Depot.Release(old);
        return element;
    }

    private void Pave(RunnerMapElement element, int phase)
    {
        if (element is RunnerMapRoad road)
            road.render.Picture = Depot.GetRoadSprite(road.Entry!.roadSpriteName, GetPhaseExName(phase));
    }
}
