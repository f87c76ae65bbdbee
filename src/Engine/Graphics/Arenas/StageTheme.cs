namespace Engine.Graphics;

/// <summary>The light, floor and sky of an arena.</summary>
public readonly record struct StageTheme(StageLight Light, StageFloor Floor, StageSky Sky, StageGrade Grade)
{
    public static readonly StageTheme Studio = new(StageLight.Studio, default, StageSky.Night, new StageGrade(0.8f, 0.3f, 1.05f, 0.15f));
}

/// <param name="Sun">The direction towards it.</param>
/// <param name="Fog">Colour, and density per metre.</param>
public readonly record struct StageLight(Vector3 Sun, Vector3 SunColor, Vector3 FromSky, Vector3 FromGround, Vector3 Rim, Vector4 Fog)
{
    /// <summary>The light for figures that stand in no arena: on screens and in pictures.</summary>
    public static readonly StageLight Studio = new(
        Vector3.Normalize(new Vector3(-0.62f, 0.78f, -0.7f)),
        new Vector3(0.86f, 0.83f, 0.77f),
        new Vector3(0.41f, 0.42f, 0.47f),
        new Vector3(0.34f, 0.27f, 0.35f),
        new Vector3(0.36f, 0.43f, 0.55f),
        Vector4.Zero);
}

/// <summary>What the floor shader paints on an arena's ground.</summary>
public enum FloorPattern
{
    Cobbles,
    RoofTiles,
    Clay,
    BrickRing,
    Planks,
    WetRock,
    Slabs,
    ClockFace,
}

/// <param name="Tile">The size of one stone or plank in metres.</param>
/// <param name="Drift">The colour of sand, moss or water that lies on it, and how much it covers.</param>
/// <param name="Inlay">The colour of lines or cracks in it, and how much they glow.</param>
public readonly record struct StageFloor(FloorPattern Pattern, float Tile, Vector3 Dark, Vector3 Light, Vector4 Drift, Vector4 Inlay);

/// <param name="Planet">Direction and apparent radius, 0 where there is none; the same for <paramref name="Moon"/>.</param>
/// <param name="Sea">Colour and height of water around the arena; black for none.</param>
public readonly record struct StageSky(
    Vector3 Top,
    Vector3 Horizon,
    Vector3 Low,
    Vector3 Clouds,
    float Stars,
    Vector4 Planet,
    Vector3 PlanetColor,
    float PlanetRing,
    Vector4 Moon,
    Vector3 MoonColor,
    Vector4 Sea)
{
    /// <summary>Behind a world without an arena.</summary>
    public static readonly StageSky Night = new(
        Color.FromRgb(0x0B0D2A).Rgb, Color.FromRgb(0x3A3478).Rgb, Color.FromRgb(0x1A1640).Rgb, Color.FromRgb(0x30184A).Rgb, Stars: 0.7f,
        Planet: default, default, 0, Moon: default, default, Sea: default);
}

/// <summary>What is done to the finished picture of an arena.</summary>
public readonly record struct StageGrade(float Glow, float Vignette, float Saturation, float Contrast);
