using Engine.Animation;

namespace Kav.Ui.Framework;

/// <summary>
/// Lets a showcased character flinch when it is touched, and settle again: the states "hit" and "idle" of all animators on it.
/// </summary>
public sealed class SequenceAssetBlender : Component
{
    public float blendDuration = 0.2f;

    private Routine? _flinch;

    /// <summary>A touch during the hit starts it again.</summary>
    public void OnTouchHit()
    {
        _flinch?.Stop();
        _flinch = this.StartRoutine(async routine =>
        {
            await Task.WhenAll(AnimatorsWith("hit").Select(animator => animator.PlayAsync("hit"))).For(routine);
            SetOriginalAnimation();
        });
    }

    public void SetOriginalAnimation()
    {
        _flinch?.Stop();

        foreach (var animator in AnimatorsWith("idle"))
            animator.CrossFade("idle", blendDuration);
    }

    private List<Animator> AnimatorsWith(string state) => Object.AllInChildren<Animator>().FindAll(animator => animator.HasState(state));
}
