/*
 * Plays the scanners: spins with their level-ups, the medal minigame and the event's digging
 * boards. Each move first asks the server what is open and leaves if there is nothing, then plays
 * a few rounds until its dice run out or a request is refused. ShowScan runs inside Send and sets
 * IsLevelUp, which makes Scan call CollectLevelUp before the next spin.
 */
using Kav;
using Kav.ScanRules;

namespace Game.Tests.Server;

public sealed partial class SeededPlayer
{
    /// <summary>
    /// Asks the server at each call, which counts as a command. Only is_enabled 2 is taken as open.
    /// </summary>
    private int[] OpenScanners() =>
        [.. Send(new CGetScannerListProtocolParameter())!.scanners.Where(scanner => scanner.is_enabled == 2)
            .Select(scanner => scanner.scan_id)];

    private void Scan()
    {
        if (OpenScanners() is not [_, ..] scanners)
            return;

        // Set before the login, which reads it. The spin requests carry only a bet, so the scanner
        // has to be settled here.
        User.SetCurrentScannerIdx(Any(scanners));
        Send(new CLoginScanProtocolParameter { scan_id = User.CurrentScannerIdx }, _ => User.SetIsLeaderLevelUp(false));

        for (var spins = _dice.Range(1, 12); spins > 0; spins--)
        {
            if (Send(new CGetNextScanProtocolParameter { totalBet = _dice.Pick(ScanSpaceSimulator.BetList) }, ShowScan) is null)
                return;

            if (User.IsLevelUp)
                CollectLevelUp();
        }
    }

    private void ShowScan(CGetNextScanProtocolResponse reply)
    {
        // Adds up amounts whatever their type: lines showing 20 and 30 need 50 paid in all.
        var shown = reply.nextScanResult.linePayouts.Sum(line => line.payout);
        Require(shown == reply.changed_resources.Sum(change => change.resource_quantity), "the lines show something else than was paid");

        // The balance after the bet goes in first and the winnings on top: 60 fuels, a bet of 5
        // and a win of 20 fuel give 55, then 75. The other order would wipe out fuel won.
        User.SetFuels(reply.scan_after_fuels);
        User.AddUserResources(reply.changed_resources);
        User.IsLevelUp = reply.experience_point!.is_levelup;
    }

    private void CollectLevelUp()
    {
        // Asked before the claim, so there is a promise to hold the payment against.
        var promised = Send(new CGetLevelUpInfoProtocolParameter())!;

        Send(new CGetLevelUpRewardProtocolParameter(), reply =>
        {
            Require((reply.reward_fuel, reply.max_fuel) == (promised.fuel, promised.max_fuel),
                "the level-up paid something else than it promised");
            User.IsLevelUp = false;
            User.SetFuels(reply.current_fuel);

            // Zero means that the cap stays as it is.
            if (reply.max_fuel > 0)
                User.CurrentFuelMaxChargingAmount.Value = reply.max_fuel;
        });
    }

    private void PlayMinigame()
    {
        if (OpenScanners() is not [_, ..] scanners)
            return;

        var scanId = Any(scanners);

        for (var games = _dice.Range(1, 8); games > 0; games--)
        {
            // Takes the zone with the lowest status, the first on a tie. It is asked anew each
            // round because the last result may have changed it.
            var zone = Send(new CGetScannerInfoProtocolParameter { scan_id = scanId })!.collections
                .Index().MinBy(one => one.Item!.status).Index;

            if (Send(new CLoginMinigameProtocolParameter { scan_id = scanId, collection_id = zone },
                _ => User.GetScannerInfoById(scanId)!.AddTicketCount(-1)) is null)
                break;

            Send(new CUpdateMinigameResultProtocolParameter { scan_id = scanId, collection_id = zone, result_stat = _dice.Range(1, 4) });
        }

        Send(new CCollectCollectionRewardProtocolParameter { scan_id = scanId, reward_idx = _dice.Range(0, 3) });
    }

    private void Dig()
    {
        var eventId = Send(new CGetLobbyInfoProtocolParameter())!.event_info.event_id;

        if (eventId == 0 || Send(new CLoginEventGameProtocolParameter { event_id = eventId }) is not { } game)
            return;

        // With no unfinished board this yields a null board, and the comparison with null below
        // then selects no cells.
        var (index, board) = game.boards.Index().FirstOrDefault(one => !one.Item.is_completed);

        foreach (var cell in Some(Enumerable.Range(0, 42).Where(cell => board?.blocks[cell] >= 2), 12))
        {
            // Stops at a refusal, which is null, as well as at the mark that completes the board.
            if (Send(new CMarkEventGameProtocolParameter { board_id = index + 1, position = cell }) is not { is_completed: false })
                break;
        }

        Send(new CGetEventGameRewardProtocolParameter { event_id = eventId });
    }
}
