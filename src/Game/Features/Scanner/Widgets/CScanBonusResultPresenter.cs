using Engine.Animation;

namespace Kav.Features.Scanner.Widgets;

/// <summary>The board that tells what each of the four bonus arrays has paid.</summary>
public sealed partial class CScanBonusResultPresenter : Presenter<CScanBonusResultView>
{
    public void Setup() => Array.ForEach(View.m_PayoutResultDisplay, display => display.DisableObject());

    public void StartAnimationPlay(int index) => View.m_BonusResultAnimator.Play($"{index + 1}pay_box_in");

    public void ResultPayout(int index, int payout)
    {
        View.m_BonusResultAnimator.Play($"{index + 1}pay_Result");
        View.m_PayoutResultDisplay[index].SetWinValue(payout);
    }
}

/// <summary>The board of bonus payouts and its four numbers.</summary>
public sealed class CScanBonusResultView : View
{
    public Animator m_BonusResultAnimator = null!;
    public CScanNumberDisplayPresenter[] m_PayoutResultDisplay = [];
}
