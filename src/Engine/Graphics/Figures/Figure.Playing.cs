using Engine.Animation;

namespace Engine.Graphics;

// Playing by hand, for screens and cut scenes, where no animator decides.
public sealed partial class Figure
{
    private readonly Queue<Clip> _queue = new();
    private Clip? _played;
    private float _playedTime;
    private bool _held;

    /// <summary>Speed factor of clips played by hand; an animator has its own.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Clips played by hand go on while the game's time stands still.</summary>
    public bool Unscaled { get; set; }

    /// <summary>The clip played by hand, if any.</summary>
    public Clip? Clip => _played;

    /// <summary>A clip played by hand has reached its end, or a loop the end of a round.</summary>
    public event Action<Clip>? Completed;

    public event Action<MotionEvent>? EventPassed;

    /// <summary>Starts a clip and forgets the queue. Answers whether the model has such a clip.</summary>
    public bool Play(string clip)
    {
        if (Find(clip) is not { } found)
            return false;

        Stop();
        _played = found;
        return true;
    }

    /// <summary>Plays a clip after those before it; a loop gives way at the end of its round.</summary>
    public void Queue(string clip)
    {
        if (_played is null)
            Play(clip);
        else if (Find(clip) is { } found)
            _queue.Enqueue(found);
    }

    /// <summary>Holds one moment of a clip, for those who keep the time themselves.</summary>
    public void Show(Clip clip, float time) => (_played, _playedTime, _held) = (clip, time, true);

    public void Stop()
    {
        _queue.Clear();
        (_played, _playedTime, _held) = (null, 0, false);
    }

    protected override void OnUpdate()
    {
        if (_held)
            return;

        var before = _playedTime;
        _playedTime += Speed * (Unscaled ? Time.UnscaledDelta : Time.Delta);

        if (_played is not { } clip)
            return;

        var end = clip.Loops ? (MathF.Floor(before / clip.Length) + 1) * clip.Length : clip.Length;
        var ended = before < end && _playedTime >= end;
        using var lease = ListPool<MotionEvent>.Rent(out var passed);
        clip.CollectEvents(before, _playedTime, passed);

        if (_playedTime >= end && _queue.TryDequeue(out var next))
            (_played, _playedTime) = (next, 0);

        foreach (var motionEvent in passed)
            EventPassed?.Invoke(motionEvent);

        if (ended)
            Completed?.Invoke(clip);
    }

    private Clip? Find(string name)
    {
        if (Model is not null && Model.Clips.TryGetValue(name, out var clip))
            return clip;

        Log.Warning($"{this} has no clip \"{name}\".");
        return null;
    }
}
