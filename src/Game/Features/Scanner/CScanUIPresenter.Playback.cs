using Kav.Features.Scanner.Reels;
using Kav.Features.Scanner.Widgets;
using Kav.Features.Tutorial;
using Kav.ScanRules;
using Kav.Sound;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner;

// One scan from the server's reply to the idle machine. Waits count fixed steps.
public sealed partial class CScanUIPresenter
{
    private const int WildMusic = 1;
    private const int PortalOpeningSteps = 30;
    private const int StepsAfterShuffle = 7;
    private const int JackpotBannerSteps = 240;

    private CScanReelManager Reels => _model.ScanReelManager;

    private bool IsInAuto => SpinButton.GetScanButtonStatus() == SCANBUTTONSTATUS.AUTO;

    private async Task EffectPlay(CGetNextScanProtocolResponse reply)
    {
        var result = reply.nextScanResult;

        for (var frame = 0; frame < FramesBeforePlayback; frame++)
            await this.NextFrame();

        _model.SetScanResult(result);
        _model.SetEventInfo(reply.eventInfo);

        if (reply.eventInfo is { } running)
            View.EventTimer.currentTime = running.remain_time;

        SoundManager.Instance.PlayMusic(WildMusic);
        _model.status = GAMESTATUS.EFFECT;
        await Survive(PlayReels(result));

        Reels.EffectObjectOff();
        _model.status = GAMESTATUS.APPLY;
        ApplyResult(reply.changed_resources);
        User.IsLevelUp = reply.experience_point?.is_levelup == true;

        await Survive(BonusEnter(result));
        SettleEventInfo();
        await Survive(ShowExperience());
        EndScan(result);
    }

    /// <summary>A fault in a show is logged, and the machine still comes back to idle.</summary>
    private static async Task Survive(Task show)
    {
        try
        {
            await show;
        }
        catch (Exception fault) when (fault is not OperationCanceledException)
        {
            Log.Fault(fault);
        }
    }

    private bool IsByHand(NextScan_Result result) => result.scanState.currentScanMode == MODE_TYPE_NORMAL && !SpinButton.AUTO;

    private async Task PlayReels(NextScan_Result result)
    {
        if (IsByHand(result))
            await this.FixedSteps(1);

        if (View.IsPortalOpen)
        {
            await Reels.ShuffleSpawningOn();
            await this.FixedSteps(StepsAfterShuffle);
        }
        else
        {
            Reels.AllSpawningOn();
            View.OpenPortal();
            await this.FixedSteps(PortalOpeningSteps);
        }

        View.PortalBgEffect.Object.SetActive(true);
        View.PortalBgEffect.Play("Appear");
        await Reels.ScanPlay();

        if (result.payouts.Length > 0)
        {
            // A failed explanation must not stop auto spin.
            if (_model.ExplainWin?.Invoke(result.payouts) is { } explanation)
                await this.Until(() => explanation.IsCompleted);

            await Reels.IconEffectPlay();
        }

        if (!result.scanState.forceJackpot || !ScanSpaceSimulator.IsJackpot(result.linePayouts))
            return;

        await Reels.JackpotIconMove();
        View.JackpotAppear.Object.SetActive(true);
        await this.FixedSteps(JackpotBannerSteps);
        View.JackpotAppear.Object.SetActive(false);
        await Reels.JackpotIconEffectLoop();
    }

    private async Task BonusEnter(NextScan_Result result)
    {
        if (result.scatterPayouts is null)
            return;

        await Reels.BonusScatterEffect();
        View.VisualizationController.UpdateScatterTicketInfo();
    }

    private async Task ShowExperience()
    {
        if (!User.IsLevelUp)
        {
            RefreshProfile(isLevelUp: false);
            return;
        }

        // Whoever has looked away finds the machine at rest, and is told why.
        var endsAuto = IsInAuto;

        if (endsAuto)
            ReleaseAutoStatus();

        await GetLevelUpInfo(AskForLevel(), endsAuto);
    }

    private void EndScan(NextScan_Result result)
    {
        if (_model.autoReleseFlag && IsInAuto)
            ReleaseAutoStatus();

        _model.autoReleseFlag = false;

        Reels.ResetReelSound();
        ResetButton();
        _model.status = GAMESTATUS.IDLE;

        if (IsByHand(result))
            View.NoResponse = true;

        EntryTutorialManager.Instance.OnScanResultEnded();
    }
}
