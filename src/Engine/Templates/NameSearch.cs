namespace Engine.Templates;

/// <summary>
/// The objects below one, by name with case ignored: its own scope first, then parts and groups, then nested views, never items.
/// </summary>
internal sealed class NameSearch(SceneObject root)
{
    // Listed at the first question, since most elements never ask for another.
    private List<(SceneObject Object, Scope Behind)> Found => field ??= [.. Below(root, Scope.None, []), (root, Scope.Item)];

    public static bool IsReference(Type type) => type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component)) || type.IsInterface;

    /// <summary>An object itself, or its component of that type.</summary>
    public static object? As(SceneObject? target, Type type) => type == typeof(SceneObject) ? target : target?.Get(type);

    /// <summary>
    /// Looks below the object, then below each one above it in its template. A dot is the object itself; slashes make a path.
    /// </summary>
    public object? Around(string name, Type type)
    {
        if (name == ".")
            return As(root, type);

        var isOutermost = root.Origin?.Owner is null || root.Parent == null;
        return Find(name, type) ?? (isOutermost ? null : new NameSearch(root.Parent!).Around(name, type));
    }

    public object? Find(string name, Type type)
    {
        if (name.Contains('/') && name.Split('/', 2) is [var head, var rest])
            return Find(head, typeof(SceneObject)) is SceneObject step ? new NameSearch(step).Find(rest, type) : null;

        (object? Match, Scope Behind) best = default;

        foreach (var (candidate, behind) in Found)
        {
            if ((best.Match is null || behind < best.Behind) && candidate.Name.Equals(name, StringComparison.OrdinalIgnoreCase)
                && As(candidate, type) is { } match)
                best = (match, behind);
        }

        return best.Match;
    }

    /// <summary>The children called <c>name:key</c> or <c>name@key</c>: by number if all keys are numbers, else as they stand.</summary>
    public List<(string Key, SceneObject Object)> Keyed(string name)
    {
        var matches = Found.FindAll(entry => entry.Object != root && IsKeyed(entry.Object.Name, name));
        var nearest = matches.Select(entry => entry.Behind).DefaultIfEmpty().Min();
        var keyed = matches.Where(entry => entry.Behind == nearest)
            .Select(entry => (Key: entry.Object.Name[(name.Length + 1)..], entry.Object)).ToList();
        return keyed.TrueForAll(entry => int.TryParse(entry.Key, out _)) ? [.. keyed.OrderBy(entry => int.Parse(entry.Key))] : keyed;
    }

    public static bool IsKeyed(string candidate, string name) =>
        candidate.Length > name.Length && candidate[name.Length] is ':' or '@'
            && candidate.StartsWith(name, StringComparison.OrdinalIgnoreCase);

    private List<(SceneObject, Scope)> Below(SceneObject parent, Scope behind, List<(SceneObject, Scope)> found)
    {
        foreach (var child in parent.Children)
        {
            var own = child.Origin?.Owner is null ? behind : ScopesBetween(child.Origin);
            found.Add((child, own));

            if (child.Origin?.Scope != Scope.Item)
                Below(child, own, found);
        }

        return found;
    }

    /// <summary>The strongest border between an element's name and the scope of the search.</summary>
    private Scope ScopesBetween(TemplateNode node)
    {
        var strongest = Scope.None;

        for (var owner = node.Owner; owner is not null && owner != root.Origin && owner != root.Origin?.Owner; owner = owner.Owner)
            strongest = owner.Scope > strongest ? owner.Scope : strongest;

        return strongest;
    }
}
