namespace Kav.Battle.Units.Steering;

/// <summary>Tells a developer's view, while there is one, what lines would explain it.</summary>
public interface IGizmoSource
{
    void DrawGizmos(CommandBasedGizmos gizmos);
}

/// <summary>Shapes that are noted down for a developer's view, until they are handed to whoever draws them.</summary>
public sealed partial class CommandBasedGizmos
{
    private readonly List<SingleGizmos> commandList = [];

    public enum GizmoType
    {
        Line,
        Sphere,
        Box,
    }

    public void DrawLine(Vector3 from, Vector3 to, Color color) => commandList.Add(new(GizmoType.Line, from, to, 0, color));

    public void DrawSphere(Vector3 position, float radius, Color color) =>
        commandList.Add(new(GizmoType.Sphere, position, default, radius, color));

    /// <summary>Hands each shape over, and forgets them all.</summary>
    public void Render(Action<SingleGizmos> draw)
    {
        commandList.ForEach(draw);
        commandList.Clear();
    }

    /// <summary>One shape. The second vector is a line's end or a box's size.</summary>
    public readonly record struct SingleGizmos(GizmoType type, Vector3 Pos, Vector3 Pos2, float Radius, Color color);
}
