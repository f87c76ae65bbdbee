using Engine.Assets;
using Engine.Assets.Pictures;
using Kav.Assets;
using Kav.Assets.Data;

namespace Kav.Features.Scanner;

/// <summary>The names and pictures of the seven zones in which one minigame is played. Zones count from 0.</summary>
public sealed class MiniGameZones
{
    public const int Count = 7;

    /// <summary>The word in the addresses of its pictures.</summary>
    public required string Place { get; init; }

    /// <summary>The planet that lies behind the cover.</summary>
    public required Picture Backdrop { get; init; }

    public Color Light { get; init; }

    public string Plate => $"zone/plate_{Place}";

    public static MiniGameZones Of(int minigameIndex) =>
        AssetStore.Current.Load<MiniGameZones>($"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/MiniGame/Zones_{minigameIndex}.asset");

    public static string NameOf(int minigameIndex, int zone) => Words.Of($"MINIGAME_ZONE_{minigameIndex}_{zone + 1}");

    /// <summary>What a round asks for, in two short lines. Modes count from 0.</summary>
    public static string MissionOf(int minigameIndex, int mode) => Words.Of($"MINIGAME_100{minigameIndex + 1}0{mode + 1}_STAGE1_MISSION");

    public string Landmark(int zone) => $"zone/{Place}_{zone + 1}";
}

internal sealed class MiniGameZonesReader : DataAssetReader<MiniGameZones>;
