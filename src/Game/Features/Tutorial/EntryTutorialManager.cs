using Kav.App;
using Kav.Battle.Scene;

namespace Kav.Features.Tutorial;

/// <summary>
/// Leads a newcomer through the first three stages, the lobby and the map, and later teaches the scanner. Screens call its hooks at fixed
/// points; a hook that answers <c>proceedNext</c> false has taken over. Nothing of its progress is saved.
/// </summary>
public sealed partial class EntryTutorialManager : IBattleLesson
{
    public EntryTutorialStep entryStep;
    public ScannerTutorialStep scannerStep;

    private bool isTutorialSkipped;
    private Lesson? _lesson;

    public static EntryTutorialManager Instance => GameLoop.Current.Service<EntryTutorialManager>();

    /// <summary>Whether the player who is logged in has yet to win the tutorial's last stage.</summary>
    public static bool IsDue => !User.HasUserClearedStage(Tables.ConfigTable12.Data.tutorial_clear_check_stage_id);

    /// <summary>Meanwhile the back key only closes dialogs.</summary>
    public bool IsDoingTutorial => entryStep != EntryTutorialStep.NONE;

    public bool IsScannerTutorial => scannerStep != ScannerTutorialStep.NONE;

    /// <summary>Whether the login skips the tutorial for a newcomer, and shows nothing of it. For developers and tests.</summary>
    public bool SkipsUnasked { get; set; }

    private static CUserInfo User => CUserInfo.Instance;

    private static UiManager Screens => UiManager.Instance;

    private static CSceneModel Scenes => CSceneModel.Current;

    private static TutorialGuideLayer Guide => TutorialGuideLayer.Instance;

    private Lesson Lesson => _lesson is { IsAlive: true } running ? running : throw new InvalidOperationException("No lesson is running.");

    private void Start(Func<Task> sequence) => Run(sequence).Forget();

    /// <summary>Runs a sequence as a lesson, in the place of any other.</summary>
    private async Task Run(Func<Task> sequence)
    {
        _lesson?.Dispose();

        using var lesson = _lesson = new Lesson();
        lesson.Hold(() => TutorialGuideLayer.singleton?.Object.Destroy());
        lesson.EndOn(Scenes.OnLoadingScreenShowedObservable);
        lesson.Hold(Canvas.Shapes.Skip(1).Subscribe(_ => FollowTarget().Forget()).Dispose);
        _spot = null;
        _keptClear.Clear();

        try
        {
            await sequence();
        }
        catch (Exception fault) when (fault is not OperationCanceledException)
        {
            Log.Fault(fault, "The tutorial");
            LetPlayerGo();
        }
    }

    /// <summary>Ends both tutorials where they stand: the game goes on as it does for everybody else.</summary>
    private void LetPlayerGo()
    {
        Reset();
        CApplicationManager.Instance?.FuelRemainTimerStart();
    }

    private void Reset()
    {
        if (IsDoingTutorial || IsScannerTutorial)
            Screens.GetMainHud()?.EnableButtons();

        _lesson?.Dispose();
        (entryStep, scannerStep, isTutorialSkipped) = (EntryTutorialStep.NONE, ScannerTutorialStep.NONE, false);
    }

    /// <summary>Changes the scene. What the lesson shows stays until the loading screen covers it.</summary>
    private async Task LeaveBy(Action changeScene)
    {
        var lesson = Lesson;

        changeScene();
        await Scenes.Switching.For(lesson);

        // Still here, so the change has failed and no hook of the next scene will come.
        LetPlayerGo();
    }
}
