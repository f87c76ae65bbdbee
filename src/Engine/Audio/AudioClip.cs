using Engine.Assets.Sounds;

namespace Engine.Audio;

/// <summary>A sound or one layer of a piece of music. Sounds that are heard often come in several takes.</summary>
public sealed class AudioClip(string name, IReadOnlyList<SoundTake> takes)
{
    /// <summary>What the game appends to a sound's name to get its address.</summary>
    public const string Suffix = ".ogg";

    public string Name => name;

    public IReadOnlyList<SoundTake> Takes => takes;

    /// <summary>Seconds, of the longest take.</summary>
    public float Length { get; } = takes.Max(take => take.Length);

    /// <summary>Seconds from the start to the main blow: when the picture should flash.</summary>
    public float Moment { get; init; }

    /// <summary>For how many seconds the music gives way to this sound.</summary>
    public float StepAside { get; init; }

    public override string ToString() => name;
}
