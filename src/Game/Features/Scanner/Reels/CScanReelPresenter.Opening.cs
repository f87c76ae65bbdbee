using Kav.ScanRules;
using Kav.Sound;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner.Reels;

// How a reel opens, and the precursors that hold back one cell of it. Each precursor answers whether it played.
public sealed partial class CScanReelPresenter
{
    private const int FirstSlowReel = 2;
    private const int LastReel = ScanSpaceSimulator.ReelCount - 1;
    private const float PanPerReel = 0.15f;

    /// <summary>The stops climb D, E, A and on into the next octave.</summary>
    private static readonly (string Name, float Pitch)[] StopSounds =
        [("scan.stop.1", 1), ("scan.stop.2", 1), ("scan.stop.3", 1), ("scan.stop.3", 1.335f), ("scan.stop.3", 1.498f)];

    /// <summary>The first line of Soul Pieces that pays.</summary>
    private static NextScan_LinePayout? SoulLine =>
        Array.Find(Played.linePayouts, line => line is { symbolId: ICON_SOULBOXES_ID, hitCount: > 2 });

    /// <param name="missFlag">Nothing can be won any more, so the cells go out without showing their symbols.</param>
    public async Task PlayReelAnimation(bool missFlag)
    {
        var wildPlay = Played.scanState.forceJackpot && await PlayJackpotDelay();
        await PlayIconAppear(wildPlay, delayPlay: Index >= FirstSlowReel && !missFlag, missFlag);
    }

    /// <param name="wildPlay">The jackpot's cell is open already.</param>
    /// <param name="delayPlay">Each cell holds its breath before it opens.</param>
    public async Task PlayIconAppear(bool wildPlay, bool delayPlay, bool missFlag)
    {
        var gap = missFlag ? View.MissReelIconOpenGap
            : Index >= FirstSlowReel ? SCAN_ICON_NEXTOPEN_GAP
            : CScanModel.Current.ScanReelManager.firstTwoReelIconGap;

        if (!missFlag)
            PlayStopSound(delayPlay ? CScanSymbolAction.BreathSteps : 0).Forget();

        foreach (var row in Rows.Where(row => !wildPlay || SymbolAt(row) != ICON_JACKPOT_ID))
        {
            Cells[row].ProcessStart(SymbolAt(row), nextReelDelay: delayPlay, skipIconAppear: missFlag, eventSymbol: HasEventMark(row));
            await this.FixedSteps(gap);
        }
    }

    public async Task<bool> PlayJackpotDelay() =>
        Index == LastReel && Array.Find(Played.linePayouts, line => line.symbolId == ICON_JACKPOT_ID) is { } jackpot
        && await HoldBack(RowsOf(jackpot), shakes: RowsOf(jackpot).Length > 0, SCAN_DELAY_EFFECT);

    private int[] RowsOf(NextScan_LinePayout line) => line.position.Length > Index ? [RowOf(line)] : [];

    /// <summary>Opens these cells late and alone. Without any, the top cell only pretends to.</summary>
    private async Task<bool> HoldBack(int[] rows, bool shakes, int steps)
    {
        foreach (var row in rows.DefaultIfEmpty())
        {
            var symbol = rows.Length > 0 ? SymbolAt(row) : CScanSymbolAction.NoSymbol;
            Cells[row].ProcessStart(symbol, shakes, nextReelDelay: !shakes, eventSymbol: HasEventMark(row));
            await this.FixedSteps(steps);
        }

        return true;
    }

    private async Task PlayStopSound(int afterSteps)
    {
        if (afterSteps > 0)
            await this.FixedSteps(afterSteps);

        Sounds.Play(StopSounds[Index].Name, pitch: StopSounds[Index].Pitch, pan: (Index - FirstSlowReel) * PanPerReel);
    }
}
