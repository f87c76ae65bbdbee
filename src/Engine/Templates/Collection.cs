using System.Collections;

namespace Engine.Templates;

/// <summary>A type of array, list or map that templates can fill.</summary>
/// <param name="Key">None for arrays and lists.</param>
internal sealed record Collection(Type Type, Type? Key, Type Item)
{
    public static Collection? Of(Type type)
    {
        if (type.IsArray)
            return new Collection(type, null, type.GetElementType()!);

        if (type == typeof(string) || !type.IsAssignableTo(typeof(IEnumerable)) || type.IsAssignableTo(typeof(Component)))
            return null;

        var generic = type;

        while (generic is { IsGenericType: false })
            generic = generic.BaseType;

        return generic?.GenericTypeArguments switch
        {
            [var item] => new Collection(type, null, item),
            [var key, var item] => new Collection(type, key, item),
            _ => null,
        };
    }

    /// <summary>Makes one of items in their order; the keys count only for a map.</summary>
    public object Make(IReadOnlyList<(string Key, object? Item)> entries)
    {
        if (Key is not null)
        {
            var map = (IDictionary)Members.New(Type.IsInterface ? typeof(Dictionary<,>).MakeGenericType(Key, Item) : Type);

            foreach (var (key, item) in entries)
                map.Add(PlainValues.Read(Key, key), item);

            return map;
        }

        var array = Array.CreateInstance(Item, entries.Count);

        for (var index = 0; index < entries.Count; index++)
            array.SetValue(entries[index].Item, index);

        if (Type.IsInstanceOfType(array))
            return array;

        var list = (IList)Members.New(Type);

        foreach (var item in array)
            list.Add(item);

        return list;
    }
}
