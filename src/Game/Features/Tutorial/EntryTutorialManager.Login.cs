namespace Kav.Features.Tutorial;

public sealed partial class EntryTutorialManager
{
    /// <summary>Whether the player goes on to the lobby. No lesson leads a newcomer elsewhere, and none outlasts a login.</summary>
    public bool OnLoginEnded()
    {
        (entryStep, IsDoingTutorial) = (EntryTutorialStep.NONE, false);
        return true;
    }
}
