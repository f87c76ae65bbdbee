namespace Kav.Minigames.Bricks;

/// <summary>Counts seconds down from a basis, or without one up. A lantern on its object shows them.</summary>
public sealed partial class PlayTimer : Component
{
    private Action? _completed;
    private LanternCounter? _lantern;

    public float BasisTime { get; private set; }

    public float FlowTime { get; private set; }

    public bool IsWorking { get; set; }

    public bool IsDone { get; private set; }

    /// <param name="shown">The seconds that the lantern shows until the timer is started.</param>
    public void ResetTimer(float shown = 0)
    {
        (FlowTime, BasisTime, IsWorking, IsDone, _completed) = (0, 0, false, false, null);
        _lantern?.ShowTime((int)shown);
    }

    /// <summary>A basis that is not above 0 leaves it stopped.</summary>
    public void SetFiniteTimer(float basisTime, Action? completed = null)
    {
        ResetTimer(Math.Max(basisTime, 0));

        if (basisTime > 0)
            (BasisTime, FlowTime, IsWorking, _completed) = (basisTime, basisTime, true, completed);
    }

    protected override void OnCreated() => _lantern = Object.Get<LanternCounter>();

    protected override void OnUpdate()
    {
        if (!IsWorking)
            return;

        FlowTime = BasisTime > 0 ? Math.Max(FlowTime - Time.Delta, 0) : FlowTime + Time.Delta;
        _lantern?.ShowTime((int)FlowTime);

        if (BasisTime <= 0 || FlowTime > 0)
            return;

        (IsWorking, IsDone) = (false, true);
        _completed?.Invoke();
    }
}
