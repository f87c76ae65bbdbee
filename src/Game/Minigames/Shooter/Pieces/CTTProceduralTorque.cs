namespace Kav.Minigames.Shooter;

/// <summary>Spins its object at a speed chosen by chance: to the right, to the left, or else about an axis of its own.</summary>
public sealed class CTTProceduralTorque : Component
{
    private float speed;
    private Vector3 axis;

    /// <summary>The slowest spin that is drawn, in degrees a second.</summary>
    public float SpeedMin { get; set; }

    /// <inheritdoc cref="SpeedMin"/>
    public float SpeedMax { get; set; } = 10;

    public bool isRotationRight { get; set; }

    public bool isRotationLeft { get; set; }

    protected override void OnCreated()
    {
        var height = Dice.Effects.Range(-1f, 1f);

        axis = Angles.Direction(Dice.Effects.Range(0f, 360f)) * MathF.Sqrt(1 - height * height) + Vector3.UnitY * height;
        speed = Dice.Effects.Range(SpeedMin, SpeedMax);
    }

    protected override void OnUpdate()
    {
        var about = isRotationRight ? Vector3.UnitY : isRotationLeft ? -Vector3.UnitY : axis;

        Object.LocalRotation = Quaternion.Normalize(Object.LocalRotation * Angles.Euler(about * (speed * Time.Delta)));
    }
}
