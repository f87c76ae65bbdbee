namespace Engine.Objects;

public sealed partial class SceneObject
{
    private readonly List<SceneObject> _children = [];
    private Scene _rootOf;

    public SceneObject? Parent { get; private set; }

    /// <summary>The objects directly below this one. Later ones are drawn over earlier ones.</summary>
    public ReadOnlyList<SceneObject> Children => new(_children);

    public SceneObject Root => Parent?.Root ?? this;

    public Scene Scene => Root._rootOf;

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            if (!IsAlive)
                return;

            Siblings.Remove(this);
            Siblings.Insert(Math.Clamp(value, 0, Siblings.Count), this);
            Parent?.Tell(Hook.ChildrenChanged);
        }
    }

    /// <summary>Tells those who hear of a new parent whether this is the object that moved, and how.</summary>
    internal Movement Moving { get; private set; }

    private List<SceneObject> Siblings => Parent?._children ?? _rootOf.RootList;

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    public bool IsBelow(SceneObject ancestor) => Parent is not null && (ReferenceEquals(Parent, ancestor) || Parent.IsBelow(ancestor));

    /// <summary>Makes it the last child of <paramref name="parent"/>, or with null a root of the scene it is in.</summary>
    /// <param name="keepWorldPlacement">Whether it stays where it is in the world. Otherwise it keeps its local values.</param>
    public void SetParent(SceneObject? parent, bool keepWorldPlacement = false)
    {
        if (!IsAlive || ReferenceEquals(parent, Parent))
            return;

        ObjectDisposedException.ThrowIf(parent is { IsAlive: false }, parent!);

        if (parent is not null && (parent == this || parent.IsBelow(this)))
            throw new InvalidOperationException($"{Path} cannot become a child of its own descendant {parent.Path}.");

        Move(parent, Scene, keepWorldPlacement);
    }

    /// <summary>Makes it a root that no scene change destroys.</summary>
    public void KeepAcrossScenes() => MoveToScene(Loop.Scenes.Persistent);

    public void MoveToScene(Scene scene)
    {
        if (IsAlive && (Parent is not null || _rootOf != scene))
            Move(null, scene, keepWorldPlacement: true);
    }

    private void Move(SceneObject? parent, Scene scene, bool keepWorldPlacement)
    {
        var (position, rotation, scale) = (Position, Rotation, Scale);
        var former = Parent;

        Detach();
        _rootOf = scene;
        Attach(parent);

        if (keepWorldPlacement)
            (Position, Rotation, Scale) = (position, rotation, scale);

        former?.Tell(Hook.ChildrenChanged);
        parent?.Tell(Hook.ChildrenChanged);
        Moving = keepWorldPlacement ? Movement.InPlace : Movement.WithLocalValues;
        TellTree(Hook.ParentChanged);
        Moving = Movement.None;
        RefreshActivity([this]);
    }

    private void Attach(SceneObject? parent)
    {
        Parent = parent;
        Siblings.Add(this);
    }

    private void Detach()
    {
        // From the back: what is thrown away is mostly what came last.
        Siblings.RemoveAt(Siblings.LastIndexOf(this));
        Parent = null;
    }

    private void TellTree(Hook hook)
    {
        Tell(hook);

        for (var index = 0; index < _children.Count; index++)
            _children[index].TellTree(hook);
    }
}

internal enum Movement
{
    None,
    WithLocalValues,
    InPlace,
}
