using Engine.Storage;

namespace ContentBuilder.Baking;

/// <summary>
/// Packs assets into bundles and writes their catalogue. A bundle's file is named after what it holds, so an unchanged one is
/// left alone, and the catalogue, which is replaced last and in one move, never points at anything half-written.
/// </summary>
public sealed class BundleWriter(string folder)
{
    private const string Suffix = ".bundle";

    private string CataloguePath => Path.Combine(folder, Catalogue.FileName);

    public Catalogue Write(IEnumerable<BakedAsset> assets)
    {
        Directory.CreateDirectory(folder);
        using var turn = FileLock.Take(Path.TrimEndingDirectorySeparator(folder) + ".lock");

        var earlier = EarlierBundles();
        var bundles = new List<BundleInfo>();
        var entries = new List<AssetEntry>();

        foreach (var group in assets.OrderBy(x => x.Entry.Address, StringComparer.Ordinal).GroupBy(x => x.Entry.Bundle))
        {
            var size = 0L;

            foreach (var asset in group)
            {
                entries.Add(asset.Entry with { Offset = size });
                size += asset.Entry.Size;
            }

            var file = $"{group.Key}-{ContentHash.Of(group.Select(x => x.Entry.Hash))[..12]}{Suffix}";
            bundles.Add(earlier.FirstOrDefault(bundle => bundle.File == file && bundle.LiesIn(folder)) ?? Pack(group, file));
        }

        var catalogue = new Catalogue(bundles, entries);
        Publish(catalogue);

        return catalogue;
    }

    private IReadOnlyList<BundleInfo> EarlierBundles()
    {
        try
        {
            return new AssetStore(folder).Catalogue.Bundles;
        }
        catch (AssetException)
        {
            return [];
        }
    }

    private BundleInfo Pack(IGrouping<string, BakedAsset> assets, string fileName)
    {
        using var file = File.Create(Path.Combine(folder, fileName));

        foreach (var asset in assets)
            file.Write(asset.ReadBytes());

        file.Position = 0;

        return new BundleInfo(assets.Key, fileName, file.Length, ContentHash.Of(file));
    }

    private void Publish(Catalogue catalogue)
    {
        var bytes = catalogue.Write();

        if (!File.Exists(CataloguePath) || !File.ReadAllBytes(CataloguePath).AsSpan().SequenceEqual(bytes))
        {
            File.WriteAllBytes(CataloguePath + ".tmp", bytes);
            SafeFile.Replace(CataloguePath, CataloguePath + ".tmp");
        }

        foreach (var path in Directory.GetFiles(folder, "*" + Suffix))
        {
            if (catalogue.Bundles.All(bundle => bundle.File != Path.GetFileName(path)))
                File.Delete(path);
        }
    }
}
