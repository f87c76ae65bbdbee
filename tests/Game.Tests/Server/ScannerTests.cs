/*
 * Drives spins, level-up rewards, minigame medals and event boards through a headless game, and
 * checks the replies, the client's model and the server's user record. xUnit builds the class anew
 * for each test, so each one starts from its own game with 60 fuels and disposes of it at the end.
 * Requests go out through _game.Send, while OfflineSession.Cheat writes server state directly
 * where playing up to it would take too long.
 */
using System.Net;
using System.Net.Sockets;
using Kav;
using Kav.DevTools;
using Kav.MockServer;

namespace Game.Tests.Server;

public sealed class ScannerTests : IDisposable
{
    private const int Scanner = 10001001;

    private readonly HeadlessGame _game = new();

    [Fact]
    public void A_newcomers_first_two_scans_are_the_scripted_wins()
    {
        // Assert.Single fails the test if a spin pays more or fewer than one line. ToList sends
        // both spins here, before the experience and timer checks that depend on them.
        var lines = Enumerable.Range(0, 2).Select(_ => Assert.Single(Scan(1).nextScanResult.linePayouts)).ToList();

        Assert.Equal([(1, 3), (9, 4)], lines.Select(line => (line.symbolId, line.hitCount)));
        Assert.Equal(2 * Tables.ConfigTable12.Data.exp_per_scan, _game.User.LevelExp.Value);
        // The range leaves room for the countdown to have moved on by one since the spins.
        Assert.InRange(_game.User.GetSpinChargingRemainTime(), 299, 300);
    }

    [Fact]
    public void The_scanner_level_raises_wins_but_not_the_jackpot_which_empties_the_pot()
    {
        OfflineSession.Cheat(server => (server.User.scan_more_rate, server.User.scan_pot) = (15, 100));
        Assert.Equal(287, Assert.Single(Scan(1).changed_resources).resource_quantity);

        var jackpot = _game.Send(new CGetNextScanProtocolParameter { totalBet = 5, forceJackpot = true });

        // Both bets are gone, 60 - 1 - 5 = 54. The field holds the balance after betting, and
        // winnings are reported apart from it in changed_resources.
        Assert.Equal(54, jackpot.scan_after_fuels);
        Assert.Equal(250, jackpot.changed_resources.Single(change => change.resource_type == 22).resource_quantity);
        Assert.Equal(0, _game.Server.User.scan_pot);
    }

    [Fact]
    public void A_scan_service_that_fails_keeps_no_bet()
    {
        // Hands the spin to an outside scan service, and this test starts none, so the spin can
        // only be refused.
        _game.User.SetPrefEnableScanSimulationServer(true);

        Assert.Equal(Refusals.ScanServiceFailed, Scan(5).rsp_msg);
        // A bet that was kept would leave 60 - 5 = 55.
        Assert.Equal(60, _game.Server.User.fuels);
    }

    [Fact]
    public void A_scan_service_that_answers_without_reels_keeps_no_bet()
    {
        // Port 0 lets the system choose a free port, which LocalEndpoint reports only once the
        // listener has started.
        using var service = new TcpListener(IPAddress.Loopback, 0);
        service.Start();
        _game.User.SetPrefEnableScanSimulationServer(true);
        _game.User.SetPrefScanSimulationHost($"http://{service.LocalEndpoint}");
        _game.Pilot.Patience = float.MaxValue;

        // The answer comes from another thread because Scan holds this one until its reply is in.
        // The service reads the request first, then sends a successful status with an empty JSON
        // object of two bytes, so the refusal has to come from the missing reels and not from the
        // transport.
        Task.Run(() =>
        {
            using var caller = service.AcceptSocket();
            caller.Receive(new byte[4096]);
            caller.Send("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: 2\r\n\r\n{}"u8);
        });

        Assert.Equal(Refusals.ScanServiceFailed, Scan(5).rsp_msg);
        Assert.Equal(60, _game.Server.User.fuels);
    }

    [Fact]
    public void A_level_up_pays_once_and_a_new_rank_raises_the_cap()
    {
        var lastOfRank = Tables.PlayerLevelTable12.Values.Last(row => row.rank == 1);
        // The experience is far more than one level needs, yet a single spin must raise the level
        // by exactly one. Starting on the last level of rank 1 makes that step a change of rank
        // too.
        OfflineSession.Cheat(server => (server.User.level, server.User.acc_exp) = (lastOfRank.level, 1_000_000));

        Assert.Equal(lastOfRank.level + 1, Scan(1).experience_point!.level);
        var reward = _game.Send(new CGetLevelUpRewardProtocolParameter());

        Assert.Equal(
            (Tables.PlayerLvUpTable.Require(lastOfRank.level + 1).rewards, Tables.PlayerRankFuelTable.Require(2).fuel_capacity),
            (reward.reward_fuel, reward.max_fuel));
        // The second claim is answered with zero fuel, so a level's reward cannot be drawn twice.
        Assert.Equal(0, _game.Send(new CGetLevelUpRewardProtocolParameter()).reward_fuel);
    }

