/*
 * Makes one simulated spin for each click and draws it: the result goes to the normal grid, and
 * the bonus arrays found as text in the scan state's featuredMap go to the two lists of bonus
 * grids. OnTablesLoaded has to run before the first click, since it gives the simulator its scan
 * type.
 */
using Kav.ScanRules;

namespace Kav.DevTools.TestScenes;

/// <summary>Spins the slot with paylines, and shows its four bonus arrays before and after their cells have merged.</summary>
public sealed class TestScanView : ScanTestView
{
    public const string Address = "ui/dev/TestScanView";

    private static readonly Color OpenGround = new(0.8f, 0.8f, 0.8f);

    private readonly ScanSimulator m_ScanSimulator = new(Dice.Rules);

    [Child("trs_Bonus")] private List<TestScanArrayView> m_BonusArray = [];
    [Child("trs_Final")] private List<TestScanArrayView> m_BonusFinalArray = [];

    public override void OnClickScan()
    {
        Show(m_ScanSimulator.NextScan(m_ScanState), m_NormalArray);

        for (var index = 0; index < ScanSimulator.ArrayCount; index++)
        {
            var key = $"{ScanSimulatorBase.FEATURED_MAP_BONUS_ARRAY_DATA_PREFIX_NEXT}_{index}";

            // Arrays are read in index order and the first missing key ends the loop, so the grids
            // from that index on keep what an earlier spin drew.
            if (!m_ScanState.featuredMap.TryGetValue(key, out var text))
                return;

            var bonus = new CScanBonusArray(index, $"{text}");
            Fill(m_BonusArray[index], bonus.symbols, bonus.isOpen);
            Fill(m_BonusFinalArray[index], bonus.finalSymbols, bonus.isOpen);
        }
    }

    protected override void OnTablesLoaded() => m_ScanSimulator.Init(m_ScanType);

    private static void Fill(TestScanArrayView grid, NextScan_BonusArraySymbol[] cells, bool isOpen)
    {
        grid.SymbolIdArray = Array.ConvertAll(cells, cell => cell.symbolId);
        grid.PayoutArray = Array.ConvertAll(cells, cell => cell.payout);
        grid.m_BgImage?.Color = isOpen ? OpenGround : Color.White;
    }
}
