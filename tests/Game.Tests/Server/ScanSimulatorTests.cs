using Kav.ScanRules;

namespace Game.Tests.Server;

public sealed class ScanSimulatorTests
{
    // Each reel from the top; 0 is nothing. A run pays its length, and 22 has a row only for four and five.
    [Theory]
    [InlineData("1,0,0 0,1,0 0,0,1 0,0,0 1,0,0", "1 pays 30 on 012")]
    [InlineData("100,0,0 1,0,0 1,0,0 1,0,0 1,0,0", "")]
    [InlineData("2,6,0 2,6,0 100,0,0 0,0,0 0,0,0", "6 pays 30 on 110")]
    [InlineData("6,2,0 0,100,0 2,0,0 0,0,0 0,0,0", "2 pays 30 on 110")]
    [InlineData("6,2,0 0,102,0 2,0,0 0,0,0 0,0,0", "")]
    [InlineData("1,0,0 1,0,0 0,99,0 1,0,0 0,0,0", "1 pays 30 on 0010")]
    [InlineData("6,1,0 6,1,0 99,0,0 1,0,0 1,0,0", "")]
    [InlineData("1,0,0 1,0,0 1,0,0 99,0,0 1,0,0", "1 pays 30 on 000")]
    [InlineData("1,0,0 102,0,105 102,0,0 0,0,0 0,0,0", "1 pays 150 on 020")]
    [InlineData("0,0,1 100,100,0 100,0,100 0,0,0 0,0,0", "1 pays 30 on 210")]
    [InlineData("22,0,0 22,0,0 22,0,0 22,0,0 0,0,0", "22 pays 4 on 0000")]
    [InlineData("22,1,0 22,1,0 100,0,0 0,0,0 0,0,0", "1 pays 30 on 110")]
    public void A_window_pays_its_runs_from_the_left(string window, string lines)
    {
        var result = Simulator(window).NextScan(new() { totalBet = 10, reelBeforePredictionArray = new int[5] });

        Assert.Equal(lines, string.Join("; ", result.linePayouts
            .Select(line => $"{line.symbolId} pays {line.payout} on {string.Concat(line.position)}")));
    }

    [Fact]
    public void Scatters_count_anywhere_and_hold_up_the_reels_after_the_second()
    {
        var result = Simulator("0,200,0 0,0,0 200,0,0 0,0,0 0,0,200").NextScan(new() { reelBeforePredictionArray = new int[5] });

        Assert.Equal([1, 6, 14], result.scatterPayouts!.position);
        Assert.Equal([false, false, false, true, true], result.reels.Select(reel => reel.isDelay));
    }

    [Fact]
    public void The_real_reels_pay_what_the_economy_counts_on_and_a_jackpot_only_when_forced()
    {
        const int spins = 60_000;
        Tables.LoadPackaged();
        var simulator = new ScanSpaceSimulator(1, new Dice(1));

        var results = Enumerable.Range(0, spins).Select(_ => simulator.NextScan(new() { totalBet = 1 })).ToList();
        var lines = results.ConvertAll(result => result.linePayouts);

        Assert.InRange(spins / (double)results.Count(result => result.scatterPayouts is not null), 15, 20);
        Assert.InRange(lines.Count(spin => spin.Length > 0) / (double)spins, 0.46, 0.485);
        Assert.InRange(lines.Average(spin => spin.Where(line => line.symbolId == 1).Sum(line => line.payout)), 90, 99);
        Assert.DoesNotContain(lines, ScanSpaceSimulator.IsJackpot);

        for (var spin = 0; spin < 200; spin++)
            Assert.True(ScanSpaceSimulator.IsJackpot(simulator.NextScan(new() { totalBet = 1, forceJackpot = true }).linePayouts));
    }

    [Fact]
    public void A_bonus_array_survives_both_its_text_forms()
    {
        var array = NextScan_BonusArray.Parse("5,30,1|0,7,0", index: 2, isOpen: true);
        array.CopyToFinalSymbols();
        var shown = new NextScan_BonusArray();
        shown.DeSerialize(2, array.SerializeBonusArray());

        Assert.Equal("5,30,1|0,7,0", array.Serialize());
        Assert.Equal("True%5,30|0%False%5,30|0", shown.SerializeBonusArray());
        Assert.Throws<FormatException>(() => shown.DeSerialize(0, "True%5%False%0"));
    }

    private static ScanSpaceSimulator Simulator(string window)
    {
        int[] paying = [1, 2, 6, 22, 200];

        ScanSymbolTable12Data[] symbols =
        [
            .. paying.Select(id => new ScanSymbolTable12Data { icon_id = id, is_bonus = id == 200 }),
            new() { icon_id = 102, is_wild = true, mode = 1 },
            new() { icon_id = 105, is_wild = true, mode = 1 },
        ];

        var pays = from id in paying
                   from count in Enumerable.Range(3, 3)
                   where (id, count) != (22, 3)
                   select new ScanPaytableTable12Data { icon_id = id, hit_count = count, payout = count };

        return new(symbols, [.. window.Split(' ').Select(reel => new ScanReelsTable12Data { reels = reel })], [.. pays], new Dice(0));
    }
}
