namespace Kav.Data;

public static partial class Tables
{
    /// <summary>The start of the settings key under which an environment's revision is kept.</summary>
    public const string LatestEnvRevisionKey = "KAV_ENV_REVISION";

    private const int NonPlayWaitMilliseconds = 100;

    private static ITable[]? _packaged;

    /// <summary>Whether a phase is being loaded. Its tables are empty until they are there.</summary>
    public static bool AreLoading => GameLoop.Current.Find<RunningLoads>() is { Count: > 0 };

    /// <summary>Throws away an environment's cached tables if the server has published another revision of them.</summary>
    /// <exception cref="ArgumentException">The key is not a plain folder name.</exception>
    public static void UpdateEnvRevision(string envKey, int revision)
    {
        if (!CPreferences.HasStaticServer)
            return;

        var cache = new TableCache(envKey);
        var key = $"{LatestEnvRevisionKey}_{envKey}";

        if (Settings.Current.GetInt(key, -1) == revision)
            return;

        cache.Clear();
        Settings.Current.Set(key, revision);
    }

    /// <summary>Loads the tables of one phase, from the static-content server or, without one, from the game's own bundle.</summary>
    public static Task LoadTablesByCdn(TableLoadType tableLoadType, bool forceReload, string envKey, bool nonPlayMode) =>
        tableLoadType == TableLoadType.None
            ? Task.CompletedTask
            : LoadPhase(GetTableInfos(tableLoadType)[(int)tableLoadType - 1], Downloader(forceReload, envKey), nonPlayMode);

    /// <summary>Loads all phases, one after another.</summary>
    public static Task LoadTablesByCdn(bool forceReload, string envKey, bool nonPlayMode) =>
        LoadAllPhases(Downloader(forceReload, envKey), nonPlayMode);

    /// <summary>
    /// Fills every slot from the game's own bundle, at once and without a running loop: for tests, tools and developer options.
    /// The files are parsed once in a process; later calls only put the same tables back.
    /// </summary>
    /// <param name="fresh">Parses them anew, for a caller that has changed rows.</param>
    public static void LoadPackaged(bool fresh = false)
    {
        var slots = GetTableInfoNew();

        if (fresh || _packaged is null)
            _packaged = [.. slots.Select(TableService.ReadPackaged)];

        foreach (var (slot, table) in slots.Zip(_packaged))
            slot.Installed = table;

        CompleteTableLoadType = TableLoadType.Battle;
    }

    private static Func<StaticTableInfo, Task<ITable>> Downloader(bool forceReload, string envKey) =>
        slot => TableService.Load(slot, threadLoading: true, forceReload, envKey);

    private static async Task LoadAllPhases(
        Func<StaticTableInfo, Task<ITable>> read, bool nonPlayMode, Action<StaticTableInfo>? installed = null)
    {
        CompleteTableLoadType = TableLoadType.None;

        foreach (var (index, slots) in GetTableInfos(TableLoadType.None).Index())
        {
            var phase = TableLoadType.Login + index;
            var start = Time.RealTime;

            CLogger.Log($"<color=red>TableLoad {phase} Start : {start}, Count: {slots.Count}</color>");
            await LoadPhase(slots, read, nonPlayMode, installed);
            CompleteTableLoadType = phase;
            Log.Info($"<color=red>TableLoad {phase} End : {Time.RealTime}, Loading Time : {Time.RealTime - start}</color>");
            await HoldAfterLobby(nonPlayMode);
        }
    }

    private static async Task HoldAfterLobby(bool nonPlayMode)
    {
        while (CompleteTableLoadType == TableLoadType.Lobby && WaitBattleTable)
            await Pause(nonPlayMode);
    }

    private static async Task LoadPhase(
        List<StaticTableInfo> slots, Func<StaticTableInfo, Task<ITable>> read, bool nonPlayMode, Action<StaticTableInfo>? installed = null)
    {
        var running = GameLoop.Current.Service<RunningLoads>();
        running.Count++;
        using var end = Disposable.Create(running, static running => running.Count--);

        var loads = slots.Select(read).ToList();
        var all = Task.WhenAll(loads);

        foreach (var slot in slots)
            slot.Installed?.Unload();

        _packaged = null;

        while (!all.IsCompleted && !loads.Exists(load => load.IsFaulted))
            await Pause(nonPlayMode);

        foreach (var (slot, load) in slots.Zip(loads))
        {
            slot.Installed = await load.For(GameLoop.Current);
            installed?.Invoke(slot);
        }
    }

    private static Wait Pause(bool nonPlayMode) =>
        nonPlayMode ? GameLoop.Current.Delay(NonPlayWaitMilliseconds, Clock.Unscaled) : GameLoop.Current.NextFrame();

    private sealed class RunningLoads
    {
        public int Count { get; set; }
    }
}
