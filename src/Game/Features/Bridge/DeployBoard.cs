namespace Kav.Features.Bridge;

/// <summary>How a place of a <see cref="DeployBoard"/> looks.</summary>
public enum PlaceState
{
    Empty,
    Deploy,

    /// <summary>The place's hero is the pick.</summary>
    Select,

    /// <summary>Another hero is the pick, and may be put here; or the place awaits one.</summary>
    Ready,
}

/// <summary>
/// Five places and a list of spare heroes, with the rules for picking, placing, swapping and releasing.
/// Every hero is at all times either in one place or in the list; a screen only shows what the board says.
/// </summary>
public sealed class DeployBoard
{
    public const int Places = Limits.SquadSize;

    private readonly GridModel_BridgeCell?[] _places = new GridModel_BridgeCell?[Places];
    private readonly List<GridModel_BridgeCell> _spares = [];
    private readonly Subject<Unit> _changed = new();

    /// <summary>Fires once after each operation, when places, list and pick agree again.</summary>
    public Observable<Unit> Changed => _changed;

    /// <summary>The heroes without a place, in the order in which the list shows them.</summary>
    public IReadOnlyList<GridModel_BridgeCell> Spares => _spares;

    /// <summary>The hero that waits to be put somewhere.</summary>
    public GridModel_BridgeCell? Picked { get; private set; }

    /// <summary>The free place that the next tapped hero takes.</summary>
    public int? Awaited { get; private set; }

    public IEnumerable<GridModel_BridgeCell> Deployed => _places.OfType<GridModel_BridgeCell>();

    /// <summary>Each place's hero index, or 0 for an empty place.</summary>
    public long[] HeroIndexes => Array.ConvertAll(_places, model => model?.Hero?.HeroIdx ?? 0);

    public GridModel_BridgeCell? this[int place] => _places[place];

    public PlaceState StateOf(int place) =>
        place == Awaited ? PlaceState.Ready
        : Picked is null ? _places[place] is null ? PlaceState.Empty : PlaceState.Deploy
        : _places[place] == Picked ? PlaceState.Select : PlaceState.Ready;

    /// <summary>Empties the places and makes these heroes the list.</summary>
    public void Reset(IEnumerable<GridModel_BridgeCell> heroes)
    {
        var all = heroes.ToList();

        Array.Clear(_places);
        _spares.Clear();
        _spares.AddRange(all);
        Commit(null);
    }

    /// <summary>Orders the list; equal heroes keep their order.</summary>
    public void SortSpares<TKey>(Func<GridModel_BridgeCell, TKey> key)
    {
        var sorted = _spares.OrderBy(key).ToList();

        _spares.Clear();
        _spares.AddRange(sorted);
    }

    /// <summary>A tap on a hero, in the list or in a place: picks it, drops the pick, or puts the pick into that hero's place.</summary>
    public void Tap(GridModel_BridgeCell model)
    {
        var place = Array.IndexOf(_places, model);

        if (place < 0 && !_spares.Contains(model))
            return;

        if (Awaited is { } free)
            Put(model, free);
        else if (Picked is null || (place < 0 && Picked != model && !Picked.isSlotModel))
            Commit(model);
        else if (place >= 0)
            Put(Picked, place);
        else
            Cancel();
    }

    /// <summary>A tap on a free place without a pick: the place awaits its hero, or no longer does.</summary>
    public void Await(int place) => Commit(null, place == Awaited ? null : place);

    /// <summary>Puts the pick, if there is one, into a place.</summary>
    public void PutPicked(int place)
    {
        if (Picked is not null)
            Put(Picked, place);
    }

    /// <summary>Puts a hero into a place and drops the pick. Whoever stood there goes to where the hero came from.</summary>
    public void Put(GridModel_BridgeCell model, int place)
    {
        var (from, listed, displaced) = (Array.IndexOf(_places, model), _spares.IndexOf(model), _places[place]);

        if (from >= 0)
            _places[from] = displaced;
        else if (listed >= 0 && displaced is not null)
            _spares[listed] = displaced;
        else if (listed >= 0)
            _spares.RemoveAt(listed);

        if (from >= 0 || listed >= 0)
            _places[place] = model;

        Commit(null);
    }

    /// <summary>Sends a place's hero to the end of the list, and drops the pick.</summary>
    public void Release(int place)
    {
        if (_places[place] is { } model)
            _spares.Add(model);

        _places[place] = null;
        Commit(null);
    }

    public void ReleaseAll() => Reset([.. _spares, .. Deployed]);

    public void Cancel() => Commit(null);

    private void Commit(GridModel_BridgeCell? pick, int? awaited = null)
    {
        var before = Picked;
        (Picked, Awaited) = (pick, awaited);

        foreach (var model in _spares)
            (model.slotIdx, model.isSlotModel, model.isSelected, model.isDeployReady) =
                (GridModel_BridgeCell.NoSlot, false, false, model == pick);

        for (var place = 0; place < Places; place++)
        {
            if (_places[place] is { } model)
                (model.slotIdx, model.isSlotModel, model.isDeployReady) = (place, true, model == pick);
        }

        before?.RefreshCell();
        pick?.RefreshCell();
        _changed.OnNext(Unit.Default);
    }
}

/// <summary>The four looks of a place and the button that takes the pick, as a screen's grp_DeploySlot holds them.</summary>
public class DeployPlace
{
    public ToggleGroup tgg_SlotState = null!;
    public Toggle tgl_Empty = null!;
    public Toggle tgl_Deploy = null!;
    public Toggle tgl_Select = null!;
    public Toggle tgl_Ready = null!;
    public Button btn_Deployment = null!;
    public int slotIdx = GridModel_BridgeCell.NoSlot;

    /// <summary>Shows the state that the board gives this place.</summary>
    public void ShowState(DeployBoard board)
    {
        var state = board.StateOf(slotIdx);

        tgl_Empty.SetSilently(state == PlaceState.Empty);
        tgl_Deploy.SetSilently(state == PlaceState.Deploy);
        tgl_Select.SetSilently(state == PlaceState.Select);
        tgl_Ready.SetSilently(state == PlaceState.Ready);
        btn_Deployment.SetActive(board.Picked is not null && state == PlaceState.Ready && board[slotIdx] is null);
    }
}
