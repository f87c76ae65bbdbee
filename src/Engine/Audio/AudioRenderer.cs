using System.Runtime.InteropServices;
using Engine.Assets.Sounds;

namespace Engine.Audio;

/// <summary>Turns the playing sources into one stereo stream. The loop tells it what plays; any thread may draw on it.</summary>
public sealed class AudioRenderer
{
    /// <summary>No sample of the mix is larger: -1 dB.</summary>
    public const float Ceiling = 0.891f;

    /// <summary>The limited effects, and as many again for music, endless sounds and those that are fading out.</summary>
    private const int Voices = 2 * SoundLimits.InAll;

    private const float RecoveryPerSample = 1 / (0.15f * SoundTake.Rate);

    private readonly Voice[] _voices = [.. Enumerable.Range(0, Voices).Select(_ => new Voice())];
    private readonly Lock _gate = new();
    private float _headroom = 1;

    /// <summary>Fills the buffer with the next samples, left and right in turn.</summary>
    public void Render(Span<float> stereo)
    {
        var mix = MemoryMarshal.Cast<float, Vector2>(stereo);
        mix.Clear();

        lock (_gate)
        {
            foreach (var voice in _voices)
                voice.AddTo(mix);
        }

        Limit(mix);
    }

    /// <summary>All changes of a frame arrive under one lock, which is what keeps the layers of a piece in step.</summary>
    internal void Follow(List<AudioSource> playing, AudioMixerGroup master)
    {
        lock (_gate)
        {
            foreach (var source in playing)
            {
                var gain = (source.Output ?? master).Gain;

                if (source.Voice is not null)
                    source.Voice.Follow(source, gain);
                else if (source.IsHeard)
                    Start(source, gain);
            }
        }
    }

    private void Start(AudioSource source, float gain)
    {
        source.Voice = Array.Find(_voices, static voice => voice.IsFree);
        source.Voice?.Start(source, gain);

        // An effect that came late would be worse than none; music waits for a voice.
        source.IsHeard = source.Voice is not null || source.Loop;
    }

    /// <summary>Catches the rare pile-up: gives way at once and comes back slowly.</summary>
    private void Limit(Span<Vector2> mix)
    {
        foreach (ref var sample in mix)
        {
            var peak = MathF.Max(MathF.Abs(sample.X), MathF.Abs(sample.Y));
            _headroom += (1 - _headroom) * RecoveryPerSample;

            if (peak * _headroom > Ceiling)
                _headroom = Ceiling / peak;

            sample *= _headroom;
        }
    }
}
