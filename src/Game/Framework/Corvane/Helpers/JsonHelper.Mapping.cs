using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Quillmarsh.Corvane;

public static partial class JsonHelper
{
    /// <summary>
    /// Builds a value from a node, converting freely between texts, numbers and flags. An object fills, by their exact names, public
    /// fields, fields marked <see cref="JsonIncludeAttribute"/> and writable public properties. An array fills arrays and lists only.
    /// </summary>
    /// <param name="hint">The name of the member that is being filled, for the message of an error.</param>
    public static object? ToObject(JsonNode? node, Type type, string? hint = null) => node switch
    {
        JsonValue value => MapValue(ContentOf(value), Nullable.GetUnderlyingType(type) ?? type),
        JsonArray items => MapItems(items, type, hint),
        JsonObject members => MapMembers(members, Nullable.GetUnderlyingType(type) ?? type),
        _ => null,
    };

    /// <inheritdoc cref="ToObject(JsonNode, Type, string)"/>
    public static T? ToObject<T>(JsonNode? node) => node is null ? default : (T?)ToObject(node, typeof(T));

    /// <summary>Maps a node that is known to be there, so that null is JSON's null, which a plain value cannot hold.</summary>
    internal static object? MapChild(JsonNode? child, Type type, string? hint) =>
        child is null && type.IsValueType && Nullable.GetUnderlyingType(type) is null
            ? throw new InvalidCastException($"{hint ?? "The value"} is null, which a {type.Name} cannot be.")
            : ToObject(child, type, hint);

    private static object ContentOf(JsonValue value) => value.GetValueKind() switch
    {
        JsonValueKind.String => value.Deserialize<string>()!,
        JsonValueKind.Number when long.TryParse(value.ToJsonString(), CultureInfo.InvariantCulture, out var whole) => whole,
        JsonValueKind.Number => value.Deserialize<double>(),
        var kind => kind == JsonValueKind.True,
    };

    private static object MapValue(object content, Type type) =>
        !type.IsEnum ? Convert.ChangeType(content, type, CultureInfo.InvariantCulture)
        : content is string name ? Enum.Parse(type, name, ignoreCase: true)
        : Enum.ToObject(type, Convert.ToInt64(content, CultureInfo.InvariantCulture));

    private static IList? MapItems(JsonArray items, Type type, string? hint)
    {
        if (type.IsArray)
        {
            var array = Array.CreateInstanceFromArrayType(type, items.Count);

            foreach (var (index, item) in items.Index())
                array.SetValue(MapChild(item, type.GetElementType()!, hint), index);

            return array;
        }

        if (!type.IsGenericType || !type.IsAssignableTo(typeof(IList)))
            return null;

        var list = (IList)Activator.CreateInstance(type)!;

        foreach (var item in items)
            list.Add(MapChild(item, type.GenericTypeArguments[0], hint));

        return list;
    }

    private static object MapMembers(JsonObject members, Type type)
    {
        var record = Activator.CreateInstance(type)!;

        foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
        {
            if ((field.IsPublic || field.IsDefined(typeof(JsonIncludeAttribute))) && members.TryGetPropertyValue(field.Name, out var child))
                field.SetValue(record, MapChild(child, field.FieldType, field.Name));
        }

        foreach (var property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public))
        {
            if (property.CanWrite && members.TryGetPropertyValue(property.Name, out var child))
                property.SetValue(record, MapChild(child, property.PropertyType, property.Name));
        }

        return record;
    }
}
