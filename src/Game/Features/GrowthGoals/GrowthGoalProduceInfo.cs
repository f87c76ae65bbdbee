using System.Text.Json.Serialization;
using Kav.Features.Lobby;

namespace Kav.Features.GrowthGoals;

/// <summary>How many single draws of one kind the player can pay at the fabricator, as far as the hold has room for them.</summary>
public sealed class GrowthGoalProduceInfo
{
    /// <summary>Where one affordable draw waits in the settings, as JSON, until the fabricator has shown it.</summary>
    public const string SettingsKey = PlayerSettings.DrawGoal;

    /// <summary>The type of the resource that pays the draw.</summary>
    public long type;

    public long qty;
    public bool isAvailable;

    /// <summary>Always 0; it is part of the stored form.</summary>
    public float progress;

    [JsonIgnore]
    public GrowthGoalResources[] res_info = [];

    /// <summary>The way from the scanner to a draw of the fabricator.</summary>
    public static CLobbySceneData WayTo(SelectedIndex draw) =>
        new() { entryContent = ContentType.Scanner, destContent = ContentType.Capsule, fabType = draw };
}

/// <summary>The minigame tickets that one scanner holds.</summary>
public sealed class GrowthGoalPortalEnteranceInfo
{
    public long scan_id;
    public long ticket_qty;
    public bool isAvailable;
}
