using Engine.Assets.Pictures;

namespace Kav.Framework;

// Members that the game's fixed vocabulary names and no code here calls.

public static partial class Extensions
{
    public static Vector2 DegToVector(this float degrees) => float.DegreesToRadians(degrees).RadToVector();

    /// <summary>The body of a routine that waits for the task.</summary>
    public static Func<Routine, Task> AsRoutine(this Task task) => task.For;

    /// <summary>Whether it, or a rectangle above it, has a name that starts so.</summary>
    public static bool InParentPrefix(this Component component, string prefix)
    {
        for (var node = component.Object; node != null; node = node.Parent)
        {
            if (node.HasComponent<UiRect>() && node.Name.StartsWith(prefix))
                return true;
        }

        return false;
    }

    public static void ScrollToChild(this ScrollView view, int childIndex, int childCount, bool alignToLast = false)
    {
        var share = view.GetChildNormalizedPosition(childIndex, childCount, alignToLast);

        // Vertical positions count from the bottom, children from the top.
        if (view.Horizontal)
            view.HorizontalPosition = share;
        else
            view.VerticalPosition = 1 - share;
    }

    public static Picture ConvertTextureToSprite(this PicturePage texture) => Picture.Of(texture, nameof(texture));

    public static List<T> GetComponentsByContainsName<T>(this Component target, string name, bool includeInactive = true)
        where T : Component => Named<T>(target.Object, includeInactive, own => own.Contains(name, AnyCase));

    /// <summary>The components below it whose object's name starts with one of the names.</summary>
    public static List<T> GetComponentsByContainsAnyName<T>(this Component target, IEnumerable<string> names, bool includeInactive = true)
        where T : Component => Named<T>(target.Object, includeInactive, own => names.Any(name => own.StartsWith(name, AnyCase)));

    public static List<T> GetComponentsInDirectChildren<T>(this Component target)
        where T : class => [.. target.Object.Children.Select(child => child.Get<T>()).OfType<T>()];

    public static T SafeGetComponent<T>(this SceneObject target)
        where T : Component, new() => target.GetOrAdd<T>();

    public static T SafeGetComponent<T>(this Component target)
        where T : Component, new() => target.Object.GetOrAdd<T>();

    public static SceneObject[] GetChildrenWithoutGrandchildren(this SceneObject target) => [.. target.Children];

    public static SceneObject[] GetChildrenWithoutGrandchildren(this Component target) => [.. target.Object.Children];

    public static SceneObject? FindObject(this SceneObject target, string name) => target.Find(name);

    public static SceneObject? FindObject(this Component target, string name) => target.Object.Find(name);

    public static void SetParentEx(
        this SceneObject target, SceneObject? parent, Vector3 localPosition = default, Vector3? localScale = null)
    {
        target.SetParent(parent);
        (target.LocalPosition, target.LocalRotation, target.LocalScale) = (localPosition, Quaternion.Identity, localScale ?? Vector3.One);
    }

    public static SceneObject? GetParent(this SceneObject target) => target.Parent;

    public static SceneObject? GetParent(this Component target) => target.Object.Parent;

    public static SceneObject GetRoot(this SceneObject target) => target.Root;

    public static SceneObject GetRoot(this Component target) => target.Object.Root;

    public static Vector2 RadToVector(this float radians) => new(MathF.Cos(radians), MathF.Sin(radians));

    /// <summary>How far along, from 0 to 1, a view of equal children must scroll to start with one of them, or to end with it.</summary>
    /// <param name="childIndex">Counted from 1.</param>
    public static float GetChildNormalizedPosition(this ScrollView view, int childIndex, int childCount, bool alignToLast = false)
    {
        var axis = view.Horizontal ? 0 : 1;
        view.Rect.LayOut();

        var (content, viewport) = (view.Content.Size[axis], view.Viewport.Size[axis]);
        var item = content / childCount;
        var offset = item * (childIndex - 1) - (alignToLast ? viewport - item : 0);

        return content > viewport ? Math.Clamp(offset / (content - viewport), 0, 1) : 0;
    }
}
