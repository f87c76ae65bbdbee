namespace ContentBuilder.Sound.Synth;

/// <summary>How many takes an effect has, and how far they may differ.</summary>
public sealed record Variation(int Count, float Cents, float Decibel, float Time);

public sealed record EchoSetting(float Seconds, float Amount);

public sealed record RoomSetting(float Amount, float Seconds, float Brightness);

/// <summary>A whole recipe: an effect of the game, or a voice that songs play notes on.</summary>
public sealed record Patch
{
    public required string Name { get; init; }
    public string Purpose { get; init; } = "";
    public IReadOnlyList<Layer> Layers { get; init; } = [];

    /// <summary>The note that relative pitches of an effect count from.</summary>
    public float Note { get; init; } = 74;
    public float Shift { get; init; }
    public float Glide { get; init; }
    public float Low { get; init; }
    public float High { get; init; }
    public float Chorus { get; init; }
    public EchoSetting? Echo { get; init; }
    public RoomSetting? Room { get; init; }
    public Variation Vary { get; init; } = new(1, 0, 0, 0);

    /// <summary>Loudness of the loudest moment (LUFS), so that all effects sit at their place in the mix.</summary>
    public float Loud { get; init; } = -24;

    /// <summary>When the picture should flash: seconds from the start to the main blow.</summary>
    public float Moment { get; init; }

    /// <summary>Length of an endless sound such as the portal's hum; 0 for sounds that end.</summary>
    public float Loop { get; init; }

    /// <summary>For how many seconds the music steps aside when this sound begins.</summary>
    public float Aside { get; init; }

    /// <summary>The same cry from a smaller (above 1) or larger throat, and a rougher one.</summary>
    public Patch WithThroat(float size, float roughness) => this with
    {
        Layers = [.. Layers.Select(layer =>
            layer.Source == Source.Sing ? layer with { Amount = layer.Amount * size, Drive = layer.Drive + roughness } : layer)],
    };

    /// <summary>The same sound, longer or shorter, at the same pitch.</summary>
    public Patch Stretch(float factor) => this with
    {
        Moment = Moment * factor,
        Layers = [.. Layers.Select(layer => layer with
        {
            Start = layer.Start * factor,
            Gate = layer.Gate * factor,
            Pitch = layer.Pitch.Stretch(factor),
            FmAmount = layer.FmAmount.Stretch(factor),
            Shape = layer.Shape.Stretch(factor),
            Filters = [.. layer.Filters.Select(filter => filter with { Frequency = filter.Frequency.Stretch(factor) })],
            Repeat = layer.Repeat is { } repeat ? repeat with { Every = repeat.Every * factor } : null,
        })],
    };
}
