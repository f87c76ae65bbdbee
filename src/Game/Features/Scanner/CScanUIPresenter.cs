using Kav.Features.GrowthGoals;
using Kav.Features.Scanner.Widgets;
using Kav.Framework.Json;
using Kav.ScanRules;
using Kav.Sound;
using Kav.Ui.Hud;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner;

/// <summary>Runs the scanner: takes the presses of the spin button, asks the server for each scan and has its result played.</summary>
public sealed partial class CScanUIPresenter : Presenter<CScanUIView>
{
    public const string ObjectName = "Panel_ScanUI";

    private const int FramesBeforePlayback = 5;

    private CScanModel _model = null!;
    private bool _repeats;

    /// <summary>What the server has paid for the scan that is playing, until all of it has been handed over.</summary>
    private CChangedResourcePacket[]? _unsettled;

    private static CUserInfo User => CUserInfo.Instance;

    private static Panel_ScanHud? Hud => UiManager.Instance.GetScanHud();

    private CScanSpinButton SpinButton => View.ButtonController;

    /// <summary>Finds the scanner's screen; null outside its scene.</summary>
    public static CScanUIPresenter? Find() => UiManager.Instance.dicCanvas[CanvasType.Panel].Find(ObjectName)?.Get<CScanUIPresenter>();

    public static void DebugPrint(NextScan_Result result) => Log.Info(GameJson.Serialize(result));

    public void Setup()
    {
        _model = CScanModel.Current;
        View.VisualizationController.Follow(CGrowthGoalManager.Instance);
        View.VisualizationController.SetScatterTicketInfo();
        View.OnClickLaserAsObservable().Subscribe(_ => GoToEventBoard()).AddTo(this);
        View.BottomUI.SetActive(true);
        ShowBonusRate();
        View.SetBackground();
        View.BettingView.Object.GetOrAdd<CScanBettingPresenter>().Setup();
        View.InitPortalEffect();
        SpinButton.scanbuttonStatus.Subscribe(OnButtonStatus).AddTo(this);
        SpinButton.scanbuttonStatus.CombineLatest(_model.HudButtonEnable, (_, isIdle) => isIdle).Subscribe(ShowBusy).AddTo(this);

        // Asked while the loading screen still covers the machine, or its first press would have to wait for the answer.
        _levelOnArrival = AskForLevel();
    }

    /// <summary>One press of the spin button, or one frame of auto spin.</summary>
    public void ScanClick()
    {
        View.NoResponse = false;

        if (!_model.IsIdle)
            return;

        CollectWaitingReward();

        var fuel = User.Fuels.CurrentValue;

        if (_model.CurrentGameType == GAMETYPE.BONUS || (fuel > 0 && fuel >= User.ScanBet))
        {
            GetScanResult().Forget();
            return;
        }

        Sounds.Play("ui.error");
        UiManager.Instance.ToastMessageOnceInDuration(fuel > 0 ? Words.Of("SCAN_FUEL_BELOW_BET") : Words.Of("SCAN_NO_FUEL"));
        Halt();
    }

    /// <summary>Hands over whatever the playback has not: from here on the player's amounts are the server's.</summary>
    public void ApplyResult(CChangedResourcePacket[] changedResources)
    {
        _unsettled = null;

        // Fuel may have been recharged since the reply, so its total there cannot be trusted.
        foreach (var change in changedResources.Where(change => !CUserInfo.IsFuel(change.resource_type)))
            User.SetUserResource(change.resource_type, change.current_quantity);

        User.HandOver((int)USER_RESOURCE_TYPE_12.Fuels, User.WaitingFuels);
    }

    public void ResetButton()
    {
        if (SpinButton.GetScanButtonStatus() is SCANBUTTONSTATUS.AUTO or SCANBUTTONSTATUS.BONUS)
            return;

        SpinButton.SetIdle();
        Hud?.EnableButton(true);
    }

