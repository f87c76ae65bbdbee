using Kav.Assets.Data;

namespace Kav.Ui.Framework;

/// <summary>What covers the screen while the scene changes.</summary>
public enum TransitionType
{
    Cloud,
    Loading,
    Loading_Battle,
    Loading_Minigame,
}

/// <summary>What a type of scene stands for, as content/records/scenes.yaml has it.</summary>
public sealed record CSceneData : ICheckedRecord
{
    public SceneType Type { get; init; }

    public TransitionType TransitionType { get; init; }

    /// <summary>The address of its template.</summary>
    public string SceneAssetReference { get; init; } = "";

    /// <summary>The address of a HUD of its own, which its script is handed.</summary>
    public string? CustomHudAssetReference { get; init; }

    public bool AlwaysShowMainHud { get; init; }

    /// <summary>Their bundles, tagged screens and sounds are readied before the scene.</summary>
    public IReadOnlyList<string?> AddressableLabels { get; init; } = [];

    /// <summary>Pages of pictures that its first screen shows. They come to the graphics card while the cover still stands.</summary>
    public IReadOnlyList<string> Pages { get; init; } = [];

    public IEnumerable<string> Faults() => RecordFaults.MissingPictures(Pages);
}

internal sealed class SceneDataReader : DataAssetReader<CSceneData>;
