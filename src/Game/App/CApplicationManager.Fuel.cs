namespace Kav.App;

// The server refills the tank; the client only asks when a charge is due.
public sealed partial class CApplicationManager
{
    /// <summary>How long a server that could not tell the fuel is left in peace.</summary>
    private const int SecondsAfterFailure = 60;

    /// <summary>By how much the calendar may run ahead of the countdown within a second.</summary>
    private const double MostSecondsAhead = 5;

    private IDisposable? _fuelTimer;
    private Task _fuelRequest = Task.CompletedTask;
    private double _calendarStart = double.NaN;

    public void FuelRemainTimerStart() =>
        _fuelTimer ??= CGlobalTimerManager.Instance.OnOneSecondInterval.Subscribe(_ => UpdateRemainTimer()).AddTo(this);

    /// <summary>Stops the countdown for the time in which nobody is logged in.</summary>
    public void FuelRemainTimerStop()
    {
        _fuelTimer?.Dispose();
        _fuelTimer = null;
    }

    /// <summary>Fetches the fuel and the time to its next charge. Whoever asks meanwhile shares the answer.</summary>
    public Task GetFuelRemainTime() => _fuelRequest.IsCompleted ? _fuelRequest = RequestFuel() : _fuelRequest;

    // The player has not asked for this, so no outage may interrupt a battle.
    private static async Task RequestFuel()
    {
        CGetFuelsCountProtocolParameter question;

        do
        {
            question = new();

            if (await CGameNetwork.Instance.SendUnasked(question) is null)
                CUserInfo.Instance.FuelsChargingRemainTime(SecondsAfterFailure);
        }
        while (question.IsOutdated);
    }

    private void UpdateRemainTimer()
    {
        var user = CUserInfo.Instance;
        var isDue = user.GetSpinChargingRemainTime() <= 0 || HasSlept();

        if (isDue && user.Fuels.CurrentValue + user.WaitingFuels < user.CurrentFuelMaxChargingAmount.Value)
            GetFuelRemainTime().Forget();
    }

    // The countdown stands still while the machine sleeps, but the server fills the tank by the calendar.
    private bool HasSlept()
    {
        var before = _calendarStart;
        _calendarStart = (Time.UtcNow - DateTime.UnixEpoch).TotalSeconds - Time.RealTime;
        return Math.Abs(_calendarStart - before) > MostSecondsAhead;
    }
}
