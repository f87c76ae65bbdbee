using Engine.Audio;
using Engine.Hosting;
using Kav;
using Kav.DevTools;
using Kav.Features.GrowthGoals;
using Kav.Features.Popups;
using Kav.Features.Scanner;
using Kav.Features.Scanner.Widgets;
using Kav.MockServer;

namespace Game.Tests.Scanner;

public sealed class SpinCycleTests
{
    [Theory]
    [InlineData(0.1f, false, false)]
    [InlineData(0.6f, false, false)]
    [InlineData(1f, false, true)]
    [InlineData(1f, true, false)]
    public void Only_a_long_press_outside_the_tutorial_goes_on_scanning(float seconds, bool isTutorial, bool goesOn)
    {
        using var visit = new ScannerVisit();
        var before = visit.Game.Server.User.scan_spin_count;
        visit.Button.isTutorialModeBtn = isTutorial;

        visit.Press(seconds);
        visit.Pilot.Run(25);

        Assert.InRange(visit.Game.Server.User.scan_spin_count - before, goesOn ? 2 : 1, goesOn ? 20 : 1);
        Assert.Equal(!goesOn, visit.CanLeave);
    }

    [Fact]
    public void Whoever_slides_off_the_button_before_letting_go_pays_nothing()
    {
        using var visit = new ScannerVisit();
        var before = visit.Game.Server.User.scan_spin_count;

        visit.Pilot.Drag("UI_ScanBtn/Button", new Vector2(-400, 200), rest: 1);
        visit.Pilot.Run(2);

        Assert.Equal((before, SCANBUTTONSTATUS.IDLE), (visit.Game.Server.User.scan_spin_count, visit.Button.GetScanButtonStatus()));
    }

    [Fact]
    public void The_button_speaks_of_auto_spin_only_while_a_short_hold_starts_it()
    {
        using var visit = new ScannerVisit();
        visit.Start(ScanKind.Miss);
        visit.Press(1);
        Assert.Equal((false, false), (visit.Button.AUTO, Sight.Find("txt_Hold") != null));

        visit.AwaitIdle();
        Assert.NotNull(Sight.Find("txt_Hold"));
        visit.Press(1);
        Assert.True(visit.Button.AUTO);
    }

    [Theory]
    [InlineData("press")]
    [InlineData("key")]
    [InlineData("goal")]
    public void Auto_spin_ends_with_the_scan_that_runs_on_a_press_the_back_key_or_a_goals_wish(string way)
    {
        using var visit = new ScannerVisit();
        visit.Press(1);
        visit.Pilot.Run(0.5f);
        var scans = visit.Game.Server.User.scan_spin_count;

        if (way == "press")
            visit.Press();
        else if (way == "key")
            visit.Pilot.Strike(Key.Escape);
        else
            visit.Model.autoReleseFlag = true;

        visit.Pilot.Run(20);

        Assert.Equal(scans, visit.Game.Server.User.scan_spin_count);
        AssertAtRest(visit);
    }

    [Fact]
    public void A_goals_wish_during_a_scan_by_hand_does_not_end_a_later_auto_spin()
    {
        using var visit = new ScannerVisit();
        visit.Start(ScanKind.Miss);
        visit.Model.autoReleseFlag = true;
        visit.AwaitIdle();
        var scans = visit.Game.Server.User.scan_spin_count;

        visit.Press(1);
        visit.Pilot.Run(25);

        Assert.InRange(visit.Game.Server.User.scan_spin_count - scans, 2, 20);
    }

    [Fact]
    public void The_Enter_key_works_the_spin_button_as_a_finger_does_also_while_Dwindle_offers_something()
    {
        using var visit = new ScannerVisit();
        var scans = visit.Game.Server.User.scan_spin_count;
        MascotAnnouncer.Say(new() { place = MascotPlace.Right });
        visit.Pilot.Reach("btn_Move");

        InputState.Current.SetKey(Key.Enter, down: true);
        visit.Pilot.Run(1);
        InputState.Current.SetKey(Key.Enter, down: false);
        visit.Pilot.Run(0.2f);
        Assert.True(visit.Button.AUTO);

        visit.Pilot.Strike(Key.Enter);
        visit.Pilot.Run(20);
        Assert.Equal(scans + 1, visit.Game.Server.User.scan_spin_count);
        AssertAtRest(visit);
    }

