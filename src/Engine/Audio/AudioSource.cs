using Engine.Assets.Sounds;

namespace Engine.Audio;

/// <summary>
/// Plays one clip at a time, and stops with its object. It runs on the loop's unscaled time, so it answers the same with
/// and without a sound device. Sources started in one frame begin on the same sample and stay in step.
/// </summary>
public sealed class AudioSource : Component
{
    public const int DefaultPriority = 128;

    private AudioSystem? _system;
    private AudioClip? _clip;
    private float _presence = 1, _lossPerSecond;

    /// <summary>Giving a source another clip stops it.</summary>
    public AudioClip? Clip
    {
        get => _clip;
        set
        {
            if (value != _clip)
                Stop();

            _clip = value;
        }
    }

    /// <summary>The group that it plays through; none means the master.</summary>
    public AudioMixerGroup? Output { get; set; }

    public float Volume { get; set; } = 1;

    /// <summary>Speed and pitch together: 2 is an octave higher and half as long.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>From -1, left, to 1, right.</summary>
    public float Pan { get; set; }

    public bool Loop { get; set; }

    public bool PlayOnEnable { get; set; }

    /// <summary>When too much sounds at once, the highest number falls silent first.</summary>
    public int Priority { get; set; } = DefaultPriority;

    /// <summary>Seconds into the clip.</summary>
    public float Time { get; private set; }

    public bool IsPlaying => Take is not null && !IsPaused;

    public bool IsPaused { get; private set; }

    /// <summary>False for a sound that the limits crowded out: it plays to its end unheard.</summary>
    public bool IsHeard { get; internal set; }

    internal SoundTake? Take { get; private set; }

    internal Voice? Voice { get; set; }

    /// <summary>The volume, less what a fade has taken of it.</summary>
    internal float Loudness => Volume * _presence;

    internal float Speed => Math.Clamp(Pitch, 0.05f, 8);

    /// <summary>Starts the clip from its beginning. Nothing happens without a clip or on an inactive object.</summary>
    public void Play()
    {
        Stop();

        if (_clip is null || !IsActiveAndEnabled)
            return;

        _system ??= AudioSystem.Current;
        Take = _system.Begin(this, _clip);
    }

    public void Stop()
    {
        Silence();
        End();
    }

    /// <summary>Stops over some seconds of unscaled time.</summary>
    public void FadeOut(float seconds) => _lossPerSecond = 1 / seconds;

    public void Pause() => IsPaused = Take is not null;

    public void Resume() => IsPaused = false;

    protected override void OnEnabled()
    {
        if (PlayOnEnable)
            Play();
    }

    protected override void OnDisabled() => Stop();

    protected override void OnDestroyed() => Stop();

    internal void Silence()
    {
        IsHeard = false;
        Voice?.FadeOut();
        LeaveVoice();
    }

    internal void LeaveVoice()
    {
        if (Voice is not null)
            Voice.HasSource = false;

        Voice = null;
    }

    internal void Advance(float seconds)
    {
        if (Take is null || IsPaused)
            return;

        Time += seconds * Speed;
        _presence -= _lossPerSecond * seconds;

        if (_presence <= 0)
            Stop();
        else if (Loop)
            Time %= Take.Length;
        else if (Time >= Take.Length)
            End();
    }

    /// <summary>The device runs a little behind, so a voice that is not silenced first rings out by itself.</summary>
    private void End()
    {
        if (Take is not null)
            _system!.Forget(this);

        LeaveVoice();
        (Take, Time, IsPaused, IsHeard) = (null, 0, false, false);
        (_presence, _lossPerSecond) = (1, 0);
    }
}
