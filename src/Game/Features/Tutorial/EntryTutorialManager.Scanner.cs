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

    public void SetToDoScannerTutorial()
    {
        scannerStep = ScannerTutorialStep.STEP_2;

        // The two sure wins are for the smallest bet.
        User.SetScanBetLevel(0);
    }

    public void OnLobbyAfterContentOpenWithLockerUnlocked(CONTENT_BASE_TYPE contentBaseType)
    {
        if (contentBaseType != CONTENT_BASE_TYPE.SCANNER)
            return;

        SetToDoScannerTutorial();
        Start(ScannerTutorialFromLobby);
    }

    public void OnMainHUDBeforeContentOpenPopup(CONTENT_BASE_TYPE contentBaseType, out bool proceedNext)
    {
        var isMap = contentBaseType == CONTENT_BASE_TYPE.COLLECTION_MAP;

        // A scanner on the campaign's road can be entered before the lobby has unlocked its card, which then stands open without a lesson.
        if (isMap && !ContentManager.Instance.IsExposedByLobbyContentType(ContentType.Scanner))
            SetToDoScannerTutorial();

        proceedNext = !isMap || !IsScannerTutorial;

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
        OfferToSkip(LetPlayerGo);
        return GuideToCard(ContentType.Scanner, Panel_LobbyNew.TutorialMode.AcceptOnlyClickScanner, 930102);
    }

    private async Task ScannerTutorialFromCollectionMap()
    {
        var map = SceneManager.Current.FindFirst<CCollectionMapUIPresenter>()!;
        var machine = map.Object.FindByName<Button>("Btn_ScanMachine")!;

        Screens.GetMainHud()!.DisableButtons();
        HoldHands();
        OfferToSkip(() =>
        {
            LetPlayerGo();
            ContentManager.Instance.SendContentOpenProtocol(CONTENT_BASE_TYPE.COLLECTION_MAP).Forget();
        });
        await Lesson.Until(() => map.IsMachineReady || map.HasFailed);

        if (map.HasFailed)
        {
            LetPlayerGo();
            return;
        }

        await Lesson.ScreenIsFree();
        await AskFor(Spot.Box(await Lesson.AtRest(machine.Rect)), 930101);
        await Lesson.Next(machine.Clicked);
        Screens.GetMainHud()!.EnableButtons();
    }

    private async Task ScannerTutorial()
    {
        var button = SpinButton;

        Lesson.Hold(() => button.isTutorialModeBtn = false);
        HoldHands();
        OfferToSkip(() => OpenScanner(withGuide: true).Forget());
        await ProcessCutScene(930103);

        var isTaught = await GuideScan(button, 930104, USER_RESOURCE_TYPE_12.Minerals, 930105)
            && await GuideScan(button, 930106, USER_RESOURCE_TYPE_12.DNAs, 930107);

        if (isTaught)
            await GuideCounters();

        await ProcessCutScene(930109);
        await OpenScanner(withGuide: !isTaught);
    }

    /// <param name="withGuide">Whoever has had the whole lesson need not read it again.</param>
    private async Task OpenScanner(bool withGuide)
    {
        LetPlayerGo();
        await ContentManager.Instance.SendContentOpenProtocol(CONTENT_BASE_TYPE.SCANNER, withGuide);
    }

    /// <summary>Leads the player through a scan. False if none came of it, for want of fuel or of an answer.</summary>
    /// <param name="prize">What the comic about the result speaks of; if the scan has not paid it, there is no comic.</param>
    private async Task<bool> GuideScan(CScanSpinButton button, int askingCut, USER_RESOURCE_TYPE_12 prize, int resultCut)
    {
        var scanner = CScanModel.Current;

        await AskFor(Spot.Circle(await Lesson.AtRest(button.Object.Get<UiRect>()!), SpinButtonHole), askingCut);
        await Lesson.Next(OnScanSpinBtnPressedObservable);
        PutAway();

        using var explanation = Lesson.Hold(() => scanner.ExplainWin = null);
        var result = Lesson.Next(OnScanResultEndedObservable);

        scanner.ExplainWin = wins => Array.Exists(wins, win => win.resourceType == (int)prize)
            ? ProcessCutScene(resultCut)
            : Task.CompletedTask;

        await Lesson.Until(() => scanner.IsIdle);
        return result.IsCompleted;
    }

    private async Task GuideCounters()
    {
        var row = Screens.GetScanHud()!.Object.FindByName<UiRect>("trs_Resources")!;

        await AskFor(Spot.Box(await Lesson.AtRest(row)), 930108);
        await Lesson.Next(OnScanHUDResourceBtnClickedObservable);
        PutAway();

        var closed = Lesson.Next(OnScanHUDResourcePopupClosedObservable);
        await Lesson.Until(() => closed.IsCompleted || !Screens.HasOpenPopups);
    }
}
