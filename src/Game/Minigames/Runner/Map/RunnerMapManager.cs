using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>Keeps a chain of three sectors moving past the character, and counts those that reach the left edge of the screen.</summary>
public sealed class RunnerMapManager : RunnerListener<RunnerMapManager>, RunnerIObserver, RunnerIObservable, RunnerIAdapter
{
    private const int SectorsInChain = 3;
    private const int PlainRoadTiles = 20;

    private readonly List<RunnerIMapCommand> _connected = [];
    private RunnerObservers lstObserver = null!;
    private RunnerSectorLoader sectorLoader = null!;
    private RunnerMapData mapData = null!;
    private RunnerCommonData configData = null!;
    private RunnerSectorData _plainRoad = null!;
    private int loadedSectorIndex;
    private int currentPhase;
    private bool isScroll;

    public RunnerMapScroller sectorScroller { get; private set; } = null!;

    /// <summary>The number of the sector under the left edge of the screen: 0 before the start, then from 1.</summary>
    public int currentSectorIndex { get; private set; }

    /// <summary>How fast the road moves now, in world units a second.</summary>
    public float ScrollSpeed => isScroll ? sectorScroller.Speed * UnitSize : 0;

    protected override (E_Event, Action)[] Handlers =>
    [
        (E_Event.Start, StartScroll), (E_Event.Win, StopScroll), (E_Event.Lose, StopScroll), (E_Event.Phase, Phase),
        (E_Event.PhaseChangeResource, ChangeMapElement),
    ];

    public void SetGameMode(E_Mode mode) => sectorLoader.SetGameMode(mode);

    public void SetConfigData(RunnerCommonData data) => configData = data;

    public void SetMapData(RunnerMapData data) => (mapData, _plainRoad) = (data, PlainRoadAfter(data.data[^1]));

    /// <summary>Builds the first sectors. A map that has too few begins again.</summary>
    public void LoadData()
    {
        for (var built = 0; built < SectorsInChain; built++)
        {
            sectorScroller.Attach(sectorLoader.Load(mapData.data[loadedSectorIndex], currentPhase));
            loadedSectorIndex = (loadedSectorIndex + 1) % mapData.data.Count;
        }
    }

    public void StartScroll() => isScroll = true;

    public void StopScroll() => isScroll = false;

    /// <summary>What a trigger sets off. The list holds until the next call.</summary>
    public List<RunnerIMapCommand> GetConnectElements(RunnerIMapTrigger trigger)
    {
        _connected.Clear();

        foreach (var element in trigger.MyTrans.Parent!.Children)
        {
            if (trigger.ConnectIndex > 0 && element.Get<RunnerIMapCommand>() is { } command && command.ConnectIndex == trigger.ConnectIndex)
                _connected.Add(command);
        }

        return _connected;
    }

    public int GetCurrentTargetCount() => currentSectorIndex;

    public void AttachObserver(RunnerIObserver observer) => lstObserver.Attach(observer);

    public void DetachObserver(RunnerIObserver observer) => lstObserver.Detach(observer);

    public void NotifyObserver() => lstObserver.Notify();

    public void Notify(RunnerIObservable observable)
    {
        if (observable is RunnerCharacterController character)
            sectorScroller.Speed = character.abilitySpeed.Velocity;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Object.Position = new Vector3(-ScreenEdge, 0, 0);
        (lstObserver, sectorLoader, sectorScroller) = (new(this), new(Object), new(CompletedSectorScroll));
    }

    protected override void OnUpdate()
    {
        if (!isScroll)
            return;

        sectorScroller.Update(Time.Delta);

        if (sectorScroller.currentSectorIndex == currentSectorIndex)
            return;

        currentSectorIndex = sectorScroller.currentSectorIndex;
        NotifyObserver();
    }

    /// <summary>The road that goes on when the map has ended: of the last sector's kind, with its tiles going on in turn.</summary>
    private static RunnerSectorData PlainRoadAfter(RunnerSectorData last)
    {
        var sprite = last.data.FindLast(entry => entry.type == E_MapElementType.Road)?.roadSpriteName ?? "bg_floor_01";
        var (kind, number) = (sprite[..^"_01".Length], sprite[^1] - '0');

        return new([.. Enumerable.Range(0, PlainRoadTiles)
            .Select(tile => RunnerMapRoad.EntryOf(kind, number = number < 5 ? number + 1 : 2, tile))], PlainRoadTiles);
    }

    private void Phase() => currentPhase++;

    private void ChangeMapElement()
    {
        foreach (var sector in sectorScroller.Sectors)
            sectorLoader.ChangeMapElement(sector, currentPhase);
    }

    private void CompletedSectorScroll(RunnerMapSector sector)
    {
        sectorLoader.Release(sector);

        if (loadedSectorIndex <= configData.targetSectorCount.Sum() + 1)
            sectorScroller.Attach(sectorLoader.Load(mapData.data.ElementAtOrDefault(loadedSectorIndex++) ?? _plainRoad, currentPhase));
    }
}

/// <summary>Lines sectors up end to end and moves them to the left.</summary>
/// <param name="completed">Takes a sector whose end is half its length beyond the left edge of the screen.</param>
public sealed class RunnerMapScroller(Action<RunnerMapSector> completed)
{
    private readonly List<RunnerMapSector> infos = [];

    /// <summary>The left end of the chain, from the left edge of the screen.</summary>
    private float currentPos;

    /// <summary>How fast the map comes towards the runner, in tiles a second.</summary>
    public float Speed { get; set; }

    public int currentSectorIndex { get; private set; }

    /// <summary>The share of the present sector that has passed the left edge.</summary>
    public float SectorShare { get; private set; }

    /// <summary>How many tiles have passed since the start.</summary>
    public float Travelled { get; private set; }

    /// <summary>From left to right.</summary>
    public ReadOnlyList<RunnerMapSector> Sectors => new(infos);

    public void Attach(RunnerMapSector sector)
    {
        infos.Add(sector);
        LineUp();
    }

    public void Update(float dt)
    {
        if (infos is not [var first, ..])
            return;

        Travelled += Speed * dt;
        currentPos -= Speed * UnitSize * dt;
        LineUp();

        foreach (var sector in infos)
        {
            if (sector.Object.LocalPosition.X is <= 0 and var x)
                (currentSectorIndex, SectorShare) = (sector.Number, -x / sector.ScrollLength);
        }

        if (first.ScrollLength * 1.5f + currentPos > 0)
            return;

        currentPos += first.ScrollLength;
        infos.RemoveAt(0);
        completed(first);
    }

    // From one number, so that rounding never opens a seam between two sectors.
    private void LineUp()
    {
        var lastPos = currentPos;

        foreach (var sector in infos)
        {
            sector.Object.LocalPosition = new Vector3(lastPos, 0, 0);
            lastPos += sector.ScrollLength;
        }
    }
}

/// <summary>One stretch of the map. Its elements are its children.</summary>
public sealed class RunnerMapSector : Component
{
    public RunnerSectorData Data { get; set; } = null!;

    /// <summary>The running number, from 1.</summary>
    public int Number { get; set; }

    public float ScrollLength => Data.areaSize * UnitSize;
}
