namespace Kav.Data;

/// <summary>The downloaded tables of one environment, compressed on the disk. Nothing that is wrong with it stops a load.</summary>
internal sealed class TableCache
{
    private const long LargestFile = NetFunction.MAX_PACKET_SIZE * 2;

    private readonly string _folder;

    /// <exception cref="ArgumentException">The key, which a server chose, is not a plain folder name.</exception>
    public TableCache(string envKey) => _folder = SafePath.IsPlainName(envKey)
        ? DataFolder.Current.PathOf(Path.Combine("static", envKey))
        : throw new ArgumentException($"'{envKey}' cannot name an environment.", nameof(envKey));

    public string PathOf(string tableName) => Path.Combine(_folder, $"{tableName}.json");

    public bool Has(string tableName) => File.Exists(PathOf(tableName));

    /// <summary>The cached table, or null if there is none or it is damaged.</summary>
    public ITable? Read(TableFile source)
    {
        var file = new FileInfo(PathOf(source.Filename));

        if (!file.Exists)
            return null;

        try
        {
            var text = file.Length <= LargestFile ? NetFunction.Decompress(File.ReadAllText(file.FullName)) : "";
            return string.IsNullOrWhiteSpace(text) ? throw new InvalidDataException("It unpacks to nothing.") : source.Parse(text);
        }
        catch (Exception fault) when (fault is InvalidDataException or FormatException || SafeFile.IsDiskFault(fault))
        {
            Log.Warning($"The cached {file.Name} is damaged and will be fetched again: {fault.Message}");
            TryOnDisk(file.Name, file.Delete);
            return null;
        }
    }

    public void Write(string tableName, string text)
    {
        if (NetFunction.Compress(text) is { Length: > 0 } packed)
            TryOnDisk(tableName, () => SafeFile.WriteText(PathOf(tableName), packed, WriteOptions.DoNotWaitForDisk));
    }

    public void Clear()
    {
        if (Directory.Exists(_folder))
            Directory.Delete(_folder, recursive: true);
    }

    private static void TryOnDisk(string name, Action change)
    {
        try
        {
            change();
        }
        catch (Exception fault) when (SafeFile.IsDiskFault(fault))
        {
            Log.Warning($"The cache of {name} could not be changed: {fault.Message}");
        }
    }
}
