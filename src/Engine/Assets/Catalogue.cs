namespace Engine.Assets;

/// <summary>The index of all content: which addresses and labels exist, and in which bundle each asset lies.</summary>
public sealed partial class Catalogue
{
    private static readonly StringComparer AnyCase = StringComparer.OrdinalIgnoreCase;

    private readonly Dictionary<string, BundleInfo> _bundles = new(AnyCase);
    private readonly Dictionary<string, AssetEntry> _byName = new(AnyCase);
    private readonly Dictionary<string, AssetEntry?> _byStem = new(AnyCase);
    private readonly ILookup<string, AssetEntry> _byLabel;

    /// <exception cref="AssetException">The lists contradict each other, or a bundle's file name could lead out of its folder.</exception>
    public Catalogue(IReadOnlyList<BundleInfo> bundles, IReadOnlyList<AssetEntry> entries)
    {
        Bundles = bundles;
        Entries = entries;

        foreach (var bundle in bundles)
            AddBundle(bundle);

        foreach (var entry in entries)
            AddEntry(entry);

        _byLabel =
            entries.SelectMany(entry => entry.Labels, (entry, label) => (entry, label)).ToLookup(x => x.label, x => x.entry, AnyCase);
    }

    public static Catalogue Empty { get; } = new([], []);

    public IReadOnlyList<BundleInfo> Bundles { get; }

    public IReadOnlyList<AssetEntry> Entries { get; }

    /// <summary>Looks up an address or alias, case ignored. Either side may lack the suffix, as long as only one asset fits.</summary>
    public AssetEntry? Find(string? address)
    {
        if (string.IsNullOrEmpty(address))
            return null;

        if (_byName.TryGetValue(address, out var entry) || _byStem.TryGetValue(address, out entry))
            return entry;

        return _byName.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(Stem(address), out entry) ? entry : null;
    }

    /// <summary>Where this catalogue has an asset of another one; null if it has none of that address, or a changed one.</summary>
    public AssetEntry? FindSame(AssetEntry other) => Find(other.Address) is { } entry && entry.Hash == other.Hash ? entry : null;

    public IEnumerable<AssetEntry> WithLabel(string label) => _byLabel[label];

    public IEnumerable<AssetEntry> OfType(string type) => Entries.Where(entry => entry.Type == type);

    /// <summary>What a key stands for: everything under a label, or else the one asset of that address.</summary>
    public IEnumerable<AssetEntry> Locate(string key) => _byLabel.Contains(key) ? _byLabel[key] : Find(key) is { } entry ? [entry] : [];

    public BundleInfo BundleOf(AssetEntry entry) => _bundles[entry.Bundle];

    /// <summary>An asset's bundle and those of all that it refers to.</summary>
    public IEnumerable<BundleInfo> BundlesFor(AssetEntry entry) =>
        (entry.Needs ?? []).Prepend(entry.Bundle).Select(name => _bundles.GetValueOrDefault(name)).OfType<BundleInfo>();

    /// <summary>This catalogue with a newer one laid over it: its bundles replace those of their names, and its assets win.</summary>
    public Catalogue UpdatedBy(Catalogue newer)
    {
        var bundles = Bundles.Where(bundle => !newer._bundles.ContainsKey(bundle.Name));
        var entries = Entries.Where(entry => !newer._bundles.ContainsKey(entry.Bundle) && !entry.Names.Any(newer._byName.ContainsKey));

        return new Catalogue([.. bundles, .. newer.Bundles], [.. entries, .. newer.Entries]);
    }

    /// <summary>This catalogue with an older one's assets in the place of each bundle that would replace them but has yet to come.</summary>
    public Catalogue WithStandIns(Catalogue older, Func<BundleInfo, bool> isHere)
    {
        var here = Bundles.Concat(older.Bundles).Where(isHere).ToHashSet();
        var standIns = older.Entries.Where(entry => here.Contains(older.BundleOf(entry)) && !SuccessorsOf(entry).Any(here.Contains)).ToList();
        var awaited = standIns.SelectMany(SuccessorsOf).Select(bundle => bundle.Name).ToHashSet(AnyCase);

        // The newer bundle of a name may be here, without an asset that the older one still has. So the older ones go by their files' names.
        return new Catalogue(
            [
                .. Bundles.Where(bundle => !awaited.Contains(bundle.Name)),
                .. standIns.Select(older.BundleOf).Distinct().Select(bundle => bundle with { Name = bundle.File }),
            ],
            [
                .. Entries.Where(entry => !awaited.Contains(entry.Bundle)),
                .. standIns.Select(entry => entry with { Bundle = older.BundleOf(entry).File }),
            ]);

        // An asset that is no longer listed went with its bundle.
        IEnumerable<BundleInfo> SuccessorsOf(AssetEntry entry) => entry.Names.Select(name => _byName.GetValueOrDefault(name)?.Bundle)
            .OfType<string>().DefaultIfEmpty(entry.Bundle).Select(name => _bundles.GetValueOrDefault(name)).OfType<BundleInfo>();
    }

    private void AddBundle(BundleInfo bundle)
    {
        if (!SafePath.IsPlainName(bundle.File))
            throw new AssetException($"Bundle '{bundle.Name}' has the file name '{bundle.File}', which is not a plain file name.");

        if (bundle.Size < 0 || !_bundles.TryAdd(bundle.Name, bundle))
            throw new AssetException($"Bundle '{bundle.Name}' is listed twice or has no size.");
    }

    private void AddEntry(AssetEntry entry)
    {
        if (!_bundles.TryGetValue(entry.Bundle, out var bundle)
            || entry.Offset < 0 || entry.Size < 0 || entry.Offset > bundle.Size - entry.Size)
            throw new AssetException($"'{entry.Address}' does not lie inside bundle '{entry.Bundle}'.");

        foreach (var name in entry.Names)
        {
            if (!_byName.TryAdd(name, entry))
                throw new AssetException($"Two assets answer to '{name}'.");

            var stem = Stem(name).ToString();

            if (stem.Length < name.Length)
                _byStem[stem] = _byStem.TryGetValue(stem, out var other) && !ReferenceEquals(other, entry) ? null : entry;
        }
    }

    // A suffix starts with a letter, so that "config_1.2" keeps its version.
    private static ReadOnlySpan<char> Stem(string address)
    {
        var dot = address.LastIndexOf('.');
        var hasSuffix = dot > address.LastIndexOf('/') && dot + 1 < address.Length && char.IsLetter(address[dot + 1]);

        return hasSuffix ? address.AsSpan(0, dot) : address;
    }
}
