using Engine.Animation;

namespace Kav.Features.Scanner.Widgets;

/// <summary>The plate below the window that names the last win.</summary>
public sealed partial class CScanWinDisplayPresenter : Presenter<CScanWinDisplayView>
{
    /// <summary>Clears it for the next scan.</summary>
    public void Spin()
    {
        if (View.m_WinEffect.Object.ActiveSelf)
            AnimationEnd();
    }

    public void WinDisplay(int iconId, long payout)
    {
        BonusDisplay(iconId, payout);
        WinNormalMode();
    }

    /// <summary>Writes the win without the flourish.</summary>
    public void BonusDisplay(int iconId, long payout)
    {
        View.sp_Icon.Show($"reward/{(CUserInfo.IsFuel(iconId) ? (int)USER_RESOURCE_TYPE_12.Fuels : iconId)}");
        View.m_NumberDisplay.SetWinValue(payout);
        View.m_WinEffect.Object.SetActive(true);
        View.m_WinEffect.Play("shown");
    }

    public void WinNormalMode() => View.m_WinEffect.Play("win_normal", 0);

    public void AnimationEnd() => View.m_WinEffect.Play("end");
}

/// <summary>The icon and the amount of a win.</summary>
public sealed class CScanWinDisplayView : View
{
    public Image sp_Icon = null!;
    public Animator m_WinEffect = null!;
    public CScanNumberDisplayPresenter m_NumberDisplay = null!;
    public SceneObject m_WinSkip = null!;
}

/// <summary>An amount that was won, written at once into the label on the same object.</summary>
public sealed class CScanNumberDisplayPresenter : Presenter<Label>
{
    public void SetWinValue(long value) => View.SetAmount(value);

    public void DisableObject() => View.Text = "";
}

/// <summary>A payout in a frame, which is hidden while there is none.</summary>
public sealed class CScanPayoutDisplayPresenter : Presenter<CScanPayoutDisplayView>
{
    public int currentPayout { get; private set; }

    public void SetNumber(int number)
    {
        currentPayout = number;
        View.m_Frame.SetActive(number > 0);
        View.txt_Payout.SetAmount(number);
    }

    protected override void OnEnabled() => SetNumber(0);
}

/// <summary>The frame and the number of a payout.</summary>
public sealed class CScanPayoutDisplayView : View
{
    public SceneObject m_Frame = null!;
    public Label txt_Payout = null!;
}
