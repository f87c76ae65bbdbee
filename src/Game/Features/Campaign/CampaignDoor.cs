using Kav.Features.Lobby;

namespace Kav.Features.Campaign;

/// <summary>Leads from the lobby straight into the next fight of the road.</summary>
internal sealed class CampaignDoor : ILobbyDoor
{
    public ContentType Content => ContentType.Campaign;

    public string Note => Words.Of("LOBBY_CAMPAIGN_STAGE", CampaignRoad.Current.title3);

    public string Remark => CampaignRoad.IsFinished
        ? Words.Of("LOBBY_SAY_ROAD_END")
        : Words.Of(CampaignRoad.IsBegun ? "LOBBY_SAY_ROAD_NEXT" : "LOBBY_SAY_ROAD_FIRST", CampaignRoad.Current.title);

    public Task Enter(Data_PanelLobbyNew? wish)
    {
        CampaignRoad.Fight(CampaignRoad.Current.stage_id);
        return Task.CompletedTask;
    }
}
