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

    /// <summary>The number of the stage that the gold button leads to.</summary>
    public static string StageNumber => Named.title3;

    /// <summary>Where the player is expected: in an adventure that waits, or else at the stage to play next.</summary>
    private static CampaignStage13Data? Calling => Waiting ?? Next;

    private static CampaignStage13Data? Waiting => CAdventureSaveManager.Instance.WaitingStage;

    private static CampaignStage13Data? Next => CCampaignUtils.SuggestStage(CUserInfo.Instance.CurrentSpaceId);

    /// <summary>The stage that calls; when all are won, the last.</summary>
    private static CampaignStage13Data Named => Calling ?? Tables.CampaignStageTable13.Values.Last();

    private static bool IsBegun => CUserInfo.Instance.UserClearedStages.Count > 0;

    /// <param name="wish">The gold button asks for the bridge, and gets it once the whole road is won: that of the stage it names.</param>
    public Task Enter(Data_PanelLobbyNew? wish)
    {
        var (here, there) = (CUserInfo.Instance.CurrentSpaceId, Named.space_id);

        // The card leads back.
        if (wish is null)
            return OpenMap(warpTo: null);

        if (Next is null)
            return Panel_Warp.Travel(CCampaignSceneConfig.ToBridge(there, Named.stage_id));

        // The map asks about an adventure before it shows any news.
        if (Waiting is not null)
            return Panel_Warp.Travel(new() { spaceId = there });

        // What the old planet has to show comes first.
        if (there == here || WARP_OPEN_SPACE_NOTICE.IsPending()
            || Tables.CampaignMapObjectTable13.FindBySpaceId(here).Any(row => row.AwaitsItsChange()))
            return OpenMap(warpTo: null);

        // A planet opens before the player's eyes in the warp panel.
        return WARP_OPEN_SPACE.IsPending() ? OpenMap(there) : Panel_Warp.Travel(new() { spaceId = there });

        Task OpenMap(int? warpTo) => CSceneModel.Current.MoveToCampaignScene(
            new CCampaignSceneConfig { spaceId = here, warpTo = warpTo }, belowHudPanelCloseAll: true);
    }
}
