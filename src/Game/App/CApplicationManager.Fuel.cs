namespace Kav.App;

// The server refills the tank; the client only asks when a charge is due.
public sealed partial class CApplicationManager
{
    /// <summary>How long a server that could not tell the fuel is left in peace.</summary>
    private const int SecondsAfterFailure = 60;

    private IDisposable? _fuelTimer;
    private Task _fuelRequest = Task.CompletedTask;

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

    // The player has not asked, and may be in the middle of a battle that no outage is worth.
    private static async Task RequestFuel()
    {
        if (await CGameNetwork.Instance.SendForCode(new CGetFuelsCountProtocolParameter(), SenderTells.Outages) is { has_error: true })
            CUserInfo.Instance.FuelsChargingRemainTime(SecondsAfterFailure);
    }

    private void UpdateRemainTimer()
    {
        var user = CUserInfo.Instance;

        if (user.GetSpinChargingRemainTime() <= 0 && user.Fuels.CurrentValue + user.WaitingFuels < user.CurrentFuelMaxChargingAmount.Value)
            GetFuelRemainTime().Forget();
    }
}
