namespace Engine.Audio;

/// <summary>The tree of groups that all sound passes through, and the snapshots that move their levels.</summary>
public sealed class AudioMixer
{
    private readonly Dictionary<string, AudioMixerGroup> _groups = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, AudioMixerSnapshot> _snapshots = [];
    private float _fanfareLeft;

    public AudioMixer() => _groups[Master.Name] = Master;

    public AudioMixerGroup Master { get; } = new("Master", null);

    /// <summary>The snapshot last asked for.</summary>
    public AudioMixerSnapshot? Snapshot { get; private set; }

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

    internal void StepAside(float seconds) => _fanfareLeft = MathF.Max(_fanfareLeft, seconds);

    internal void Advance(float seconds)
    {
        foreach (var group in _groups.Values)
            group.Advance(seconds, _fanfareLeft > 0);

        _fanfareLeft -= seconds;
    }
}

/// <summary>A named table of group levels.</summary>
public sealed record AudioMixerSnapshot(string Name, (AudioMixerGroup Group, float Level)[] Levels);
