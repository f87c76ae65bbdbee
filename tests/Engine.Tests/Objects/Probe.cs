/*
 * Gives the tests components to observe: each overridden hook of Probe goes through Note, which
 * writes the journal and then lets the test react from inside the hook.
 */
namespace Engine.Tests.Objects;

/// <summary>Writes each of its hooks into a shared journal as "name:hook".</summary>
internal sealed class Probe(List<string> journal, Action<Probe, string>? react = null) : Component
{
    protected override void OnCreated() => Note("created");

    protected override void OnEnabled() => Note("enabled");

    protected override void OnStarted() => Note("started");

    protected override void OnUpdate() => Note("update");

    protected override void OnDisabled() => Note("disabled");

    protected override void OnDestroyed() => Note("destroyed");

    protected override void OnApplicationQuit() => Note("quit");

    private void Note(string hook)
    {
        // Written before the reaction, so the entry stays even when the reaction throws.
        journal.Add($"{Name}:{hook}");
        react?.Invoke(this, hook);
    }
}

/// <summary>
/// Has no hooks, for tests that only need an owner or something to search for.
/// </summary>
internal sealed class Plain : Component;
