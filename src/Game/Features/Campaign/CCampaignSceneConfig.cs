namespace Kav.Features.Campaign;

/// <summary>Which door the player took to the campaign map.</summary>
public enum CampaignEntryPoint
{
    None,
    Bridge,
    Warp,
}

/// <summary>Where the campaign map opens.</summary>
public sealed class CCampaignSceneConfig
{
    public CampaignEntryPoint entryPoint;
    public int spaceId;
    public int stageId;
    public bool enterBridgeAtStartup;

    /// <summary>The planet to which the map offers to warp at once.</summary>
    public int? warpTo;
}
