namespace Engine.Scenes;

/// <summary>A set of root objects that are loaded and dropped together.</summary>
public sealed class Scene
{
    internal Scene(string name, bool isLoaded) => (Name, IsLoaded) = (name, isLoaded);

    public string Name { get; }

    /// <summary>Whether the scene is whole: not while it is being put together, nor once it is dropped.</summary>
    public bool IsLoaded { get; internal set; }

    /// <summary>The objects without a parent, in order, inactive ones included.</summary>
    public ReadOnlyList<SceneObject> Roots => new(RootList);

    internal List<SceneObject> RootList { get; } = [];

    /// <summary>The root of that name, made on first use: a home for loose objects such as effects.</summary>
    public SceneObject RootNamed(string name)
    {
        foreach (var root in RootList)
        {
            if (root.Name == name)
                return root;
        }

        var made = new SceneObject(name);
        made.MoveToScene(this);
        return made;
    }

    public override string ToString() => Name;

    internal void Clear()
    {
        while (RootList.Count > 0)
            RootList[^1].Destroy();
    }
}

/// <summary>What becomes of the loaded scenes when another comes.</summary>
public enum LoadMode
{
    /// <summary>Drops every other scene, additive ones too.</summary>
    Single,
    Additive,
}
