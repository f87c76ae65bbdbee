namespace Engine.Objects;

/// <summary>What has been destroyed and still waits for its last hooks.</summary>
internal sealed class Graveyard
{
    private readonly List<EngineObject?> _waiting = [];
    private int _depth;

    public int Count => _waiting.Count;

    public void Add(EngineObject destroyed) => _waiting.Add(destroyed);

    /// <summary>Releases all that came after the first <paramref name="spared"/>, and what their hooks destroy in turn.</summary>
    public void Release(int spared = 0)
    {
        _depth++;

        for (var index = spared; index < _waiting.Count; index++)
        {
            var destroyed = _waiting[index];
            _waiting[index] = null;
            destroyed?.Release();
        }

        // A hook that unloads a scene releases too; the list must not shrink under the round that called the hook.
        if (--_depth == 0 && _waiting.Count > spared)
            _waiting.RemoveRange(spared, _waiting.Count - spared);
    }

    public void ReleaseAtOnce(EngineObject doomed)
    {
        var earlier = Count;
        doomed.Destroy();
        Release(earlier);
    }
}
