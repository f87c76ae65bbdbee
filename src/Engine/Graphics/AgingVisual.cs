namespace Engine.Graphics;

/// <summary>A visual that plays from the moment it is switched on; switching it off and on again, as pools do, starts it anew.</summary>
public abstract class AgingVisual : Visual
{
    public float Age { get; set; }

    /// <summary>The time in which it ages. On <see cref="Clock.Battle"/> it stands still while the battle is paused.</summary>
    public Clock Clock { get; set; } = Clock.Scaled;

    public bool Paused { get; set; }

    public bool DestroyWhenFinished { get; set; }

    public abstract bool Finished { get; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Age = 0;
    }

    protected override void OnUpdate()
    {
        if (Paused || (Clock == Clock.Battle && Time.BattlePause.IsPaused))
            return;

        Age += Clock == Clock.Unscaled ? Time.UnscaledDelta : Time.Delta;

        if (DestroyWhenFinished && Finished)
            Object.Destroy();
    }
}
