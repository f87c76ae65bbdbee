/*
 * Turns the playing clip into bone matrices when a renderer asks. PoseForDrawing has Move write
 * the sampled, faded and recoiling pose into _poses, then the rig places it into _placed, which
 * DrawnBones exposes. RememberStep stores how far the clip advanced in the last step, and Move
 * needs that to draw between two steps.
 */
namespace Engine.Graphics;

// The drawn pose. Nothing here runs unless a renderer watches, and nothing here is read by rules.
public sealed partial class Figure
{
    private const float FadeSeconds = 0.13f;

    private BonePose[]? _poses;
    private BonePose[] _fadingFrom = [];
    private Matrix4x4[] _placed = [];
    private Clip? _shownClip;
    private float _shownTime;
    private bool _fading;
    private float _steppedTime;
    private float _lastAdvance;

    /// <summary>From bone to world, as of the last <see cref="PoseForDrawing"/>.</summary>
    public ReadOnlySpan<Matrix4x4> DrawnBones => _placed.AsSpan(0, _poses is null ? 0 : Model?.Rig.Bones.Length ?? 0);

    /// <summary>Samples the pose between the last two battle steps; a new clip fades in over whatever was drawn last.</summary>
    public void PoseForDrawing()
    {
        if (Model is not { } model)
            return;

        if (_poses is null)
            (_poses, _fadingFrom, _placed) = (new BonePose[Rig.MostBones], new BonePose[Rig.MostBones], new Matrix4x4[Rig.MostBones]);

        // Before 0 the last pose stays in _poses, while placement and Shake still move it; with no
        // clip shown there is nothing to hold.
        if (Recoil.Seconds >= 0 || _shownClip is null)
            Move(model);

        model.Rig.Place(_poses, Matrix4x4.CreateScale(model.Size) * DrawnPlacement * Matrix4x4.CreateTranslation(Shake), _placed);
    }

    private void Move(FigureModel model)
    {
        var (clip, time) = Playing(model);

        // A smaller time means a restart or a new round. _poses still has the last drawn pose, so
        // it is copied before Sample overwrites it.
        if (clip != _shownClip || time < _shownTime)
        {
            _fading = _shownClip is not null && !_held;
            _poses!.CopyTo(_fadingFrom, 0);
        }

        (_shownClip, _shownTime) = (clip, time);
        // With an advance of 0.05 and a blend of 0.25, time 1.00 is drawn as 0.9625.
        time -= _lastAdvance * (1 - Time.StepBlend);
        clip.Sample(time, _poses);
        _fading &= time < FadeSeconds;

        for (var bone = 0; _fading && bone < clip.Tracks.Length; bone++)
            _poses![bone] = BonePose.Blend(_fadingFrom[bone], _poses[bone], MathF.Max(time, 0) / FadeSeconds);

        if (Recoil.Force > 0 && model.Clips.TryGetValue(RecoilClip, out var recoil))
            Add(recoil);
    }

    private void Add(Clip recoil)
    {
        Span<BonePose> poses = stackalloc BonePose[Rig.MostBones];
        recoil.Sample(Recoil.Seconds, poses);

        // Taking Rest away leaves offsets only: a recoil scale of 1 adds 0 instead of doubling the
        // bone.
        for (var bone = 0; bone < recoil.Tracks.Length; bone++)
            _poses![bone] += (poses[bone] + BonePose.Rest * -1) * Recoil.Force;
    }

    internal override void RememberStep()
    {
        base.RememberStep();

        // Any other clock, or a clip played by hand, counts as 0, so its time is drawn unshifted.
        var stepped = Model is not null && _played is null && _animator != null && _animator.Clock is Clock.Battle or Clock.Stepped;
        var time = stepped ? Playing(Model!).Time : 0;
        (_lastAdvance, _steppedTime) = (MathF.Max(0, time - _steppedTime), time);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _shownClip = null;
    }
}
