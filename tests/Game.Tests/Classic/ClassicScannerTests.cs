using Engine.Hosting;
using Game.Tests.Server;
using Kav;
using Kav.DevTools;
using Kav.Features.Classic.Collection;
using Kav.Features.Classic.Hud;
using Kav.Features.Collection;
using Kav.Features.Scanner;
using static Game.Tests.Classic.ClassicVisit;

namespace Game.Tests.Classic;

public sealed class ClassicScannerTests
{
    [Theory]
    [InlineData(ScanKind.Fuel)]
    [InlineData(ScanKind.Jackpot)]
    public void A_win_reaches_the_older_counters_and_the_way_out_is_closed_meanwhile(ScanKind kind)
    {
        using var visit = new ClassicVisit("ui_scanhud");

        RiggedScans.Rig(kind);
        visit.Pilot.Tap("UI_ScanBtn/Button");
        visit.Back();
        Assert.True(CSceneModel.Current.Switching.IsCompleted);

        visit.Pilot.WaitFor("grp_Resources@2/txt_AddValue");
        visit.Pilot.RunUntil(() => CScanModel.Current.IsIdle);
        visit.Pilot.Run(1);
        Assert.Equal($"{visit.User.Fuels.CurrentValue:N0}", Text("grp_Resources@2/txt_Value"));
    }

    [Fact]
    public void The_older_gauge_is_empty_right_after_a_new_level()
    {
        using var visit = new ClassicVisit("ui_scanhud");

        visit.User.ApplyExperiencePoint(new() { level = 7, acc_exp = 5000, min_acc_exp = 5000, max_acc_exp = 9000, is_levelup = true });

        Assert.Equal(0, Sight.Find("UI_ScanHud")!.FindByName<Image>("sp_Exp")!.Amount);
    }

    [Fact]
    public void The_goal_badges_follow_the_resources_of_a_player_who_came_through_the_older_lobby()
    {
        using var visit = new ClassicVisit("ui_lobbyhud");

        OfflineSession.SendAtOnce(new CContentsOpenProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.SCANNER });
        CSceneModel.Current.SetNextScene(SceneType.Scan);
        visit.Pilot.Finish(CSceneModel.Current.Switching);
        visit.User.SetSpecialPieces(1_000_000);

        visit.Pilot.WaitFor("trs_DrawGoal/\"99+\"");
    }

    [Theory]
    [InlineData(true, SceneType.Lobby)]
    [InlineData(false, SceneType.Campaign)]
    public void Back_from_the_collection_map_leads_where_the_visit_began(bool fromLobby, SceneType expected)
    {
        using var visit = new ClassicVisit("ui_collectionhud");

        CSceneModel.Current.SetNextSceneParam(new CCollectionSceneConfig { fromLobby = fromLobby });
        visit.Back();
        visit.Pilot.Finish(CSceneModel.Current.Switching);
        visit.Pilot.Run(1);
        Assert.Equal(expected, CSceneModel.Current.CurrentSceneType);
    }

    [Fact]
    public void A_minigame_can_be_left_after_its_comic_and_keeps_the_older_screens()
    {
        using var visit = new ClassicVisit("ui_collectionhud");

        visit.Tap("stm_Zone", "btn_Skip", "Hud_MiniGameTutorial/btn_Cancel");
        visit.Pilot.WaitFor("UI_CollectionHud");
        visit.Pilot.Run(3);

        // A minigame's result boots the UI, in case the game was started alone.
        UiBoot.Run();
        Assert.False(CSceneBase.UseNewUiSystem);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_level_up_popup_pays_once_however_it_is_closed(bool byBackKey)
    {
        using var visit = new ClassicVisit("popup_scanlevelup");
        var fuel = visit.User.Fuels.CurrentValue + long.Parse(Text("txt_Num_03"));
        var cap = long.Parse(Text("txt_RankAfter"));

        if (byBackKey)
            visit.Back();
        else
            visit.Tap("btn_Collect");

        Assert.Equal((fuel, cap), (visit.User.Fuels.CurrentValue, visit.User.CurrentFuelMaxChargingAmount.Value));
    }

    [Fact]
    public void The_collection_panel_explains_a_far_reward_and_claims_a_full_one_also_after_a_refusal()
    {
        using var visit = new ClassicVisit("panel_collectionmap");
        var fuel = visit.User.Fuels.CurrentValue;

        visit.Tap("btn_Reward:1");
        Assert.Equal("4", Text("POP_CollectionRewardInfo/txt_Count"));

        visit.Tap("btn_Okay");
        RefusingRoad.Install<CCollectCollectionRewardProtocolResponse>();
        visit.Tap("btn_Reward:0");
        Assert.Equal((false, fuel), (Sees("POP_CollectionRewardSuccess"), visit.User.Fuels.CurrentValue));

        visit.Tap("btn_Reward:0");
        Assert.True(Sees("POP_CollectionRewardSuccess") && visit.User.Fuels.CurrentValue > fuel);
        visit.Pilot.WaitUntilGone("POP_CollectionRewardSuccess");
    }

    [Fact]
    public void The_reward_popup_stays_open_over_a_refusal_and_closes_over_a_claim()
    {
        using var visit = new ClassicVisit("ui_collectionhud");

        var rate = Tables.ItemStatOperation2Table.Values.First(stat => stat.function_factor == "critical_range_mul");
        UiManager.Instance.OpenPopup<Popup_Collect1>(new Data_PopupCollect1
        {
            collectCount = CCollectionZone.Count,
            scanId = visit.User.CurrentScannerIdx,
            itemId = rate.parent_id,
        });
        visit.Pilot.Run(0.5f);
        Assert.Contains($"{rate.function_value / 100}%", Text("txt_Reward_Description"));

        RefusingRoad.Install<CCollectCollectionRewardProtocolResponse>();
        visit.Tap("btn_Collect");
        Assert.True(Sees("popup_collect1"));

        visit.Tap("btn_Collect");
        Assert.False(Sees("popup_collect1"));
        Assert.True(Sees("stm_Scanner/sp_Bronze"));
    }

    [Fact]
    public void A_counter_flashes_each_change_from_the_last_amount_and_counts_only_upwards()
    {
        using var visit = new ClassicVisit("ui_lobbyhud");
        var amounts = new Value<long>(1000);
        var counter = Template.Instantiate<CUserResourcePresenter>("ui/classic/UI_UserResource", CBelowHudPanelModel.GetUIRoot());

        ((CUserResourceView)counter.View).UserResourceType = CConstants.UserResourceType.Dna;
        counter.Setup(amounts);

        amounts.Value = 1250;
        visit.Pilot.Run(0.2f);
        Assert.InRange(counter.View.GetUserResourceTextToNumber(), 1001, 1249);

        amounts.Value = 1200;
        visit.Pilot.Run(0.1f);
        Assert.Equal(("1,200", "-50"), (Text("txt_Amount"), Text("txt_Change")));
    }
}
