using System.Text.Json;
using Engine.Assets;
using Kav.Battle.Rules;
using Kav.Framework.Json;
using Kav.Sound;

namespace Kav.Battle.Units.Events;

/// <summary>One file of a model's clip events. Each line holds clip, code, seconds, and the parameter as packed JSON.</summary>
public sealed record EventFile(IReadOnlyList<EventInfo> Events)
{
    private const int LongestParameter = 1 << 16;

    private static readonly Dictionary<string, Type> ParameterTypes = new()
    {
        ["EAFX"] = typeof(AudioEventInfo),
        ["ECAM"] = typeof(CameraEventInfo),
        ["EDE"] = typeof(DurationEventInfo),
        ["EHIT"] = typeof(HitEventInfo),
        ["EUA"] = typeof(UnactiveEventInfo),
        ["EVFX"] = typeof(EffectEventInfo),
    };

    // Vectors are written with a small x, y and z; all other members begin small already.
    private static readonly JsonSerializerOptions Json = new(GameJson.Options) { PropertyNamingPolicy = JsonNamingPolicy.CamelCase };

    public static EventInfo Event(string clip, float time, object parameter) =>
        new(clip, ParameterTypes.First(known => known.Value == parameter.GetType()).Key, time, parameter);

    /// <summary>Reads up to the first empty line. Events of an unknown code are passed over.</summary>
    public static EventFile Parse(string text) => new(
    [
        .. text.Split('\n', StringSplitOptions.TrimEntries).TakeWhile(line => line != "").Select(line => line.Split(','))
            .Where(columns => ParameterTypes.ContainsKey(columns[1]))
            .Select(Read),
    ]);

    public string ToText() => string.Concat(Events.Select(each => $"{each.Clip},{each.Func},{each.Time},{Pack(each.Param)}\n"));

    private static EventInfo Read(string[] columns) =>
        new(columns[0], columns[1], float.Parse(columns[2]), Unpack(columns[3], ParameterTypes[columns[1]]));

    private static string Pack(object parameter) =>
        Convert.ToBase64String(Lzf.Compress(JsonSerializer.SerializeToUtf8Bytes(parameter, parameter.GetType(), Json)));

    private static object Unpack(string packed, Type type) =>
        JsonSerializer.Deserialize(Lzf.Decompress(Convert.FromBase64String(packed), LongestParameter), type, Json)
        ?? throw new InvalidDataException($"An event has no {type.Name}.");
}

internal sealed class EventFileReader : IAssetReader<EventFile>
{
    public EventFile Read(AssetData data) => EventFile.Parse(data.Text);
}
