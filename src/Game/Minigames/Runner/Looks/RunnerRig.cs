using Engine.Graphics;

namespace Kav.Minigames.Runner;

/// <summary>Plays the named clips of a look on a sprite, on scaled time, and says when one has ended.</summary>
public sealed class RunnerRig : Component
{
    private RunnerLook _look = null!;
    private RunnerRig? _partner;
    private RunnerClip? _clip;
    private Action? _completed;
    private string? _queued;
    private bool _loops;
    private bool _hides;

    public WorldSprite Sprite { get; private set; } = null!;

    /// <summary>Hears once of the end of the present clip, beside whoever started it.</summary>
    public Action? Ended { get; set; }

    /// <summary>The name of the clip that plays, or that has played last.</summary>
    public string Current { get; private set; } = "";

    /// <summary>The seconds since the clip began.</summary>
    public float Age { get; private set; }

    /// <summary>Each clip begins at 1.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Makes it on a child object of its own.</summary>
    public static RunnerRig Create(string lookName, SceneObject parent, bool active = true)
    {
        var look = RunnerLooks.Load().Looks[lookName];
        var carrier = new SceneObject(lookName, parent, active) { LocalPosition = new Vector3(look.At, 0) };
        var sprite = carrier.Add(new WorldSprite { Order = (int)look.Depth, Pivot = look.Pivot, Additive = look.Additive });

        return carrier.Add(
            new RunnerRig { _look = look, Sprite = sprite, _partner = look.With is { } other ? Create(other, carrier) : null });
    }

    public bool Has(string clip) => _look.Clips.ContainsKey(clip);

    /// <summary>A clip that the look lacks changes nothing, and whoever waits for its end goes on at once.</summary>
    public void Play(string clip, bool loop, Action? onComplete = null, float from = 0)
    {
        if (!_look.Clips.TryGetValue(clip, out var found))
        {
            onComplete?.Invoke();
            return;
        }

        (Current, _clip, _loops, _completed, Age, TimeScale, _queued, _hides) = (clip, found, loop, onComplete, from, 1, null, false);
        _partner?.Object.SetActive(_partner.Has(clip));
        _partner?.Play(clip, loop, from: from);
        Pose(found);
    }

    /// <summary>Loops a clip, without starting it anew if it plays.</summary>
    public void Keep(string clip)
    {
        if (Current != clip)
            Play(clip, loop: true);
    }

    /// <summary>Shows it for one clip; then another loops, or without one it hides.</summary>
    public void Show(string clip, string? then = null)
    {
        Object.SetActive(true);
        Play(clip, loop: false);
        (_queued, _hides) = (then, then is null);
    }

    protected override void OnUpdate()
    {
        if (_clip is not { } clip)
            return;

        Age += Time.Delta * TimeScale;
        Pose(clip);

        if (_loops || Age < clip.Seconds)
            return;

        (var completed, _completed, var ended, Ended) = (_completed, null, Ended, null);

        if (_hides)
            Object.SetActive(false);
        else if (_queued is { } next)
            Play(next, loop: true);

        completed?.Invoke();
        ended?.Invoke();
    }

    private void Pose(RunnerClip clip)
    {
        var time = _loops ? Age % clip.Seconds : Age;
        var picture = clip.Book.Frames[clip.Book.FrameAt(clip.Cycle > 0 ? Age : time)];
        var shiver = clip.Tremble == 0 ? default : new Vector2(MathF.Sin(Age * 97), MathF.Sin(Age * 71)) * clip.Tremble;

        Sprite.Picture = picture;
        Sprite.Offset = new Vector2(At(clip.X), At(clip.Y) + Swing(clip.Bob)) + shiver;
        Sprite.Stretch = new Vector2(At(clip.Wide), At(clip.Tall)) * At(clip.Scale);
        Sprite.Turn = At(clip.Turn) + Swing(clip.Sway);
        Sprite.Color = _look.Color.WithAlpha(At(clip.Alpha));
        Sprite.Flash = Age < clip.Flash ? 1 : 0;

        if (_look.Span > 0)
            (Sprite.Size, Sprite.TileSize, Sprite.Scroll) = (picture.Size with { X = _look.Span }, picture.Size, new(clip.Scroll * Age, 0));

        float At(float[] keys)
        {
            var place = Math.Min(time / clip.Seconds, 1) * (keys.Length - 1);

            return float.Lerp(keys[(int)place], keys[(int)MathF.Ceiling(place)], place - (int)place);
        }

        // On the world's clock, so that a change of clip does not jerk it.
        static float Swing(Vector2 swing) => swing.X == 0 ? 0 : swing.X * Moment.Wave(swing.Y);
    }
}
