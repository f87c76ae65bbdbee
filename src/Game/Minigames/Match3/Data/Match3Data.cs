using Engine.Assets;
using Kav.Assets;
using Kav.Assets.Data;

namespace Kav.Minigames.Match3;

/// <summary>What all levels of the match-3 share, as content/records/minigames/match3/rules.yaml has it.</summary>
public sealed class Match3Data : ICheckedRecord
{
    internal const string Folder = $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/MiniGame/MiniGame_0";

    public required PieceColour[] Colours { get; init; }

    /// <summary>The names of the parcels' pictures. A parcel's colour is its place in this list.</summary>
    public required string[] Parcels { get; init; }

    public required int scoreForItem { get; init; }

    public required int LayerScore { get; init; }

    public required int MothsReleased { get; init; }

    public required bool showPopupScores { get; init; }

    public required ItemCombineBehaviour[] Shapes { get; init; }

    /// <summary>What each sign of a written board stands for.</summary>
    public required Dictionary<char, SquareBlocks> Legend { get; init; }

    public required MiniGameSounds Sounds { get; init; }

    public static Match3Data Load() => Scriptable<Match3Data>();

    public IEnumerable<string> Faults() =>
        RecordFaults.MissingPictures(
            [.. Colours.Select(colour => $"match3/piece/{colour.Name}"), .. Parcels.Select(parcel => $"match3/parcel/{parcel}")])
            .Concat(Sounds.Faults());

    internal static T Scriptable<T>() where T : class => AssetStore.Current.Load<T>($"{Folder}/Scriptable/{typeof(T).Name}.asset");
}

/// <summary>One colour of piece: the last word of its pictures' addresses, and the tint of its effects.</summary>
public sealed record PieceColour(string Name, Color Tint);

/// <summary>The shapes of a match that leave a special piece behind.</summary>
/// <param name="priority">Lower ones are tried first.</param>
/// <param name="matrix">Each shape as rows with spaces between them, in which <c>#</c> is a piece.</param>
public sealed record ItemCombineBehaviour(ItemsTypes itemType, int priority, string[] matrix);

/// <summary>Switches for the finer rules of special pieces.</summary>
/// <param name="MulticolorSpreadJellyOnlyUnder">A pilot light on honey does not carry it to the pieces that it takes.</param>
/// <param name="StripedStopByUndestroyable">The fire of a long match ends at a pillar.</param>
/// <param name="DoubleMulticolorDestroySolid">Two pilot lights also hit crates and gloam.</param>
/// <param name="SelectableSolidBlock">A press on a crate or on gloam counts as a press on a piece that cannot move.</param>
/// <param name="MulticolorDestroyByBoostAndMarmalade">A moth may choose a pilot light.</param>
public sealed record AdditionalSettings(
    bool MulticolorSpreadJellyOnlyUnder, bool StripedStopByUndestroyable, bool DoubleMulticolorDestroySolid, bool SelectableSolidBlock,
    bool MulticolorDestroyByBoostAndMarmalade);

/// <summary>The match-3's switches and keys for developers. Only Dev and Qa builds heed them.</summary>
public sealed record DebugSettings
{
    public bool BonusCombinesShowLog { get; init; }

    public bool DestroyLog { get; init; }

    public bool FallingLog { get; init; }

    /// <summary>The game plays its own hints, logs each outcome and starts again.</summary>
    public bool AI { get; init; }

    /// <summary>The level that <see cref="AI"/> plays, if above 0.</summary>
    public int testLevel { get; init; }

    /// <summary>Allows <see cref="Lose"/>, <see cref="Restart"/>, <see cref="SubSwitch"/> and changing a piece by a right click.</summary>
    public bool enableHotkeys { get; init; }

    public Key? Win { get; init; }

    public Key? Lose { get; init; }

    public Key? Restart { get; init; }

    public Key? SubSwitch { get; init; }

    public Key? Regen { get; init; }
}

/// <summary>What a won level is worth beside its medal.</summary>
public sealed record WinReward(int winRewardAmount);

internal sealed class Match3DataReader : DataAssetReader<Match3Data>;

internal sealed class AdditionalSettingsReader : DataAssetReader<AdditionalSettings>;

internal sealed class DebugSettingsReader : DataAssetReader<DebugSettings>;

internal sealed class WinRewardReader : DataAssetReader<WinReward>;