    [Fact]
    public void A_reward_needs_its_medal_in_every_zone_and_is_given_once()
    {
        var gearCount = _game.User.UserHeroGears.Count;

        // The reward is tried before each zone is played, so it is still refused when six of the
        // seven zones have a medal. Sending result 1 after result 3 checks that a later, lower
        // result does not undo the earlier one.
        for (var zone = 0; zone < 7; zone++)
        {
            Assert.False(Collect(0));
            _game.Send(new CUpdateMinigameResultProtocolParameter { scan_id = Scanner, collection_id = zone, result_stat = 3 });
            _game.Send(new CUpdateMinigameResultProtocolParameter { scan_id = Scanner, collection_id = zone, result_stat = 1 });
        }

        // Select collects in the listed order, so the second 2 is a repeat of a reward just given,
        // and index 3 is refused as well.
        Assert.Equal([true, true, true, false, false], new[] { 0, 1, 2, 2, 3 }.Select(Collect));
        Assert.Equal((60 + 110, gearCount + 1), (_game.User.Fuels.CurrentValue, _game.User.UserHeroGears.Count));
        Assert.Single(_game.User.UserMaterialItems);

        bool Collect(int index) =>
            _game.Send(new CCollectCollectionRewardProtocolParameter { scan_id = Scanner, reward_idx = index }).isCollected;
    }

    [Fact]
    public void Five_boards_are_dug_in_turn_for_a_point_a_block_and_then_the_event_is_over()
    {
        _game.Send(new CContentsOpenProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.CARGO });
        // The event id is kept from here on because the lobby reports 0 once the last board is
        // paid out, and the final claim still needs the real one.
        var collect = new CGetEventGameRewardProtocolParameter
        {
            event_id = _game.Send(new CGetLobbyInfoProtocolParameter()).event_info.event_id,
        };
        var boards = _game.Send(new CLoginEventGameProtocolParameter()).boards;
        // The five boards cost 148 points together, so 200 lets the digging run through without a
        // refusal for lack of points.
        OfflineSession.Cheat(server => server.SelectUserScannerEvent()!.point = 200);

        foreach (var (index, board) in boards.Index())
        {
            // Claiming before the board is finished answers 202. Board ids count from one, so
            // index + 1 is the board in turn and index + 2 is the one after it, which must stay
            // shut.
            Assert.Equal(202, _game.Send(collect).rsp_code);
            Assert.True(Mark(index + 2, 0).has_error);

            // Marks all 42 positions, with or without a block. ToList matters because the replies
            // are counted twice below, and a lazy query would send the marks again.
            var shots = Enumerable.Range(0, 42).Select(cell => Mark(index + 1, cell)).ToList();

            Assert.Equal(board.jewels.Length, shots.Count(shot => shot.collected_idx > 0));
            Assert.Single(shots, shot => shot.is_completed);
            Assert.True(_game.Send(new CGetLobbyInfoProtocolParameter()).event_info.uncollected_reward_qty > 0);
            _game.Send(collect);
        }

        // The 210 marks cost only 148 points, which leaves 52, so positions without a block are
        // free.
        Assert.Equal(200 - (16 + 24 + 30 + 36 + 42), _game.Send(new CLoginEventGameProtocolParameter()).remain_point);
        Assert.Equal(60 + 30 + 50 + 80 + 120 + 200, _game.User.Fuels.CurrentValue);
        Assert.Equal(202, _game.Send(collect).rsp_code);
        Assert.Equal(0, _game.Send(new CGetLobbyInfoProtocolParameter()).event_info.event_id);

        CMarkEventGameProtocolResponse Mark(int board, int cell) =>
            _game.Send(new CMarkEventGameProtocolParameter { board_id = board, position = cell });
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Returns the reply even for a refusal, so that tests can read rsp_msg.
    /// </summary>
    private CGetNextScanProtocolResponse Scan(int bet) => _game.Send(new CGetNextScanProtocolParameter { totalBet = bet });
}
