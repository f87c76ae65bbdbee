using System.Reflection;

namespace Engine.Templates;

/// <summary>
/// Fills a view's fields with the children of the same name, case ignored. Templates do this for every component they make.
/// </summary>
/// <remarks>
/// A field whose name starts with a kind (<c>txt_</c>, <c>btn_</c>) or that has a <see cref="ChildAttribute"/> must find its child unless
/// its type is nullable. A list, array or map takes the children <c>name:key</c> or <c>name@key</c>. A <c>grp_</c> field of a plain class
/// gets a new one, bound among the children of that group; an <see cref="IItemList"/> gets its item template.
/// </remarks>
public static class Binder
{
    /// <summary>Binds a view that was added after its objects were made, and logs what it misses.</summary>
    public static T Bind<T>(T view, SceneObject root) where T : class
    {
        var missing = new List<MissingChild>();
        Fill(view, new NameSearch(root), missing);

        foreach (var child in missing)
            Log.Error($"{root.Path}: {child}");

        return view;
    }

    internal static void Fill(object view, NameSearch search, List<MissingChild> missing)
    {
        foreach (var field in ViewFields.Of(view.GetType()))
        {
            if (Find(field, search, missing) is { } value)
                field.Info.SetValue(view, value);
            else if (field.IsRequired)
                missing.Add(new MissingChild(field.Info, field.Child, field.Item));
        }
    }

    private static object? Find(ViewField field, NameSearch search, List<MissingChild> missing)
    {
        if (field.Collection is null)
            return field.IsRecord
                ? Take(search.Find(field.Child, typeof(SceneObject)) as SceneObject)
                : search.Find(field.Child, field.Item);

        List<(string Key, object? Item)> entries = [.. search.Keyed(field.Child).Select(entry => (entry.Key, Take(entry.Object)))];
        return entries.Count > 0 && entries.TrueForAll(entry => entry.Item is not null) ? field.Collection.Make(entries) : null;

        object? Take(SceneObject? child)
        {
            if (child == null || !field.IsRecord)
                return NameSearch.As(child, field.Item);

            var record = Members.New(field.Item);
            (record as IItemList)?.Attach(child);

            // For a list this only tries an item, so that what its copies would miss is found before there are any.
            Fill(record is IItemList ? Members.New(field.Inside) : record, new NameSearch(child), missing);
            return record;
        }
    }
}

/// <summary>A field that found no child.</summary>
internal readonly record struct MissingChild(FieldInfo Field, string Child, Type Wanted)
{
    public override string ToString() => $"{Field.DeclaringType!.Name}.{Field.Name} finds no {Wanted.Name} called '{Child}'";
}
