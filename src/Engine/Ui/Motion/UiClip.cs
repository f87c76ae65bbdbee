namespace Engine.Ui;

/// <summary>The motions of the UI. Those from <see cref="Pulse"/> on repeat.</summary>
public enum ClipKind
{
    Fade,
    Pop,
    Rise,
    Slide,
    Press,
    Shake,
    Flash,

    /// <summary>Swells by its strength and settles again.</summary>
    Bump,

    /// <summary>From the scale that its strength names to the normal one.</summary>
    Zoom,

    /// <summary>From the angle that its strength names to upright.</summary>
    Turn,
    Pulse,
    Glow,
    Float,
    Spin,
}

/// <summary>One motion with its timing. Each that does not repeat ends at rest, or starts there if it is reversed.</summary>
/// <param name="Target">The name of the child that moves; without one, the element itself.</param>
public readonly record struct UiClip(
    ClipKind Kind, float Seconds, float Start = 0, float? Strength = null, bool Reversed = false, string? Target = null)
{
    public bool Repeats => Kind >= ClipKind.Pulse;

    public float End => Start + Seconds;

    public static UiPose PoseOf(ReadOnlySpan<UiClip> clips, float time)
    {
        var pose = UiPose.Rest;

        foreach (var clip in clips)
            pose *= clip.PoseAt(time);

        return pose;
    }

    public UiPose PoseAt(float time)
    {
        var turns = Seconds > 0 ? (time - Start) / Seconds : time >= Start ? 1 : 0;
        return Repeats ? Repeating(Reversed ? -turns : turns) : Once(Math.Clamp(Reversed ? 1 - turns : turns, 0, 1));
    }

    private UiPose Once(float progress)
    {
        var (rest, left) = (UiPose.Rest, MathF.Pow(1 - progress, 3));

        return Kind switch
        {
            _ when progress >= 1 => rest,
            ClipKind.Fade => rest with { Alpha = float.Lerp(1, Strength ?? 0, left) },
            ClipKind.Pop => rest with { Scale = float.Lerp(Strength ?? 0.65f, 1, Overshoot(progress)) },
            ClipKind.Rise => rest with { Offset = new Vector2(0, -left * (Strength ?? 40)) },
            ClipKind.Slide => rest with { Offset = new Vector2(left * (Strength ?? 60), 0) },
            ClipKind.Press => rest with { Scale = 1 - (Strength ?? 0.05f) * float.SinPi(progress) },
            ClipKind.Shake => rest with { Offset = new Vector2(MathF.Sin(progress * 25) * (1 - progress) * (Strength ?? 10), 0) },
            ClipKind.Flash => rest with { Dim = progress > 0 ? 1 + (Strength ?? 0.6f) * (1 - progress) : 1 },
            ClipKind.Bump => rest with { Scale = 1 + (Strength ?? 0.2f) * float.SinPi(progress) },
            ClipKind.Zoom => rest with { Scale = float.Lerp(1, Strength ?? 0, left) },
            _ => rest with { Turn = left * (Strength ?? 90) },
        };
    }

    private UiPose Repeating(float turns)
    {
        var (rest, wave) = (UiPose.Rest, float.SinPi(2 * turns));

        return Kind switch
        {
            ClipKind.Pulse => rest with { Scale = 1 + wave * (Strength ?? 0.02f) },
            ClipKind.Glow => rest with { Alpha = 1 + (wave - 1) * (Strength ?? 0.2f) },
            ClipKind.Float => rest with { Offset = new Vector2(0, -wave * (Strength ?? 6)) },
            _ => rest with { Turn = turns % 1 * 360 },
        };
    }

    private static float Overshoot(float progress) => 1 + 2.2f * MathF.Pow(progress - 1, 3) + 1.2f * MathF.Pow(progress - 1, 2);
}
