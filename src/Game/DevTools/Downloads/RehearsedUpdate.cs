using Engine.Assets;
using Kav.Assets;

namespace Kav.DevTools.Downloads;

/// <summary>An update to rehearse with: it lists some shipped bundles under new file names, so the game no longer has them.</summary>
public static class RehearsedUpdate
{
    /// <summary>
    /// The bundles that the update holds back, by the start of their names. Nothing in them is needed before its download.
    /// </summary>
    private static readonly (string Bundles, string Label)[] Update =
    [
        ("arenas", AddressableLabel.Download),
        ("figures-heroes", AddressableLabel.Download),
        ("art-paintings-cards", AddressableLabel.Download),
        ("music-map.", AddressableLabel.DownloadAfter),
        ("music-game.", AddressableLabel.MiniGame),
    ];

    public static Catalogue Of(Catalogue shipped)
    {
        var (bundles, entries) = (new List<BundleInfo>(), new List<AssetEntry>());

        foreach (var (start, label) in Update)
        {
            foreach (var bundle in shipped.Bundles.Where(bundle => bundle.Name.StartsWith(start, StringComparison.Ordinal)))
            {
                bundles.Add(bundle with { File = AddressableConst.PrefixPatch + bundle.File });
                entries.AddRange(shipped.Entries.Where(entry => entry.Bundle == bundle.Name)
                    .Select(entry => entry with { Labels = [.. entry.Labels, label] }));
            }
        }

        return new Catalogue(bundles, entries);
    }
}
