using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>Passes the jump and slide buttons, with their keys, to the character while a run is going on.</summary>
public sealed class RunnerInputManager : RunnerListener<RunnerInputManager>, IUsesSpace
{
    [Child("btn_Jump")]
    private Button btnJump = null!;

    [Child("btn_Slide")]
    private Button btnSlide = null!;

    [Child("btn_Pause")]
    private Button btnPause = null!;

    [Child("btn_Exit")]
    private Button btnExit = null!;

    [Child("btn_Next")]
    private Button btnNext = null!;

    private PadButton _jump = null!;
    private PadButton _slide = null!;
    private MiniGamePause _pause = null!;

    public bool isInteractable { get; private set; }

    protected override (E_Event, Action)[] Handlers =>
        [(E_Event.Ready, Ready), (E_Event.Start, ActiveButton), (E_Event.Win, EndRun), (E_Event.Lose, EndRun)];

    public void ActiveButton() => btnJump.Interactable = btnSlide.Interactable = isInteractable = true;

    public void DeactiveButton() => btnJump.Interactable = btnSlide.Interactable = isInteractable = false;

    protected override void OnCreated()
    {
        base.OnCreated();
        (_jump, _slide) = (btnJump.Object.Get<PadButton>()!, btnSlide.Object.Get<PadButton>()!);
    }

    protected override void OnUpdate()
    {
        if (!isInteractable || _pause.IsPaused.Value)
            return;

        var character = RunnerCharacterController.Instance;

        // Standing up comes first, so that letting go and jumping can happen in one frame.
        if (character.IsSlide && !_slide.IsHeld)
            character.Run();

        if (_jump.WasPressed)
            character.Jump();
        else if (_slide.IsHeld && character.IsRun)
            character.Slide();
    }

    private static void OnNextStage()
    {
        var game = RunnerGameManager.Instance;

        RunnerTestChoice.Find(game).Advance(game.Stages.Modes[E_Mode.Normal].Length);
        RunnerTestChoice.LoadScene();
    }

    private void Ready()
    {
        _pause = Object.Add(new MiniGamePause { Button = btnPause });
        _pause.GaveUp += () => Events.Publish(E_Event.Lose);
        (btnExit.Action, btnNext.Action) = (RunnerTestChoice.LoadScene, OnNextStage);
        btnExit.Object.SetActive(RunnerGameManager.Instance.IsTestScene);
        btnNext.Object.SetActive(RunnerGameManager.Instance.IsTestScene);
        DeactiveButton();
    }

    private void EndRun()
    {
        DeactiveButton();
        _pause.IsAllowed = false;
    }
}
