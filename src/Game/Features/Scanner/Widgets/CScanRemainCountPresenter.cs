using Engine.Animation;
using Kav.ScanRules;

namespace Kav.Features.Scanner.Widgets;

/// <summary>Counts the free scans that are left.</summary>
public sealed class CScanRemainCountPresenter : Presenter<CScanRemainCountView>
{
    /// <summary>Starts the model's count of free scans, and follows it from then on.</summary>
    public void Setup(NextScan_Freescan freescan)
    {
        var remaining = CScanModel.Current.BonusRemainCount;

        ClearDisposable();
        View.m_RemainAnimator.Play("respin_start");
        Add(remaining.Subscribe(Show));
        remaining.Value = freescan.remainCount;
    }

    private void Show(int count)
    {
        View.txt_Count.SetNumber(count);
        View.m_RemainAnimator.Play($"count_{count}");
    }
}

/// <summary>The number of free scans.</summary>
public sealed class CScanRemainCountView : View
{
    public Animator m_RemainAnimator = null!;
    public Label txt_Count = null!;
}
