using System.Text;
using System.Text.Json;
using Engine.Assets;
using Kav.Assets.Data;
using Kav.Battle.Rules;
using Kav.Framework.Json;
using Kav.Sound;

namespace Kav.Battle.Units.Events;

/// <summary>One file of a model's clip events. Each line holds clip, code, seconds, and the parameter as packed JSON.</summary>
public sealed record EventFile(IReadOnlyList<EventInfo> Events)
{
    private const int LongestParameter = 1 << 16;
    private const int Columns = 4;

    private static readonly Dictionary<string, (Type Parameter, string Label)> Functions = new()
    {
        ["EAFX"] = (typeof(AudioEventInfo), "SFX 이벤트"),
        ["ECAM"] = (typeof(CameraEventInfo), "카메라 이벤트"),
        ["EDE"] = (typeof(DurationEventInfo), "피격 유효범위 설정"),
        ["EHIT"] = (typeof(HitEventInfo), "타격 이벤트"),
        ["EUA"] = (typeof(UnactiveEventInfo), "랜더링 이벤트"),
        ["EVFX"] = (typeof(EffectEventInfo), "VFX 이벤트"),
    };

    // Vectors are written with a small x, y and z; all other members begin small already.
    private static readonly JsonSerializerOptions Json = new(GameJson.Options) { PropertyNamingPolicy = JsonNamingPolicy.CamelCase };

    public static EventInfo Event(string clip, float time, object parameter) =>
        new(clip, Functions.First(known => known.Value.Parameter == parameter.GetType()).Key, time, parameter);

    /// <summary>Reads up to the first empty line. Events of an unknown code are passed over.</summary>
    /// <param name="text">The file's lines.</param>
    /// <param name="isCompressed">False for the plain form: a header line, and the parameter as quoted JSON.</param>
    public static EventFile Parse(string text, bool isCompressed = true) => new(
    [
        .. text.Split('\n', StringSplitOptions.TrimEntries).TakeWhile(line => line != "").Skip(isCompressed ? 0 : 1)
            .Select(line => CSVProcessor.Split(line).Select(column => CSVProcessor.Clean(column))
                .Concat(Enumerable.Repeat("", Columns)).ToArray())
            .Where(columns => Functions.ContainsKey(columns[1]))
            .Select(columns => Read(columns, isCompressed)),
    ]);

    /// <summary>What an event's code means, for the log.</summary>
    public static string LabelOf(string code) => Functions[code].Label;

    public static string ToJson(object parameter) => JsonSerializer.Serialize(parameter, parameter.GetType(), Json);

    public string ToText() => string.Concat(Events.Select(each => $"{each.Clip},{each.Func},{each.Time},{Pack(each.Param)}\n"));

    // An empty time is the clip's start, and an empty parameter has all its defaults.
    private static EventInfo Read(string[] columns, bool isCompressed)
    {
        var (type, parameter) = (Functions[columns[1]].Parameter, columns[3]);
        var json = parameter == "" ? "{}" : isCompressed ? Unpack(parameter) : parameter;

        return new EventInfo(
            columns[0], columns[1], columns[2] == "" ? 0 : float.Parse(columns[2]),
            JsonSerializer.Deserialize(json, type, Json) ?? throw new InvalidDataException($"An event has no {type.Name}."));
    }

    private static string Pack(object parameter) => Convert.ToBase64String(Lzf.Compress(Encoding.UTF8.GetBytes(ToJson(parameter))));

    private static string Unpack(string packed) =>
        Encoding.UTF8.GetString(Lzf.Decompress(Convert.FromBase64String(packed), LongestParameter));
}

internal sealed class EventFileReader : RecordReader<EventFile>
{
    public override EventFile Read(AssetData data) => EventFile.Parse(data.Text);
}
