using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Templates;

/// <summary>Binds a field to the child of this name instead of its own; slashes make a path.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ChildAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>A plain class that copies an item template. Its first type argument is what each copy is bound to.</summary>
public interface IItemList
{
    void Attach(SceneObject item);
}

/// <summary>A field that the binder fills.</summary>
/// <param name="Item">The field's type, or that of its items if it is a collection.</param>
internal sealed record ViewField(FieldInfo Info, string Child, Type Item, Collection? Collection, bool IsRequired)
{
    /// <summary>A plain class whose own fields are bound among the children of a group.</summary>
    public bool IsRecord => !NameSearch.IsReference(Item);

    /// <summary>The class whose fields name the children of a record's element.</summary>
    public Type Inside => Item.IsAssignableTo(typeof(IItemList)) ? Item.GenericTypeArguments[0] : Item;
}

/// <summary>Which fields of a class are bound.</summary>
internal static class ViewFields
{
    private static readonly ConcurrentDictionary<Type, ViewField[]> ByType = new();

    public static ViewField[] Of(Type type) => ByType.GetOrAdd(type, static type =>
    {
        var nullability = new NullabilityInfoContext();

        return
        [
            .. Members.All(type).OfType<FieldInfo>()
                .Where(field => field.DeclaringType!.Assembly != typeof(ViewFields).Assembly)
                .Select(field => Describe(field, nullability)).OfType<ViewField>(),
        ];
    });

    /// <summary>Tells the elements below a view which classes its fields want of them.</summary>
    public static void NoteWishes(TemplateNode view)
    {
        foreach (var type in view.Classes)
            NoteWishes(view, type);
    }

    private static void NoteWishes(TemplateNode scope, Type type)
    {
        var below = scope.Tree().ToList();

        foreach (var field in Of(type))
        {
            var name = field.Child[(field.Child.LastIndexOf('/') + 1)..];

            foreach (var node in below.Where(node => node.Name.Equals(name, StringComparison.OrdinalIgnoreCase)
                || NameSearch.IsKeyed(node.Name, name)))
            {
                if (!field.IsRecord)
                    node.Wanted.Add(field.Item);
                else if (node != scope)
                    NoteWishes(node, field.Inside);
            }
        }
    }

    private static ViewField? Describe(FieldInfo field, NullabilityInfoContext nullability)
    {
        var child = field.GetCustomAttribute<ChildAttribute>()?.Name;
        var isDeclared = child is not null || Kinds.IsElementName(field.Name);
        var collection = Collection.Of(field.FieldType);
        var item = collection?.Item ?? field.FieldType;
        var isRecord = item.IsClass && item != typeof(string)
            && (child is not null || item.IsAssignableTo(typeof(IItemList))
                || field.Name.StartsWith($"{Kinds.Group}_", StringComparison.Ordinal));

        // Any other reference with a plain name is bound if there happens to be such a child, and never missed.
        var isPlainReference = NameSearch.IsReference(field.FieldType) && char.IsLetter(field.Name[0]);
        var isBound = isDeclared ? NameSearch.IsReference(item) || isRecord : isPlainReference;

        if (!isBound)
            return null;

        var isRequired = isDeclared && nullability.Create(field).ReadState == NullabilityState.NotNull;
        return new ViewField(field, child ?? field.Name, item, collection, isRequired);
    }
}
