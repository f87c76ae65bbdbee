/*
 * Wins the campaign stage by stage as a player without the tutorial skipped, logging in again
 * after each win to check that the saved progress leads to the same next stage.
 */
using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.Features.Campaign;

namespace Game.Tests.Lobby;

public sealed class CampaignRoadTests
{
    [Fact]
    public void ANewcomerCanWalkTheWholeRoadAndLogInAgainAnywhereOnIt()
    {
        using var game = new HeadlessGame(skipTutorial: false);
        var walked = new List<CampaignStage13Data>();
        Assert.False(CampaignRoad.IsBegun);

        // The loop advances by After, while Current follows the player's progress; the first
        // assertion demands that both agree.
        for (var stage = CampaignRoad.Current; stage is not null; stage = CampaignRoad.After(stage.stage_id))
        {
            Assert.Same(stage, CampaignRoad.Current);
            Assert.Contains(CBattleSceneConfig.CreateWithStageIDAndUserDefaultDeck(stage.stage_id).heroesInfoArr, hero => hero is not null);
            Assert.False(game.Win(stage.stage_id, stars: 1).has_error);
            OfflineSession.LogIn(skipTutorial: false);
            walked.Add(stage);
        }

        Assert.True(CampaignRoad.IsFinished);
        // A finished road stays on its last stage instead of giving null.
        Assert.Same(walked[^1], CampaignRoad.Current);
        Assert.Equal(
            Tables.CampaignStageTable13.Values.Select(stage => stage.space_id).Distinct(),
            walked.Select(stage => stage.space_id).Distinct());
    }
}
