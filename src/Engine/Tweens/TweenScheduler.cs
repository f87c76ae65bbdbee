/*
 * Advances the tweens whose clock belongs to the beat being run. Kill only marks a tween, and Run
 * drops marked ones after its pass, so indices hold meanwhile.
 */
namespace Engine.Tweens;

/// <summary>All tweens of a loop.</summary>
internal sealed class TweenScheduler(Clocks clocks)
{
    private readonly List<Tween> _tweens = [];

    public void Add(Tween tween) => _tweens.Add(tween);

    public void KillAllOf(ILifetime owner)
    {
        for (int index = 0, count = _tweens.Count; index < count; index++)
        {
            if (ReferenceEquals(_tweens[index].Owner, owner))
                _tweens[index].Kill();
        }
    }

    public void Run(Beat beat)
    {
        // The count is taken first, as callbacks may add tweens, which then wait for a later run.
        for (int index = 0, count = _tweens.Count; index < count; index++)
        {
            var tween = _tweens[index];

            // A tween begun in its clock's current turn is passed over until the next.
            if (!tween.Owner.IsAlive)
                tween.Kill();
            else if (Beats.Of(tween.Clock) == beat && tween.BegunIn != clocks.TurnOf(tween.Clock)
                && !clocks.IsStopped(tween.Clock, tween.Owner))
                tween.Advance(clocks.DeltaOf(tween.Clock));
        }

        _tweens.RemoveAll(static tween => !tween.IsPlaying);
    }
}
