namespace Kav.Features.Tutorial;

// The moments outside a fight at which a lesson can step in. With proceedNext false it has taken over; no lesson does so yet.
public sealed partial class EntryTutorialManager
{
    public bool IsScannerTutorial { get; private set; }

    public void OnLobbyEntered(out bool proceedNext) => proceedNext = true;

    public void OnLobbyBeforeContentOpen(CONTENT_OPEN_TYPE contentOpenType) { }

    public void OnLobbyAfterContentOpenWithLockerUnlocked(CONTENT_BASE_TYPE contentBaseType) { }

    public void OnMainHUDBeforeContentOpenPopup(CONTENT_BASE_TYPE contentBaseType, out bool proceedNext) => proceedNext = true;

    public void OnCampaignEntered() { }

    public void OnCampaignStageSelected(out bool proceedNext) => proceedNext = true;

    public void OnInGameInit() { }

    public void OnInGameEnded_Win(out bool proceedNext) => proceedNext = true;

    public Task OnBattleResultPopup(Component battleResultUI) => Task.CompletedTask;

    public void OnBattleResultRetryBtnClicked(out bool proceedNext) => proceedNext = true;

    public void OnScanEnter() { }

    public void OnScanHUDBeforeContentOpenPopup(out bool proceedNext) => proceedNext = true;

    public void OnScanSpinButtonPressed() { }

    public void OnScanResultEnded() { }

    public void OnScanHUDResourceBtnClicked() { }

    public void OnScanHUDResourcePopupClosed() { }
}
