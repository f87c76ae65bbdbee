using Engine.Animation;

namespace Kav.Ui.Framework;

/// <summary>The game's general dialog: it unfolds while Dwindle comes in beside it, and locks the input until both are there.</summary>
public sealed class Popup_MessageBox : DialogPopup
{
    public const string Key = "popup_messagebox";

    private const float OpeningSeconds = 1;
    private const float UnfoldSeconds = 0.4f;
    private const float FoldSeconds = 0.2f;
    private const float TextMargin = 48;

    /// <summary>Beside a wider box Dwindle would hang over the edge of the screen.</summary>
    private const float WidestWithDwindle = 1520;

    public KavButton btn_Close = null!;

    [Child("DavuzazController")]
    private Animator davuzazAniController = null!;

    [Child("PopupFrame")]
    private UiPopupSupport support = null!;

    private Image sp_Mascot = null!;
    private readonly Subject<bool> m_OnNotifyPopupOpen = new();
    private bool isEscapeKeyAvailable = true;
    private bool isClickedConfirm;
    private Action? _afterHide;
    private Action? _cornerAction;
    private Action? _keptPress;
    private double _seenAt;
    private bool _isAskedFor;
    private Lifetime? _opening;
    private (int Filling, Task Done)? _hiding;

    private Animator popupFrameAniController => Object.Get<Animator>()!;

    /// <summary>Tells of the box's coming and going: true when it has finished opening, false when it starts to hide.</summary>
    public Observable<bool> ObserveNotifyPopupOpen() => m_OnNotifyPopupOpen;

    public override bool PopupEscapeKeyAvailable() => isEscapeKeyAvailable;

    /// <param name="withoutBtnAction">The piece will call <see cref="SetBtnAction(MessageBoxInfo)"/>.</param>
    public void SetData(MessageBoxInfo info, bool withoutBtnAction)
    {
        Fill(info);
        ShowMood("mascot/glowing");
        (isEscapeKeyAvailable, isClickedConfirm, _afterHide, _cornerAction) = (true, false, info.hideAfterAction, null);
        (btn_Close.Action, btn_Close.Interactable) = (() => Press(new ButtonInfo(action: _cornerAction)), true);

        if (!withoutBtnAction)
            SetBtnAction(info);

        _cornerAction = info.dismissed ?? _cornerAction;

        if (info.closeOnlyMainButton)
            SetCloseOnlyMainButton();

        davuzazAniController.Object.GetOrAdd<UiGroup>().Alpha = info.windowSize.X > WidestWithDwindle ? 0 : 1;
    }

    /// <summary>Gives Dwindle another picture, until the box is filled anew.</summary>
    public void ShowMood(string picture) => sp_Mascot.Show(picture);

    public void SetBtnAction(MessageBoxInfo info) => SetBtnAction(info.mb_BtnInfos);

    /// <summary>Where there is only one button, the corner button does what it does.</summary>
    public void SetBtnAction(IReadOnlyList<ButtonInfo>? buttons)
    {
        if (buttons is null)
            return;

        _cornerAction = buttons is [{ isDimmed: false } only] ? only.action : null;
        BindButtons(buttons, Press);
    }

    /// <summary>Binds one button anew; an empty name keeps its label.</summary>
    /// <param name="closeBtnIndex">The button whose action the corner button runs too; -1 for none.</param>
    public void ChangeDImmedState(int btnIndex, ButtonInfo btnInfo, int closeBtnIndex = -1)
    {
        if (!string.IsNullOrEmpty(btnInfo.name))
            list_BtnInfo[btnIndex].txt_BtnName.Text = btnInfo.name;

        if (closeBtnIndex == btnIndex)
            _cornerAction = btnInfo.isDimmed ? null : btnInfo.action;

        list_BtnInfo[btnIndex].Bind(btnInfo, Press);
    }

    public void SetCloseOnlyMainButton() => (btn_Close.Action, btn_Close.Interactable, isEscapeKeyAvailable) = (null, false, false);

    /// <summary>
    /// The back key while the box opens: it closes as soon as it stands. News that the player has not asked for stays, since it has to be
    /// read first.
    /// </summary>
    public void KeepEscape()
    {
        if (PopupEscapeKeyAvailable() && (_isAskedFor || !OnlyTells))
            _keptPress = () => OnPopupEscapeAsync().Forget();
    }

    /// <summary>The Enter key while the box opens. It may bind, so it counts only from somebody who has seen the buttons.</summary>
    public void KeepEnter() => KeepPress(UiManager.Instance.PressMain);

    /// <summary>A click while the box opens. It counts as the Enter key does.</summary>
    public void KeepClick(Vector2 place) => KeepPress(() => UiEvents.Current.PressLate(place));

