/*
 * Adds further moves to the reel types, built on helpers that those types already have. The
 * manager's methods reach the cells through Reels, and a reel's own methods go over its Rows.
 * Waits count fixed steps. A reel's two delay methods answer false at once when there is no reason
 * to hold it back.
 */
using Kav.Features.Scanner.Effects;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner.Reels;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CScanEventIconPresenter
{
    public void PlayIconCount() => PlayIfShown("count");
}

public sealed partial class CScanReelInfo
{
    public void StartSpin() =>
        (CurrentTimer.Value, beforeIndex, reelStatus, CurrentPos) = (0, 0, ReelAnimationStatus.START, Object.LocalPosition);
}

public sealed partial class CScanReelManager
{
    public Task BonusWildEffect() =>
        Played.scanState.currentScanMode == MODE_TYPE_BONUS ? Reels[MiddleReel].PlayBonusWildAppear() : Task.CompletedTask;

    public async Task ReelNoHitIconOff(int reelIndex)
    {
        await this.FixedSteps(1);
        Reels[reelIndex].NoHitIconDrop();
    }

    public void PlayAllHitIcon()
    {
        // A cell that two lines share is played once for each of them.
        foreach (var (reel, row) in Lines.SelectMany(CellsOf))
            Reels[reel].PayHitAnimation(row, isJackpotSymbol: false);
    }

    public void AllPayLineDisappear() => OnEveryReel(reel => reel.ReelDisappearLine());
}

public sealed partial class CScanReelPresenter
{
    /// <summary>
    /// The line must have hit at least as many reels as lie before this one: at Index 4 it takes
    /// four hits.
    /// </summary>
    public async Task<bool> PlaySoulBoxesDelay() =>
        Index > FirstSlowReel && SoulLine is { } line && line.hitCount >= Index
        && await HoldBack(RowsOf(line), shakes: false, SCAN_DELAY_EFFECT);

    public async Task<bool> PlayScatterDirecting()
    {
        if (Index != LastReel || GetScatterCount(Index - 1) < 2)
            return false;

        // From the third on, each scatter decides the win or adds to it.
        var deciding = Played.scatterPayouts?.position.Skip(2) ?? [];
        // Without a scatter win no row is deciding, and the wait asked for is 50 steps.
        var steps = Played.scatterPayouts is null ? 50 : SCAN_SCATTER_APPEAR_EFFECT;
        return await HoldBack([.. Rows.Where(row => deciding.Contains(CellNumber(row)))], shakes: true, steps);
    }

    public void ReelDisappearLine()
    {
        foreach (var row in Rows)
            PayBoxDisappear(row);
    }

    public async Task PlayBonusWildAppear()
    {
        foreach (var row in Rows)
            Cells[row].BonusWildAppear(SymbolAt(row));

        await this.FixedSteps(SCAN_ANIMATION_BONUSWILD);
    }
}

public sealed partial class CScanSymbolAction
{
    /// <summary>Swings to the symbol's counter.</summary>
    public async Task MoveToHud(int symbolId, int reelindex)
    {
        // A heavier symbol leaves later: an IconWeightFrame of 4 waits 12 fixed steps. Nothing
        // after this is awaited, so the task ends at take-off and not on landing.
        await Doings.FixedSteps(StepsPerWeight * IconWeightFrame);
        Swing(ScanFlight.CounterOf(symbolId), reelindex);
        _ = Doings.ShrinkTo(Rect, ScanFlight.LandingScale, ArcSeconds, Ease.Linear);
    }

    private const int StepsPerWeight = 3;
}
