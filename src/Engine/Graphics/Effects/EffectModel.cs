namespace Engine.Graphics;

/// <summary>An effect as it is baked: layers whose look is a function of age and seed alone, so there is no state to simulate.</summary>
public sealed record EffectModel(string Name, bool Loops, EffectLayer[] Layers)
{
    /// <summary>Duration in seconds, until the last mark has faded.</summary>
    public float Length { get; } = Layers.Select(layer => layer.Start + layer.Stagger + layer.Life).DefaultIfEmpty().Max();
}

/// <summary>What the marks of a layer look like. The shaders know these by number.</summary>
public enum Mark
{
    Glow,
    Orb,
    Star,
    Shock,
    Spark,
    Slash,
    Puff,
    Cross,
    Chevron,
    Trail,
    Pillar,
    Flame,
    Drop,
    Leaf,
    Moth,
    Bubble,
    Beam,
    Shard,
    Bell,
    Lantern,
    Arrow,
    Lightning,

    // These lie on the ground.
    Seal = 32,
    Scorch,
    Wave,
    Pool,
    Whirl,
}

/// <summary>A number of like marks that are born, fly and fade. Lengths are metres, times seconds, angles degrees.</summary>
public readonly record struct EffectLayer
{
    public Mark Mark { get; init; }
    public int Count { get; init; }
    public float Start { get; init; }
    public float Life { get; init; }

    /// <summary>The time over which the marks are born. In a loop they are spread over one life.</summary>
    public float Stagger { get; init; }

    public Vector3 Position { get; init; }
    public Quaternion Rotation { get; init; }

    /// <summary>Half the size of the box in which marks are born.</summary>
    public Vector3 Area { get; init; }

    /// <summary>The way that a mark goes in its life; for beams, trails and lightning, the way to their other end.</summary>
    public Vector3 Travel { get; init; }

    /// <summary>Marks are born this far from the axis; they fly out by up to Spread, rise by up to Lift and drop by Fall.</summary>
    public float Ring { get; init; }

    public float Spread { get; init; }
    public float Lift { get; init; }
    public float Fall { get; init; }

    /// <summary>The fan about the forward axis that the marks fill, or that a slash sweeps.</summary>
    public float Arc { get; init; }

    public float Swirl { get; init; }

    /// <summary>How a mark slows down: 0 for an even flight, 1 for one that starts fast and comes to rest.</summary>
    public float Brake { get; init; }

    /// <summary>At birth and at the end.</summary>
    public Vector2 Radius { get; init; }

    /// <summary>Height over width.</summary>
    public float Tall { get; init; }

    /// <summary>The turn in the picture's plane at birth, and what is added over a life.</summary>
    public Vector2 Spin { get; init; }

    public Vector3 Color { get; init; }
    public Vector3 EndColor { get; init; }
    public float Alpha { get; init; }

    /// <summary>The shares of a life spent fading in and fading out.</summary>
    public Vector2 Fade { get; init; }

    /// <summary>How a mark is laid on: 0 only adds light, 1 hides what is behind.</summary>
    public float Cover { get; init; }
}
