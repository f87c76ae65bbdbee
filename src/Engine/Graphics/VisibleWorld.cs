namespace Engine.Graphics;

/// <summary>All cameras and visuals that are switched on.</summary>
public sealed class VisibleWorld
{
    private readonly List<Visual> _visuals = [];
    private bool _watched;

    public static VisibleWorld Current => GameLoop.Current.Service<VisibleWorld>();

    /// <summary>All visuals that are switched on, in no particular order.</summary>
    public IReadOnlyList<Visual> Visuals => _visuals;

    /// <summary>The figures that stand inside screens.</summary>
    public List<FigureView> Views { get; } = [];

    internal List<Camera> Cameras { get; } = [];

    /// <summary>Called by whoever draws. Only from then on are places remembered from step to step, and bars and texts laid out.</summary>
    public void Watch()
    {
        if (_watched)
            return;

        _watched = true;
        GameLoop.Current.On(FramePhase.StepPhysics, RememberStep);
        GameLoop.Current.On(FramePhase.Draw, new WorldOverlay(_visuals).Refresh);
    }

    internal void Add(Visual visual)
    {
        visual.IndexInWorld = _visuals.Count;
        _visuals.Add(visual);
    }

    internal void Remove(Visual visual)
    {
        var last = _visuals[^1];
        _visuals[last.IndexInWorld = visual.IndexInWorld] = last;
        _visuals.RemoveAt(_visuals.Count - 1);
        visual.IndexInWorld = -1;
    }

    private void RememberStep()
    {
        foreach (var visual in _visuals)
        {
            if (visual.IsAlive && visual is not Arena)
                visual.RememberStep();
        }
    }
}
