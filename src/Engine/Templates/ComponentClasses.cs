using System.Reflection;

namespace Engine.Templates;

/// <summary>The component classes by the names that templates call them.</summary>
internal sealed class ComponentClasses
{
    private static ComponentClasses? _latest;

    private readonly IReadOnlyList<Type> _source = TypeFinder.Classes;
    private readonly ILookup<string, Type> _byName;
    private readonly Dictionary<string, Type> _byKind = [];

    private ComponentClasses()
    {
        var components = _source.Where(type => type.IsAssignableTo(typeof(Component))).ToList();
        _byName = components.ToLookup(type => type.Name, StringComparer.OrdinalIgnoreCase);

        foreach (var type in components)
        {
            foreach (var mark in type.GetCustomAttributes<TemplateKindAttribute>())
                _byKind[mark.Kind] = type;
        }
    }

    private static ComponentClasses Latest =>
        _latest is { } known && known._source == TypeFinder.Classes ? known : _latest = new ComponentClasses();

    public static Type? OfKind(string kind) => Latest._byKind.GetValueOrDefault(kind);

    /// <summary>
    /// Finds a class by its name, case ignored; of two with one name, by the end of its full name, such as <c>Global.SoundManager</c>.
    /// </summary>
    public static Type? Find(string name)
    {
        var found = Latest._byName[name[(name.LastIndexOf('.') + 1)..]]
            .Where(type => !name.Contains('.') || $".{type.FullName}".EndsWith($".{name}", StringComparison.OrdinalIgnoreCase))
            .ToList();

        return found.Count < 2
            ? found.FirstOrDefault()
            : throw new TemplateException($"'{name}' is ambiguous; write {string.Join(" or ", found.Select(type => type.FullName))}");
    }

    public static Type Named(string name) =>
        Find(name) ?? throw new TemplateException($"there is no component class '{name}'; a plain object is <trs name=\"{name}\">");
}
