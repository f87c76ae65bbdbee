using Engine.Animation;

namespace Kav.Features.Scanner.Widgets;

/// <summary>The moods of a scanner's background, in normal and in free scans. The animator is on the same object.</summary>
public sealed class CScanAnimatorPresenter : Presenter<Animator>
{
    public bool IsBGNormal => View.IsPlaying("normal") || View.IsPlaying("normal_end");

    public void HitHole() => View.Play("hit");

    public void BonusIn() => View.Play("bonus");

    public void BonusOut() => View.Play("bonus_out");

    public void BGBonusEnter() => View.Play("bonus_enter");

    public void BGNormal() => View.Play("normal");

    /// <param name="auto">Auto spin goes on afterwards.</param>
    public void BGBonusEnd(bool auto)
    {
        View.SetBool("auto", auto);
        View.Play("bonus_end");
    }

    public void BGNormalEnter() => View.Play("normal_enter");

    public void BGNormalEnd() => View.Play("normal_end");
}
