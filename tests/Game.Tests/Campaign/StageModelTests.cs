using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.Features.Campaign;
using static Game.Tests.Campaign.CampaignPlayer;
using static Kav.Features.Campaign.CampaignStageInfo;

namespace Game.Tests.Campaign;

public sealed class StageModelTests
{
    [Fact]
    public void A_newcomer_who_follows_the_suggestions_comes_to_every_planet_and_can_log_in_again_anywhere()
    {
        using var game = new HeadlessGame(skipTutorial: false);
        var walked = new List<CampaignStage13Data>();

        while (CCampaignUtils.SuggestStage(game.User.CurrentSpaceId) is { } stage)
        {
            Assert.DoesNotContain(stage, walked);
            Assert.Contains(CBattleSceneConfig.CreateWithStageIDAndUserDefaultDeck(stage.stage_id).heroesInfoArr, hero => hero is not null);
            var battle = Tables.CampaignAdvStageTable13.FindByStageId(stage.stage_id).LastOrDefault()?.adv_stage_id ?? stage.stage_id;
            Assert.False(game.Win(battle, stars: 1).has_error);
            OfflineSession.LogIn(skipTutorial: false);
            walked.Add(stage);
        }

        Assert.Equal(Tables.CampaignStageTable13.Values.Where(IsOnTheRoad), walked.Where(IsOnTheRoad));

        static bool IsOnTheRoad(CampaignStage13Data stage) => stage.stage_type != CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE;
    }

    [Theory]
    [InlineData(-1, BlockState.HIDE)]
    [InlineData(0, BlockState.ON)]
    public void A_crack_keeps_the_stage_behind_it_closed_until_the_last_ember(int beyondPrice, BlockState state)
    {
        using var game = new HeadlessGame();
        var crack = Tables.CampaignMapObjectTable13.Values.First(row => row.required_ge > 0);
        var behind = Tables.CampaignStageTable13.Require(crack.stage_id).next_id[0];
        OfflineSession.WinUpTo(crack.stage_id - 1);
        game.Win(crack.stage_id);
        game.User.SetGe(crack.required_ge + beyondPrice);

        var planet = Planet(crack.space_id);

        Assert.Equal((state, crack.required_ge), (planet.CampaignStages[behind].state, planet.CampaignStages[behind].requiredGe));
        Assert.Equal(state == BlockState.ON, planet.OpenStageIdList.Contains(behind));
        Assert.Equal(state == BlockState.ON, CConfirmationManager.Instance.HasConfirmationOnlyType("CAMPAIGN_STAGE_CLEAR"));
        Assert.Contains(crack.object_id, planet.CampaignObjects.Keys);

        CConfirmationManager.Instance.Reset();
        Assert.DoesNotContain(crack.object_id, Planet(crack.space_id).CampaignObjects.Keys);
    }

    [Fact]
    public void A_special_stage_waits_for_its_mission_and_does_not_drag_another_planets_map_to_itself()
    {
        using var game = new HeadlessGame();
        var (special, home) = (Stage("1-X"), game.User.CurrentSpaceId);
        var ends = Tables.CampaignAdvStageTable13.FindByStageId(Stage("1-7")).Where(node => node.next_id[0] < 0).ToList();
        OfflineSession.Win(stage => stage.space_id == home && stage.stage_id != special);

        game.Win(ends[1].adv_stage_id);
        Assert.Equal((BlockState.HIDE, Stage("1-7")), (Planet(home).CampaignStages[special].state, Planet(home).CurrentPlayableStageId));
        Assert.Equal(Stage("2-1"), Planet(home + 1).CurrentPlayableStageId);

        game.Win(ends[0].adv_stage_id);
        Assert.Equal(BlockState.ON, Planet(home).CampaignStages[special].state);

        // The special stage is open, but not won.
        var stars = Tables.CampaignStageTable13.Values.Count(stage => stage.space_id == home && !CCampaignUtils.IsAdventure(stage.stage_id))
            * Limits.MostStars;
        Assert.Equal(
            new StageClearProgess(stars, stars - Limits.MostStars, 3, 2, 2, 1), CCampaignUtils.GetStageClearProgressBySpaceId(home));
    }

    [Fact]
    public void An_adventures_bubble_promises_the_first_reward_that_is_still_to_be_won()
    {
        using var game = new HeadlessGame();
        var ends = Tables.CampaignAdvStageTable13.FindByStageId(Stage("1-7")).Where(node => node.next_id[0] < 0).ToList();
        var promised = new List<CAMPAIGN_REWARD_CATEGORY_13?> { Promise() };

        foreach (var end in Enumerable.Reverse(ends))
        {
            game.Win(end.adv_stage_id);
            promised.Add(Promise());
        }

        Assert.Equal([CAMPAIGN_REWARD_CATEGORY_13.MISSION1, CAMPAIGN_REWARD_CATEGORY_13.MISSION2, CAMPAIGN_REWARD_CATEGORY_13.MISSION3], promised);

        CAMPAIGN_REWARD_CATEGORY_13? Promise() =>
            CCampaignSceneBase.GetTooltipRewardInfo(Planet(game.User.CurrentSpaceId).CampaignStages[Stage("1-7")])?.category;
    }

    [Fact]
    public void An_adventures_monsters_are_those_of_all_its_nodes_with_the_commonest_element_first()
    {
        using var game = new HeadlessGame();
        var nodes = Tables.CampaignAdvStageTable13.FindByStageId(Stage("1-7"));

        var monsters = CBridgeMonsterData.GetStageMonstersId(Stage("1-7"));
        var counts = CBridgeMonsterData.GetCountStageMonstersElement(Stage("1-7")).Values;

        Assert.Equal(nodes.SelectMany(node => CBridgeMonsterData.GetStageMonstersId(node.adv_stage_id)).Order(), monsters);
        Assert.Equal(monsters.Length, counts.Sum());
        Assert.Equal(counts.OrderDescending(), counts);
    }

    private static CampaignStageModel Planet(int spaceId)
    {
        var planet = new CampaignStageModel();
        planet.SetupCampaignStage(spaceId);
        return planet;
    }
}
