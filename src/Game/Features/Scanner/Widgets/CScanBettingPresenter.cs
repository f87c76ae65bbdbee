using Engine.Animation;
using Kav.ScanRules;
using Kav.Sound;

namespace Kav.Features.Scanner.Widgets;

/// <summary>The choice of how much fuel each scan burns. It is kept on this device.</summary>
public sealed class CScanBettingPresenter : Presenter<CScanBettingView>
{
    private const float PitchPerStep = 0.05f;

    private readonly Subject<int> m_OnChangeBet = new();

    public Observable<int> ObserveChangeBet => m_OnChangeBet;

    private static IReadOnlyList<int> betList => ScanSpaceSimulator.BetList;

    private static CUserInfo User => CUserInfo.Instance;

    public int GetBet() => betList[User.ScanBetLevel];

    public void Setup()
    {
        ClearDisposable();
        User.SetScanBetLevel(Math.Clamp(User.ScanBetLevel, 0, betList.Count - 1));
        ShowBet("idle");
        Add(View.m_DownButton.Clicked.Subscribe(_ => DownClick()));
        Add(View.m_UpButton.Clicked.Subscribe(_ => UpClick()));
    }

    public void DownClick() => Step(-1, buttonLook: "down", betLook: "down");

    public void UpClick() => Step(1, buttonLook: "up", betLook: "hit");

    /// <summary>Greys the buttons that would change nothing.</summary>
    /// <param name="isOpen">Whether the machine takes another bet now.</param>
    public void UpdateButtons(bool isOpen) => (View.m_DownButton.Interactable, View.m_UpButton.Interactable) =
        (isOpen && User.ScanBetLevel > 0, isOpen && User.ScanBetLevel < betList.Count - 1);

    private void Step(int by, string buttonLook, string betLook)
    {
        if (CScanModel.Current is not { IsIdle: true, CurrentGameType: CScanConstans.GAMETYPE.NORMAL })
            return;

        User.SetScanBetLevel(Math.Clamp(User.ScanBetLevel + by, 0, betList.Count - 1));
        View.m_BtnAnimator.Play(buttonLook, 0);
        SetBetting(betLook);
    }

    private void SetBetting(string aniName)
    {
        if (User.ScanBet == GetBet())
            return;

        ShowBet(aniName);
        UpdateButtons(isOpen: true);
        Sounds.Play("ui.notch", pitch: 1 + User.ScanBetLevel * PitchPerStep);
        m_OnChangeBet.OnNext(GetBet());

        var tickets = Tables.ScannerTicketTable[GetBet()]?.ticket ?? 1;
        View.m_OverloadText.Text = Words.With("SCAN_BETUP_POPUP_TEXT", "{scanner_ticket}", tickets);
        View.m_OverloadAnimator.Object.SetActive(true);
        View.m_OverloadAnimator.Play("hit", 0);
    }

    private void ShowBet(string look)
    {
        var step = User.ScanBetLevel + 1;

        User.SetScanBet(GetBet());
        View.m_CurrentBetText.SetNumber(GetBet());
        View.sp_Steps.Amount = (float)step / betList.Count;
        View.m_BettingAnimator.Play($"{look}_{step}", 0);
    }
}

/// <summary>The bet with its two buttons, and the notice of what scatters pay at it.</summary>
public sealed class CScanBettingView : View
{
    public Animator m_BettingAnimator = null!;
    public Animator m_OverloadAnimator = null!;
    public Label m_OverloadText = null!;
    public Animator m_BtnAnimator = null!;
    public Label m_CurrentBetText = null!;
    public Button m_UpButton = null!;
    public Button m_DownButton = null!;
    public Image sp_Steps = null!;
}
