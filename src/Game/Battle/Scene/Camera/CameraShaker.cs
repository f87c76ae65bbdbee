namespace Kav.Battle.Scene;

/// <summary>Shakes its object around its parent's origin.</summary>
public sealed class CameraShaker : Component
{
    private const float NoiseRange = 32;

    private static readonly Curve smoothCurve = new(new(0, 0, OutSlope: 4 * MathF.PI), new(0.2f, 1), new(1, 0));

    private float amplitude;
    private float frequency;
    private float duration;
    private float timeRemaining;
    private Vector3 noiseOffset;

    public void Shake(float amp, float freq, float dur, Dice dice)
    {
        noiseOffset = new Vector3(dice.NextFloat(), dice.NextFloat(), dice.NextFloat()) * NoiseRange;
        (amplitude, frequency, duration, timeRemaining) = (amp, freq, dur, dur);
    }

    public void Stop()
    {
        timeRemaining = 0;
        Object.ResetPlacement();
    }

    protected override void OnLateUpdate()
    {
        if (timeRemaining <= 0)
            return;

        timeRemaining -= Time.Delta;
        noiseOffset += new Vector3(Time.Delta * frequency);

        var noise = new Vector3(Noise.At(noiseOffset.X, 0), Noise.At(noiseOffset.Y, 1), Noise.At(noiseOffset.Z, 2)) - new Vector3(0.5f);
        noise *= amplitude * smoothCurve.At(1 - timeRemaining / duration);
        (Object.LocalPosition, Object.LocalRotation) = (noise, Angles.Euler(noise));
    }
}
