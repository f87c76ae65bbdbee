namespace Kav.Features.Scanner.Widgets;

/// <summary>A plain fuel count, with a countdown that is shown while the tank is below its cap.</summary>
public sealed class CScanFuelController : Component
{
    public Label FuelCountText = null!;
    public SceneObject FuelTimeDisplay = null!;
    public CScanModeViewer? modeViewer;

    public Value<long> CurrentValue { get; } = new(0);

    private static long Cap => CUserInfo.Instance.CurrentFuelMaxChargingAmount.Value;

    public void SetCount(long fuel) => (CurrentValue.Value, FuelCountText.Text) = (fuel, fuel < Cap ? $"{fuel}/{Cap}" : $"{fuel}");

    protected override void OnStarted()
    {
        CurrentValue.Subscribe(fuel => FuelTimeDisplay.SetActive(fuel < Cap)).AddTo(this);

        if (modeViewer != null)
            CScanModel.Current?.ScanManager.ModeViewers.Add(modeViewer);
    }
}
