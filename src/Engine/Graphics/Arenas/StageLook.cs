namespace Engine.Graphics;

/// <summary>What the game lays over an arena's own look for a while. A new arena starts with none of it.</summary>
public sealed class StageLook
{
    public static StageLook Current => GameLoop.Current.Service<StageLook>();

    /// <summary>How far all that is not raised sinks into the dark, 0 to 1. Aiming uses 0.8.</summary>
    public float DarkLayer { get; set; }

    /// <summary>How strongly the picture's edges take <see cref="VignetteColor"/>, 0 to 1.</summary>
    public float Vignette { get; set; }

    public Color VignetteColor { get; set; } = Color.FromRgb(0xD9141A);

    /// <summary>Distance from the camera, in metres, beyond which the picture turns soft; infinite where all of it is sharp.</summary>
    public float SharpUntil { get; set; } = float.PositiveInfinity;

    /// <summary>Multiplies the arena's light from sky and ground.</summary>
    public Color Ambient { get; set; } = Color.White;

    /// <summary>Colour and density per metre in place of the arena's own; a density of 0 clears the air.</summary>
    public Vector4? Fog { get; set; }

    /// <summary>A player's option, so it outlasts arenas.</summary>
    public bool Shadows { get; set; } = true;

    /// <inheritdoc cref="Shadows"/>
    public QualityLevel Quality { get; set; } = QualityLevel.Medium;

    public StageLight Over(in StageLight light) =>
        light with { FromSky = light.FromSky * Ambient.Rgb, FromGround = light.FromGround * Ambient.Rgb, Fog = Fog ?? light.Fog };

    internal void Reset() => (DarkLayer, Vignette, SharpUntil, Ambient, Fog) = (0, 0, float.PositiveInfinity, Color.White, null);
}

/// <summary>How much drawing the world may cost.</summary>
public enum QualityLevel
{
    /// <summary>Fewer pixels from the start.</summary>
    Low,

    /// <summary>The best that the machine keeps up with.</summary>
    Medium,

    /// <summary>The best, however slow.</summary>
    High,
}
