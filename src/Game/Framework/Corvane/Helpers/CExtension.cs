namespace Quillmarsh.Corvane;

/// <summary>The framework's extensions of scene objects, sequences and records.</summary>
public static partial class CExtension
{
    public static void SetActiveByActiveSelf(this SceneObject target, bool active) => target.SetActive(active);

    /// <summary>Does nothing for a part that the template lacks.</summary>
    public static void SetActiveByActiveSelf(this Component? target, bool active)
    {
        if (target != null)
            target.Object.SetActive(active);
    }

    public static void SetActiveReverse(this SceneObject target) => target.SetActive(!target.ActiveSelf);

    public static void Clear(this SceneObject target) => target.DestroyChildren();

    public static Vector3 GetForwardPosition(this SceneObject target, float distance) => target.Position + target.Forward * distance;

    public static string GetFullPath(this SceneObject target) => target.GetObjectPath();

    public static void ForAll<T>(this IEnumerable<T> sequence, Action<T> action)
    {
        foreach (var item in sequence)
            action(item);
    }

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
