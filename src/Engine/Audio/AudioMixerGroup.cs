namespace Engine.Audio;

/// <summary>A volume and a switch for everything that plays through this group or one below it.</summary>
public sealed class AudioMixerGroup(string name, AudioMixerGroup? parent)
{
    // A fanfare has a key and a tempo of its own: whatever can still be made out beside it is a wrong note.
    private const float AsideGain = 0.15f;
    private const float AsideGainPerSecond = 2.5f;

    private float _wantedLevel = 1, _levelPerSecond, _aside = 1;

    public string Name => name;

    public float Volume { get; set; } = 1;

    public bool Enabled { get; set; } = true;

    /// <summary>Whether the group is lowered while a fanfare or a warning sounds.</summary>
    public bool StepsAside { get; set; }

    /// <summary>The part of the gain that snapshots move.</summary>
    public float Level { get; private set; } = 1;

    /// <summary>What a source's own volume is multiplied by.</summary>
    public float Gain => Enabled ? Volume * Level * _aside * (parent?.Gain ?? 1) : 0;

    internal void FadeTo(float level, float seconds)
    {
        _wantedLevel = level;

        if (seconds > 0)
            _levelPerSecond = MathF.Abs(level - Level) / seconds;
        else
            Level = level;
    }

    internal void Advance(float seconds, bool fanfare)
    {
        Level = Towards(Level, _wantedLevel, _levelPerSecond * seconds);
        _aside = Towards(_aside, fanfare && StepsAside ? AsideGain : 1, AsideGainPerSecond * seconds);
    }

    private static float Towards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + MathF.CopySign(step, to - from);
}
