using Kav.App;

namespace Kav.Ui.Hud;

/// <summary>Counts down to the next charge of fuel, and asks the server for it when it is due.</summary>
public sealed class CScanTimerPresenter : Presenter<IScanFuelTimerView>
{
    private readonly SerialDisposable m_TimerDispose = new();

    public CScanTimerPresenter() => Add(m_TimerDispose);

    public bool RemainTimerUse { get; private set; }

    private static CUserInfo User => CUserInfo.Instance;

    public void StartRemainTime()
    {
        if (RemainTimerUse)
            return;

        RemainTimerUse = true;
        SetTime();
        m_TimerDispose.Disposable = CGlobalTimerManager.Instance.OnOneSecondInterval.Subscribe(_ => UpdateRemainTimer());
    }

    public void EndRemainTimer()
    {
        RemainTimerUse = false;
        m_TimerDispose.Disposable = null;
        View.TimerText?.Text = "";
    }

    public void SetTime() =>
        SetTimeDisplay(TimeSpan.FromSeconds(User.GetSpinChargingRemainTime() is > 0 and var left ? left : GetLimitTimer()));

    public int GetLimitTimer() => Tables.ConfigTable12.Data.fuels_charging_time;

    public void SetTimeDisplay(TimeSpan left)
    {
        Span<char> text = stackalloc char[8];
        text.TryWrite($"{left.Minutes:D2}:{left.Seconds:D2}", out var length);
        View.TimerText?.SetText(text[..length]);
    }

    private void UpdateRemainTimer()
    {
        if (User.Fuels.CurrentValue >= User.CurrentFuelMaxChargingAmount.Value)
            return;

        if (User.GetSpinChargingRemainTime() > 0)
            SetTime();
        else
            GetFuelRemainTIme().Forget();
    }

    private async Task GetFuelRemainTIme()
    {
        await CApplicationManager.Place().GetFuelRemainTime().For(this);

        // The charge may have filled the tank; and a request that was lost leaves the old text.
        if (RemainTimerUse && User.GetSpinChargingRemainTime() > 0)
            SetTime();
    }
}

public interface IScanFuelTimerView
{
    Label? TimerText { get; }
}

/// <summary>Where the countdown to the next charge is written.</summary>
public sealed class CScanTimerView : View, IScanFuelTimerView
{
    [Child("txt_Timer")]
    private Label? m_TimerText = null;

    public Label? TimerText => m_TimerText;
}
