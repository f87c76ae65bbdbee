using Kav.DevTools;
using Kav.ScanRules;

namespace Game.Tests.Scanner;

public sealed class PlaybackTests
{
    [Fact]
    public void Every_kind_of_scan_shows_and_pays_what_the_server_decided()
    {
        using var visit = new ScannerVisit(prepare: server => server.User.scan_more_rate = 40);

        foreach (var (index, kind) in Enum.GetValues<ScanKind>().Index())
        {
            visit.SetBetStep(index);
            RiggedScans.Rig(kind);
            Assert.Empty(ScanAudit.OfOneScan(visit).Select(fault => $"{kind}: {fault}"));
        }
    }

    [Fact]
    public void So_do_scans_left_to_chance()
    {
        using var visit = new ScannerVisit(seed: 7);

        for (var scan = 0; scan < 25; scan++)
        {
            visit.SetBetStep(scan % ScanSpaceSimulator.BetList.Count);
            Assert.Empty(ScanAudit.OfOneScan(visit));
        }
    }

    [Theory]
    [InlineData(ScanKind.Miss, 2)]
    [InlineData(ScanKind.Three, 4)]
    [InlineData(ScanKind.Four, 5)]
    public void Reels_open_from_the_left_only_while_something_can_be_won(ScanKind kind, int reelsOpened)
    {
        using var visit = new ScannerVisit();
        List<int> opened = [];

        visit.Pilot.AfterFrame = () => opened.AddRange(visit.Model.ScanReelManager.Reels
            .Where(reel => reel.View.SymbolActions.Any(cell => cell.areaComponent.IconComponent.ActiveCheck()))
            .Select(reel => reel.View.ReelIndex));
        visit.Start(kind);
        visit.AwaitIdle();

        Assert.Equal(Enumerable.Range(0, reelsOpened), opened.Distinct());
    }

    [Fact]
    public void The_bet_goes_at_once_and_a_win_comes_only_when_it_lands_though_the_tank_is_recharged_meanwhile()
    {
        using var visit = new ScannerVisit();
        visit.SetFuel(10);
        visit.Start(ScanKind.Fuel);
        visit.Pilot.Run(1);
        Assert.Equal(9, visit.Game.User.Fuels.CurrentValue);

        visit.Game.Calendar.Advance(TimeSpan.FromSeconds(Tables.ConfigTable12.Data.fuels_charging_time));
        visit.Pilot.Run(1.5f);
        Assert.Equal(9 + Tables.ConfigTable12.Data.fuels_charge_once, visit.Game.User.Fuels.CurrentValue);

        visit.AwaitIdle();
        Assert.Equal(visit.ServersAmounts, visit.PlayersAmounts);
    }

    [Theory]
    [InlineData(0f)]
    [InlineData(3f)]
    [InlineData(14f)]
    public void A_scene_that_is_taken_away_in_the_middle_of_a_jackpot_loses_nothing(float seconds)
    {
        using var visit = new ScannerVisit();
        Settings.Current.Set(Kav.MockServer.MockRoad.DelaySetting, seconds == 0 ? 4000 : 0);
        visit.Start(ScanKind.Jackpot);
        visit.Pilot.Run(seconds);

        UiManager.Instance.Clear(isForceAll: false);
        visit.Pilot.Run(5);

        Assert.Equal(visit.ServersAmounts, visit.PlayersAmounts);
        Assert.Equal(0, visit.Game.User.WaitingFuels);
        Assert.Empty(visit.Log.Errors);
    }

    [Fact]
    public void The_portal_closes_after_some_idle_seconds_unless_the_player_presses_again()
    {
        using var visit = new ScannerVisit();

        foreach (var (idleSeconds, staysOpen) in ((float, bool)[])[(4, true), (4, true), (5.2f, false)])
        {
            visit.Start(ScanKind.Miss);
            visit.AwaitIdle();
            visit.Pilot.Run(idleSeconds);
            Assert.Equal(staysOpen, visit.View.IsPortalOpen);
        }
    }

    [Fact]
    public void An_event_that_runs_out_takes_its_display_away_also_while_the_machine_sleeps()
    {
        using var visit = new ScannerVisit();
        visit.Pilot.WaitFor("txt_Charge");
        visit.View.EventTimer.currentTime = 3600;
        visit.Game.Calendar.Advance(TimeSpan.FromHours(2));

        visit.Pilot.WaitUntilGone("txt_Charge", seconds: 3);
    }
}
