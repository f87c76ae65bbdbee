using Kav.Battle.Adventure;
using Kav.Features.Lobby;
using static Kav.UserData.CONFIRMATION_TYPE;

namespace Kav.Features.Campaign;

/// <summary>Leads from the lobby to the map where the player was last, and the gold button to that of the stage to play next.</summary>
internal sealed class CampaignDoor : ILobbyDoor
{
    public ContentType Content => ContentType.Campaign;

    public string Note => Tables.CampaignSpaceTable13[CUserInfo.Instance.CurrentSpaceId]?.title ?? "";

    public string Remark => Calling is not { } next
        ? Words.Of("LOBBY_SAY_ROAD_END")
        : Words.Of(IsBegun ? "LOBBY_SAY_ROAD_NEXT" : "LOBBY_SAY_ROAD_FIRST", next.title);

    /// <summary>The word on the lobby's gold button.</summary>
    public static string Call => Words.Of(Calling is null ? "LOBBY_REPLAY" : IsBegun ? "LOBBY_CONTINUE" : "LOBBY_BEGIN");

    /// <summary>The number of the stage that calls; when all are won, that of the last.</summary>
    public static string StageNumber => (Calling ?? Last).title3;

    /// <summary>Where the player is expected: in an adventure that waits, or else at the stage to play next.</summary>
    private static CampaignStage13Data? Calling => CAdventureSaveManager.Instance.WaitingStage ?? Next;

    private static CampaignStage13Data? Next => CCampaignUtils.SuggestStage(CUserInfo.Instance.CurrentSpaceId);

    private static CampaignStage13Data Last => Tables.CampaignStageTable13.Values.Last();

    private static bool IsBegun => CUserInfo.Instance.UserClearedStages.Count > 0;

    /// <param name="wish">The gold button asks for the bridge, and gets it once the whole road is won: that of the stage it names.</param>
    public Task Enter(Data_PanelLobbyNew? wish)
    {
        if (Next is null && wish is { destContent: ContentType.Bridge })
            return Panel_Warp.Travel(CCampaignSceneConfig.ToBridge(Last.space_id, Last.stage_id));

        var here = CUserInfo.Instance.CurrentSpaceId;
        var there = Next?.space_id ?? here;
        var hasNewsHere = WARP_OPEN_SPACE_NOTICE.IsPending()
            || Tables.CampaignMapObjectTable13.FindBySpaceId(here).Any(row => row.AwaitsItsChange());

        // The card leads back, and the button first to what the old planet has to show.
        if (wish is null || there == here || hasNewsHere)
            return OpenMap(warpTo: null);

        // A planet opens before the player's eyes in the warp panel.
        return WARP_OPEN_SPACE.IsPending() ? OpenMap(there) : Panel_Warp.Travel(new() { spaceId = there });

        Task OpenMap(int? warpTo) => CSceneModel.Current.MoveToCampaignScene(
            new CCampaignSceneConfig { spaceId = here, warpTo = warpTo }, belowHudPanelCloseAll: true);
    }
}
