using Engine.Graphics;

namespace Kav.Framework.Components;

/// <summary>Hides or shows an object's figure and effects, but not its sprites. It stays active, and its effects run on unseen.</summary>
public static class AbstractVisualControl
{
    public static void Hide(SceneObject target) => SetVisible(target, false);

    public static void Show(SceneObject target) => SetVisible(target, true);

    private static void SetVisible(SceneObject target, bool visible)
    {
        using var lease = ListPool<Visual>.Rent(out var visuals);

        foreach (var visual in target.AllInChildren(visuals, includeInactive: true))
            visual.Visible = visible;

        using var flatLease = ListPool<FlatVisual>.Rent(out var flats);

        foreach (var effect in target.AllInChildren(flats, includeInactive: true).Where(flat => flat is not WorldSprite))
            effect.Visible = visible;
    }
}
