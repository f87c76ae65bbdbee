using Engine.Assets;

namespace Kav.Data;

/// <summary>Makes one filled table, from wherever its text is to come. Call it on the main loop.</summary>
public static class TableService
{
    /// <param name="threadLoading">Reads and parses on a worker thread.</param>
    /// <param name="forceReload">Ignores the cached copy.</param>
    /// <exception cref="ArgumentException">The environment's key is not a plain folder name.</exception>
    public static Task<ITable> Load(StaticTableInfo slot, bool threadLoading, bool forceReload, string envKey)
    {
        var server = ServerFor(slot, envKey);
        return threadLoading ? GameLoop.Current.InBackground(Read) : Read();

        async Task<ITable> Read() => server is null ? ReadPackaged(slot) : await server.Load(slot, forceReload);
    }

    /// <summary>Fills a table from packaged tab-separated text. Without such a text it stays empty.</summary>
    public static ITable LoadFromAddressable(StaticTableInfo slot)
    {
        var table = slot.NewTable();
        var address = $"Assets/02.ProductData/ExcelCSV/{slot.Filename}.txt";

        if (AssetStore.Current.Has(address))
            table.OnLoadCSV(slot.Filename, AssetStore.Current.ReadText(address));
        else
            Log.Error($"[CSV <color=yellow>{slot.Filename}.txt</color>] 파일이 존재하지 않습니다. 클래스는 존재하나 테이블이 존재하지 않습니다.");

        return table;
    }

    /// <summary>The bytes that loading the table would download; -1 if the server does not say.</summary>
    public static Task<long> ContentSize(StaticTableInfo slot, string envKey, bool forceReload) =>
        ServerFor(slot, envKey)?.ContentSize(slot.Filename, forceReload) ?? Task.FromResult(0L);

    internal static ITable ReadPackaged(StaticTableInfo slot) => slot.Parse(AssetStore.Current.ReadText(slot.PackagedAddress));

    private static TableSource? ServerFor(StaticTableInfo slot, string envKey) =>
        CPreferences.HasStaticServer && !slot.TableAttribute.AlwaysPackaged
            ? new TableSource(GameLoop.Current.Service<StaticContentClient>(), CPreferences.NetworkStaticServerPrefix, envKey)
            : null;
}
