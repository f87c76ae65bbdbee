namespace Engine.Graphics;

/// <summary>A character as it is baked: shared by all figures that show it, and never changed.</summary>
public sealed class FigureModel
{
    public required string Name { get; init; }
    public required Rig Rig { get; init; }
    public required Mesh Mesh { get; init; }

    /// <summary>A coarse copy of the mesh that only casts the shadow.</summary>
    public required Mesh ShadowMesh { get; init; }

    /// <summary>The model's clips by name, case ignored.</summary>
    public required IReadOnlyDictionary<string, Clip> Clips { get; init; }

    public required IReadOnlyDictionary<string, Socket> Sockets { get; init; }

    /// <summary>The factor from the mesh's units to metres.</summary>
    public required float Size { get; init; }

    /// <summary>Height in metres, up to where a health bar hangs.</summary>
    public required float Height { get; init; }

    /// <summary>Radius of the ground that the figure covers, in metres.</summary>
    public required float Radius { get; init; }

    /// <summary>The light of its element, seen in its aura and at the edge of a dissolve.</summary>
    public required Vector3 Color { get; init; }

    /// <summary>Whether it is drawn translucent, like a ghost.</summary>
    public required bool IsSpirit { get; init; }

    /// <summary>The address of the effect that surrounds it while it is drawn as a spirit; empty for none.</summary>
    public string Aura { get; init; } = "";

    public override string ToString() => Name;
}
