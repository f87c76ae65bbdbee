namespace Engine.Graphics;

/// <summary>A slanted bar above its object, the same size at any distance. What was just lost lingers in it for a moment.</summary>
public sealed class HealthBar : Visual
{
    private const float CatchUpPerSecond = 3.5f;

    /// <summary>The share of health that is left, from 0 to 1.</summary>
    public float Value { get; set; } = 1;

    /// <summary>How richly the bar is made, from 0, a common foe, to 4, a boss. A higher one is also longer.</summary>
    public int Grade { get; set; }

    public Color Color { get; set; } = Color.FromRgb(0xFF5A54);

    /// <summary>The heart of the gem at its left end.</summary>
    public Color GemColor { get; set; } = Color.White;

    /// <summary>The share at which the lingering loss ends.</summary>
    public float Lingering { get; private set; }

    /// <summary>Called once in every frame in which it is drawn.</summary>
    public void Linger(float seconds) => Lingering = MathF.Max(Value, Lingering - (Lingering - Value + 0.04f) * CatchUpPerSecond * seconds);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Lingering = 0;
    }
}
