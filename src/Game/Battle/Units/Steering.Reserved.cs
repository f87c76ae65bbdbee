namespace Kav.Battle.Units.Steering;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CommandBasedGizmos
{
    public void DrawBox(Vector3 position, Vector3 size, Color color) => commandList.Add(new(GizmoType.Box, position, size, 0, color));
}
