using System.Text.Json;
using System.Text.Json.Nodes;
using Engine.Graphics;

namespace Kav.App;

/// <summary>How the game looks and sounds on this device.</summary>
public sealed partial class GameOptionPreset
{
    public GameOptionPresetType PresetType { get; private set; }

    public Value<bool> BGMOn { get; } = new();

    public Value<bool> SFXOn { get; } = new();

    public Value<QualityLevel> QualityLevel { get; } = new();

    public Value<ShadowType> ShadowType { get; } = new();

    /// <summary>What a newcomer starts with.</summary>
    public static GameOptionPreset OptionMedium() => AllOn(GameOptionPresetType.Medium, Engine.Graphics.QualityLevel.Medium);

    /// <summary>An option that the text lacks keeps its default. Null if this version cannot understand the text.</summary>
    public static GameOptionPreset? Parse(string json)
    {
        try
        {
            if (JsonNode.Parse(json) is not JsonObject stored)
                return null;

            var preset = OptionMedium();

            preset.PresetType = stored[nameof(PresetType)]?.Deserialize<GameOptionPresetType>() ?? preset.PresetType;
            Read(nameof(BGMOn), preset.BGMOn);
            Read(nameof(SFXOn), preset.SFXOn);
            Read(nameof(QualityLevel), preset.QualityLevel);
            Read(nameof(ShadowType), preset.ShadowType);
            return Enum.IsDefined(preset.QualityLevel.Value) && Enum.IsDefined(preset.ShadowType.Value) ? preset : null;

            void Read<T>(string name, Value<T> option) where T : struct =>
                option.Value = stored[name]?["Value"]?.Deserialize<T>() ?? option.Value;
        }
        catch (Exception fault) when (fault is JsonException or InvalidOperationException or ArgumentException)
        {
            return null;
        }
    }

    public string ToJson() => JsonSerializer.Serialize(new
    {
        PresetType,
        BGMOn = Stored(BGMOn),
        SFXOn = Stored(SFXOn),
        QualityLevel = Stored(QualityLevel),
        ShadowType = Stored(ShadowType),
    });

    private static GameOptionPreset AllOn(GameOptionPresetType type, QualityLevel quality) => new()
    {
        PresetType = type,
        BGMOn = { Value = true },
        SFXOn = { Value = true },
        QualityLevel = { Value = quality },
        ShadowType = { Value = App.ShadowType.Detail },
    };

    private static object Stored<T>(Value<T> option) => new { option.Value, HasValue = true };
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
