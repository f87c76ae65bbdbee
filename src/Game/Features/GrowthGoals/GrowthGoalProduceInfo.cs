namespace Kav.Features.GrowthGoals;

/// <summary>How many single draws of one kind the player can pay at the fabricator.</summary>
public sealed class GrowthGoalProduceInfo
{
    /// <summary>Where one affordable draw waits in the settings, as JSON, until the fabricator has shown it.</summary>
    public const string SettingsKey = "GrowthGoalProduceData";

    /// <summary>The type of the resource that pays the draw.</summary>
    public long type;

    public long qty;
}
