namespace Kav.Data;

/// <summary>One environment's tables on a static-content server, behind their local cache. Made on the main loop, used anywhere.</summary>
internal sealed class TableSource(StaticContentClient client, string prefix, string envKey)
{
    private const string Fallback = CPreferences.DefaultEnvKey;

    private readonly TableCache _cache = new(envKey);

    public async Task<ITable> Load(TableFile file, bool forceReload)
    {
        if (!forceReload && _cache.Read(file) is { } cached)
            return cached;

        if (await client.LengthOf(Address(envKey, file.Filename)) is not > 0)
        {
            return envKey == Fallback
                ? throw new FileNotFoundException($"기본 데이터가 존재하지 않습니다. {file.Filename}.json")
                : await Download(file, Fallback, keep: true);
        }

        try
        {
            return await Download(file, envKey, keep: true);
        }
        catch (InvalidDataException damage) when (envKey != Fallback)
        {
            // The stand-in is not kept, so that the next start asks for the environment's own file again.
            Log.Warning($"{file.Filename} of '{envKey}' is damaged, so that of '{Fallback}' serves for now: {damage.Message}");
            return await Download(file, Fallback, keep: false);
        }
    }

    public async Task<long> ContentSize(string tableName, bool forceReload) =>
        !forceReload && _cache.Has(tableName)
            ? 0
            : await client.LengthOf(Address(envKey, tableName)) ?? await client.RequireLengthOf(Address(Fallback, tableName));

    private string Address(string environment, string tableName) => $"{prefix}/{environment}/{tableName}.json";

    private async Task<ITable> Download(TableFile file, string environment, bool keep)
    {
        var text = await client.Get(Address(environment, file.Filename));

        if (string.IsNullOrWhiteSpace(text))
            throw new InvalidDataException($"The server sent {file.Filename} empty.");

        // Parsed first: a file that cannot be read must never reach the cache, where it would fail every later start.
        var table = file.Parse(text);

        if (keep)
            _cache.Write(file.Filename, text);

        CLogger.Log($"<color=green>CDN 로드({environment}) /{envKey}/{file.Filename}.json</color> >> {_cache.PathOf(file.Filename)}");
        return table;
    }
}
