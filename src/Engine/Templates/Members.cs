using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Templates;

/// <summary>Lets templates set a member that is not public, or call a method from a <c>state</c>.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method)]
public sealed class TemplateMemberAttribute : Attribute;

/// <summary>The members of a class as templates reach them: inherited ones too, but none of .NET's own.</summary>
/// <remarks>
/// Templates may come from a server. They set what is public, what refers to elements (as the binder fills it too), and what is marked
/// with <see cref="TemplateMemberAttribute"/>; they call only what is marked.
/// </remarks>
internal static class Members
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, MemberInfo[]> ByType = new();
    private static readonly ConcurrentDictionary<Type, MethodInfo[]> Called = new();

    /// <summary>All members of a class of the engine or the game, those of the class itself first.</summary>
    public static MemberInfo[] All(Type type) => ByType.GetOrAdd(type, static type =>
        type == typeof(Component) || type.BaseType is null || !TypeFinder.BuildsOnEngine(type.Assembly)
            ? []
            : [.. type.GetMembers(Own), .. All(type.BaseType)]);

    /// <summary>The methods that a template's states may call.</summary>
    public static MethodInfo[] Callable(Type type) =>
        Called.GetOrAdd(type, static type => [.. All(type).OfType<MethodInfo>().Where(IsMarked)]);

    /// <summary>
    /// A field or a property that templates may set, by its name; one spelled exactly so goes before one that differs in case.
    /// </summary>
    public static MemberInfo? Find(Type type, string name)
    {
        var matches = All(type).Where(member => member.Name.Equals(name, StringComparison.OrdinalIgnoreCase) && IsSettable(member));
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

    private static bool IsSettable(MemberInfo member) => member switch
    {
        FieldInfo { IsInitOnly: true } or PropertyInfo { SetMethod: null } => false,
        FieldInfo { IsPublic: true } or PropertyInfo { SetMethod.IsPublic: true } => true,
        FieldInfo or PropertyInfo => IsMarked(member) || RefersToElements(member),
        _ => false,
    };

    private static bool IsMarked(MemberInfo member) => member.IsDefined(typeof(TemplateMemberAttribute));

    private static bool RefersToElements(MemberInfo member) =>
        member.DeclaringType!.Assembly != typeof(Members).Assembly
        && NameSearch.IsReference(Collection.Of(TypeOf(member))?.Item ?? TypeOf(member));
}
