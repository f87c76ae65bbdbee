using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner.Reels;

// Other ways to show a result, which the scan does not use: lines drawn cell by cell, and symbols that fly straight to the HUD.
public sealed partial class CScanReelManager
{
    /// <summary>Lets all that has not won go, and leaves time to see it.</summary>
    public async Task Result()
    {
        NoHitAllDrop();
        await this.FixedSteps(SCAN_LINE_DISAPPEAR + SCAN_ANIMATION_LINE);
    }

    public Task DrawHitLine() => Task.WhenAll(Enumerable.Range(0, Lines.Length).Select(PlayPayline));

    public async Task PlayPayline(int index)
    {
        var line = Lines[index];
        await this.Delay(SCAN_LINE_DRAW_GAP, Clock.Fixed);

        foreach (var (reel, row) in CellsOf(line))
        {
            await Reels[reel].PayBoxAnimation(row, reel + 1 < line.position.Length ? line.position[reel + 1] : -1, (int)line.resourceType);

            if (reel == 0)
                await this.FixedSteps(10);
        }
    }

    public bool IsHitIcon(int reelIndex, int position) => Reels[reelIndex].IsHitIcon(position, scatterFlag: true);

    public void BridgeIconOff() => Reels[MiddleReel].BridgeIconOff();

    public void NoHitAllDrop() => OnEveryReel(reel => reel.NoHitIconDrop());

    public void HitIconMove() => OnEveryReel(reel => reel.HitIconMove());
}
