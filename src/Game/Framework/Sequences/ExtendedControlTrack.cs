using Engine.Animation;

namespace Kav.Framework.Sequences;

/// <summary>
/// Beside a <see cref="Sequence"/>, hands spans of its time to clips that control other objects. Their nodes are built anew for each
/// playback, and let go at its end.
/// </summary>
public sealed class ExtendedControlTrack : Component
{
    public List<ExtendedControlClip> clips = [];

    private readonly List<(ExtendedControlClip Clip, ControlNode Node)> _built = [];

    /// <summary>The templates that clips have made around this track, none of which it may make again.</summary>
    internal string[] EnclosingTemplates { get; set; } = [];

    protected override void OnLateUpdate()
    {
        if (Object.Get<Sequence>() is not { IsPlaying: true } sequence)
        {
            EndPlayback();
            return;
        }

        if (_built.Count == 0)
        {
            foreach (var clip in clips)
                _built.Add((clip, clip.CreateNodes(Object)));
        }

        // Leaving comes first, so that of two clips in a row on one object the later has the last word.
        for (var index = 0; index < _built.Count; index++)
        {
            if (_built[index].Clip.TimeAt(sequence.Time) is null)
                _built[index].Node.SetTime(null);
        }

        for (var index = 0; index < _built.Count; index++)
        {
            if (_built[index].Clip.TimeAt(sequence.Time) is { } time)
                _built[index].Node.SetTime(time);
        }
    }

    protected override void OnDisabled() => EndPlayback();

    // Backwards, so that an object that several clips control is left as the first of them found it.
    private void EndPlayback()
    {
        while (_built is [.., var last])
        {
            _built.RemoveAt(_built.Count - 1);
            last.Node.Release();
        }
    }
}
