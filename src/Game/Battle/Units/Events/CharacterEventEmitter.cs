using Engine.Animation;

namespace Kav.Battle.Units.Events;

/// <summary>Fires the events that the playing clip has passed in this step.</summary>
public sealed class CharacterEventEmitter(CharacterEvent ce, Animator animator) : Component
{
    private const float BeforeTheStart = -1;

    private AnimationClipInfo? _clip;
    private int _visit;
    private float _played;

    protected override void OnLateStep()
    {
        // A clip has still played in the step in which another takes over.
        if (animator is { Next: not null, Current: { } left } && left.Visit == _visit)
            Follow(left);

        if ((animator.Next ?? animator.Current) is not { } state)
            return;

        if (state.Visit != _visit)
        {
            (_visit, _played, _clip) = (state.Visit, BeforeTheStart, ce.GetAnimationClipInfo(state.Motion.Name));
            ce.OnAnimationStarted?.Invoke(state.Motion.Name, _clip);
        }

        Follow(state);
    }

    private void Follow(in AnimatorStateInfo state)
    {
        var before = _played;
        _played = state.Time;

        if (_clip is null || _played == before)
            return;

        var motion = state.Motion;
        var (from, to) = motion.Loops ? (before < 0 ? before : motion.LocalTime(before), motion.LocalTime(_played)) : (before, _played);

        if (to < from)
        {
            _clip.Update(ce, motion.Length, from, state.Name);
            from = BeforeTheStart;
        }

        _clip.Update(ce, to, from, state.Name);
    }
}
