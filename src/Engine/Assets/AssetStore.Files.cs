namespace Engine.Assets;

public sealed partial class AssetStore
{
    /// <summary>Raised by <see cref="Reload"/> with the addresses that are new, changed or gone.</summary>
    public event Action<IReadOnlyList<string>>? Reloaded;

    /// <summary>Takes in what the builder has baked since. Loads from now on give fresh assets; those handed out stay as they are.</summary>
    public IReadOnlyList<string> Reload()
    {
        var fresh = ReadCatalogue();
        var changed = Missing(fresh, from: Catalogue).Union(Missing(Catalogue, from: fresh)).ToList();
        Catalogue = fresh;

        if (changed.Count == 0)
            return changed;

        // An unchanged asset may have a changed one built in, as a template has its theme.
        _cache.Clear();
        Reloaded?.Invoke(changed);

        return changed;
    }

    public byte[] ReadBytes(AssetEntry entry)
    {
        var bundle = Catalogue.BundleOf(entry);
        var bytes = new byte[entry.Size];

        try
        {
            using var file = new FileStream(PathOf(bundle), FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete, bufferSize: 0);
            file.Position = entry.Offset;
            file.ReadExactly(bytes);
        }
        catch (IOException error)
        {
            throw new AssetException($"'{entry.Address}' cannot be read from bundle '{bundle.Name}': {error.Message}", error);
        }

        return bytes;
    }

    private string PathOf(BundleInfo bundle) => Path.Combine(Folder, bundle.File);

    private Catalogue ReadCatalogue()
    {
        var path = Path.Combine(Folder, Catalogue.FileName);

        return File.Exists(path) ? Catalogue.Read(File.ReadAllBytes(path)) : Catalogue.Empty;
    }

    private static IEnumerable<string> Missing(Catalogue these, Catalogue from) =>
        these.Entries.Where(entry => from.Find(entry.Address)?.Hash != entry.Hash).Select(entry => entry.Address);
}
