namespace Engine.Loop;

public sealed partial class GameLoop
{
    /// <summary>Whether the player has put the window away.</summary>
    public bool IsApplicationPaused { get; private set; }

    /// <summary>The host ends the loop after the frame in which this turns true.</summary>
    public bool IsQuitRequested { get; private set; }

    public bool IsQuitting { get; private set; }

    public void RequestQuit() => IsQuitRequested = true;

    public void SetApplicationPaused(bool paused)
    {
        if (paused == IsApplicationPaused)
            return;

        IsApplicationPaused = paused;
        TellAll(paused ? Hook.ApplicationPaused : Hook.ApplicationResumed);

        // No frame ends while the window is put away, and it may never come back.
        Find<Storage.Settings>()?.Save();
    }

    private void AnnounceQuit()
    {
        IsQuitting = true;
        TellAll(Hook.ApplicationQuit);
    }

    private void TellAll(Hook hook)
    {
        foreach (var component in Scenes.FindAll<Component>(includeInactive: true))
        {
            if (component is { IsAlive: true, IsCreated: true })
                component.Call(hook);
        }
    }
}
