/*
 * Two frame phases share one Evaluate and one list: StepAnimation serves animators on step clocks,
 * Animation the rest. Add appends, and Evaluate drops disabled animators before it runs the others
 * in list order. IsListed must match membership in the list.
 */
namespace Engine.Animation;

/// <summary>Evaluates a loop's running animators, each on its clock.</summary>
internal sealed class AnimatorSystem
{
    private readonly List<Animator> _animators = [];
    private readonly Clocks _clocks = GameLoop.Current.Clocks;

    public AnimatorSystem()
    {
        GameLoop.Current.On(FramePhase.StepAnimation, () => Evaluate(stepped: true));
        GameLoop.Current.On(FramePhase.Animation, () => Evaluate(stepped: false));
    }

    public void Add(Animator animator)
    {
        // Always to the back: its place must not depend on whether a frame has tidied the list since it was disabled.
        if (animator.IsListed)
            _animators[_animators.IndexOf(animator)] = null!;

        animator.IsListed = true;
        _animators.Add(animator);
    }

    private void Evaluate(bool stepped)
    {
        // Clearing IsListed on removal keeps Add from looking up an index that is gone.
        _animators.RemoveAll(static animator => animator is null || !(animator.IsListed = animator.IsActiveAndEnabled));

        // With the count taken beforehand, animators added during the pass wait for the next.
        for (int index = 0, count = _animators.Count; index < count; index++)
        {
            // An animator evaluated earlier in the pass may have disabled this one or emptied its
            // slot.
            if (_animators[index] is not { IsActiveAndEnabled: true } animator || Beats.Of(animator.Clock) == Beat.Step != stepped)
                continue;

            try
            {
                animator.Evaluate(DeltaFor(animator));
            }
            catch (Exception fault)
            {
                Log.Fault(fault, animator);
                animator.Enabled = false;
            }
        }
    }

    /// <summary>
    /// On a stopped clock the animator is still evaluated, with a delta of 0.
    /// </summary>
    private float DeltaFor(Animator animator) => animator.Clock switch
    {
        Clock.Fixed => _clocks.ScaledDelta,
        var clock => _clocks.IsStopped(clock, animator) ? 0 : _clocks.DeltaOf(clock),
    };
}
