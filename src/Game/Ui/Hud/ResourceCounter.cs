using Engine.Animation;
using Kav.Features.Scanner;
using Kav.ScanRules;

namespace Kav.Ui.Hud;

/// <summary>One counter of a top bar. That of fuel also shows the cap and the countdown to the next charge.</summary>
public class ResourceCounter
{
    public Button btn_Bg = null!;
    public UiRect trs_Icon = null!;
    public Label txt_Value = null!;
    public Label txt_AddValue = null!;
    public Label? txt_FuelCapacity;
    public SceneObject? trs_FuelTimer;
    public Label? txt_Full;

    private const float JackpotSeconds = 10;

    public SceneObject Body => trs_Icon.Object.Parent!;

    public Animator Animator => Body.Get<Animator>()!;

    public RollingCounter Counter => field ??= new RollingCounter(txt_Value);

    /// <summary>Seconds that fuel takes to roll up: long while the scanner is at that step of a jackpot.</summary>
    public static float FuelSeconds(CScanConstans.GAMESTATUS during) =>
        CScanModel.Current is { Scan_Result.scanState.forceJackpot: true } scanner && scanner.status == during
            ? JackpotSeconds
            : RollingCounter.RollSeconds;

    public void ShowGain(long quantity, string state)
    {
        txt_AddValue.Text = $"+{CMiscFunc.ChangeNumberToString(quantity)}";
        Animator.Play(state, 0);
    }

    public void ShowFuel(long amount, float seconds)
    {
        Counter.Show(amount, seconds);

        var isCharging = amount < CUserInfo.Instance.CurrentFuelMaxChargingAmount.Value;
        var timer = trs_FuelTimer!.GetOrAdd<CScanTimerPresenter>();
        trs_FuelTimer.SetActive(isCharging);
        txt_Full?.SetActive(!isCharging);

        if (isCharging)
            timer.StartRemainTime();
        else
            timer.EndRemainTimer();
    }

    public void ShowCapacity(long capacity) => txt_FuelCapacity?.Text = $"/ <color=good>{capacity}</color>";
}
