namespace Engine.Templates;

/// <summary>Makes objects from templates. Fields are bound and the parent is set before any hook runs.</summary>
public static class Template
{
    /// <summary>Makes a template's objects, named like its file.</summary>
    /// <param name="active">With false no hook runs until the caller activates it.</param>
    /// <exception cref="TemplateException">There is no such template, or it is no XML. Lesser faults are logged and left out.</exception>
    public static SceneObject Instantiate(string address, SceneObject? parent = null, bool active = true)
    {
        var node = TemplateLibrary.Current.Get(address);
        var made = new TemplateBuilder().Build(node, parent);
        made.SetActive(active && node.IsShown);
        return made;
    }

    /// <summary>Makes a template's objects and answers the view on their root.</summary>
    public static TView Instantiate<TView>(string address, SceneObject? parent = null) where TView : class =>
        ViewOf<TView>(Instantiate(address, parent));

    /// <summary>
    /// Makes only one child of a template's root, inactive, for what many objects could show and few do. Null if none has that name.
    /// </summary>
    public static SceneObject? InstantiateChild(string address, string name, SceneObject parent) =>
        TemplateLibrary.Current.Get(address).Children.Find(child => child.Name == name) is { } node
            ? new TemplateBuilder().Build(node, parent)
            : null;

    public static bool Exists(string? address) => address is not null && TemplateLibrary.Current.Has(address);

    /// <summary>Whether the object is an item template, which is never shown itself, and not one of its copies.</summary>
    public static bool IsItem(SceneObject candidate) => candidate.Origin is { Scope: Scope.Item } && candidate.Original is null;

    /// <summary>Makes any object that came from a template once more, looking as it does now, and active.</summary>
    /// <remarks>Placement, views' own fields and whatever code has added start as the template has them.</remarks>
    /// <param name="parent">Without one, the copy follows the original and its earlier copies.</param>
    public static SceneObject Copy(SceneObject original, SceneObject? parent = null, bool active = true)
    {
        var node = original.Origin ?? throw new TemplateException($"{original.Path} was not made from a template, so it cannot be copied.");
        var copy = new TemplateBuilder().Build(node, parent ?? original.Parent);
        (copy.Name, copy.Original) = (original.Name, original);
        CopiedState.TakeOver(original, copy);

        if (parent is null && original.Parent is { } home)
            copy.SiblingIndex = home.Children.Last(child => child == original || (child.Original == original && child != copy))
                .SiblingIndex + 1;

        copy.SetActive(active);
        return copy;
    }

    /// <inheritdoc cref="Copy"/>
    public static TView Copy<TView>(SceneObject original, SceneObject? parent = null) where TView : class =>
        ViewOf<TView>(Copy(original, parent));

    /// <summary>
    /// Shows one copy of an item template for each record. Earlier copies are used again, and those left over are hidden.
    /// </summary>
    public static void Repeat<TRecord>(SceneObject item, IEnumerable<TRecord> records, Action<SceneObject, TRecord> show)
    {
        var spare = new Queue<SceneObject>(item.Parent!.Children.Where(child => child.Original == item));

        foreach (var record in records)
        {
            var copy = spare.TryDequeue(out var old) ? old : Copy(item);
            copy.SetActive(true);
            show(copy, record);
        }

        foreach (var copy in spare)
            copy.SetActive(false);
    }

    /// <summary>Loads a template as a scene. The children of a <c>scene</c> element become its roots.</summary>
    public static Scene LoadScene(string address, LoadMode mode = LoadMode.Single)
    {
        var node = TemplateLibrary.Current.Get(address);

        return SceneManager.Current.Load(node.Name, mode, () =>
        {
            var holder = Instantiate(address);

            if (node.Kind != Kinds.Scene)
                return;

            foreach (var root in holder.Children.ToList())
                root.SetParent(null);

            if (holder.Components.Count == 0)
                holder.Destroy();
        });
    }

    private static TView ViewOf<TView>(SceneObject made) where TView : class =>
        made.Get<TView>() ?? throw new TemplateException(
            $"{made.Path} has no {typeof(TView).Name}: name the file after it, or write is=\"{typeof(TView).Name}\".");
}

/// <summary>A template that cannot be used as it is written.</summary>
public sealed class TemplateException(string message, Exception? cause = null) : Exception(message, cause);
