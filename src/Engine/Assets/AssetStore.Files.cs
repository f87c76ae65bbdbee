using Engine.Assets.Downloads;

namespace Engine.Assets;

public sealed partial class AssetStore
{
    private Catalogue _shipped;

    /// <summary>Raised with the addresses that are new, changed or gone, after a reload or when a newer catalogue has come.</summary>
    public event Action<IReadOnlyList<string>>? Reloaded;

    internal AssetDownloads? Downloads { get; set; }

    /// <summary>
    /// Takes in what the builder has baked since. Loads from now on give fresh assets; those handed out stay as they are.
    /// </summary>
    public IReadOnlyList<string> Reload() => Adopt(Offered = _shipped = ReadCatalogue());

    public byte[] ReadBytes(AssetEntry entry)
    {
        // What was loaded before an update may ask for the rest of it afterwards, and even an unchanged asset may lie elsewhere by then.
        var catalogue = Catalogue.FindSame(entry) is null ? _shipped : Catalogue;
        entry = catalogue.FindSame(entry) ?? entry;
        var bundle = catalogue.BundleOf(entry);

        if (Downloads is not { } downloads || downloads.IsShipped(bundle))
            return ReadFrom(Path.Combine(Folder, bundle.File), entry);

        var path = downloads.Cache.PathOf(bundle);
        var bytes = ReadFrom(path, entry);

        if (ContentHash.Of(bytes) == entry.Hash)
            return bytes;

        // It went bad on the disk. Without the file, the next size query asks for it again.
        SafeFile.Discard(path);
        throw new AssetException($"The downloaded bundle '{bundle.Name}' is damaged.");
    }

    /// <summary>Takes in newer assets, each as soon as its bundle is on this machine or if no older one shipped.</summary>
    internal void Offer(Catalogue newer, Func<BundleInfo, bool> isHere)
    {
        Offered = newer;
        Adopt(newer.WithStandIns(_shipped, isHere));
    }

    private IReadOnlyList<string> Adopt(Catalogue fresh)
    {
        var changed = Missing(fresh, from: Catalogue).Union(Missing(Catalogue, from: fresh)).ToList();
        Catalogue = fresh;

        if (changed.Count == 0)
            return changed;

        // An unchanged asset may have a changed one built in, as a template has its theme.
        _cache.Clear();
        Reloaded?.Invoke(changed);

        return changed;
    }

    internal void DropDownloads() => (Downloads, Catalogue, Offered) = (null, _shipped, _shipped);

    private static byte[] ReadFrom(string path, AssetEntry entry)
    {
        try
        {
            using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete, bufferSize: 0);
            var bytes = new byte[entry.Size];
            file.Position = entry.Offset;
            file.ReadExactly(bytes);

            return bytes;
        }
        catch (Exception error) when (SafeFile.IsDiskFault(error))
        {
            throw new AssetException($"'{entry.Address}' cannot be read from bundle '{entry.Bundle}': {error.Message}", error);
        }
    }

    private Catalogue ReadCatalogue()
    {
        var path = Path.Combine(Folder, Catalogue.FileName);

        return File.Exists(path) ? Catalogue.Read(File.ReadAllBytes(path)) : Catalogue.Empty;
    }

    private static IEnumerable<string> Missing(Catalogue these, Catalogue from) =>
        these.Entries.Where(entry => from.FindSame(entry) is null).Select(entry => entry.Address);
}
