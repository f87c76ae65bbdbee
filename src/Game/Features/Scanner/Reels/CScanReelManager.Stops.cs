/*
 * Opens the five reels in order and decides after each whether the next is worth showing.
 * IconAppearAndLineDraw3 opens the first alone, then calls Open for each further reel, which waits
 * and hands the scatter count to that reel's judge. A judge lights winning cells, clears losing
 * ones and answers true to go on. One that answers false before the last reel must first put out
 * the reels that are left, because nothing after it will.
 */
using Kav.ScanRules;
using Kav.Sound;

namespace Kav.Features.Scanner.Reels;

// The reels open from the left for as long as something can still be won. After that the rest go out without showing their symbols.
public sealed partial class CScanReelManager
{
    private const int LookSteps = 30;
    private const int MissGapSteps = 10;

    public async Task IconAppearAndLineDraw3()
    {
        // A free scan that fills bonus arrays has no reels to show.
        if (Played.reels.Length < ScanSpaceSimulator.ReelCount)
        {
            OnEveryReel(reel => reel.SpawningOff());
            return;
        }

        await Reels[0].PlayReelAnimation(missFlag: false);

        // The chain stops at the first false, so no later reel opens. The answer for the last reel
        // is dropped, as none follows.
        if (await Open(1, AfterTwoReels) && await Open(2, AfterThreeReels) && await Open(3, AfterFourReels))
            await Open(4, AfterAllReels);
    }

    /// <summary>Lights the lines of more than that many hits, on the reels up to the one of that number.</summary>
    public void PlayBoxDelayEffect(int delayNum) => OnReels(..(delayNum + 1), reel => reel.PlayBoxDelay(delayNum));

    public void SetSpawningDelay(int reelIndex, int delayNum) => Reels[reelIndex].PlaySpawningDelay(delayNum);

    /// <summary>Answers whether the next reel is still worth opening.</summary>
    private async Task<bool> Open(int reel, Func<int, Task<bool>> judge)
    {
        await Reels[reel].PlayReelAnimation(missFlag: false);
        await this.FixedSteps(LookSteps);
        return await judge(Reels[reel].GetScatterCount(reel));
    }

    private async Task<bool> AfterTwoReels(int scatters)
    {
        Reels[0].GarbageIconOff();
        await this.FixedSteps(15);
        Reels[1].GarbageIconOff();

        // A shared symbol may still grow into a line. Failing that, one scatter is enough to go
        // on, without lights or a further wait.
        if (HasTwoHitSymbol)
        {
            OnReels(..2, reel => reel.PayBoxDelayFirstTwoReel());
            Anticipate(2, GetTwoHitSymbolColorIndex());
            await this.FixedSteps(18);
        }
        else if (scatters == 0)
        {
            Shrug();

            for (var reel = 2; reel < Reels.Length; reel++)
            {
                PutOut(reel);
                await this.FixedSteps(MissGapSteps);
            }

            return false;
        }

        return true;
    }

    private async Task<bool> AfterThreeReels(int scatters)
    {
        // With a payout the next reel opens whatever the scatter count is.
        if (Played.payouts.Length > 0)
        {
            Reels[0].NoHitIconOff(scatters < 2);
            Reels[1].NoHitIconOff(false);
            Reels[2].NoHitIconOff(scatters < 2);
            await GrowLines(2, "loop", 18);
            return true;
        }

        Stage.portalAction.PlayPortalDisappear();

        if (scatters == 2)
            OnReels(..3, reel => reel.NoHitIconOff(false));

        if (scatters >= 2)
            return true;

        Shrug();
        await this.FixedSteps(MissGapSteps);

        // Reels 0 to 2 are open and only have their symbols cleared; 3 and 4 are still closed and
        // are put out.
        for (var reel = 0; reel < Reels.Length; reel++)
        {
            if (reel <= MiddleReel)
                Reels[reel].NoHitIconOff(true);
            else
                PutOut(reel);

            await this.FixedSteps(MissGapSteps);
        }

        return false;
    }

    private async Task<bool> AfterFourReels(int scatters)
    {
        // A full jackpot needs four of its symbols by now. With fewer, those on the first three
        // reels go.
        if (Reels[3].GetJackpotCount(3) <= 3)
            OnReels(..3, reel => reel.JackpotIconOff());

        // The last reel opens for a line of four hits or more, or for two scatters. With a
        // three-hit line and one scatter, reel 4 is put out instead.
        if (HasBigHit)
        {
            Reels[3].NoHitIconOff(false);
            await GrowLines(3, "change", 30);
        }
        else
        {
            Stage.portalBigHitAction.SetTrigger("disappear");
            SetSpawningDelay(4, 0);
        }

        // A three-hit line over a bridge ends on this reel, and GrowLines lights only lines of
        // more than three hits here.
        Reels[3].LightBridgedLines();

        if (scatters >= 2)
        {
            Reels[3].NoHitIconOff(false);
            Stage.shakePresenter.ShakeOn();
            await this.Delay(CScanConstans.SCAN_SCATTER_PRECURSOR, Clock.Scaled);
            Stage.shakePresenter.ShakeOff();
        }
        else if (!HasBigHit)
        {
            await this.FixedSteps(20);
            Reels[3].NoHitIconOff(false);
            PutOut(4);
            return false;
        }

        return true;
    }

    private Task<bool> AfterAllReels(int scatters)
    {
        if (Reels[4].GetJackpotCount(4) <= 4)
            OnReels(..4, reel => reel.JackpotIconOff());

        if (scatters <= 2)
            OnReels(..4, reel => reel.NoHitIconOff(true));

        Reels[4].NoHitIconOff(scatters < 3);
        Reels[4].PayBoxAnimation2();

        // Only a five-hit line lights all the reels. After a four-hit line the portal still ends
        // on a miss.
        if (Lines.Any(line => line.hitCount == ScanSpaceSimulator.ReelCount))
        {
            Reels[4].DelaySound(true);
            PlayBoxDelayEffect(4);
        }
        else
        {
            Stage.portalBigHitAction.SetTrigger("miss");
        }

        Reels[4].LightBridgedLines();
        return Task.FromResult(false);
    }

    /// <summary>Lights the lines that reach this reel, and raises the hope that they go on.</summary>
    private async Task GrowLines(int reel, string portalState, int steps)
    {
        // This is -1 if no symbol in HitPriority has a line that long.
        var color = GetHitSymbolColorIndex(reel + 1);

        Reels[reel].PayBoxAnimation2();
        PlayBoxDelayEffect(reel);
        Anticipate(reel + 1, color);
        Stage.portalBigHitAction.PlayBigHitEffect(color, 4, portalState);
        await this.FixedSteps(steps);
    }

    private void Anticipate(int nextReel, int color)
    {
        Reels[nextReel - 1].DelaySound(true);
        SetSpawningDelay(nextReel, nextReel - 1);
        Stage.portalAction.PlayPortalAppear(color);
    }

    /// <summary>
    /// Does not wait for the reel, so callers set the gap between two reels themselves.
    /// </summary>
    private void PutOut(int reel) => Reels[reel].PlayReelAnimation(missFlag: true).Forget();

    private void Shrug()
    {
        m_SpinSound.SetActive(false);
        Sounds.Play("scan.none");
    }
}
