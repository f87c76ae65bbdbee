using Kav.Features.Lobby;
using Kav.Features.Tutorial;
using Kav.Sound;
using Kav.Ui.Battle;
using Kav.Ui.Hud;

namespace Kav.Ui.Framework;

// The back key, the stack of panels that the HUDs step back through, and the spark under the pointer.
public sealed partial class UiManager
{
    private const string LobbyPanel = "panel_lobbynew";
    private const string TouchEffect = "effects/vfx/characters/common/Fx_TouchScreen";
    private const float TouchEffectSeconds = 0.3f;

    private double _escapedAt = double.NegativeInfinity;

    public Stack<string> panelStack { get; } = [];

    public bool isTouchEffectVisible { get; set; } = true;

    // A panel that was opened over another and has been destroyed hands the key back to the one in front now.
    internal UiBase? EscapePanel => currentPanel == "" ? null : panelList[currentPanel]
        ?? panelList.All.Values.Where(panel => panel.IsShown).MaxBy(panel => panel.Object.SiblingIndex);

    public void TouchEffectVisible(bool isVisible) => isTouchEffectVisible = isVisible;

    public void OnPushPanel() => panelStack.Push(prevPanel);

    public void OnBackPanel()
    {
        if (panelStack.Count > 1)
            (currentPanel, prevPanel) = (panelStack.Pop(), panelStack.Peek());
        else
            currentPanel = "";
    }

    /// <summary>Goes to the dialog or popup in front, else to the current panel. The first that refuses it swallows it.</summary>
    public void OnEscape()
    {
        if (EventSystemManager.IsLock)
        {
            (FrontDialog as Popup_MessageBox)?.KeepEscape();
            return;
        }

        // A lesson has no way back, and its battle says why. Only a dialog can be closed, since keys can open one.
        if (FrontDialog is null && EntryTutorialManager.Instance is { IsDoingTutorial: true } or { IsScannerTutorial: true })
        {
            (EscapePanel as Battle_Main)?.OnEscape();
        }
        else if (FrontDialog is { } dialog)
        {
            if (dialog.PopupEscapeKeyAvailable())
                dialog.OnPopupEscapeAsync().Forget();
        }
        else if (CPopupModel.Current.GetBlockingPopup() is { } tagged && !IsBelowPopup(tagged))
        {
            tagged.Get<CPopupPresenter>()?.OnEscape();
        }
        else if (popupList.Last is { } popup)
        {
            if (popup.PopupEscapeKeyAvailable() && popupList.Remove(popup))
                DestroyAfter(popup, () => popup.OnPopupEscapeAsync()).Forget();
        }
        else if (UIHUDManager.Instance.BackKeyHud is { } hud)
        {
            hud.OnEscape();
        }
        else if (EscapePanel is { } panel)
        {
            if (panel.Name.Contains(LobbyPanel, StringComparison.OrdinalIgnoreCase))
            {
                // A second press that comes at once is still meant for what fades, and does not make the wait longer.
                if (Time.Unscaled - _escapedAt >= fadeDuration && panel is not Panel_LobbyNew { IsGreeting: true })
                    AskToLeave();

                return;
            }

            // A window that fades already must not begin anew.
            if (panel.IsShown || !panel.IsWindow)
                panel.OnEscape();
        }
        else
        {
            // Below the older screens there may be no panel that could pass the key on to a top bar.
            OnEscapeHUD();
        }

        _escapedAt = Time.Unscaled;
    }

    public void OnEscapeHUD()
    {
        if (mainHUD != null && mainHUD.Object.ActiveInHierarchy)
            mainHUD.GoBack();
        else if (scanHUD == null || !scanHUD.Object.ActiveInHierarchy || !scanHUD.GoBack())
            return;

        // As the button does.
        Sounds.Play("ui.back");
    }

    private bool IsBelowPopup(SceneObject other) =>
        popupList.Last?.Object is { } popup && popup.Parent == other.Parent && popup.SiblingIndex > other.SiblingIndex;

    public void AskToLeave() => DisplayDialog(
        Words.Of("Warning_PopUP_Alert"),
        Words.Of("LOBBY_POPUP_BACK"),
        MessageBoxInfo.UsualSize,
        Words.Of("COMMON_CONFIRM_TEXT"),
        Words.Of("COMMON_CANCEL_TEXT"),
        GameLoop.Current.RequestQuit);

    private void ShowTouch(Vector2 point)
    {
        if (PoolingManager.Instance.LoadUiObject(PoolingType.UI, TouchEffect, dicCanvas[CanvasType.Touch], point) is not { } spark)
            return;

        (spark.isAutoDestroy, spark.Time) = (true, TouchEffectSeconds);
        spark.Object.SetActive(true);
    }
}
