using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Templates;

/// <summary>The members of a class as templates reach them: private and inherited ones too.</summary>
internal static class Members
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, MemberInfo[]> ByType = new();

    /// <summary>All members that a template can set, those of the class itself first.</summary>
    public static MemberInfo[] All(Type type) => ByType.GetOrAdd(type, static type =>
        type == typeof(Component) || type.BaseType is null ? [] : [.. type.GetMembers(Own), .. All(type.BaseType)]);

    /// <summary>A field or a property by its name; one spelled exactly so goes before one that differs in case.</summary>
    public static MemberInfo? Find(Type type, string name)
    {
        var matches = All(type)
            .Where(member => member is FieldInfo or PropertyInfo && member.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        return matches.MaxBy(member => member.Name == name);
    }

    public static Type TypeOf(MemberInfo member) => member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    public static object? Get(MemberInfo member, object owner) =>
        member is FieldInfo field ? field.GetValue(owner) : ((PropertyInfo)member).GetValue(owner);

    public static void Set(MemberInfo member, object owner, object? value)
    {
        if (member is FieldInfo field)
            field.SetValue(owner, value);
        else
            ((PropertyInfo)member).SetValue(owner, value);
    }

    public static object New(Type type) => Activator.CreateInstance(type, nonPublic: true)!;
}
