/*
 * Shows a small form for choosing a runner mode and stage, and starts the test scene with them.
 * OnStarted makes sure that a RunnerTestInfo exists; OnClick writes the choice into it and into
 * the player's state, and only then loads the scene.
 */
using Kav.DevTools.Samples;
using Kav.Features.Scanner;
using Kav.Minigames;
using Kav.Minigames.Runner;

namespace Kav.DevTools.Minigames;

/// <summary>A developer's screen that starts any mode and stage of the runner in its test scene.</summary>
public sealed class RunnerTestLogin : Component
{
    public const string Address = "ui/dev/RunnerTestLogin";

    [Child("dd_Mode")]
    private Dropdown dropdown = null!;

    [Child("inputtxt_Stage")]
    private InputField input = null!;

    [Child("btn_Start")]
    private Button button = null!;

    protected override void OnStarted()
    {
        button.Action = OnClick;

        if (RunnerTestInfo.Instance == null)
            new SceneObject(nameof(RunnerTestInfo)).Add<RunnerTestInfo>();
    }

    private void OnClick()
    {
        var choice = RunnerTestInfo.Instance!;

        choice.gameMode = (RunnerDefine.E_Mode)dropdown.Index;

        if (input.Text == "")
            input.Text = "1";

        // Text that is not a number leaves the form as it is, with the button still usable.
        if (!int.TryParse(input.Text, out var number))
            return;

        // Typed stages count from 1, stored ones from 0: 3 becomes 2, while 0 and negative numbers
        // become the first stage and too large ones the last.
        choice.stageIndex = Math.Clamp(number, 1, MiniGameZones.Count) - 1;
        Log.Info($"Runner test start: mode {dropdown.Index}, stage {choice.stageIndex + 1}.");
        (button.Interactable, button.Object.InChildren<Label>()!.Text) = (false, "Loading");
        MiniGameEntry.Choose(new RunnerEntry().Index, RunnerGameManager.TypeOf(choice.gameMode), choice.stageIndex);
        RunnerTestChoice.LoadScene();
    }
}

internal sealed class RunnerTestLoginSample() : ScreenSample("runner_test", () =>
    MiniGameRound.AddScreen(RunnerTestLogin.Address, new SceneObject(nameof(RunnerTestLogin)))), IPreview;
