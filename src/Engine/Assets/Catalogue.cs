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

    /// <summary>This catalogue with only some of its bundles.</summary>
    public Catalogue Only(Func<BundleInfo, bool> chooses)
    {
        var bundles = Bundles.Where(chooses).ToDictionary(bundle => bundle.Name, AnyCase);
        return new Catalogue([.. bundles.Values], [.. Entries.Where(entry => bundles.ContainsKey(entry.Bundle))]);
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
