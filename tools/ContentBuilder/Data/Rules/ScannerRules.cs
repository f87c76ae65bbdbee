using Kav.Assets.Data;
using Kav.Features.Collection;
using Kav.MockServer.Records;
using static ContentBuilder.Data.Economy.ScannerRows;
using static Kav.ScanRules.ScanSimulatorBase;
using static Kav.ScanRules.ScanSpaceSimulator;

namespace ContentBuilder.Data.Rules;

/// <summary>Reels that the simulator can play, and event boards that can be finished.</summary>
internal sealed class ScannerRules : TableRules
{
    private const int Jackpot = 22;
    private const int Bridge = 99;
    private const int Fuel = (int)USER_RESOURCE_TYPE_12.Fuels;
    private const int MedalRewards = 3;

    private static readonly int[] PayingSymbols = [1, 2, 3, 4, 6, 9];
    private static readonly int[] Bets = [1, 3, 5, 7, 9, 11, 13, 15, 17, 20];

    protected override void Check()
    {
        var medals = Assets.Load<CollectionIconData>(CollectionIconData.Address).IconsList.Length;

        // The cards stand in the order of the list, whatever their ids.
        foreach (var (index, scanner) in Rows<ScannerTableData>().OrderBy(scanner => scanner.scan_id).Index())
        {
            CheckScanner(scanner, index);
            Require(scanner.scan_id % 1000 <= medals, scanner, "This scanner has no medals in content/records/minigames/medals.yaml.");
        }

        foreach (var scanner in Rows<ScannerTableData>().DistinctBy(scanner => scanner.scan_type))
            CheckMachine(scanner);

        foreach (var reward in Rows<CollectionRewardTableData>())
        {
            RequireReward(reward, reward.reward_type, reward.item_id, reward.amount, canBeActor: false);
            Require(reward.reward_type is Fuel or >= Piece_CollectionReward.FirstItemType,
                reward, "Medals pay no resource but fuel: the game would call any other by that name.");
        }

        foreach (var scannerEvent in Rows<ScannerEventTableData>())
        {
            foreach (var board in Enumerable.Range(1, MockUserScannerEvent.BoardCount))
            {
                RequireRow(scannerEvent, "scanner_event_stage", $"{scannerEvent.id}_{board}");
                Require(scannerEvent.reward_type[board] == Fuel, scannerEvent, "An event board pays nothing but fuel.");
            }
        }

        foreach (var board in Rows<ScannerEventStageTableData>())
            CheckBoard(board);
    }

    private void CheckScanner(ScannerTableData scanner, int index)
    {
        Require(scanner.scan_id % 1000 == index + 1, scanner, "Scanner ids end in 001, 002 and so on: that picks their medals' look.");

        foreach (var reward in Enumerable.Range(0, MedalRewards))
            RequireRow(scanner, "collection_reward", $"{scanner.scan_id}_{reward}");
    }

    private void CheckMachine(ScannerTableData scanner)
    {
        var type = scanner.scan_type;
        var strips = Rows<ScanReelsTable12Data>().Where(reel => reel.scan_type == type).ToLookup(reel => reel.mode);
        var (reels, freeReels) = (strips[0].ToList(), strips[1].ToList());
        var symbols = Rows<ScanSymbolTable12Data>().Where(symbol => symbol.scan_type == type).Select(symbol => symbol.icon_id).ToHashSet();

        if (!Require(reels.Count == ReelCount && freeReels.Count == ReelCount, scanner, $"A scanner has exactly {ReelCount} reels."))
            return;

        reels.Concat(freeReels).ToList().ForEach(reel => CheckReel(reel, symbols));

        var runs = PayingSymbols.SelectMany(symbol => new[] { (symbol, 3), (symbol, 4), (symbol, 5) }).Append((Jackpot, 5));

        foreach (var (symbol, run) in runs)
            RequireRow(scanner, "scan_paytable_1.2", $"{type}_{symbol}_0_{run}");

        foreach (var bet in Bets)
            RequireRow(scanner, "scanner_ticket", bet);

        var stops = Set.Config.scan_tutorial_array;
        var onTheirReels = stops.Index().All(stop => stop.Item >= 0 && stop.Item < reels[stop.Index % ReelCount].reelArray.Length);

        Require(stops.Length == 2 * ReelCount && onTheirReels, Set.Config, "The first two scans need a stop on each reel.");
    }

    private void CheckReel(ScanReelsTable12Data reel, HashSet<int> symbols)
    {
        var strip = reel.reelArray;
        var windows = strip.Select((_, stop) => Enumerable.Range(stop, RowCount).Select(cell => strip[cell % strip.Length]));

        Require(symbols.IsSupersetOf(strip), reel, $"There is no symbol {strip.FirstOrDefault(symbol => !symbols.Contains(symbol))}.");
        Require(reel.mode != 0 || strip.Contains(Jackpot), reel, "A jackpot needs its symbol on every reel.");
        Require(reel.reel_index == ReelCount / 2 || !strip.Contains(Bridge), reel, "Only the middle reel has bridges.");
        Require(windows.All(window => window.Distinct().Count() == RowCount), reel, "A reel must never show one symbol twice.");
    }

    private void CheckBoard(ScannerEventStageTableData board)
    {
        var free = Enumerable.Range(0, BoardWidth * BoardHeight).Except(board.block_location).ToHashSet();
        Require(board.jewel.Length > 0, board, "A board without jewels cannot be finished.");

        foreach (var (kind, corner) in board.jewel.Zip(board.jewel_location))
        {
            if (!RequireRow(board, "scanner_event_jewel_setting", kind))
                continue;

            var size = Rows<ScannerEventJewelSettingTableData>().First(jewel => jewel.id == kind).size;
            var cells = Enumerable.Range(0, size[1]).SelectMany(row => Enumerable.Range(corner + row * BoardWidth, size[0]));

            Require(corner % BoardWidth + size[0] <= BoardWidth && cells.All(free.Remove),
                board, $"The jewel at cell {corner} must lie under closed blocks, and on no other.");
        }
    }
}
