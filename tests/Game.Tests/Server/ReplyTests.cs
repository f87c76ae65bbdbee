using Kav;
using Kav.Framework.Json;

namespace Game.Tests.Server;

public sealed class ReplyTests
{
    [Fact]
    public void An_array_that_a_server_writes_as_null_counts_as_empty()
    {
        var reply = GameJson.Deserialize<CReportEndBattleProtocolResponse>(
            """{ "obtained_heros": null, "obtained_gears": null, "changed_resources": null, "cleared_stage": null, "star": 4 }""")!;

        Assert.Equal((0, 0, 0, 4), (reply.obtained_heros.Length, reply.obtained_gears.Length, reply.changed_resources.Length, reply.star));
        Assert.Null(reply.cleared_stage);
    }

    [Fact]
    public void A_win_counts_even_if_its_marks_for_the_map_cannot_be_written()
    {
        using var game = new HeadlessGame();
        var stage = CampaignStages.FirstAfterTutorial().stage_id;
        Directory.CreateDirectory(DataFolder.Current.PathOf($"{CConfirmationManager.USER_CONFIRMATION_FILENAME}.tmp"));

        game.Win(stage);

        Assert.True(game.User.HasUserClearedStage(stage));
        Assert.Equal(game.Server.User.minerals, game.User.Minerals.CurrentValue);
    }

    [Fact]
    public void A_material_that_has_run_out_is_announced_as_none()
    {
        using var game = new HeadlessGame();
        var item = Tables.ItemLevelUpTable.Values.First().decomposition;
        game.Give(USER_RESOURCE_TYPE_12.MaterialItem, 77, item);
        long? heard = null;
        using var listening = game.User.ObserveUpdateUserMaterialItem.Where(one => one.ItemId == item).Subscribe(one => heard = one.Quantity);

        game.Server.Pay(MockChangedResource.Material(item, 77));
        game.Send(new CGetUserResourceInfoProtocolParameter());

        Assert.Equal(0, heard);
    }

    [Fact]
    public void Lists_that_a_server_leaves_out_stay_for_the_same_player_only()
    {
        using var game = new HeadlessGame();
        game.Win(CampaignStages.FirstAfterTutorial().stage_id);

        var told = game.Send(new CGetUserInfoProtocolParameter());

        (told.cleared_stages, told.content_stats) = (null, null);
        Ask(new CGetUserInfoProtocolParameter(), told);
        Assert.NotEmpty(game.User.UserClearedStages);
        Assert.NotEmpty(game.User.ContentStatInfoList);

        Ask(new CLoginProtocolParameter(), new CLoginProtocolResponse { useridx = game.User.Useridx, userid = "another" });
        Ask(new CGetUserInfoProtocolParameter(), told);
        Assert.Empty(game.User.UserClearedStages);
        Assert.Empty(game.User.ContentStatInfoList);

        game.Send(new CContentsOpenProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.FABRICATOR });
        Assert.True(game.User.GetContentStatInfoById(CONTENT_BASE_TYPE.FABRICATOR)!.IsOpened);

        void Ask<T>(IProtocolParameter<T> request, T answer) where T : IProtocolResponse
        {
            RefusingRoad.Answer(answer);
            game.Send(request);
        }
    }
}
