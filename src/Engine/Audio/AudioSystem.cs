using Engine.Assets;
using Engine.Assets.Sounds;

namespace Engine.Audio;

/// <summary>Everything that sounds in one loop: the mixer, the clips and the playing sources. It needs no device.</summary>
public sealed class AudioSystem
{
    private readonly List<AudioSource> _playing = [];
    private readonly Dictionary<string, AudioClip?> _clips = [];
    private readonly Dictionary<AudioClip, int> _lastTakes = [];
    private AudioRenderer? _renderer;

    public AudioSystem() => GameLoop.Current.On(FramePhase.EndOfFrame, () => Advance(Time.UnscaledDelta));

    /// <summary>Raised when sound goes to another device, or to none.</summary>
    public event Action? OutputChanged;

    public static AudioSystem Current => GameLoop.Current.Service<AudioSystem>();

    public AudioMixer Mixer { get; } = new();

    /// <summary>The playing and paused sources, oldest first.</summary>
    public IReadOnlyList<AudioSource> Playing => _playing;

    /// <summary>Where the sound goes; none for silence.</summary>
    public AudioRenderer? Renderer
    {
        get => _renderer;
        set
        {
            foreach (var source in _playing)
            {
                source.Voice?.FadeOut();
                source.LeaveVoice();
                source.IsHeard &= source.Loop;
            }

            _renderer = value;
            OutputChanged?.Invoke();
        }
    }

    /// <summary>The clip of a name, loaded once. A missing or broken one is logged the first time and stays silent.</summary>
    public AudioClip? FindClip(string name)
    {
        if (!_clips.TryGetValue(name, out var clip))
            _clips[name] = clip = Load(name);

        return clip;
    }

    /// <summary>Loads clips on another thread, so that <see cref="FindClip"/> need not.</summary>
    public async Task Fetch(IEnumerable<string> names)
    {
        string[] missing = [.. names.Distinct().Where(name => !_clips.ContainsKey(name))];

        if (missing.Length == 0)
            return;

        var clips = await GameLoop.Current.InBackground(() => Task.FromResult(Array.ConvertAll(missing, Load)));

        foreach (var (name, clip) in missing.Zip(clips))
            _clips.TryAdd(name, clip);
    }

    /// <summary>Fades out all that the music steps aside for, and lets the music return meanwhile.</summary>
    public void EndFanfares(float seconds)
    {
        foreach (var source in _playing)
        {
            if (source.Clip!.StepAside > 0)
                source.FadeOut(seconds);
        }

        Mixer.StepBack(seconds);
    }

    internal SoundTake Begin(AudioSource source, AudioClip clip)
    {
        source.IsHeard = true;

        if (SoundLimits.WhoGivesWay(_playing, source) is { } loser)
            loser.Silence();

        if (source.IsHeard && source.Output?.Gain is not 0)
            Mixer.StepAside(clip.StepAside);

        _playing.Add(source);
        return clip.Takes[source.IsHeard ? NextTake(clip) : 0];
    }

    internal void Forget(AudioSource source) => _playing.Remove(source);

    private static AudioClip? Load(string name)
    {
        try
        {
            return AssetStore.Current.Load<AudioClip>(name + AudioClip.Suffix);
        }
        catch (AssetException fault)
        {
            Log.Warning($"The sound '{name}' stays silent: {fault.Message}");
            return null;
        }
    }

    /// <summary>Any take but the one heard last.</summary>
    private int NextTake(AudioClip clip)
    {
        var count = clip.Takes.Count;
        return count == 1 ? 0 : _lastTakes[clip] = (_lastTakes.GetValueOrDefault(clip) + Dice.Effects.Range(1, count)) % count;
    }

    private void Advance(float seconds)
    {
        Mixer.Advance(seconds);
        _renderer?.Follow(_playing, Mixer.Master);

        for (var i = _playing.Count - 1; i >= 0; i--)
            _playing[i].Advance(seconds);
    }
}
