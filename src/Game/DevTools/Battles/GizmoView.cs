using Engine.Graphics;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units.Steering;

namespace Kav.DevTools.Battles;

/// <summary>A developer's lines over a trial battle: bodies and where they steer, shots, formations, and the map's spawn places.</summary>
public sealed class GizmoView : Graphic
{
    private const int BelowAllScreens = -900;
    private const int Corners = 24;
    private const float Thickness = 2;
    private const float SpawnRadius = 0.5f;

    private readonly CommandBasedGizmos _gizmos = new();

    public static GizmoView Create() => Canvas.Create("Gizmos", BelowAllScreens).Object.Add<GizmoView>();

    protected override void OnLateUpdate() => MarkMeshDirty();

    // Only now does the camera stand where the picture is taken.
    protected override void Build(UiMesh mesh, Area bounds)
    {
        if (Camera.Main is not { View: var view } || Theme.Current.FindPicture(Theme.PlainPicture) is not { } plain)
            return;

        mesh.Texture = new UiTexture(plain.Page);
        var uv = new Vector2(plain.Uv.X + plain.Uv.Z, plain.Uv.Y + plain.Uv.W) / 2;

        foreach (var source in SceneManager.Current.FindAll<IGizmoSource>())
            source.DrawGizmos(_gizmos);

        SceneManager.Current.FindAll<MapMonsterSpawnContainer>().ForEach(DrawPlaces);
        _gizmos.Render(Outline);

        // All lies on the ground, so a sphere is its circle there, and a box its floor.
        void Outline(CommandBasedGizmos.SingleGizmos shape)
        {
            if (shape.type == CommandBasedGizmos.GizmoType.Line)
            {
                AddLine(shape.Pos, shape.Pos2, shape.color);
                return;
            }

            var isBox = shape.type == CommandBasedGizmos.GizmoType.Box;
            var (count, reach) = isBox ? (4, shape.Pos2 / MathF.Sqrt(2)) : (Corners, new Vector3(shape.Radius));

            for (var corner = 0; corner < count; corner++)
                AddLine(At(corner), At(corner + 1), shape.color);

            Vector3 At(int corner) => shape.Pos + Angles.Direction(360f * (corner + 0.5f) / count) * reach;
        }

        void AddLine(Vector3 from, Vector3 to, Color color)
        {
            var (start, end) = (view.Project(from), view.Project(to));

            if (start.Z <= CameraView.Near || end.Z <= CameraView.Near)
                return;

            var (a, b) = (start.AsVector2() * Canvas.Bounds.Max, end.AsVector2() * Canvas.Bounds.Max);
            var side = new Vector3(a.Y - b.Y, b.X - a.X, 0).Normalized().AsVector2() * (Thickness / 2);
            mesh.AddQuad(Corner(a - side), Corner(a + side), Corner(b + side), Corner(b - side));

            UiVertex Corner(Vector2 at) => new() { Position = at, Uv = uv, Color = color };
        }
    }

    private void DrawPlaces(MapMonsterSpawnContainer map)
    {
        if (!map.printGizmos)
            return;

        foreach (var unit in map.UnitsToPrint)
        {
            _gizmos.DrawSphere(unit.Object.Position, SpawnRadius, BattlePalette.Foe);
            _gizmos.DrawLine(unit.Object.Position, unit.Object.Position + unit.Object.Forward, BattlePalette.Foe);
        }
    }
}
