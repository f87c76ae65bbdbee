using System.Collections.Concurrent;
using Engine.Assets.Pictures;

namespace Engine.Assets;

public sealed partial class AssetStore
{
    private readonly ConcurrentDictionary<string, PicturePage> _madePages = new();

    /// <summary>A picture's page, baked or made while the game runs. The store does not hold on to a baked one.</summary>
    public PicturePage ReadPage(string address) => _madePages.GetValueOrDefault(address) ?? Read<PicturePage>(Require(address));

    /// <summary>Answers the page's address, which is the same for the same pixels.</summary>
    internal string KeepPage(PicturePage page)
    {
        var address = $"made/{ContentHash.Of(page.ToBytes())}";
        _madePages.TryAdd(address, page);
        return address;
    }
}
