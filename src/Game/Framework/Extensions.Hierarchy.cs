namespace Kav.Framework;

public static partial class Extensions
{
    public static bool SetActive(this Component component, bool active)
    {
        component.Object.SetActive(active);
        return active;
    }

    /// <summary>Everything below it, depth first.</summary>
    public static SceneObject[] GetChildren(this SceneObject target, bool includeInactive = false) =>
        [.. target.Tree().Skip(1).Where(child => includeInactive || child.ActiveInHierarchy)];

    public static SceneObject[] GetChildren(this Component target, bool includeInactive = false) =>
        target.Object.GetChildren(includeInactive);

    public static SceneObject? Find(this Component target, string name) => target.Object.Find(name);

    public static bool HasChild(this SceneObject target) => target.Children.Count > 0;

    public static bool HasChild(this Component target) => target.Object.HasChild();

    public static bool HasParent(this SceneObject target) => target.Parent != null;

    public static bool HasParent(this Component target) => target.Object.HasParent();

    public static SceneObject? GetChild(this SceneObject target, int index) => target.Children.FindAt(index);

    public static SceneObject? GetChild(this Component target, int index) => target.Object.GetChild(index);

    public static void SetPosition(this SceneObject target, float x, float y, float z, Space space = Space.Self)
    {
        if (space == Space.Self)
            target.LocalPosition = new Vector3(x, y, z);
        else
            target.Position = new Vector3(x, y, z);
    }
}

/// <summary>What a position is measured from.</summary>
public enum Space
{
    World,
    Self,
}
