namespace Kav.Ui.Framework;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class UiManager
{
    public void ShowScanHUD() => GetScanHud()?.OnShow();

    /// <param name="isActiveDirect">Only makes it seen and touchable again, without its own way of showing.</param>
    public void ShowBattleHUD(bool isActiveDirect = false)
    {
        if (isActiveDirect)
            RevealBattleHud(true);
        else
            BattleHUD?.OnShow();
    }

    /// <param name="isActiveDirect">It stays active and goes on working, unseen and untouchable.</param>
    public void HideBattleHUD(bool isActiveDirect = false)
    {
        if (isActiveDirect)
            RevealBattleHud(false);
        else
            BattleHUD?.OnHide();
    }

    private void RevealBattleHud(bool isSeen)
    {
        if (BattleHUD?.canvas is { } group)
            (group.Alpha, group.Interactable) = (isSeen ? 1 : 0, isSeen);
    }

    public async Task<UiBase> LoadPanelAsync(string key, CanvasType canvasType = CanvasType.Panel, bool isPerspective = true)
    {
        await Fetch(key);
        return LoadPanel(key, canvasType, isPerspective);
    }

    public void CloseSystemPopup(string key)
    {
        systemPopupList.Destroy(key);
        systemOpenedList.RemoveAll(popup => popup == null);
    }
}
