using Engine.Graphics;

namespace Kav.Battle.Units.Looks;

/// <summary>A round blot of shadow at a unit's feet, for a figure that throws none of its own.</summary>
public sealed class SimpleShadow : Component
{
    private const float UsualSize = 2;

    public float yOffset = 0.01f;

    public CharacterAI? ai { get; private set; }

    public void SetActive(CharacterAI ai)
    {
        this.ai = ai;
        Object.SetParent(ai.Object);
        Object.LocalPosition = Vector3.UnitY * yOffset;
        SetSize(UsualSize);
    }

    /// <param name="size">Across, in metres.</param>
    public void SetSize(float size)
    {
        var blot = Object.GetOrAdd<GroundShape>();
        (blot.Kind, blot.Radius) = (GroundShapeKind.Blob, size / 2);
    }
}
