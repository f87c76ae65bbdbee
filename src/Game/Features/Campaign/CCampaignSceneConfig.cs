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

    /// <summary>Opens the bridge of <see cref="stageId"/> over the map. While an adventure waits, the map asks about that first.</summary>
    public bool enterBridgeAtStartup;

    /// <summary>The planet to which the map offers to warp at once.</summary>
    public int? warpTo;

    /// <summary>Leads to a stage's bridge.</summary>
    /// <param name="stageId">For a node of an adventure, the bridge is that of its stage.</param>
    public static CCampaignSceneConfig ToBridge(int spaceId, int stageId) => new()
    {
        spaceId = spaceId,
        stageId = CampaignStages.MainStageId(stageId),
        enterBridgeAtStartup = true,
    };
}
