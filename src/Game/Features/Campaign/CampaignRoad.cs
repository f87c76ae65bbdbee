using Kav.Battle.Scene;
using Kav.Features.Lobby;

namespace Kav.Features.Campaign;

/// <summary>The straight way through the campaign: its ordinary stages in their order, without adventures and special stages.</summary>
public static class CampaignRoad
{
    // After this stage the three heroes of the start lose nine fights in ten, until they gain levels.
    private const int ReachOfFirstSquad = 18100005;

    public static IEnumerable<CampaignStage13Data> Stages =>
        Tables.CampaignStageTable13.Values.Where(IsOrdinary).OrderBy(stage => stage.stage_id);

    /// <summary>The first that is not yet won; when all are, the last.</summary>
    public static CampaignStage13Data Current => Stages.FirstOrDefault(stage => !IsWon(stage)) ?? Stages.Last();

    public static bool IsBegun => Stages.Any(IsWon);

    public static bool IsFinished => Stages.All(IsWon);

    public static bool CanSquadGrow => LobbyDoors.Current.Find(ContentType.Lab) is not null;

    /// <summary>Whether that stage asks for a stronger squad than the player has any way to get.</summary>
    public static bool IsOutOfReach(int stageId) => stageId > ReachOfFirstSquad && !CanSquadGrow;

    /// <summary>Null after the last, and after a stage that is not on the road.</summary>
    public static CampaignStage13Data? After(int stageId) => Stages.SkipWhile(stage => stage.stage_id != stageId).Skip(1).FirstOrDefault();

    /// <summary>Sends the player's formation into a stage.</summary>
    public static void Fight(int stageId)
    {
        // The very first fight is Linstock's alone: one card to learn, and a boss that still stands when it glows.
        var alone = CBattleSceneConfig.CreateWithTutorial_1();
        var isFirstFight = stageId == alone.StageId && !CUserInfo.Instance.HasUserClearedStage(stageId);

        CSceneModel.Current.SetNextScene(
            SceneType.Battle, isFirstFight ? alone : CBattleSceneConfig.CreateWithStageIDAndUserDefaultDeck(stageId));
    }

    private static bool IsWon(CampaignStage13Data stage) => CUserInfo.Instance.HasUserClearedStage(stage.stage_id);

    private static bool IsOrdinary(CampaignStage13Data stage) =>
        stage.stage_type != CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE
        && Tables.CampaignAdvStageTable13.FindByStageId(stage.stage_id).Length == 0;
}
