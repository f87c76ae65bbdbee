using Engine.Animation;

namespace Kav.Features.Scanner.Widgets;

/// <summary>The moods of a scanner's background, in normal and in free scans. The animator is on the same object.</summary>
public sealed partial class CScanAnimatorPresenter : Presenter<Animator>
{
    public bool IsBGNormal => View.IsPlaying("normal") || View.IsPlaying("normal_end");

    public void HitHole() => View.Play("hit");

    public void BGBonusEnter() => View.Play("bonus_enter");

    /// <param name="auto">Auto spin goes on afterwards.</param>
    public void BGBonusEnd(bool auto)
    {
        View.SetBool("auto", auto);
        View.Play("bonus_end");
    }

    public void BGNormalEnter() => View.Play("normal_enter");
}
