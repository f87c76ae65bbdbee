using Kav.ScanRules;

namespace Kav.MockServer;

public sealed partial class MockCommonServer
{
    private const int DefaultScanType = 1;
    private const int ScriptedScanCount = 2;

    public ScanSpaceSimulator CurrentScanSimulator => field ??= new(DefaultScanType, dice);

    /// <summary>Steps up to a scanner. That always begins a fresh scan state.</summary>
    public ScanState LoginScan(ScannerTableData? scanner)
    {
        User.current_scan_id = scanner?.scan_id ?? User.current_scan_id;
        return User.scan_state = new() { scanType = scanner?.scan_type ?? DefaultScanType };
    }

    /// <summary>The state that the next spin starts from, as a copy.</summary>
    public ScanState PrepareScan(int bet, int[]? wantedStops)
    {
        var state = User.scan_state?.Clone() ?? new() { scanType = DefaultScanType };
        state.reelBeforePredictionArray = ScriptedStops(bet) ?? wantedStops;
        state.forceJackpot = false;

        if (state.nextScanMode == CScanConstans.MODE_TYPE_NORMAL)
            state.totalBet = bet;

        return state;
    }

    public CGetNextScanProtocolResponse NextScan(int bet, int[]? wantedStops, bool forceJackpot)
    {
        var (state, jackpot) = (PrepareScan(bet, wantedStops), Tables.ScanSettingTable.Data);

        state.forceJackpot = forceJackpot || (User.scan_pot > jackpot.scan_jackpot_cutline
            && dice.Range(0, jackpot.scan_jackpot_rate_denominator) < jackpot.scan_jackpot_rate_nominator);

        return SettleScan(bet, CurrentScanSimulator.NextScan(state));
    }

    /// <summary>Takes the bet for a spin, whoever worked it out, and pays what it won.</summary>
    public CGetNextScanProtocolResponse SettleScan(int bet, NextScan_Result result)
    {
        Refusals.Unless(bet is > 0 and <= ScanSpaceSimulator.HighestBet);

        var (user, state) = (User, result.scanState);
        var burned = user.scan_state is null or { nextScanMode: CScanConstans.MODE_TYPE_NORMAL } ? bet : 0;

        CheckFuelsCharging();
        Pay(new MockChangedResource(USER_RESOURCE_TYPE_12.Fuels, burned));
        user.scan_pot += burned;
        user.scan_spin_count++;

        if (state.forceJackpot)
            user.scan_pot = Math.Max(user.scan_pot - result.payouts.Sum(win => win.totalPayout), 0);
        else
            AddScannerBonus(result);

        if (result.scatterPayouts is { } scatter && Tables.ScannerTicketTable[bet] is { } row)
        {
            scatter.payout = row.ticket;
            InsertUserScanner(user.current_scan_id).ticket_count += row.ticket;
        }

        state.reelBeforePredictionArray = null;
        user.scan_state = state.Clone();

        // In this order: the countdown and the fuel are told as they stand before the winnings.
        return new()
        {
            nextScanResult = result,
            spin_charging_remaintime = GetFuelsChargeRemainTime(),
            scan_after_fuels = user.fuels,
            changed_resources = Grant(result.payouts.Select(win => new MockChangedResource(win.resourceType, win.totalPayout))),
            experience_point = ObtainExp((long)burned * Config.exp_per_scan),
        };
    }

    // A newcomer's first scans are sure wins, wherever the machine was found: the lesson may still be to come, and speaks of them.
    private int[]? ScriptedStops(int bet) =>
        User.scan_spin_count < ScriptedScanCount && bet == 1
            ? Config.scan_tutorial_array.Chunk(ScanSpaceSimulator.ReelCount).ElementAtOrDefault(User.scan_spin_count)
            : null;

    // Lines and totals are raised alike, so that what is shown is what is paid. A jackpot is what it is.
    private void AddScannerBonus(NextScan_Result result)
    {
        foreach (var win in result.payouts)
            win.totalPayout = Raise(win.resourceType, win.totalPayout);

        foreach (var line in result.linePayouts)
            line.payout = Raise(line.symbolId, line.payout);

        int Raise(int symbol, int amount) =>
            symbol == CScanConstans.ICON_JACKPOT_ID ? amount : (int)(amount * (100L + User.scan_more_rate) / 100);
    }
}
