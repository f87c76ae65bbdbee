namespace Quillmarsh.Corvane;

/// <summary>The framework's extensions of scene objects, sequences and records.</summary>
public static partial class CExtension
{
    public static void InitTransform(this SceneObject target) => target.ResetPlacement();

    public static void InitTransform(this Component target) => target.Object.ResetPlacement();

    public static void SetActiveByActiveSelf(this SceneObject target, bool active) => target.SetActive(active);

    /// <summary>Does nothing for a part that the template lacks.</summary>
    public static void SetActiveByActiveSelf(this Component? target, bool active)
    {
        if (target != null)
            target.Object.SetActive(active);
    }

    public static void SetActiveReverse(this SceneObject target) => target.SetActive(!target.ActiveSelf);

    public static void SetParentSame(this SceneObject target, SceneObject sibling) =>
        target.SetParent(sibling.Parent, keepWorldPlacement: true);

    public static SceneObject AddChild(this SceneObject parent, SceneObject child)
    {
        child.SetParent(parent, keepWorldPlacement: true);
        return child;
    }

    public static void ClearChildren(this SceneObject target) => target.DestroyChildren();

    public static void Clear(this SceneObject target) => target.DestroyChildren();

    /// <summary>Itself or the first object below it of exactly that name, inactive ones included.</summary>
    public static SceneObject? GetChildObjectByName(this SceneObject root, string name) => root.FindByName(name);

    public static SceneObject? GetChildTransformByName(this SceneObject root, string name) => root.FindByName(name);

    public static Vector3 GetForwardPosition(this SceneObject target, float distance) => target.Position + target.Forward * distance;

    public static string GetFullPath(this SceneObject target) => target.GetObjectPath();

    /// <summary>"1.5|0|-2"</summary>
    public static string ToData(this Vector3 vector) =>
        string.Join('|', new[] { vector.X, vector.Y, vector.Z }.Select(part => Math.Abs(part) < 0.001f ? 0 : part));

    public static void ForAll<T>(this IEnumerable<T> sequence, Action<T> action)
    {
        foreach (var item in sequence)
            action(item);
    }

    public static T? TryGetRamdom<T>(this IReadOnlyList<T> list) => list.RandOrDefault();

    public static T[] Concat<T>(T[] x, T[] y)
    {
        ArgumentNullException.ThrowIfNull(x);
        ArgumentNullException.ThrowIfNull(y);

        return y.Length == 0 ? x : [.. x, .. y];
    }

    /// <summary>"HERO_GEAR_IDX" becomes "HeroGearIdx".</summary>
    public static string ToPascalCase(this string word) => string.Concat(
        word.Split('_', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            .Select(part => char.ToUpperInvariant(part[0]) + part[1..].ToLowerInvariant()));
}
