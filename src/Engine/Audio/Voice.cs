/*
 * Mixes one sound into the stereo stream, sample by sample. Start binds a free voice to a source,
 * and Follow renews its speed and target gain each frame; AddTo then reads the take, interpolates
 * between two neighbouring samples and moves the gain towards its target. The renderer makes these
 * three calls under its lock. FadeOut comes without that lock, so it leaves only a volatile flag
 * for AddTo.
 */
using Engine.Assets.Sounds;

namespace Engine.Audio;

/// <summary>The audible side of one playing source: unpacks its take at its speed, and glides to each new volume.</summary>
internal sealed class Voice
{
    /// <summary>From full to silent in 12 ms: quick to the ear, yet without a click.</summary>
    private const float GainPerSample = 1 / (0.012f * SoundTake.Rate);

    private SoundTake? _take;
    private PackedChannel _left, _right;
    private Vector2 _before, _after, _gain, _wantedGain;
    private float _between, _speed;
    private int _samplesLeft;
    private bool _loops, _paused;
    private volatile bool _fadingOut;

    public bool HasSource { get; set; }

    /// <summary>
    /// Both must be gone: a take can run out while its source still steers this voice, and a source
    /// can leave while the take rings out.
    /// </summary>
    public bool IsFree => _take is null && !HasSource;

    public void Start(AudioSource source, float groupGain)
    {
        (_take, _fadingOut, HasSource) = (source.Take, false, true);
        (_before, _after, _between, _samplesLeft) = (default, default, 1, 0);
        Rewind();
        Follow(source, groupGain);
        // No glide here, as _gain still holds what the last sound left.
        _gain = _wantedGain;
    }

    public void Follow(AudioSource source, float groupGain)
    {
        // Pan only lowers the far side: 0.5 gives 0.5 left and 1 right.
        var sides = new Vector2(Math.Clamp(1 - source.Pan, 0, 1), Math.Clamp(1 + source.Pan, 0, 1));
        (_speed, _loops, _paused) = (source.Speed, source.Loop, source.IsPaused);
        _wantedGain = sides * MathF.Max(source.Loudness * groupGain, 0);
    }

    public void FadeOut() => _fadingOut = true;

    public void AddTo(Span<Vector2> mix)
    {
        var fadingOut = _fadingOut;
        var resting = fadingOut || _paused;
        var wanted = resting ? Vector2.Zero : _wantedGain;
        var step = new Vector2(GainPerSample);

        for (var i = 0; i < mix.Length && _take is not null; i++)
        {
            if (resting && _gain == Vector2.Zero)
            {
                // A paused voice keeps its take and its place in it.
                _take = fadingOut ? null : _take;
                return;
            }

            // At speed 2.5, _between goes from 0 to 2.5: two samples are read and 0.5 remains.
            for (; _between >= 1 && _take is not null; _between--)
                (_before, _after) = (_after, NextSample());

            _gain += Vector2.Clamp(wanted - _gain, -step, step);
            mix[i] += Vector2.Lerp(_before, _after, _between) * _gain;
            _between += _speed;
        }
    }

    private Vector2 NextSample()
    {
        if (_samplesLeft == 0 && !_loops)
        {
            _take = null;
            return Vector2.Zero;
        }

        if (_samplesLeft == 0)
            Rewind();

        _samplesLeft--;
        var left = _left.Next();
        return new Vector2(left, _take!.Right.IsEmpty ? left : _right.Next());
    }

    private void Rewind() =>
        (_left, _right, _samplesLeft) = (new PackedChannel(_take!.Left), new PackedChannel(_take.Right), _take.Samples);
}
