namespace Engine.Graphics;

/// <summary>A place to fight in, as it is baked: its look, its props, and where they stand for each size of field.</summary>
public sealed record ArenaModel(string Name, StageTheme Theme, IReadOnlyList<Mesh> Props, IReadOnlyList<ArenaLayout> Layouts)
{
    /// <summary>The smallest layout with room for a field, or else the largest.</summary>
    public ArenaLayout LayoutFor(Vector2 field) =>
        Layouts.FirstOrDefault(layout => layout.Field.X >= field.X && layout.Field.Y >= field.Y) ?? Layouts[^1];
}

/// <param name="Field">Width and depth. It reaches from -width/2 to width/2 in x, and from 0 to its depth in z.</param>
/// <param name="Floor">The paved ground, which is larger: least x, least z, greatest x, greatest z.</param>
/// <param name="Ambience">Flames, halos and drifting motes.</param>
public sealed record ArenaLayout(Vector2 Field, Vector4 Floor, PropPlacement[] Placements, Lamp[] Lamps, EffectModel Ambience)
{
    /// <summary>What stands no higher than this, in metres, hides nobody.</summary>
    private const float Low = 0.7f;

    /// <summary>How far the ground goes on beyond the floor, for whoever looks on from beside the field; 0 where the place ends there.</summary>
    public float Apron { get; init; }

    /// <summary>
    /// Whether something there would hang before the fighters. Seen from beside the field, an arena is a stage without its fourth wall.
    /// </summary>
    public bool HidesField(Vector3 middle, Vector3 eye) => OpenSide(eye) * middle.X > Field.X / 2 && middle.Y > Low;

    /// <summary>The side without a wall, as seen from there: 1 on the right, -1 on the left, 0 where both walls stand.</summary>
    public int OpenSide(Vector3 eye) => MathF.Abs(eye.X) > Field.X / 2 ? MathF.Sign(eye.X) : 0;

    /// <summary>The ground between the floor and a viewer on the open side, as an area like <see cref="Floor"/>.</summary>
    public Vector4? ApronBefore(Vector3 eye) => Apron == 0 ? null : OpenSide(eye) switch
    {
        1 => new Vector4(Floor.Z, Floor.Y - Apron, Floor.Z + Apron, Floor.W + Apron),
        -1 => new Vector4(Floor.X - Apron, Floor.Y - Apron, Floor.X, Floor.W + Apron),
        _ => null,
    };
}

/// <param name="Bounds">Centre and radius of a ball around the placed prop.</param>
public readonly record struct PropPlacement(int Prop, Matrix4x4 Placement, Vector4 Bounds);

/// <summary>A pool of light on the floor and on whoever stands in it.</summary>
public readonly record struct Lamp(Vector3 Position, float Radius, Vector3 Color);
