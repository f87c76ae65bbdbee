using Engine.Assets;
using Engine.Graphics;
using Engine.Tests;
using Kav.Battle.Scene;

namespace Game.Tests.Graphics;

public sealed class ArenaTests : EngineTest
{
    [Theory]
    [InlineData(4 / 3f)]
    [InlineData(22 / 9f)]
    public void However_far_a_fight_spreads_its_ground_ends_in_the_picture_only_where_something_carries_it(float aspect)
    {
        foreach (var entry in AssetStore.Current.Catalogue.OfType(nameof(ArenaModel)))
        {
            var arena = AssetStore.Current.Load<ArenaModel>(entry);

            foreach (var layout in arena.Layouts)
            {
                // With heroes in opposite corners of the field, the camera stands about here.
                var eye = new Vector3(layout.Field.X / 2 + 45, 11, 5);
                var view = new CameraView(eye, CameraLerpData.Diagonal.Turn, CameraView.HalfHeightOf(35), aspect);
                var goesOn = ShowsGround(-1) && ShowsGround(0) && ShowsGround(1);
                Assert.True(goesOn || HasFoundation(arena, layout), $"{entry.Address} {layout.Field}");

                bool ShowsGround(float across)
                {
                    var (origin, direction) = view.RayThrough(new Vector2(across, -1));
                    var ground = origin - direction * (origin.Y / direction.Y);
                    return Covers(layout.Floor, ground) || (layout.ApronBefore(eye) is { } apron && Covers(apron, ground));
                }
            }
        }
    }

    private static bool Covers(Vector4 area, Vector3 point) =>
        point.X >= area.X && point.Z >= area.Y && point.X <= area.Z && point.Z <= area.W;

    private static bool HasFoundation(ArenaModel arena, ArenaLayout layout) => layout.Placements.Any(placed =>
        arena.Props[placed.Prop].Vertices.Select(vertex => Vector3.Transform(vertex.Position, placed.Placement))
            .Any(point => point.Y < -0.4f && MathF.Abs(point.X - layout.Floor.Z) < 0.2f));
}
