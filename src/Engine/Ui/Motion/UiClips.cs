namespace Engine.Ui;

/// <summary>The moments at which an element plays clips once.</summary>
public enum ClipSet
{
    Appear,
    Hit,
    Disappear,

    /// <summary>A press has not counted: every element shakes in the same way.</summary>
    Refuse,
}

/// <summary>
/// An element's own motions, on unscaled time: it appears whenever it is enabled, idles all along, and can be hit or disappear.
/// </summary>
public sealed class UiClips : UiComponent
{
    private static readonly UiClip[] Refusal = [new(ClipKind.Shake, 0.3f)];

    private UiClip[] _playing = [];
    private double _startedAt;
    private double _enabledAt;
    private bool _holds = true;

    public UiClip[] Appear { get; set; } = [];

    public UiClip[] Idle { get; set; } = [];

    public UiClip[] Hit { get; set; } = [];

    /// <summary>The clips with which it goes; without any, it disappears as it appeared, backwards.</summary>
    public UiClip[] Disappear { get; set; } = [];

    /// <summary>Plays a set on every active element of a tree, and answers how many seconds the longest takes.</summary>
    public static float PlayAll(SceneObject root, ClipSet set)
    {
        var longest = 0f;

        foreach (var clips in root.AllInChildren<UiClips>())
            longest = Math.Max(longest, clips.Play(set));

        return longest;
    }

    /// <summary>Answers how many seconds it takes. A delay lets the rows of a list start one after the other.</summary>
    public float Play(ClipSet set, float delay = 0)
    {
        var clips = set switch { ClipSet.Appear => Appear, ClipSet.Hit => Hit, ClipSet.Refuse => Refusal, _ => Backwards() };

        if (clips.Length == 0 && set == ClipSet.Hit)
            return 0;

        (_playing, _startedAt, _holds) = (clips, Time.Unscaled + delay, false);
        OnLateUpdate();
        return delay + Length;
    }

    private float Length
    {
        get
        {
            var length = 0f;

            foreach (var clip in _playing)
                length = Math.Max(length, clip.End);

            return length;
        }
    }

    protected override void OnEnabled()
    {
        _enabledAt = Time.Unscaled;
        Play(ClipSet.Appear);
    }

    protected override void OnLateUpdate()
    {
        if (_holds && Idle.Length == 0)
            return;

        var time = (float)(Time.Unscaled - _startedAt);
        _holds = time >= Length;
        Rect.SetPose(PoseSource.Clips, UiClip.PoseOf(_playing, time) * UiClip.PoseOf(Idle, (float)(Time.Unscaled - _enabledAt)));
    }

    private UiClip[] Backwards() => Disappear.Length > 0
        ? [.. Disappear.Select(clip => clip with { Reversed = !clip.Reversed })]
        : [.. Appear.Select(clip => clip with { Reversed = !clip.Reversed, Start = 0 })];
}

/// <summary>The short way to an element's clips.</summary>
public static class UiClipsExtensions
{
    /// <summary>Plays the <c>hit</c> clips of the component's object, which must have clips.</summary>
    public static void PlayHit(this Component element) => element.Object.Get<UiClips>()!.Play(ClipSet.Hit);
}
