using Engine.Hosting;
using Kav.DevTools;
using Kav.Features.Tutorial;

namespace Benchmarks;

/// <summary>The lobby under the tutorial's spotlight, with the comic and the arrow waiting for a tap on the card.</summary>
public class TutorialIdle() : FrameBenchmark("tutorial_idle")
{
    protected override void Build()
    {
        OfflineSession.LogIn();
        UiBoot.RunStandalone();
        EntryTutorialManager.Instance.entryStep = EntryTutorialStep.STEP_11;
        CSceneModel.Current.SetNextScene(SceneType.Lobby);

        var pilot = new Pilot(GameLoop.Current);
        pilot.Tap("CutEventFrame/btn_Skip");
        pilot.WaitFor("TutorialArrow");
    }
}
