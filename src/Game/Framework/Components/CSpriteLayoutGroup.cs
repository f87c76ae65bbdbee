using Engine.Graphics;

namespace Kav.Framework.Components;

/// <summary>Spaces objects of the world evenly in a column or a row, centred on its own.</summary>
public sealed class CSpriteLayoutGroup : Component
{
    public List<SceneObject> childSpriteObject = [];
    public List<SceneObject> childDirectObject = [];

    /// <summary>Distance from one object to the next in a column.</summary>
    public float H_Gap;

    /// <summary>Distance from one object to the next in a row.</summary>
    public float W_Gap;

    public static void SetXPosition(SceneObject target, float x) => target.LocalPosition = target.LocalPosition with { X = x };

    public static void SetYPosition(SceneObject target, float y) => target.LocalPosition = target.LocalPosition with { Y = y };

    /// <summary>Gathers for the column: all active sprites on and below the object.</summary>
    public void GetSpriteRendererChildObject() =>
        childSpriteObject = Object.AllInChildren<WorldSprite>().ConvertAll(sprite => sprite.Object);

    /// <summary>Gathers for the row: the object's children, active or not.</summary>
    public void GetDirectChildObject() => childDirectObject = [.. Object.Children];

    /// <summary>The first at the top.</summary>
    public void HeightApply() => Spread(childSpriteObject, -H_Gap, SetYPosition);

    /// <summary>The first at the left.</summary>
    public void WidthApply() => Spread(childDirectObject, W_Gap, SetXPosition);

    private static void Spread(List<SceneObject> objects, float gap, Action<SceneObject, float> place)
    {
        foreach (var (index, target) in objects.Index())
            place(target, gap * (index - (objects.Count - 1) / 2f));
    }
}
