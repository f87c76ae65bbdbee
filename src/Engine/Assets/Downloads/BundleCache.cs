namespace Engine.Assets.Downloads;

/// <summary>The folder of downloaded bundles. A file gets its name only once all its bytes are there and its hash is right.</summary>
internal sealed class BundleCache(string folder)
{
    private const int ChunkBytes = 64 << 10;
    private const string PartSuffix = ".part";

    public string PathOf(BundleInfo bundle) => Path.Combine(folder, bundle.File);

    public bool Has(BundleInfo bundle) => bundle.LiesIn(folder);

    public async Task Store(BundleInfo bundle, Stream source, Action<long> count, CancellationToken token)
    {
        var part = PathOf(bundle) + PartSuffix;
        Directory.CreateDirectory(folder);

        try
        {
            await using (var file = File.Create(part))
            {
                await Copy(source, file, bundle.Size, count, token);
                file.Flush(flushToDisk: true);
                file.Position = 0;

                if (file.Length != bundle.Size || ContentHash.Of(file) != bundle.Hash)
                    throw new IOException(file.Length < bundle.Size ? "It was cut short." : "It is damaged.");
            }

            SafeFile.Replace(PathOf(bundle), part);
        }
        finally
        {
            SafeFile.Discard(part);
        }
    }

    /// <summary>Deletes the bundles of earlier catalogues, and what a killed program left half-written.</summary>
    public void KeepOnly(Catalogue catalogue)
    {
        foreach (var path in Directory.Exists(folder) ? Directory.GetFiles(folder) : [])
        {
            if (catalogue.Bundles.All(bundle => bundle.File != Path.GetFileName(path)))
                SafeFile.Discard(path);
        }
    }

    /// <summary>Copies to the stream's end, but gives up at once on one that holds more than it may.</summary>
    public static async Task Copy(Stream from, Stream to, long most, Action<long>? count, CancellationToken token)
    {
        var chunk = new byte[ChunkBytes];

        while (await from.ReadAsync(chunk, token) is > 0 and var length)
        {
            if ((most -= length) < 0)
                throw new IOException("It is too long.");

            await to.WriteAsync(chunk.AsMemory(0, length), token);
            count?.Invoke(length);
        }
    }
}
