using System.Text.Json;
using System.Text.Json.Nodes;
using Kav.Framework.Json;

namespace Quillmarsh.Corvane;

/// <summary>
/// JSON as text and as a tree of nodes. The keyed readers answer whether the key was there, and change nothing if it was not.
/// </summary>
public static partial class JsonHelper
{
    public const string EmptyObjectJson = "{}";

    public static JsonNode? Parse(string json) => JsonNode.Parse(json);

    public static string ToJson(object? value) => GameJson.Serialize(value);

    /// <summary>An object whose one member, "array", holds the items.</summary>
    public static string ToJson<T>(T[] array, bool prettyPrint) =>
        JsonSerializer.SerializeToNode(new { array }, GameJson.Options)!.ToJsonString(prettyPrint ? new() { WriteIndented = true } : null);

    public static object? ToObject(string json, Type type) => GameJson.Deserialize(json, type);

    public static T? ToObject<T>(string json) => GameJson.Deserialize<T>(json);

    public static bool IsEmptyOrDefault(JsonNode? node) => node switch
    {
        JsonObject members => members.Count == 0,
        JsonArray items => items.Count == 0,
        JsonValue value => ContentOf(value) is 0L or 0.0 or false,
        _ => true,
    };

    public static JsonNode? GetValue(JsonNode node, string key) => TryGetNode(node, key, out var child) ? child : null;

    public static bool TryGetNode(JsonNode node, string key, out JsonNode? child)
    {
        child = null;
        return node is JsonObject members && members.TryGetPropertyValue(key, out child);
    }

    public static bool ReadValue(JsonNode node, string key, Action<JsonNode?>? read)
    {
        var found = TryGetNode(node, key, out var child);

        if (found)
            read?.Invoke(child);

        return found;
    }

    public static bool ReadValue<T>(JsonNode node, string key, ref T? value)
    {
        var found = TryGetNode(node, key, out var child);
        value = found ? ValueOf<T>(child) : value;

        return found;
    }

    public static bool ReadValue<T>(JsonNode node, string key, ReactiveProperty<T> property) =>
        ReadValue(node, key, child => property.Value = ValueOf<T>(child)!);

    public static bool ReadValue<T>(JsonNode node, string key, ObservableList<T> list) => ReadValue(node, key, child =>
    {
        var items = ToObject<T[]>(child) ?? [];
        list.Clear();
        items.ForAll(list.Add);
    });

    public static bool TryGetValue<T>(JsonNode node, string key, out T? value)
    {
        value = default;
        return ReadValue(node, key, ref value);
    }

    public static bool Parse(JsonNode node, string key, IJsonParsable target) => ReadValue(node, key, target.ParseFromJson);

    /// <summary>Reads a set of changes: first all under "delete", then all under "upsert". True if it has either.</summary>
    public static bool ReadContainer(JsonNode node, string key, Action<JsonNode?> onDelete, Action<JsonNode?> onUpsert) =>
        GetValue(node, key) is { } changes
        && ReadValue(changes, "delete", items => (items as JsonArray).ForEach(onDelete))
        | ReadValue(changes, "upsert", items => (items as JsonArray).ForEach(onUpsert));

    // A date that cannot be read is no date, not an error.
    private static T? ValueOf<T>(JsonNode? node) =>
        typeof(T) == typeof(DateTime?) ? (T?)(object?)TimeUtils.ParseUTC($"{node}") : (T?)MapChild(node, typeof(T), null);
}

/// <summary>Something that reads itself from a node.</summary>
public interface IJsonParsable
{
    void ParseFromJson(JsonNode? node);
}
