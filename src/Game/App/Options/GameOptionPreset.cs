using System.Text.Json;
using System.Text.Json.Nodes;
using Engine.Graphics;

namespace Kav.App;

/// <summary>How the game looks and sounds on this device.</summary>
public sealed partial class GameOptionPreset
{
    private readonly List<(string Name, Func<JsonNode?> Write, Action<JsonNode> Read)> _stored = [];
    private readonly Subject<Unit> _changed = new();

    private GameOptionPreset(GameOptionPresetType type, QualityLevel quality)
    {
        PresetType = type;
        BGMOn = Option(nameof(BGMOn), true);
        SFXOn = Option(nameof(SFXOn), true);
        QualityLevel = Option(nameof(QualityLevel), quality);
        ShadowType = Option(nameof(ShadowType), App.ShadowType.Detail);
    }

    public GameOptionPresetType PresetType { get; private set; }

    public Value<bool> BGMOn { get; }

    public Value<bool> SFXOn { get; }

    public Value<QualityLevel> QualityLevel { get; }

    public Value<ShadowType> ShadowType { get; }

    /// <summary>Fires after a change of any option.</summary>
    public Observable<Unit> Changed => _changed;

    /// <summary>What a newcomer starts with.</summary>
    public static GameOptionPreset OptionMedium() => new(GameOptionPresetType.Medium, Engine.Graphics.QualityLevel.Medium);

    /// <summary>An option that the text lacks keeps its default. Null if this version cannot understand the text.</summary>
    public static GameOptionPreset? Parse(string json)
    {
        try
        {
            if (JsonNode.Parse(json) is not JsonObject stored)
                return null;

            var preset = OptionMedium();

            preset.PresetType = stored[nameof(PresetType)]?.Deserialize<GameOptionPresetType>() ?? preset.PresetType;

            foreach (var (name, _, read) in preset._stored)
            {
                if (stored[name]?["Value"] is { } value)
                    read(value);
            }

            return preset;
        }
        catch (Exception fault) when (fault is JsonException or InvalidOperationException or ArgumentException)
        {
            return null;
        }
    }

    public string ToJson()
    {
        var stored = new JsonObject { [nameof(PresetType)] = (int)PresetType };

        foreach (var (name, write, _) in _stored)
            stored[name] = new JsonObject { ["Value"] = write(), ["HasValue"] = true };

        return stored.ToJsonString();
    }

    /// <summary>Makes an option that is announced and stored with the others.</summary>
    private Value<T> Option<T>(string name, T initial) where T : struct
    {
        var option = new Value<T>(initial);

        _stored.Add((name, () => JsonSerializer.SerializeToNode(option.Value), Read));
        option.Skip(1).Subscribe(_ => _changed.OnNext(Unit.Default));
        return option;

        void Read(JsonNode stored)
        {
            var value = stored.Deserialize<T>();
            option.Value = value is not Enum || Enum.IsDefined(typeof(T), value) ? value : throw new JsonException();
        }
    }
}

public enum GameOptionPresetType
{
    None,
    Low,
    Medium,
    High,
    Custom,
}

public enum ShadowType
{
    Disable,
    Soft,
    Detail,
}
