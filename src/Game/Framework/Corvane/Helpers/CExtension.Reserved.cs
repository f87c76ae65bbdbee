namespace Quillmarsh.Corvane;

// Members that the game's fixed vocabulary names and no code here calls.

public static partial class CExtension
{
    public static void InitTransform(this SceneObject target) => target.ResetPlacement();

    public static void InitTransform(this Component target) => target.Object.ResetPlacement();

    public static void SetParentSame(this SceneObject target, SceneObject sibling) =>
        target.SetParent(sibling.Parent, keepWorldPlacement: true);

    public static SceneObject AddChild(this SceneObject parent, SceneObject child)
    {
        child.SetParent(parent, keepWorldPlacement: true);
        return child;
    }

    public static void ClearChildren(this SceneObject target) => target.DestroyChildren();

    /// <summary>Itself or the first object below it of exactly that name, inactive ones included.</summary>
    public static SceneObject? GetChildObjectByName(this SceneObject root, string name) => root.FindByName(name);

    public static SceneObject? GetChildTransformByName(this SceneObject root, string name) => root.FindByName(name);

    /// <summary>"1.5|0|-2"</summary>
    public static string ToData(this Vector3 vector) =>
        string.Join('|', new[] { vector.X, vector.Y, vector.Z }.Select(part => Math.Abs(part) < 0.001f ? 0 : part));

    public static T? TryGetRamdom<T>(this IReadOnlyList<T> list) => list.RandOrDefault();

    /// <inheritdoc cref="To"/>
    public static T Populate<T>(object source)
        where T : class, new() => To<T>(source);

    public static T? CopyComponent<T>(this Component from, SceneObject target)
        where T : Component => CopyPublic(from, target.Add(from.GetType()), member => member.DeclaringType != typeof(Component)) as T;
}