    [Theory]
    [InlineData(0, 0, 0f, "SCAN_NO_FUEL")]
    [InlineData(2, 1, 0f, "SCAN_FUEL_BELOW_BET")]
    [InlineData(3, 1, 1f, "SCAN_NO_FUEL")]
    public void Without_enough_fuel_the_player_is_told_and_free_to_go(int fuel, int betStep, float pressSeconds, string word)
    {
        using var visit = new ScannerVisit();
        visit.SetFuel(fuel);
        visit.SetBetStep(betStep);
        RiggedScans.Rig(ScanKind.Miss);

        visit.Press(pressSeconds);

        visit.Pilot.WaitFor($"\"{Words.Of(word)}\"");
        AssertAtRest(visit);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_refused_or_lost_scan_stops_auto_spin_and_costs_nothing(bool isLost)
    {
        using var visit = new ScannerVisit();
        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.API_REMOTE;
        CGameNetwork.Instance.RemoteRoad = new FailingRoad(isLost);

        visit.Press(1);
        visit.Pilot.Run(2);

        Assert.True(UiManager.Instance.HasOpenPopups || Sight.Find(Popup_ToastMessage.Key) != null);
        AssertAtRest(visit);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_level_up_ends_auto_spin_and_says_so_and_pays_once_in_whatever_way_it_is_closed(bool byButton)
    {
        using var visit = new ScannerVisit(prepare: AlmostLevelUp);
        visit.Press(1);
        visit.Pilot.Reach("\"Collect\"");
        Assert.True(visit.Game.User.Fuels.CurrentValue < visit.Game.Server.User.fuels);
        var scans = visit.Game.Server.User.scan_spin_count;
        Assert.NotNull(Sight.Find("txt_AutoEnded"));

        if (byButton)
            visit.Pilot.Tap("\"Collect\"");
        else
            visit.Pilot.Strike(Key.Escape);

        visit.Pilot.Run(20);
        Assert.Equal(scans, visit.Game.Server.User.scan_spin_count);
        AssertAtRest(visit);
    }

    [Fact]
    public void A_new_level_is_shown_also_when_its_reward_cannot_be_had()
    {
        using var visit = new ScannerVisit(prepare: AlmostLevelUp);
        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.API_REMOTE;
        CGameNetwork.Instance.RemoteRoad = new FailingRoad(isLost: true, onlyAt: CProtocolConstants.CMD_GET_LEVELUPREWARD);

        visit.Press();
        visit.Pilot.Run(1);
        visit.AwaitIdle();

        Assert.Equal("2", Sight.Find("txt_ScanUserLevel")!.Get<Label>()!.Text);
        AssertAtRest(visit);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_reward_and_a_higher_bonus_that_wait_at_the_entry_are_shown_one_after_the_other(bool byBackKey)
    {
        using var visit = new ScannerVisit(prepare: server =>
        {
            server.ObtainExp(server.User.max_acc_exp * 12);
            (server.User.scan_more_rate, server.User.is_leader_levelup) = (40, true);
        });
        CUserInfo.Instance.SetIsLeaderLevelUp(true);

        visit.Pilot.Tap("\"Collect\"");
        visit.Pilot.Reach("\"OK\"");

        if (byBackKey)
            visit.Pilot.Strike(Key.Escape);
        else
            visit.Pilot.Tap("\"OK\"");

        visit.Pilot.Run(2);
        Assert.Equal("40", Sight.Find("txt_Rate")!.Get<Label>()!.Text);
        Assert.False(visit.Game.User.IsLeaderLevelUp);
        Assert.Equal(visit.Game.Server.User.max_fuels, visit.Game.User.CurrentFuelMaxChargingAmount.Value);
        AssertAtRest(visit);
    }

    [Fact]
    public void During_a_scan_neither_the_bet_nor_the_back_key_works_and_after_it_both_do()
    {
        using var visit = new ScannerVisit();
        visit.Start(ScanKind.Miss);
        visit.Pilot.Tap("btn_More");
        visit.Pilot.Strike(Key.Escape);
        Assert.DoesNotContain(AudioSystem.Current.Playing, sound => sound.Clip!.Name == "ui.back");
        visit.AwaitIdle();
        Assert.Equal((1, SceneType.ScanNew), (visit.Game.User.ScanBet, CSceneModel.Current.CurrentSceneType));

        visit.Pilot.Tap("btn_More");
        visit.Pilot.Strike(Key.Escape);
        visit.Pilot.Finish(CSceneModel.Current.Switching);

        Assert.Equal(3, visit.Game.User.ScanBet);
        Assert.Null(CScanModel.Current);
        Assert.Null(UiManager.Instance.GetScanHud());
        Assert.Empty(visit.Log.Errors);
    }

    [Fact]
    public void The_button_that_could_not_change_the_bet_is_greyed_also_after_a_scan()
    {
        using var visit = new ScannerVisit();
        var (less, more) = (visit.View.BettingView.m_DownButton, visit.View.BettingView.m_UpButton);
        Assert.Equal((false, true), (less.IsUsable, more.IsUsable));

        visit.SetBetStep(9);
        visit.Start(ScanKind.Miss);
        visit.AwaitIdle();
        Assert.Equal((true, false), (less.IsUsable, more.IsUsable));
    }

    [Theory]
    [InlineData("1,x,0/0,1", 2)]
    [InlineData("1,1,1,1", null)]
    [InlineData("1/1/1/1/1/1", null)]
    public void A_developers_marks_are_taken_only_if_they_fit_the_window(string setting, int? marks)
    {
        using var loop = new GameLoop();
        CUserInfo.Instance.SetPrefDebugEventReelSet(setting);

        Assert.Equal(marks, DeveloperReels.Marks()?.Cast<int>().Sum());
    }

    private static void AlmostLevelUp(MockCommonServer server) => server.User.acc_exp = server.User.max_acc_exp - 1;

    private static void AssertAtRest(ScannerVisit visit)
    {
        Assert.True(visit.Model.IsIdle && visit.CanLeave);
        Assert.Equal((SCANBUTTONSTATUS.IDLE, false), (visit.Button.GetScanButtonStatus(), visit.Button.AUTO));
        Assert.Equal(visit.ServersAmounts, visit.PlayersAmounts);
    }

    private sealed class FailingRoad(bool isLost, int? onlyAt = null) : IServerRoad
    {
        public async Task<AjaxResponseResult> Exchange(IProtocol command, IProtocolParameter parameter)
        {
            await GameLoop.Current.NextFrame();

            if (onlyAt is not null && onlyAt != command.Cmd)
                return await CGameNetwork.Instance.OfflineRoad.Exchange(command, parameter);

            return isLost ? new() { cmd = command.Cmd, err = AjaxResponseResult.ConnectionError } : new()
            {
                cmd = command.Cmd,
                err = AjaxResponseResult.Delivered,
                response_code = 200,
                res = new CGetNextScanProtocolResponse { rsp_code = ResultCodes.Refused },
            };
        }
    }
}
