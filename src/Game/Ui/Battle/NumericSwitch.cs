namespace Kav.Ui.Battle;

/// <summary>A switch that several hands may hold off at once: it is on while its count is above zero.</summary>
public sealed class NumericSwitch(int value = 0) : IDisposable
{
    private readonly Subject<bool> _switched = new();

    public int Value
    {
        get;
        set
        {
            var wasOn = IsOn;
            field = value;

            if (IsOn != wasOn)
                _switched.OnNext(IsOn);
        }
    } = value;

    public bool IsOn => Value > 0;

    public Observable<bool> OnSwitchChangedObservable => _switched;

    public void Dispose() => _switched.Dispose();
}
