namespace Kav.Minigames.Behaviour;

/// <summary>What a node answers for one frame.</summary>
public enum NodeState
{
    RUNNING,
    SUCCESS,
    FAILURE,
}

/// <summary>One node of a behaviour tree. Values stored in a node are seen by all below it, so the root is the tree's blackboard.</summary>
public class Node
{
    private Dictionary<string, object?>? _dataDictionary;

    public Node(params ReadOnlySpan<Node> children)
    {
        foreach (var child in children)
            Attach(child);
    }

    public Node? parent { get; private set; }

    /// <summary>The last answer of a selector or sequence; an action may keep its own here.</summary>
    public NodeState State { get; protected set; }

    public Node Root => parent?.Root ?? this;

    protected List<Node> Children { get; } = [];

    public virtual NodeState Evaluate() => NodeState.FAILURE;

    public void Attach(Node child)
    {
        child.parent = this;
        Children.Add(child);
    }

    public void SetData(string key, object? value) => (_dataDictionary ??= [])[key] = value;

    /// <summary>The value in the nearest node, from this one up, that holds the key.</summary>
    public object? GetData(string key) => _dataDictionary?.TryGetValue(key, out var value) == true ? value : parent?.GetData(key);

    /// <exception cref="InvalidCastException">The value is of another type.</exception>
    public T GetData<T>(string key, T fallback) => GetData(key) is { } value ? (T)value : fallback;

    /// <summary>Removes the nearest value of that key, and answers whether there was one.</summary>
    public bool ClearData(string key) => _dataDictionary?.Remove(key) == true || parent?.ClearData(key) == true;
}

/// <summary>Gives the answer of the first child that does not fail. Every frame starts again with the first.</summary>
public sealed class Selector(params ReadOnlySpan<Node> children) : Node(children)
{
    public override NodeState Evaluate()
    {
        foreach (var child in Children)
        {
            if ((State = child.Evaluate()) != NodeState.FAILURE)
                return State;
        }

        return State = NodeState.FAILURE;
    }
}

/// <summary>Asks its children until one fails. A child that is still running does not hold up those after it.</summary>
public sealed class Sequence(params ReadOnlySpan<Node> children) : Node(children)
{
    public override NodeState Evaluate()
    {
        var result = NodeState.SUCCESS;

        foreach (var child in Children)
        {
            switch (child.Evaluate())
            {
                case NodeState.FAILURE: return State = NodeState.FAILURE;
                case NodeState.RUNNING: result = NodeState.RUNNING; break;
            }
        }

        return State = result;
    }
}

/// <summary>A leaf that succeeds while something is true, and fails otherwise.</summary>
public abstract class Condition : Node
{
    protected abstract bool Holds { get; }

    public sealed override NodeState Evaluate() => Holds ? NodeState.SUCCESS : NodeState.FAILURE;
}

/// <summary>A component that builds a behaviour tree before its first frame, and asks it in every frame while it is enabled.</summary>
public abstract class Tree : Component
{
    /// <summary>The tree's first node; none before its first frame.</summary>
    protected Node? Root { get; private set; }

    protected virtual void Init()
    {
    }

    protected abstract Node SetupTree();

    protected override void OnStarted()
    {
        Init();
        Root = SetupTree();
    }

    protected override void OnUpdate() => Root?.Evaluate();
}
