/*
 * Plays named animator states on the background, the bonus result, the spin button and the win
 * display, and shows the latter's m_WinSkip object for a limited time.
 */
namespace Kav.Features.Scanner.Widgets;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CScanAnimatorPresenter
{
    public void BonusIn() => View.Play("bonus");

    public void BonusOut() => View.Play("bonus_out");

    public void BGNormal() => View.Play("normal");

    public void BGNormalEnd() => View.Play("normal_end");
}

public sealed partial class CScanBonusResultPresenter
{
    public void ResultEnd() => View.m_BonusResultAnimator.Play("end");
}

public sealed partial class CScanSpinButton
{
    public void AutoPlayStop() => Become(SCANBUTTONSTATUS.STOP, "stop");
}

public sealed partial class CScanWinDisplayPresenter
{
    public void WinBonusMode() => View.m_WinEffect.Play("win_bonus", 0);

    /// <summary>
    /// Returns at once while WinSkipEffect waits unobserved; the object goes off after 1.5 seconds
    /// on the scaled clock, or sooner if WinSkipDisable is called.
    /// </summary>
    public void WinSkipEnable() => WinSkipEffect().Forget();

    private async Task WinSkipEffect()
    {
        View.m_WinSkip.SetActive(true);
        await this.Delay(SkipMilliseconds, Clock.Scaled);
        WinSkipDisable();
    }

    private const int SkipMilliseconds = 1500;

    public void WinSkipDisable() => View.m_WinSkip.SetActive(false);
}
