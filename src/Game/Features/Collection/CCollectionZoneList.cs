using Engine.Assets;
using Engine.Assets.Pictures;
using Kav.Assets;
using Kav.Assets.Data;
using Kav.Features.Scanner;

namespace Kav.Features.Collection;

/// <summary>A zone's medal. A better one counts as the lesser ones too.</summary>
public enum MedalType
{
    None,
    Bronze,
    Silver,
    Gold,
}

/// <summary>How the collection map looks for each scanner.</summary>
public sealed class CCollectionZoneList
{
    public const string Address = $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/Collection/CollectionZoneList.asset";

    public List<CCollectionZone> zoneList = [];

    public static CCollectionZoneList Load() => AssetStore.Current.Load<CCollectionZoneList>(Address);

    /// <summary>A scanner that has no look of its own borrows the first one's.</summary>
    public CCollectionZone Of(int scannerId) => zoneList.Find(zone => zone.scannerIndex == scannerId) ?? zoneList[0];
}

/// <summary>The map of one scanner, with its seven zones.</summary>
public sealed class CCollectionZone
{
    public const int Count = MiniGameZones.Count;

    /// <summary>Where the machine's middle lies among the zones' positions.</summary>
    public static readonly Vector2 Machine = new(0, 68);

    public int scannerIndex = 10001001;
    public Picture background = null!;
    public CollectionScannerItemData scannerItemData = new();

    /// <summary>A zone's plate while the player holds a ticket.</summary>
    public Picture zoneItemBG = null!;

    public Picture zoneDisableBG = null!;

    /// <summary>The zones' positions, y up, from the spots that the painting names.</summary>
    public Vector2[] spawnPoints => [.. Enumerable.Range(1, Count)
        .Select(number => Machine + (background.Spots[$"zone{number}"] - background.Spots["machine"]) * new Vector2(1, -1))];
}

/// <summary>The look of a scanner's card. Its colours are names of the theme.</summary>
public sealed class CollectionScannerItemData
{
    public Picture background = null!;
    public Picture selectImage = null!;
    public Picture ticketBg = null!;
    public string stageTextColor = "soft";
    public string scannerTextColor = "text";
    public string lockStageTextColor = "faint";
    public string lockScannerTextColor = "soft";
}

internal sealed class CollectionZoneListReader : DataAssetReader<CCollectionZoneList>;
