namespace Kav.Features.Tutorial;

/// <summary>Knows whether a newcomer is being led through the first battles.</summary>
public sealed partial class EntryTutorialManager
{
    public EntryTutorialStep entryStep;

    public static EntryTutorialManager Instance => GameLoop.Current.Service<EntryTutorialManager>();

    /// <summary>Meanwhile no blow misses, and persona skills come back sooner.</summary>
    public bool IsDoingTutorial { get; set; }

    /// <summary>A wave has begun. With the two calls below, the moments at which a lesson can step into a battle.</summary>
    public void OnInGameStarted() { }

    public void OnInGameUpdate(float passedSeconds) { }

    public void OnBossSpawned(float passedSeconds) { }
}
