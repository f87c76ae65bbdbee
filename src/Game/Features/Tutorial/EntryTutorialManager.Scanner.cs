using Kav.Features.Collection;
using Kav.Features.Lobby;
using Kav.Features.Scanner;
using Kav.Features.Scanner.Widgets;

namespace Kav.Features.Tutorial;

// The scanner's tutorial: its card, the machine on the collection map, two scans, and the counters.
public sealed partial class EntryTutorialManager
{
    private const float SpinButtonHole = 500;

    private readonly Subject<Unit> scanSpinBtnPressedSubject = new();
    private readonly Subject<Unit> scanResultEndedSubject = new();
    private readonly Subject<Unit> scanHUDResourceBtnClickedSubject = new();
    private readonly Subject<Unit> scanHUDResourcePopupClosedSubject = new();

    public Observable<Unit> OnScanSpinBtnPressedObservable => scanSpinBtnPressedSubject;

    public Observable<Unit> OnScanResultEndedObservable => scanResultEndedSubject;

    public Observable<Unit> OnScanHUDResourceBtnClickedObservable => scanHUDResourceBtnClickedSubject;

    public Observable<Unit> OnScanHUDResourcePopupClosedObservable => scanHUDResourcePopupClosedSubject;

    private static CScanSpinButton SpinButton => CScanUIPresenter.Find()!.Object.InChildren<CScanSpinButton>()!;

    public void SetToDoScannerTutorial() => scannerStep = ScannerTutorialStep.STEP_2;

    /// <summary>Who has found the scanner by another way has used up the two sure wins that the lesson speaks of, and gets none.</summary>
    public void OnLobbyAfterContentOpenWithLockerUnlocked(CONTENT_BASE_TYPE contentBaseType)
    {
        if (contentBaseType != CONTENT_BASE_TYPE.SCANNER || User.GetContentStatInfoById(contentBaseType) is { IsOpened: true })
            return;

        SetToDoScannerTutorial();
        Start(ScannerTutorialFromLobby);
    }

    public void OnMainHUDBeforeContentOpenPopup(CONTENT_BASE_TYPE contentBaseType, out bool proceedNext)
    {
        proceedNext = contentBaseType != CONTENT_BASE_TYPE.COLLECTION_MAP || !IsScannerTutorial;

        if (!proceedNext)
            Start(ScannerTutorialFromCollectionMap);
    }

    public void OnScanHUDBeforeContentOpenPopup(out bool proceedNext)
    {
        proceedNext = !IsScannerTutorial;

        if (!proceedNext)
            Start(ScannerTutorial);
    }

    public void OnScanEnter()
    {
        if (!IsScannerTutorial)
            return;

        HoldHands();
        SpinButton.isTutorialModeBtn = true;
    }

    public void OnScanSpinButtonPressed() => PassOn(scanSpinBtnPressedSubject);

    public void OnScanResultEnded() => PassOn(scanResultEndedSubject);

    public void OnScanHUDResourceBtnClicked() => PassOn(scanHUDResourceBtnClickedSubject);

    public void OnScanHUDResourcePopupClosed() => PassOn(scanHUDResourcePopupClosedSubject);

    private void PassOn(Subject<Unit> subject)
    {
        if (IsScannerTutorial)
            subject.OnNext(Unit.Default);
    }

    private Task ScannerTutorialFromLobby()
    {
        Screens.GetMainHud()!.DisableButtons();
        HoldHands();
        return GuideToCard(ContentType.Scanner, Panel_LobbyNew.TutorialMode.AcceptOnlyClickScanner, 930102);
    }

    private async Task ScannerTutorialFromCollectionMap()
    {
        var map = SceneManager.Current.FindFirst<CCollectionMapUIPresenter>()!;
        var machine = map.Object.FindByName<Button>("Btn_ScanMachine")!;

        Screens.GetMainHud()!.DisableButtons();
        HoldHands();
        await Lesson.Until(() => map.IsMachineReady || map.HasFailed);

        if (map.HasFailed)
        {
            LetPlayerGo();
            return;
        }

        await Lesson.ScreenIsFree();
        await AskFor(Spot.Box(await Lesson.PlaceOf(machine.Rect)), 930101);
        await Lesson.Next(machine.Clicked);
        Screens.GetMainHud()!.EnableButtons();
    }

    private async Task ScannerTutorial()
    {
        var button = SpinButton;

        Lesson.Hold(() => button.isTutorialModeBtn = false);
        HoldHands();
        await ProcessCutScene(930103);

        if (await GuideScan(button, 930104, 930105) && await GuideScan(button, 930106, 930107))
            await GuideCounters();

        await ProcessCutScene(930109);
        LetPlayerGo();
        await ContentManager.Instance.SendContentOpenProtocol(CONTENT_BASE_TYPE.SCANNER);
    }

    /// <summary>Leads the player through a scan. False if none came of it, for want of fuel or of an answer.</summary>
    private async Task<bool> GuideScan(CScanSpinButton button, int askingCut, int resultCut)
    {
        await AskFor(Spot.Circle(await Lesson.PlaceOf(button.Object.Get<UiRect>()!), SpinButtonHole), askingCut);
        await Lesson.Next(OnScanSpinBtnPressedObservable);
        PutAway();

        var result = Lesson.Next(OnScanResultEndedObservable);
        await Lesson.Until(() => CScanModel.Current.IsIdle);

        if (!result.IsCompleted)
            return false;

        await ProcessCutScene(resultCut);
        return true;
    }

    private async Task GuideCounters()
    {
        var row = Screens.GetScanHud()!.Object.FindByName<UiRect>("trs_Resources")!;

        await AskFor(Spot.Box(await Lesson.PlaceOf(row)), 930108);
        await Lesson.Next(OnScanHUDResourceBtnClickedObservable);
        PutAway();

        var closed = Lesson.Next(OnScanHUDResourcePopupClosedObservable);
        await Lesson.Until(() => closed.IsCompleted || !Screens.HasOpenPopups);
    }
}
