using System.Reflection;
using System.Text.Json;
using Engine.Assets;
using Ondrel;

namespace Kav.Data;

// Ways to fill the slots that the game's own start does not take.
public static partial class Tables
{
    private static readonly Subject<Unit> onTableLoadFinish = new();

    /// <summary>Fires each time that <see cref="LoadTables"/> has installed all phases.</summary>
    public static Observable<Unit> OnTableLoadFinishAsObservable() => onTableLoadFinish;

    /// <summary>Fills all slots at once from the game's own bundles: from tab-separated text where a table has one.</summary>
    public static async Task LoadTablesFromAddressable(bool nonPlayMode)
    {
        var start = Time.RealTime;

        await LoadPhase(GetTableInfoNew(), slot => GameLoop.Current.InBackground(() => Task.FromResult(Read(slot))), nonPlayMode);
        Log.Info($"<color=red>TableLoad End : {Time.RealTime}, Loading Time : {Time.RealTime - start}</color>");
        await HoldAfterLobby(nonPlayMode);

        static ITable Read(TableFile file) =>
            AssetStore.Current.Has(file.TabSeparatedAddress) ? TableService.LoadFromAddressable(file) : TableService.ReadPackaged(file);
    }

    /// <summary>The bytes that loading a phase would download. A table whose size cannot be had is logged and left out.</summary>
    public static async Task<long> ComputeDownloadTableSize(bool forceReload, string envKey, TableLoadType tableLoadType)
    {
        var total = 0L;

        foreach (var slot in GetTableInfos(tableLoadType).SelectMany(slots => slots))
        {
            try
            {
                total += slot.DownloadSize = await TableService.ContentSize(slot, envKey, forceReload);
            }
            catch (Exception fault) when (fault is not OperationCanceledException)
            {
                CLogger.LogError("{0} / {1} 테이블 로드 시 오류가 발생하였습니다. {2}", envKey, slot.Filename, fault);
            }
        }

        return total;
    }

    /// <summary>
    /// Loads all phases of the default environment, and registers each table with a container under its class. Of slots that share a
    /// class, those after the first have their slot's name as key.
    /// </summary>
    /// <param name="reloadEditor">Parses on the main loop, and registers nothing.</param>
    public static async Task LoadTables(IContainer container, bool waitBattleTable, bool reloadEditor)
    {
        var classes = new HashSet<Type>();
        (CompleteTableLoadType, WaitBattleTable) = (TableLoadType.None, waitBattleTable);

        foreach (var slot in typeof(Tables).GetProperties())
        {
            if (slot.GetCustomAttribute<SingleTableAttribute>() is { } descriptor)
                Register(slot, await LoadSingleTable(slot, descriptor));
        }

        await LoadAllPhases(
            slot => TableService.Load(slot, threadLoading: !reloadEditor, forceReload: false, CPreferences.DefaultEnvKey),
            nonPlayMode: false,
            slot => Register(slot.PropertyInfo, slot.Installed));

        onTableLoadFinish.OnNext(Unit.Default);

        void Register(PropertyInfo slot, object? table)
        {
            if (reloadEditor || table is null)
                return;

            var key = classes.Add(slot.PropertyType) ? default(ServiceKey) : slot.Name;
            container.Unregister(slot.PropertyType, key);
            container.RegisterInstance(slot.PropertyType, slot.PropertyType, table, key);
        }
    }

    /// <summary>Installs a table that is one JSON object, and answers it. A text that cannot be read leaves the table there is.</summary>
    internal static async Task<object?> LoadSingleTable(PropertyInfo slot, SingleTableAttribute descriptor)
    {
        var table = slot.CanRead ? slot.GetValue(null) : null;
        var handle = AssetService.LoadAssetAsync<TextAsset>(descriptor.Path);
        await handle;

        if (!handle.IsSucceeded || handle.Result is not TextAsset asset)
            throw new AssetException($"The table {descriptor.Path} could not be loaded.");

        try
        {
            table = JsonHelper.ToObject(asset.Text, slot.PropertyType) ?? table;
        }
        catch (Exception fault) when (fault is JsonException or NotSupportedException)
        {
            Log.Error($"{descriptor.Path}\n{fault.Message}");
        }

        if (slot.CanWrite)
            slot.SetValue(null, table);

        return table;
    }
}
