namespace Engine.Assets;

/// <summary>
/// All content by address. An address is only ever a key of the catalogue, never a path, so none can lead out of the content folder.
/// Loaded assets are shared: treat them as read-only. The synchronous loads are safe on any thread and need no running loop.
/// </summary>
public sealed partial class AssetStore
{
    private static readonly Lazy<AssetStore> ShippedStore = new(() => new AssetStore(ContentFolder.Locate()));
    private static AssetStore? _substitute;

    private readonly AssetCache _cache = new();

    /// <summary>Opens a baked folder. One without a catalogue is an empty store.</summary>
    public AssetStore(string folder)
    {
        Folder = folder;
        Catalogue = Offered = _shipped = ReadCatalogue();
    }

    public static AssetStore Current => _substitute ?? ShippedStore.Value;

    public string Folder { get; }

    /// <summary>The assets that can be loaded, or at least fetched and then loaded.</summary>
    public Catalogue Catalogue { get; private set; }

    /// <summary>The newest assets known. Where their bundles have yet to come, <see cref="Catalogue"/> has the shipped ones.</summary>
    public Catalogue Offered { get; private set; }

    /// <summary>Whether a newer catalogue has come in this run.</summary>
    public bool IsUpdated => Offered != _shipped;

    /// <summary>The file names of what came with the program, but is missing or cut short.</summary>
    public IEnumerable<string> DamagedFiles => _shipped.Bundles.Count == 0
        ? [Catalogue.FileName]
        : _shipped.Bundles.Where(bundle => !bundle.LiesIn(Folder)).Select(bundle => bundle.File);

    /// <summary>Makes this the current store until the result is disposed.</summary>
    public IDisposable MakeCurrent()
    {
        var before = _substitute;
        _substitute = this;

        return Disposable.Create(() => _substitute = before);
    }

    public bool Has(string? address) => Catalogue.Find(address) is not null;

    /// <exception cref="AssetException">There is no such asset, or it cannot be read as a <typeparamref name="T"/>.</exception>
    public T Load<T>(string address)
        where T : class => Load<T>(Require(address));

    /// <summary>The asset of an address; null where that is unknown.</summary>
    public T? TryLoad<T>(string? address)
        where T : class => Catalogue.Find(address) is { } entry ? Load<T>(entry) : null;

    public T Load<T>(AssetEntry entry)
        where T : class => _cache.Find<T>(entry) ?? _cache.Add(entry, Read<T>(entry));

    /// <summary>Everything under a label that was baked with the type name of <typeparamref name="T"/>.</summary>
    public IReadOnlyList<T> LoadAll<T>(string label)
        where T : class => [.. Catalogue.WithLabel(label).Where(entry => entry.Type == typeof(T).Name).Select(Load<T>)];

    /// <summary>Fetches the asset's bundle first if need be. What is on this machine is there when the call returns.</summary>
    public AssetHandle<T> LoadAsync<T>(string address)
        where T : class => new(this, FetchAndLoad<T>(address));

    /// <summary>The baked bytes, read anew and not kept.</summary>
    public byte[] ReadBytes(string address) => ReadBytes(Require(address));

    public string ReadText(string address) => Open(Require(address)).Text;

    /// <summary>Lets go of an asset. It lives on for as long as anything else holds it.</summary>
    public void Release(object? asset) => _cache.LetGo(kept => ReferenceEquals(kept, asset));

    /// <summary>Lets go of all assets, so that only those stay which something else holds.</summary>
    public void ReleaseAll() => _cache.LetGo(_ => true);

    /// <summary>A copy of the caller's own, read anew and not kept.</summary>
    public T Read<T>(AssetEntry entry)
        where T : class
    {
        var reader = AssetReaders<T>.Reader;

        try
        {
            return reader.Read(Open(entry));
        }
        catch (Exception error) when (error is not AssetException)
        {
            throw new AssetException($"'{entry.Address}' ({entry.Type}) cannot be read as a {typeof(T).Name}: {error.Message}", error);
        }
    }

    private AssetEntry Require(string address) => Catalogue.Find(address) ?? throw new AssetException($"There is no asset '{address}'.");

    private AssetData Open(AssetEntry entry) => new(entry, ReadBytes(entry), this);

    private async Task<T> FetchAndLoad<T>(string address)
        where T : class
    {
        if (Downloads is { } downloads)
            await downloads.Download(address).Task;

        return Load<T>(address);
    }
}
