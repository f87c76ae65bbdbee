namespace Engine.Audio;

/// <summary>The tree of groups that all sound passes through, and the snapshots that move their levels.</summary>
public sealed class AudioMixer
{
    private readonly Dictionary<string, AudioMixerGroup> _groups = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, AudioMixerSnapshot> _snapshots = [];

    public AudioMixer() => _groups[Master.Name] = Master;

    public AudioMixerGroup Master { get; } = new("Master", null);

    /// <summary>The snapshot last asked for.</summary>
    public AudioMixerSnapshot? Snapshot { get; private set; }

    /// <summary>Seconds for which the music still steps aside.</summary>
    public float FanfareLeft { get; private set; }

    public AudioMixerGroup? FindGroup(string name) => _groups.GetValueOrDefault(name);

    public AudioMixerSnapshot? FindSnapshot(string name) => _snapshots.GetValueOrDefault(name);

    public AudioMixerGroup AddGroup(string name, AudioMixerGroup? parent = null)
    {
        var group = new AudioMixerGroup(name, parent ?? Master);
        _groups.Add(name, group);
        return group;
    }

    public AudioMixerSnapshot AddSnapshot(string name, IReadOnlyDictionary<string, float> levels) =>
        _snapshots[name] = new AudioMixerSnapshot(name, [.. levels.Select(level => (_groups[level.Key], level.Value))]);

    /// <summary>Fades from wherever the levels stand now, on unscaled time. Groups that it leaves out go on as they are.</summary>
    public void TransitionTo(AudioMixerSnapshot snapshot, float seconds)
    {
        Snapshot = snapshot;

        foreach (var (group, level) in snapshot.Levels)
            group.FadeTo(level, seconds);
    }

    internal void StepAside(float seconds) => FanfareLeft = MathF.Max(FanfareLeft, seconds);

    internal void StepBack(float seconds) => FanfareLeft = MathF.Min(FanfareLeft, seconds);

    internal void Advance(float seconds)
    {
        foreach (var group in _groups.Values)
            group.Advance(seconds, FanfareLeft > 0);

        FanfareLeft = MathF.Max(FanfareLeft - seconds, 0);
    }
}

/// <summary>A named table of group levels.</summary>
public sealed record AudioMixerSnapshot(string Name, (AudioMixerGroup Group, float Level)[] Levels);
