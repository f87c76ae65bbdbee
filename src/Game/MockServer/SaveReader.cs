using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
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
    };

    private static readonly JsonDocumentOptions Leniency = new() { AllowTrailingCommas = true, AllowDuplicateProperties = false };

    /// <summary>Null if no game is left. Adds a line for each thing that was put right on the way.</summary>
    /// <exception cref="JsonException">The text is no JSON at all.</exception>
    public static MockUserDataRepository? Read(byte[] bytes, List<string> mends)
    {
        var text = bytes.AsSpan(bytes.AsSpan().StartsWith("\uFEFF"u8) ? 3 : 0);
        JsonNode? root = null;

        while (true)
        {
            try
            {
                var save = root is null
                    ? JsonSerializer.Deserialize<MockUserDataRepository>(text, Format)
                    : root.Deserialize<MockUserDataRepository>(Format);

                return save is not null && SaveCheck.Mend(save, mends) ? save : null;
            }
            catch (JsonException fault) when (fault.Path is not null)
            {
                root ??= JsonNode.Parse(text, documentOptions: Leniency);

                if (!LeaveOut(root, fault.Path))
                    throw;

                mends.Add($"{fault.Path} could not be read, and is left out.");
            }
        }
    }

    /// <param name="path">As in "$.userClearedStageRepository[3].clear_lv".</param>
    private static bool LeaveOut(JsonNode? root, string path)
    {
        var steps = path.TrimStart('$', '.').Split('.', '[').Select(step => step.TrimEnd(']')).ToArray();
        var owner = steps.SkipLast(1).Aggregate(root, (node, step) => node is JsonArray list ? list[int.Parse(step)] : node?[step]);

        if (owner is not JsonArray values)
            return owner is JsonObject members && members.Remove(steps[^1]);

        // A 0 keeps the others in their places. Where even that cannot be read, the element goes.
        var index = int.Parse(steps[^1]);

        if (values[index]?.ToJsonString() == "0")
            values.RemoveAt(index);
        else
            values[index] = 0;

        return true;
    }
}
