using System.Text;
using Engine.Storage;

namespace ContentBuilder.Baking;

/// <summary>Collects what a job makes. A job may add from several threads.</summary>
public sealed class BakeOutput
{
    private readonly List<(AssetEntry Entry, byte[] Bytes)> _assets = [];

    public IReadOnlyList<(AssetEntry Entry, byte[] Bytes)> Assets => _assets;

    /// <param name="bundle">Letters, digits, '.', '_' and '-'. Any number of jobs may fill one bundle.</param>
    /// <param name="type">The name of the class that the asset is loaded as.</param>
    public void Add(
        string address, byte[] bytes, string bundle, string type, IEnumerable<string>? labels = null, IEnumerable<string>? aliases = null)
    {
        if (!SafePath.IsPlainName(bundle))
            throw new ArgumentException($"'{bundle}' cannot name a bundle: use letters, digits, '.', '_' and '-'.", nameof(bundle));

        var hash = ContentHash.Of(bytes);
        var entry = new AssetEntry(address, type, bundle.ToLowerInvariant(), 0, bytes.Length, hash, [.. labels ?? []], [.. aliases ?? []]);

        lock (_assets)
            _assets.Add((entry, bytes));
    }

    public void AddText(
        string address,
        string text,
        string bundle,
        string type = nameof(TextAsset),
        IEnumerable<string>? labels = null,
        IEnumerable<string>? aliases = null) => Add(address, Encoding.UTF8.GetBytes(text), bundle, type, labels, aliases);
}
