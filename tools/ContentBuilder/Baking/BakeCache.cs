using System.Text.Json;
using Engine.Storage;

namespace ContentBuilder.Baking;

/// <summary>The results of jobs, by the hash of all that went into them. Several builders may share one folder at the same time.</summary>
public sealed class BakeCache(string folder)
{
    private const long KeptBytes = 2L << 30;
    private const string Suffix = ".job";

    public bool Holds(string key) => File.Exists(Path.Combine(folder, key + Suffix));

    /// <summary>What the job made: from the cache, from another builder that is baking it right now, or from baking it here.</summary>
    public IReadOnlyList<BakedAsset> GetOrBake(string key, Action<BakeOutput> bake)
    {
        var path = Path.Combine(folder, key + Suffix);

        if (TryRead(path) is { } cached)
            return cached;

        Directory.CreateDirectory(folder);
        using var turn = FileLock.Take(path + ".lock");

        if (TryRead(path) is { } bakedMeanwhile)
            return bakedMeanwhile;

        var output = new BakeOutput();
        bake(output);
        Write(path, output);

        return TryRead(path) ?? throw new IOException($"{path} was written but cannot be read.");
    }

    /// <summary>Drops the results that were used longest ago, once the folder has grown large.</summary>
    public void Trim()
    {
        var kept = 0L;

        foreach (var file in Directory.CreateDirectory(folder).GetFiles("*" + Suffix).OrderByDescending(file => file.LastWriteTimeUtc))
        {
            kept += file.Length;

            if (kept <= KeptBytes)
                continue;

            file.Delete();
            File.Delete(file.FullName + ".lock");
        }
    }

    private static void Write(string path, BakeOutput output)
    {
        using (var writer = new BinaryWriter(File.Create(path + ".tmp")))
        {
            writer.Write(JsonSerializer.Serialize(output.Assets.Select(asset => asset.Entry)));

            foreach (var asset in output.Assets)
                writer.Write(asset.Bytes);
        }

        SafeFile.Replace(path, path + ".tmp");
    }

    private static List<BakedAsset>? TryRead(string path)
    {
        if (!File.Exists(path))
            return null;

        try
        {
            File.SetLastWriteTimeUtc(path, DateTime.UtcNow);

            using var reader = new BinaryReader(File.OpenRead(path));
            var entries = JsonSerializer.Deserialize<AssetEntry[]>(reader.ReadString()) ?? [];
            var offset = reader.BaseStream.Position;
            var assets = new List<BakedAsset>();

            foreach (var entry in entries)
            {
                assets.Add(new BakedAsset(entry, path, offset));
                offset += entry.Size;
            }

            return offset == reader.BaseStream.Length ? assets : null;
        }
        catch (Exception error) when (error is IOException or JsonException or FormatException)
        {
            return null;
        }
    }
}

/// <summary>An asset in the cache. Its bytes are only read when its bundle has to be written.</summary>
public sealed record BakedAsset(AssetEntry Entry, string CacheFile, long Offset)
{
    public byte[] ReadBytes()
    {
        using var file = File.OpenRead(CacheFile);
        var bytes = new byte[Entry.Size];
        file.Position = Offset;
        file.ReadExactly(bytes);

        return bytes;
    }
}
