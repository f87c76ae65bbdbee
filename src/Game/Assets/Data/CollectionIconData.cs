/*
 * Picks one collection's bronze, silver and gold pictures, in that order, from a record loaded by
 * address, either by given indexes or by the player's current scanner.
 */
using Engine.Assets;
using Engine.Assets.Pictures;

namespace Kav.Assets.Data;

/// <summary>The bronze, silver and gold pieces of every collection of every scanner.</summary>
public sealed class CollectionIconData
{
    public const string Address = $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/Collection/CollectionIconData.asset";

    private const int ScannersPerFamily = 1000;

    public Icons[] IconsList = [];

    public static CollectionIconData Current => AssetStore.Current.Load<CollectionIconData>(Address);

    /// <summary>
    /// The remainder counts scanners from 1 and the list from 0, so 2003 gives 3 - 1 = 2; a
    /// remainder of 0 gives -1, which the array rejects.
    /// </summary>
    public List<Picture> GetCurrentScannerCollectionSprite() =>
        GetCollectionSprite(CUserInfo.Instance.CurrentScannerIdx % ScannersPerFamily - 1, CUserInfo.Instance.CurrentCollectionIdx);

    /// <summary>
    /// Both indexes are used unchecked, so all three arrays need an entry at collectionIndex.
    /// </summary>
    public List<Picture> GetCollectionSprite(int scannerIndex, int collectionIndex)
    {
        var icons = IconsList[scannerIndex];

        return [icons.IconBronze[collectionIndex], icons.IconSilver[collectionIndex], icons.IconGold[collectionIndex]];
    }
}

/// <summary>One scanner's pieces, by collection.</summary>
public sealed class Icons
{
    public Picture[] IconBronze = [];
    public Picture[] IconSilver = [];
    public Picture[] IconGold = [];
}
