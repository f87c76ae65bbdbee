namespace Engine.Graphics;

/// <summary>Something drawn from pictures at its object's place: unlit, in front of the 3D world and behind the UI.</summary>
public abstract class FlatVisual : Component
{
    /// <summary>Canvases on a lower layer than this lie behind all sprites.</summary>
    public const int CanvasLayer = -2000;

    /// <summary>Hides it without stopping it.</summary>
    public bool Visible { get; set; } = true;

    /// <summary>A higher order is in front. Of two with the same order, the one that was switched on later is.</summary>
    public int Order { get; set; }

    /// <summary>Among those of its order that ask for it too, the one lower on the screen is in front.</summary>
    public bool SortsByHeight { get; set; }

    internal abstract void Paint(SpritePainter painter);

    internal virtual void RememberFixedStep()
    {
    }

    protected override void OnEnabled() => SpritePainter.Current.Add(this);

    protected override void OnDisabled() => SpritePainter.Current.Remove(this);
}
