using System.Collections.Concurrent;
using System.Reflection;

namespace Quillmarsh.Corvane;

public static partial class CExtension
{
    private const BindingFlags PublicMembers = BindingFlags.Instance | BindingFlags.Public;

    private static readonly ConcurrentDictionary<Type, FieldInfo[]> FieldsByType = new();

    private static readonly Type[] PlainKinds =
    [
        typeof(long), typeof(int), typeof(string), typeof(bool), typeof(DateTime), typeof(double), typeof(decimal),
        typeof(List<string>), typeof(string[]),
    ];

    private static readonly HashSet<Type> CopiedKinds = [.. PlainKinds, typeof(int[]), typeof(long[]), typeof(bool[])];
    private static readonly HashSet<Type> ReportedKinds = [.. PlainKinds, typeof(float)];

    /// <summary>
    /// Takes over the plain fields of another record of its type. Enumerations, floats, maps and nested records stay as they are,
    /// and so does a text, list or array that is null here.
    /// </summary>
    public static void CopyFrom<T>(this T instance, T source)
        where T : class
    {
        foreach (var field in FieldsOf(instance))
        {
            if (CopiedKinds.Contains(field.FieldType) && field.GetValue(instance) is not null)
                field.SetValue(instance, field.GetValue(source));
        }
    }

    /// <summary>A record's plain fields by name, for the log.</summary>
    public static string ReportAllProperties(this object? instance, bool singleLine = false)
    {
        var lines = (instance is null ? [] : FieldsOf(instance))
            .Where(field => field.FieldType.IsEnum || ReportedKinds.Contains(field.FieldType))
            .Select(field => (Name: NameOf(field), Value: field.GetValue(instance)))
            .Where(line => line.Value is not null)
            .ToList();

        var width = singleLine || lines.Count == 0 ? 0 : lines.Max(line => line.Name.Length);

        return string.Join(
            singleLine ? ", " : Environment.NewLine, lines.Select(line => $"{line.Name.PadRight(width)}: {TextOf(line.Value)}"));
    }

    /// <summary>A deep copy: the record's own, or else one made through JSON, which leaves private fields out.</summary>
    public static T Clone<T>(T src)
        where T : class => (T)(src is ICloneable own ? own.Clone() : NetFunction.ToObject(NetFunction.ToJson(src), src.GetType())!);

    /// <summary>A new record with the values of all public members that it shares by name with the source.</summary>
    public static T To<T>(object source)
        where T : class, new() => CopyPublic(source, new T(), _ => true);

    private static FieldInfo[] FieldsOf(object record) =>
        FieldsByType.GetOrAdd(record.GetType(), static type => type.GetFields(PublicMembers | BindingFlags.NonPublic));

    // The field behind an automatic property is called "<Name>k__BackingField".
    private static string NameOf(FieldInfo field) => field.Name.TrimStart('<').Split('>')[0];

    private static string TextOf(object? value) => value is IEnumerable<string> texts ? string.Join(", ", texts) : $"{value}";

    private static T CopyPublic<T>(object source, T target, Func<MemberInfo, bool> wanted)
        where T : class
    {
        foreach (var member in source.GetType().GetMembers(PublicMembers).Where(wanted))
        {
            var isIndexer = (member as PropertyInfo)?.GetIndexParameters().Length > 0;

            if (member is not (FieldInfo or PropertyInfo { GetMethod.IsPublic: true }) || isIndexer)
                continue;

            if (target.GetType().GetField(member.Name) is { IsInitOnly: false } field)
                field.SetValue(target, ValueOf(member, source));
            else if (target.GetType().GetProperty(member.Name, []) is { SetMethod.IsPublic: true } property)
                property.SetValue(target, ValueOf(member, source));
        }

        return target;
    }

    private static object? ValueOf(MemberInfo member, object owner) =>
        member is FieldInfo field ? field.GetValue(owner) : ((PropertyInfo)member).GetValue(owner);
}
