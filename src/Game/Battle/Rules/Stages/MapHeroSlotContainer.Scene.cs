using System.Text.Json;
using Kav.Framework.Json;

namespace Kav.Battle.Rules;

// The slots as objects of a map scene: each child is one, named by its index.
public sealed partial class MapHeroSlotContainer : Component
{
    private static readonly JsonSerializerOptions Indented = new(GameJson.Options) { WriteIndented = true };

    public string ToJson(bool isPretty)
    {
        var slots = Object.Children.Select(child => new MapHeroSlotData
        {
            idx = int.TryParse(child.Name, out var index) ? index : throw new FormatException("ERR wrong idx"),
            x = child.Position.X,
            z = child.Position.Z,
            yRot = MapPlacement.FacingOf(child),
        });

        return isPretty ? JsonSerializer.Serialize(slots.ToList(), Indented) : ToJson(slots);
    }

    /// <summary>Replaces the children by the slots of the text. A text that cannot be read changes nothing.</summary>
    public void ToSceneObjects(string json)
    {
        var slots = Read(json);

        MapPlacement.Empty(Object);
        slots.ForEach(slot => MapPlacement.Place($"{slot.idx}", Object, slot.x, slot.z, slot.yRot));
    }
}

/// <summary>How the authoring objects of a map stand on its ground.</summary>
internal static class MapPlacement
{
    private const float FullTurn = 360;

    /// <summary>The way an object faces, in degrees from 0 up to 360.</summary>
    public static float FacingOf(SceneObject target) => (target.Yaw % FullTurn + FullTurn) % FullTurn;

    public static SceneObject Place(string name, SceneObject parent, float x, float z, float yaw) =>
        new(name, parent) { Position = new Vector3(x, 0, z), Yaw = yaw };

    public static void Empty(SceneObject container) => container.Children.ToList().ForEach(child => child.DestroyNow());
}