    public void ReleaseAutoStatus()
    {
        SpinButton.SetNormal();
        View.ClosePortal();
        Hud?.EnableButton(true);
    }

    protected override void OnUpdate()
    {
        if (_repeats)
            ScanClick();
    }

    // The scene can be taken away at any moment, as when the session ends.
    protected override void OnDestroyed()
    {
        if (_unsettled is { } winnings)
            ApplyResult(winnings);

        CollectWaitingReward();
        base.OnDestroyed();
    }

    /// <summary>Until a scan by hand is over, the spin button stays pressed. What takes no press until the machine rests looks so.</summary>
    private void ShowBusy(bool isIdle)
    {
        SpinButton.Object.GetOrAdd<StateLook>().Look = isIdle || SpinButton.AUTO ? Look.Normal : Look.Pressed;
        View.BettingView.Object.Get<CScanBettingPresenter>()!.UpdateButtons(isOpen: isIdle && !SpinButton.AUTO);
        View.VisualizationController.infoButton.Interactable = isIdle && !SpinButton.AUTO;
    }

    private void OnButtonStatus(SCANBUTTONSTATUS status)
    {
        var wasRepeating = _repeats;

        if (status is not (SCANBUTTONSTATUS.SCAN or SCANBUTTONSTATUS.QUICKSTOP))
            _repeats = status is SCANBUTTONSTATUS.AUTO or SCANBUTTONSTATUS.BONUS;

        if (status == SCANBUTTONSTATUS.SCAN)
            ScanClick();

        // Stopped between two scans, auto spin has no playback left whose end would free the HUD.
        if (wasRepeating && !_repeats && _model.IsIdle)
        {
            Hud?.EnableButton(true);
            View.NoResponse = true;
        }
    }

    /// <summary>Comes to rest without a scan.</summary>
    private void Halt()
    {
        if (SpinButton.AUTO)
            ReleaseAutoStatus();

        SpinButton.SetIdle();
        Hud?.EnableButton(true);
        View.NoResponse = true;
    }

    private async Task GetScanResult()
    {
        _model.PredictionArray = DeveloperReels.Stops() ?? _model.PredictionArray;
        _model.EventReelArray = DeveloperReels.Marks() ?? _model.EventReelArray;
        (_model.QuickStop, _model.status) = (false, GAMESTATUS.SPIN);
        Hud?.EnableButton(false);
        Sounds.Play("scan.start");

        // Awaited without an owner: a reply that finds the scene gone must still be paid out.
        var reply = await CGameNetwork.Instance.Send(new CGetNextScanProtocolParameter
        {
            totalBet = User.ScanBet,
            predictionArray = _model.PredictionArray,
            eventReelArray = _model.EventReelArray,
            forceJackpot = _model.ForceJackpot,
        });

        _model.PredictionArray = null;

        if (reply is not null)
            TakeReply(reply);

        if (!IsAlive)
        {
            ApplyResult(_unsettled ?? []);
        }
        else if (reply is null)
        {
            _model.status = GAMESTATUS.IDLE;
            Halt();
        }
        else
        {
            await EffectPlay(reply);
        }
    }

    private void TakeReply(CGetNextScanProtocolResponse reply)
    {
        _unsettled = reply.changed_resources;
        User.WaitingFuels = _unsettled.Where(change => CUserInfo.IsFuel(change.resource_type)).Sum(change => change.resource_quantity);

        if (reply.nextScanResult.scanState.currentScanMode == MODE_TYPE_NORMAL)
        {
            _model.SetGameType(GAMETYPE.NORMAL);
            User.SetFuels(reply.scan_after_fuels);
        }
        else if (IsAlive && _model.BonusRemainCount.Value > 0)
        {
            _model.SetGameType(GAMETYPE.BONUS);
            _model.BonusRemainCount.Value = reply.nextScanResult.freescan?.remainCount ?? 0;
        }
    }
}
