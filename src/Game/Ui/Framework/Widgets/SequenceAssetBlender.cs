using Engine.Animation;
using Engine.Graphics;

namespace Kav.Ui.Framework;

/// <summary>
/// Lets a showcased character flinch when it is touched, and settle again: "hit" and "idle" of the figures and animators on it.
/// </summary>
public sealed class SequenceAssetBlender : Component
{
    public float blendDuration = 0.2f;

    private Routine? _flinch;

    private IEnumerable<Figure> Figures =>
        Object.AllInChildren<FigureView>().Where(view => view.Address != "").Select(view => view.Figure);

    /// <summary>A touch during the hit starts it again.</summary>
    public void OnTouchHit()
    {
        foreach (var figure in Figures.Where(figure => figure.Play("hit")))
            figure.Queue("idle");

        _flinch?.Stop();
        _flinch = this.StartRoutine(async routine =>
        {
            await Task.WhenAll(AnimatorsWith("hit").Select(animator => animator.PlayAsync("hit"))).For(routine);
            SettleAnimators();
        });
    }

    public void SetOriginalAnimation()
    {
        foreach (var figure in Figures)
            figure.Play("idle");

        SettleAnimators();
    }

    protected override void OnEnabled() => SetOriginalAnimation();

    private void SettleAnimators()
    {
        _flinch?.Stop();

        foreach (var animator in AnimatorsWith("idle"))
            animator.CrossFade("idle", blendDuration);
    }

    private List<Animator> AnimatorsWith(string state) => Object.AllInChildren<Animator>().FindAll(animator => animator.HasState(state));
}
