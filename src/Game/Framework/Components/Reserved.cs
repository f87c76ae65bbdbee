using System.Reflection;
using Engine.Graphics;

namespace Kav.Framework.Components;

// Members that the game's fixed vocabulary names and no code here calls.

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

public sealed partial class AutoRotator
{
    /// <summary>Measures the movement from here, beginning with the next frame.</summary>
    public void InitForceForward() => (prePosition, initFrameCount) = (Object.Position, Time.Frame);
}

public partial class KavText
{
    /// <summary>Shows a text, or else the key's, with each "{name}" replaced by the property of that name.</summary>
    public void SetTextWithParameter(object? properties, string? text = null)
    {
        text ??= LookUp(this, m_BundleKey);

        if (text is null)
            return;

        foreach (var property in properties?.GetType().GetProperties(BindingFlags.Instance | BindingFlags.Public) ?? [])
            text = text.Replace($"{{{property.Name}}}", $"{property.GetValue(properties)}");

        Text = text;
    }
}

public sealed partial class MoveToTarget
{
    public void SetTargetPos(Vector3 position) => _target!.Position = position;
}

public sealed partial class TextDiagonalScaler
{
    public void SetMaterialProperty() => MarkMeshDirty();
}

public sealed partial class TimeLineTest
{
    public static Color GetRandomColor(bool fullAlpha)
    {
        var dice = Dice.Effects;
        return new(dice.NextFloat(), dice.NextFloat(), dice.NextFloat(), fullAlpha ? 1 : dice.NextFloat());
    }
}

public sealed partial class UIHeroGrade
{
    public void SetGrade(int grade)
    {
        Init();

        foreach (var (index, star) in m_HeroGradeList.Index())
        {
            if (UseSprite)
                CUIFunc.SetTexture(star, index < grade ? OnSprite : OffSprite);
            else
                CUIFunc.SetActiveByActiveSelf(star, index < grade);
        }
    }

    public void SetGradeWithAnimation(int grade) => CUIFunc.SetActiveByActiveSelf(m_HeroGradeAnimationList.FindAt(grade - 1), true);
}
