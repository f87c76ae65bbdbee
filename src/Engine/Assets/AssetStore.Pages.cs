using System.Collections.Concurrent;
using Engine.Assets.Pictures;

namespace Engine.Assets;

public sealed partial class AssetStore
{
    private readonly ConcurrentDictionary<string, WeakReference<PicturePage>> _madePages = new();

    /// <summary>A picture's page, baked or made while the game runs. The store holds on to neither.</summary>
    public PicturePage ReadPage(string address) => MadePage(address) ?? Read<PicturePage>(_shipped.Find(address) ?? Require(address));

    /// <summary>Gives a page an address for as long as somebody holds the page. The same pixels share one page and address.</summary>
    internal (string Address, PicturePage Page) ListPage(PicturePage page)
    {
        var address = $"made/{ContentHash.Of(page.ToBytes())}";

        page = MadePage(address) ?? page;
        _madePages[address] = new(page);
        return (address, page);
    }

    private PicturePage? MadePage(string address) =>
        _madePages.TryGetValue(address, out var listed) && listed.TryGetTarget(out var page) ? page : null;
}
