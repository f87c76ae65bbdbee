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

    /// <summary>
    /// Whether something there would hang before the fighters. Seen from beside the field, an arena is a stage without its fourth wall.
    /// </summary>
    public bool HidesField(Vector3 middle, Vector3 eye) =>
        MathF.Abs(eye.X) > Field.X / 2 && middle.X * MathF.Sign(eye.X) > Field.X / 2 && middle.Y > Low;
}

/// <param name="Bounds">Centre and radius of a ball around the placed prop.</param>
public readonly record struct PropPlacement(int Prop, Matrix4x4 Placement, Vector4 Bounds);

/// <summary>A pool of light on the floor and on whoever stands in it.</summary>
public readonly record struct Lamp(Vector3 Position, float Radius, Vector3 Color);
