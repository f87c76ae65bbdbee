using Kav.Framework.Json;
using Kav.ScanRules;
using static Kav.ScanRules.ScanSimulatorBase;

namespace Game.Tests.Scanner;

public sealed class PaylineSimulatorTests
{
    // A run pays its length. 100 is wild, 200 a scatter, and 7 a symbol that wilds do not count for.
    [Theory]
    [InlineData("100,100,1,1,2", "1x4")]
    [InlineData("100,100,100,100,100", "")]
    [InlineData("7,100,7,7,1", "7x3")]
    [InlineData("1,1,100,200,1", "1x3")]
    [InlineData("1,1,2,1,1", "")]
    public void A_payline_counts_from_the_left(string symbols, string pays)
    {
        var line = Simulator().CalculateHitCount(NumberList.Parse<int>(symbols), 0);

        Assert.Equal(pays, line is null ? "" : $"{line.symbolId}x{line.payout}");
    }

    [Fact]
    public void A_merger_takes_its_neighbours_and_the_last_free_scan_pays_all_that_is_held()
    {
        // Cell 0 is the only free one, and can only draw the merger.
        var state = FreeScan("0,0,0|1,10,2|2,5,2|9,20,1|4,1,2|4,4,2" + string.Concat(Enumerable.Repeat("|4,0,2", 9)));
        var simulator = Simulator(new ScanSymbolTable12Data { icon_id = 202, mode = 1, scatter_per = 1 });

        var result = simulator.NextScan(state);
        var shown = new CScanBonusArray(0, (string)state.featuredMap[$"{FEATURED_MAP_BONUS_ARRAY_DATA_PREFIX_NEXT}_0"]);

        Assert.True(shown.isCombine);
        Assert.Equal(["4,31", "0", "2,5", "0", "0"], shown.finalSymbols[..5].Select(cell => cell.Serialize2()));
        Assert.Equal([(4, 35), (2, 5)], result.payouts.Select(win => (win.resourceType, win.totalPayout)));
        Assert.Equal(0, state.nextScanMode);
        Assert.DoesNotContain(FEATURED_MAP_OPENED_ARRAY_COUNT, state.featuredMap.Keys);
    }

    [Fact]
    public void The_shipped_tables_play_free_scans_to_their_end_from_a_state_that_is_stored_between_spins()
    {
        Tables.LoadPackaged();
        var simulator = new ScanSimulator(new Dice(1));
        simulator.Init(1);
        var (state, paid, mostOpen) = (new ScanState { totalBet = 3 }, 0, 0);

        for (var spin = 0; spin < 20_000; spin++)
        {
            var result = simulator.NextScan(state);
            Assert.Equal(state.currentScanMode == 0 ? 5 : 0, result.reels.Length);
            paid += state.currentScanMode == 1 ? result.payouts.Length : 0;
            mostOpen = Math.Max(mostOpen, Convert.ToInt32(state.featuredMap.GetValueOrDefault(FEATURED_MAP_OPENED_ARRAY_COUNT)));
            state = state.nextScanMode == 1 ? GameJson.Deserialize<ScanState>(GameJson.Serialize(state))! : state;
        }

        Assert.True(paid > 0 && mostOpen is > 1 and <= ScanSimulator.ArrayCount);
    }

    [Fact]
    public void The_shipped_bonus_strips_multiply_lines()
    {
        Tables.LoadPackaged();
        var simulator = new ScanSpaceSimulator(1, new Dice(1));

        var lines = Enumerable.Range(0, 200).SelectMany(_ => simulator.NextScanByBonus(new() { totalBet = 1 }).linePayouts);

        Assert.Contains(lines, line => line.multiple > 1);
    }

    private static ScanState FreeScan(string firstArray) => new()
    {
        nextScanMode = 1,
        freescanBaseCount = 3,
        freescanRemainCount = 1,
        featuredMap = new() { [FEATURED_MAP_OPENED_ARRAY_COUNT] = 1, [$"{FEATURED_MAP_BONUS_ARRAY_DATA_PREFIX}_0"] = firstArray },
    };

    private static ScanSimulator Simulator(params ScanSymbolTable12Data[] bonusSymbols)
    {
        int[] ids = [1, 2, 7, 100, 200];
        var symbols = ids.Select(
            id => new ScanSymbolTable12Data { icon_id = id, is_bonus = id == 7, is_wild = id == 100, is_scatter = id == 200 });
        var pays = ids.SelectMany(
            _ => Enumerable.Range(3, 3), (id, run) => new ScanPaytableTable12Data { icon_id = id, hit_count = run, payout = run });
        var simulator = new ScanSimulator(new Dice(0));

        simulator.Init([.. symbols, .. bonusSymbols], [], [.. pays]);
        return simulator;
    }
}
