using System.Buffers;
using System.Text;
using Engine.Assets.Pictures;
using Engine.Audio;

namespace ContentBuilder;

/// <summary>Finds out which assets are loaded with which: an asset brings whatever its bytes name by address.</summary>
public sealed class References
{
    private const int ShortestAddress = 3;

    // Pages and sounds hold pixels and samples, and are by far the most. What a table or another text names is loaded by its readers.
    private static readonly string[] Alone = [nameof(PicturePage), nameof(AudioClip), nameof(TextAsset)];

    private static readonly SearchValues<byte> Letters =
        SearchValues.Create("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_/.-@"u8);

    private readonly Dictionary<string, List<AssetEntry>> _references;

    private References(IReadOnlyList<BakedAsset> assets)
    {
        var bundles = assets.Select(asset => asset.Entry.Bundle).Distinct().Select(name => new BundleInfo(name, name, long.MaxValue, ""));
        var all = new Catalogue([.. bundles], [.. assets.Select(asset => asset.Entry)]);

        _references = assets.Where(asset => !Alone.Contains(asset.Entry.Type)).AsParallel()
            .ToDictionary(asset => asset.Entry.Address, asset => NamedIn(asset.ReadBytes(), all));
    }

    /// <summary>Notes in each asset's entry which other bundles it needs.</summary>
    public static IReadOnlyList<BakedAsset> Note(IReadOnlyList<BakedAsset> assets)
    {
        var references = new References(assets);
        return [.. assets.Select(asset => asset with { Entry = asset.Entry with { Needs = references.BundlesBehind(asset.Entry) } })];
    }

    private static List<AssetEntry> NamedIn(ReadOnlySpan<byte> bytes, Catalogue all)
    {
        var found = new HashSet<AssetEntry>();

        while (bytes.IndexOfAny(Letters) is >= 0 and var start)
        {
            bytes = bytes[start..];
            var length = bytes.IndexOfAnyExcept(Letters) is >= 0 and var end ? end : bytes.Length;

            if (length >= ShortestAddress)
            {
                var word = Encoding.ASCII.GetString(bytes[..length]);

                // In binary formats the length stands before a text, and may look like a letter of it.
                if ((all.Find(word) ?? all.Find(word[1..])) is { } entry)
                    found.Add(entry);
            }

            bytes = bytes[length..];
        }

        return [.. found];
    }

    private List<string>? BundlesBehind(AssetEntry entry)
    {
        var (seen, waiting) = (new HashSet<string> { entry.Address }, new Queue<AssetEntry>([entry]));
        var bundles = new SortedSet<string>(StringComparer.Ordinal);

        while (waiting.TryDequeue(out var next))
        {
            bundles.Add(next.Bundle);

            foreach (var reference in _references.GetValueOrDefault(next.Address) ?? [])
            {
                if (seen.Add(reference.Address))
                    waiting.Enqueue(reference);
            }
        }

        bundles.Remove(entry.Bundle);
        return bundles.Count > 0 ? [.. bundles] : null;
    }
}
