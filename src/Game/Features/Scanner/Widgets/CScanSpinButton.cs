using Engine.Animation;
using Kav.Features.Tutorial;
using Kav.ScanRules;
using Kav.Sound;

namespace Kav.Features.Scanner.Widgets;

/// <summary>What the spin button asks of the scanner.</summary>
public enum SCANBUTTONSTATUS
{
    IDLE,
    SCAN,
    STOP,
    AUTO,
    BONUS,
    QUICKSTOP,
}

/// <summary>Turns presses into a status: a short one asks for a scan, a long one for auto spin, and the next one ends that.</summary>
public sealed partial class CScanSpinButton : Component
{
    /// <summary>Seconds that a press must last to start auto spin.</summary>
    public float LimitTime = 0.8f;

    private const float HintTime = 0.3f;

    private Button Scanbutton = null!;
    private Animator ScanAnimator = null!;
    private Image sp_Hold = null!;
    private float pressingTime;
    private bool pressing;

    /// <summary>The press began outside auto spin.</summary>
    private bool scanPress;

    public Value<SCANBUTTONSTATUS> scanbuttonStatus { get; } = new(SCANBUTTONSTATUS.IDLE);

    public bool AUTO { get; private set; }

    /// <summary>Each press is one scan and is reported to the tutorial; there is no auto spin.</summary>
    public bool isTutorialModeBtn { get; set; }

    private static CScanModel Model => CScanModel.Current;

    public SCANBUTTONSTATUS GetScanButtonStatus() => scanbuttonStatus.Value;

    public void SetAuto()
    {
        EndPress();
        AUTO = true;
        Become(SCANBUTTONSTATUS.AUTO, "auto");
    }

    public void SetIdle() => Become(SCANBUTTONSTATUS.IDLE, "idle");

    public void SetNormal()
    {
        EndPress();
        AUTO = false;
        SetIdle();
    }

    public void SetBonusMode() => ScanAnimator.Play("bonus");

    protected override void OnCreated()
    {
        Scanbutton.Pressed.Subscribe(_ => OnPointerDown()).AddTo(this);
        Scanbutton.Released.Subscribe(_ => OnPointerUp()).AddTo(this);
        Scanbutton.Left.Where(_ => pressing).Subscribe(_ => TakeBack()).AddTo(this);
    }

    protected override void OnFixedStep()
    {
        if (scanbuttonStatus.Value == SCANBUTTONSTATUS.BONUS)
            EndPress();

        if (!pressing || (pressingTime += Time.FixedSeconds) <= HintTime || scanbuttonStatus.Value != SCANBUTTONSTATUS.IDLE)
            return;

        ScanAnimator.Play("auto_change");
        sp_Hold.Amount = (pressingTime - HintTime) / (LimitTime - HintTime);

        if (pressingTime < LimitTime)
            return;

        Sounds.Play("ui.switch.on");
        SetAuto();
    }

    private void OnPointerDown()
    {
        if (isTutorialModeBtn)
            ScanAnimator.Play("auto_change");
        else
            (pressing, scanPress, pressingTime) = (true, !AUTO, 0);
    }

    private void OnPointerUp()
    {
        var (wasPressing, asksForScan) = (pressing, scanPress);
        EndPress();

        // A lock takes the press away, as when a dialog opens under the finger. That is no wish for a scan.
        if (EventSystemManager.IsLock)
            TakeBack();
        else if (isTutorialModeBtn)
            ReleaseInTutorial();
        else if (wasPressing)
            Release(asksForScan);
    }

    // Whoever slides off the button before letting go has thought better of it.
    private void TakeBack()
    {
        EndPress();

        if (scanbuttonStatus.Value == SCANBUTTONSTATUS.IDLE)
            SetIdle();
    }

    private void Release(bool asksForScan)
    {
        if (!Model.IsIdle && Model.CurrentGameType == CScanConstans.GAMETYPE.NORMAL)
            Model.QuickStop = true;

        if (scanbuttonStatus.Value == SCANBUTTONSTATUS.AUTO)
        {
            AUTO = false;
            Sounds.Play("ui.switch.off");
            Become(SCANBUTTONSTATUS.IDLE, "normal_change");
        }
        else if (asksForScan)
        {
            ScanAnimator.Play("scan", 0);

            if (Model.IsIdle)
                scanbuttonStatus.Value = SCANBUTTONSTATUS.SCAN;
        }
    }

    private void ReleaseInTutorial()
    {
        ScanAnimator.Play("idle");

        if (!Model.IsIdle)
            return;

        scanbuttonStatus.Value = SCANBUTTONSTATUS.SCAN;
        EntryTutorialManager.Instance.OnScanSpinButtonPressed();
    }

    private void Become(SCANBUTTONSTATUS status, string look)
    {
        ScanAnimator.Play(look);
        scanbuttonStatus.Value = status;

        // The press that ends auto spin costs nothing, and must be heard at once.
        Scanbutton.IsBinding = status != SCANBUTTONSTATUS.AUTO;
    }

    private void EndPress() => (pressing, scanPress, pressingTime, sp_Hold.Amount) = (false, false, 0, 0);
}
