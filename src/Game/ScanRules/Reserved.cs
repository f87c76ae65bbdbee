/*
 * Looks up single symbols, windows and random stops on the normal and bonus reels, and the ratio
 * of a bet.
 */
namespace Kav.ScanRules;

// Members that the game's fixed vocabulary names and no code here calls.

public abstract partial class ScanSimulatorBase
{
    public IReadOnlyList<ScanReelsTable12Data> GetReelData() => m_ScanReels;

    public int GetNormalSymbol(int reelIndex, int index) => SymbolOn(m_NormalReels[reelIndex], index);
}

public sealed partial class ScanSpaceSimulator
{
    /// <summary>
    /// Bets and Ratio run in parallel, so the third bet takes the third ratio. IndexOf gives -1 for
    /// an unknown bet, which throws.
    /// </summary>
    public static int GetRatio(int totalBet) => Array.IndexOf(Bets, totalBet) is >= 0 and var step
        ? Ratio[step]
        : throw new ArgumentOutOfRangeException(nameof(totalBet), totalBet, "It is none of the bets of BetList.");

    public int GetBonusSymbol(int reelIndex, int index) => SymbolOn(m_BonusReels[reelIndex], index);

    public int[][] GetBonusPlaylineSymbols(int[] stopIndexes) => WindowOf(m_BonusReels, stopIndexes);

    public int[] RandomNormalReelStopIndexes() => RandomStops(m_NormalReels);

    public int[] RandomBonusReelStopIndexes() => RandomStops(m_BonusReels);
}
