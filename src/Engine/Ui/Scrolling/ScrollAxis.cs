namespace Engine.Ui;

/// <summary>What happens at the ends of a scroll view.</summary>
public enum ScrollLimit
{
    Elastic,
    Clamped,
    None,
}

/// <summary>
/// The motion of a scroll view along one axis. Offsets are doubles, since a float cannot count the pixels of 100,000 rows.
/// </summary>
internal sealed class ScrollAxis
{
    /// <summary>The share of a drag that still counts beyond an end.</summary>
    public const float Stretchiness = 0.35f;

    private const float Friction = 3.5f;
    private const float Spring = 14;
    private const float Standstill = 4;

    /// <summary>From the start of the content to the start of the viewport.</summary>
    public double Offset { get; set; }

    /// <summary>How much longer the content is than the viewport.</summary>
    public double Range { get; set; }

    public float Velocity { get; set; }

    /// <summary>What is left of the way that the wheel asked for.</summary>
    public float Glide { get; set; }

    public double Share => Range > 0 ? Offset / Range : 0;

    private double Excess => Offset - Math.Clamp(Offset, 0, Range);

    public void JumpTo(double offset, ScrollLimit limit) =>
        (Offset, Velocity, Glide) = (limit == ScrollLimit.None ? offset : Math.Clamp(offset, 0, Range), 0, 0);

    public void Drag(float distance, ScrollLimit limit)
    {
        Offset += limit == ScrollLimit.Elastic && Excess * distance > 0 ? distance * Stretchiness : distance;

        if (limit == ScrollLimit.Clamped)
            Offset -= Excess;
    }

    /// <summary>Moves on by itself, and answers whether it did.</summary>
    public bool Coast(float seconds, ScrollLimit limit)
    {
        if (Velocity == 0 && Glide == 0 && (limit == ScrollLimit.None || Excess == 0))
            return false;

        var pull = 1 - MathF.Exp(-Spring * seconds);
        var glided = Math.Abs(Glide) < 0.5f ? Glide : Glide * pull;
        (Offset, Glide) = (Offset + Velocity * seconds + glided, Glide - glided);
        Velocity = Math.Abs(Velocity) < Standstill ? 0 : Velocity * MathF.Exp(-Friction * seconds);

        if (limit == ScrollLimit.None || Excess == 0)
            return true;

        if (limit == ScrollLimit.Clamped || glided != 0 || Math.Abs(Excess) < 0.5)
            JumpTo(Offset, limit);
        else
            (Offset, Velocity) = (Offset - Excess * pull, Velocity * (1 - pull) * (1 - pull));

        return true;
    }
}
