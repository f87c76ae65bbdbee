using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Kav.Framework.Json;
using Kav.MockServer.Records;

namespace Kav.MockServer;

/// <summary>The form of the save file. A value in it that cannot be read costs only itself, not the game.</summary>
internal static class SaveReader
{
    public static JsonSerializerOptions Format { get; } = new(GameJson.Options)
    {
        RespectNullableAnnotations = true,
        ReferenceHandler = null,
        NumberHandling = JsonNumberHandling.Strict,
        TypeInfoResolver = SaveFormat.Default.WithAddedModifier(GameJson.KeepStartValuesForNull),
    };

    private static readonly JsonDocumentOptions Leniency = new() { AllowTrailingCommas = true, AllowDuplicateProperties = false };

    /// <summary>Reads a save; null if no game is left. Adds a line for each thing that was put right on the way.</summary>
    /// <exception cref="JsonException">The text is no JSON at all.</exception>
    public static MockUserDataRepository? Read(byte[] bytes, List<string> mends)
    {
        var text = bytes.AsSpan(bytes.AsSpan().StartsWith("\uFEFF"u8) ? 3 : 0);
        MockUserDataRepository? save;

        try
        {
            save = JsonSerializer.Deserialize<MockUserDataRepository>(text, Format);
        }
        catch (JsonException)
        {
            var root = JsonNode.Parse(text, documentOptions: Leniency);

            LeaveOutUnreadable(root, typeof(MockUserDataRepository), "$", mends);
            save = root.Deserialize<MockUserDataRepository>(Format);
        }

        return save is not null && SaveCheck.Mend(save, mends) ? save : null;
    }

    /// <summary>
    /// Takes out of an unreadable value what makes it so. It looks only into parts that cannot be read, and reads each of them twice, so
    /// that a save with thousands of faults opens as fast as one with a few.
    /// </summary>
    private static void LeaveOutUnreadable(JsonNode? whole, Type type, string path, List<string> mends)
    {
        var form = Format.GetTypeInfo(type);

        if (whole is JsonObject members && form.Kind is (JsonTypeInfoKind.Object or JsonTypeInfoKind.Dictionary))
        {
            foreach (var (name, member) in members.ToList())
            {
                var memberType = form.ElementType ?? form.Properties.FirstOrDefault(known => known.Name == name)?.PropertyType;

                // A record's name is its index, and can itself be the fault.
                if (!IsMended(member, memberType, $"{path}.{name}", () => new JsonObject { [name] = member?.DeepClone() }))
                    members.Remove(name);
            }
        }
        else if (whole is JsonArray elements && form.Kind == JsonTypeInfoKind.Enumerable)
        {
            for (var index = elements.Count - 1; index >= 0; index--)
            {
                var element = elements[index];

                if (IsMended(element, form.ElementType, $"{path}[{index}]", () => new JsonArray(element?.DeepClone())))
                    continue;

                // A 0 keeps the others in their places. Where even that cannot be read, the element goes.
                if (CanRead(new JsonArray(0), type))
                    elements[index] = 0;
                else
                    elements.RemoveAt(index);
            }
        }

        bool IsMended(JsonNode? part, Type? partType, string partPath, Func<JsonNode> alone)
        {
            if (CanRead(alone(), type))
                return true;

            if (partType is not null)
                LeaveOutUnreadable(part, partType, partPath, mends);

            if (CanRead(alone(), type))
                return true;

            mends.Add($"{partPath} could not be read, and is left out.");
            return false;
        }
    }

    private static bool CanRead(JsonNode value, Type type)
    {
        try
        {
            value.Deserialize(type, Format);
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}

/// <summary>How the save's records are read and written, worked out by the compiler: writing them makes no garbage for their numbers.</summary>
[JsonSourceGenerationOptions(IncludeFields = true)]
[JsonSerializable(typeof(MockUserDataRepository))]
[JsonSerializable(typeof(List<object>))]
internal sealed partial class SaveFormat : JsonSerializerContext;
