using System.Collections;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Kav.Framework.Json;

namespace Kav.Net;

/// <summary>Reads what servers send: forgiving about how a value is spelt, strict about what the game could not survive.</summary>
internal static class ReplyReader
{
    /// <summary>Bytes of a single text. An adventure's save is the longest honest one, at a small part of this.</summary>
    private const int LongestText = 128 << 10;

    private static readonly JsonSerializerOptions Format = new(GameJson.Options)
    {
        ReferenceHandler = null,
        Converters = { new TextConverter(), new FlagConverter(), new DateConverter() },
        TypeInfoResolver = GameJson.Options.TypeInfoResolver!.WithAddedModifier(RefuseGaps),
    };

    /// <summary>Reads a record from JSON; null if the text is not such a record. Safe on any thread.</summary>
    public static T? Read<T>(string json) where T : class => Try(() => JsonSerializer.Deserialize<T>(json, Format));

    /// <summary>
    /// The record of a reply with its result code filled in; null if it is unreadable. A refusal needs no record of its own.
    /// </summary>
    public static IProtocolResponse? ReadResponse(string json, Type responseType)
    {
        if (Read<Envelope<JsonElement>>(json) is not { } envelope)
            return null;

        var record = envelope.res.ValueKind == JsonValueKind.Object
            ? Try(() => envelope.res.Deserialize(responseType, Format) as IProtocolResponse)
            : null;

        if (envelope.err is not (null or ResultCodes.Success))
            record ??= (IProtocolResponse)Activator.CreateInstance(responseType)!;
        else if (record?.IsComplete() != true)
            return null;

        (record.rsp_code, record.rsp_msg) = (envelope.err ?? ResultCodes.Success, envelope.msg ?? "");
        return record;
    }

    private static T? Try<T>(Func<T?> read) where T : class
    {
        try
        {
            return read();
        }
        catch (Exception fault) when (fault is JsonException or InvalidOperationException or NotSupportedException)
        {
            return null;
        }
    }

    // A null among the elements of a list would only be found by the screen that walks it.
    private static void RefuseGaps(JsonTypeInfo type)
    {
        var nullability = new NullabilityInfoContext();

        foreach (var member in type.Properties)
        {
            if (member is not { AttributeProvider: FieldInfo field, Set: { } set })
                continue;

            var declared = nullability.Create(field);

            if ((declared.ElementType ?? declared.GenericTypeArguments.FirstOrDefault())
                is { ReadState: NullabilityState.NotNull, Type.IsValueType: false })
            {
                member.Set = (owner, value) =>
                    set(owner, value is IList list && list.Contains(null) ? throw new JsonException($"{field.Name} has a gap.") : value);
            }
        }
    }

    /// <summary>Takes a number where a text is meant, as an account's id often is.</summary>
    private sealed class TextConverter : JsonConverter<string>
    {
        public override string? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            reader.ValueSpan.Length > LongestText ? throw new JsonException("The text is too long.")
            : reader.TokenType == JsonTokenType.Number ? System.Text.Encoding.UTF8.GetString(reader.ValueSpan)
            : reader.GetString();

        public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
    }

    /// <summary>Takes 0 and 1 where a flag is meant, as databases hold them.</summary>
    private sealed class FlagConverter : JsonConverter<bool>
    {
        public override bool Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.Number ? reader.GetDouble() != 0 : reader.GetBoolean();

        public override void Write(Utf8JsonWriter writer, bool value, JsonSerializerOptions options) => writer.WriteBooleanValue(value);
    }

    /// <summary>Takes a date in any usual spelling, and one that is missing or unreadable as the earliest there is.</summary>
    private sealed class DateConverter : JsonConverter<DateTime>
    {
        public override DateTime Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            TimeUtils.ParseUtcDefault(reader.TokenType == JsonTokenType.String ? reader.GetString() : null);

        public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) => writer.WriteStringValue(value);
    }
}

/// <summary>What the game server wraps every reply in: its result code, its message and the record.</summary>
internal sealed record Envelope<T>(int? err, string? msg, T? res);
