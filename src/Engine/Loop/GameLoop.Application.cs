namespace Engine.Loop;

public sealed partial class GameLoop
{
    private readonly Subject<Unit> _quitting = new();

    /// <summary>Whether the player has put the window away.</summary>
    public bool IsApplicationPaused { get; private set; }

    /// <summary>The host ends the loop after the frame in which this turns true.</summary>
    public bool IsQuitRequested { get; private set; }

    public bool IsQuitting { get; private set; }

    /// <summary>Fires once when the loop ends, while everything still stands.</summary>
    public Observable<Unit> Quitting => _quitting;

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
        _quitting.OnNext(Unit.Default);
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
