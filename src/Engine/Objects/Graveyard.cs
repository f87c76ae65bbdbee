namespace Engine.Objects;

/// <summary>What has been destroyed and still waits for its last hooks.</summary>
internal sealed class Graveyard
{
    private readonly List<EngineObject?> _waiting = [];

    public int Count => _waiting.Count;

    public void Add(EngineObject destroyed) => _waiting.Add(destroyed);

    /// <summary>Releases all that came after the first <paramref name="spared"/>, and what their hooks destroy in turn.</summary>
    public void Release(int spared = 0)
    {
        for (var index = spared; index < _waiting.Count; index++)
        {
            var destroyed = _waiting[index];
            _waiting[index] = null;
            destroyed?.Release();
        }

        if (_waiting.Count > spared)
            _waiting.RemoveRange(spared, _waiting.Count - spared);
    }
}