    public override async Task OnPopupEscapeAsync(Action<UiBase>? finished = null)
    {
        if (popupInfo?.dismissed is null)
            await base.OnPopupEscapeAsync(finished);
        else
            btn_Close.Click();
    }

    public override void OnShow(float duration = 0, Action<UiBase>? finished = null, ISetData? data = null)
    {
        _opening?.Dispose();
        (_opening, _hiding, _keptPress) = (new Lifetime(this), null, null);
        _isAskedFor = InputState.Current is var input && (input.AnyPressed || input.WasReleased());

        // The buttons come into sight while it unfolds.
        _seenAt = Time.Unscaled + UnfoldSeconds / 2 + Hand.Glance;
        Appear(_opening, duration, finished, data).Forget();
    }

    /// <summary>Asked again while it hides, it joins that hiding.</summary>
    public override async Task OnHideAsync(float duration = 0, Action<UiBase>? finished = null)
    {
        if (_hiding?.Filling != Filling)
            _hiding = (Filling, Disappear(duration));

        await _hiding.Value.Done;

        if (!IsShown)
            finished?.Invoke(this);
    }

    /// <summary>Ends when the state has played to its end or been left, or when the box has gone.</summary>
    public async Task WaitForAnimation(Animator animator, string stateName)
    {
        var filling = Filling;

        await GameLoop.Current.Until(() => IsOver() || animator.IsPlaying(stateName));
        await GameLoop.Current.Until(() => IsOver() || !animator.IsPlaying(stateName) || HasEnded());

        bool HasEnded() => (animator.Next ?? animator.Current)?.NormalizedTime >= 1;

        bool IsOver() => !animator.IsActiveAndEnabled || !animator.HasState(stateName) || filling != Filling;
    }

    private void KeepPress(Action press)
    {
        // Whoever presses too early is still busy with what was there before, and sees the buttons later.
        if (Time.Unscaled < _seenAt)
            _seenAt = Math.Max(_seenAt, Time.Unscaled + Hand.Glance);
        else
            _keptPress ??= press;
    }

    // Around the text stays a margin of a line; one that is longer than the window is shrunk to it.
    private void FitWindow(MessageBoxInfo info)
    {
        support.size = info.windowSize;
        support.UpdateSize();

        if (uiPiece is not null)
            return;

        trs_Contents.LayOut();
        support.size.Y -= Math.Max(trs_Contents.Height - txt_Contents.PreferredHeight - TextMargin, 0);
    }

    private void Press(ButtonInfo button)
    {
        var (filling, afterHide) = (Filling, _afterHide);

        Log.Guard(() => button.action?.Invoke());

        // The action has put the next dialog in the box, which must stay.
        if (filling != Filling)
        {
            if (button is { isConfirmButton: true, closeAfterAction: true })
                afterHide?.Invoke();

            return;
        }

        isClickedConfirm |= button.isConfirmButton;

        if (button.closeAfterAction)
            OnHide();
    }

    private async Task Appear(Lifetime opening, float duration, Action<UiBase>? finished, ISetData? data)
    {
        using (EventSystemScope.Lock())
        {
            Object.SetAsLastSibling();
            base.OnShow(duration, finished, data);
            FitWindow(popupInfo!);

            foreach (var animator in new[] { popupFrameAniController, davuzazAniController })
            {
                animator.ResetTrigger("Close");
                animator.Play("appear", 0);
            }

            support.maskRatio = 0;
            support.Unfold(1, UnfoldSeconds);
            await opening.DelaySeconds(OpeningSeconds, Clock.Unscaled);
            m_OnNotifyPopupOpen.OnNext(true);
        }

        // A press is not meant for what has come over the box since.
        if (UiManager.Instance.TopPopup == this && !EventSystemManager.IsLock)
            _keptPress?.Invoke();
    }

    private async Task Disappear(float duration)
    {
        var (filling, afterHide) = (Filling, _afterHide);
        var isConfirmed = isClickedConfirm;

        (_afterHide, isClickedConfirm) = (null, false);
        _opening?.Dispose();
        m_OnNotifyPopupOpen.OnNext(false);

        using (EventSystemScope.Lock())
        {
            popupFrameAniController.SetTrigger("Close");
            davuzazAniController.SetTrigger("Close");
            support.Unfold(0, FoldSeconds);
            await WaitForAnimation(davuzazAniController, "disappear");

            if (this != null && filling == Filling)
            {
                DropPiece();
                await base.OnHideAsync(duration);
            }
        }

        if (this != null && filling == Filling)
        {
            Empty();
            _cornerAction = null;
            UiManager.Instance.HideSystemPopup(this);
        }

        if (isConfirmed)
            afterHide?.Invoke();
    }
}

/// <summary>The message box's data record, which is empty: its words come with a <see cref="MessageBoxInfo"/>.</summary>
public sealed class Data_PopupMessageBox : ISetData;
