using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kav.Framework.Json;

/// <summary>The one way in which packets, saves and small data files are read and written as JSON.</summary>
public static class GameJson
{
    /// <summary>Public fields and properties by their exact names, enumerations as numbers, unknown members ignored.</summary>
    public static JsonSerializerOptions Options { get; } = new()
    {
        IncludeFields = true,
        AllowTrailingCommas = true,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        ReferenceHandler = ReferenceHandler.IgnoreCycles,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new RectangularArrayConverter(), new UntypedValueConverter() },
    };

    /// <summary>Writes a value as what it really is, also where the caller only knows its base type.</summary>
    public static string Serialize(object? value) => JsonSerializer.Serialize(value, value?.GetType() ?? typeof(object), Options);

    public static T? Deserialize<T>(string json) => JsonSerializer.Deserialize<T>(json, Options);

    public static object? Deserialize(string json, Type type) => JsonSerializer.Deserialize(json, type, Options);
}
