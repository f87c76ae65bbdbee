namespace Engine.Graphics;

/// <summary>The shaders know these by number.</summary>
public enum GroundShapeKind
{
    Circle,
    Ring,
    Box,
    Fan,

    /// <summary>Under a figure: a tick shows where it looks, and the inner arc shows the fill.</summary>
    TeamRing,
    FoeRing,

    /// <summary>A soft dark spot.</summary>
    Blob,

    /// <summary>A glow around free ground of that size, soft towards both sides.</summary>
    Edge,
    Seal = Mark.Seal,
    Scorch,
}

/// <summary>A mark on the floor below its object, turned and scaled with it: a warning, an aim, a ring under a unit.</summary>
public sealed class GroundShape : Visual
{
    public GroundShapeKind Kind { get; set; }

    public float Radius { get; set; } = 1;

    public float InnerRadius { get; set; }

    /// <summary>Width and length of a box or an edge, which lies centred on the object.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>The whole opening of a fan, in degrees.</summary>
    public float Angle { get; set; } = 90;

    /// <summary>How far it has filled, 0 to 1: outwards, or forwards in a box.</summary>
    public float Fill { get; set; } = 1;

    public Color Color { get; set; } = Color.FromRgb(0xFF4A3A);
}
