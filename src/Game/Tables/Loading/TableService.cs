using Engine.Assets;

namespace Kav.Data;

/// <summary>Makes one filled table, from wherever its text is to come. Call it on the main loop.</summary>
public static class TableService
{
    /// <param name="threadLoading">Reads and parses on a worker thread.</param>
    /// <param name="forceReload">Ignores the cached copy.</param>
    /// <exception cref="ArgumentException">The environment's key is not a plain folder name.</exception>
    public static Task<ITable> Load(TableFile file, bool threadLoading, bool forceReload, string envKey)
    {
        var server = ServerFor(envKey);
        return threadLoading ? GameLoop.Current.InBackground(Read) : Read();

        async Task<ITable> Read() => server is null ? ReadPackaged(file) : await server.Load(file, forceReload);
    }

    /// <summary>Fills a table from packaged tab-separated text. Without such a text it stays empty.</summary>
    public static ITable LoadFromAddressable(TableFile file)
    {
        var table = file.NewTable();
        var address = file.TabSeparatedAddress;

        if (AssetStore.Current.Has(address))
            table.OnLoadCSV(file.Filename, AssetStore.Current.ReadText(address));
        else
            Log.Error($"[CSV <color=yellow>{file.Filename}.txt</color>] 파일이 존재하지 않습니다. 클래스는 존재하나 테이블이 존재하지 않습니다.");

        return table;
    }

    /// <summary>Loads a table that has no slot in the registry, on a worker thread.</summary>
    public static async Task<T> Load<T>(string tableName, string envKey) where T : ITable, new() =>
        (T)await Load(new TableFile(typeof(T), tableName), threadLoading: true, forceReload: false, envKey);

    /// <inheritdoc cref="LoadFromAddressable(TableFile)"/>
    public static T LoadFromAddressable<T>(string tableName) where T : ITable, new() =>
        (T)LoadFromAddressable(new TableFile(typeof(T), tableName));

    /// <inheritdoc cref="ITable.Unload"/>
    public static void Unload<T>(T table) where T : ITable => table.Unload();

    /// <summary>The bytes that loading the table would download; -1 if the server does not say.</summary>
    public static Task<long> ContentSize(TableFile file, string envKey, bool forceReload) =>
        ServerFor(envKey)?.ContentSize(file.Filename, forceReload) ?? Task.FromResult(0L);

    internal static ITable ReadPackaged(TableFile file) => file.Parse(AssetStore.Current.ReadText(file.PackagedAddress));

    private static TableSource? ServerFor(string envKey) =>
        CPreferences.HasStaticServer
            ? new TableSource(GameLoop.Current.Service<StaticContentClient>(), CPreferences.NetworkStaticServerPrefix, envKey)
            : null;
}
