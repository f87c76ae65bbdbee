using Engine.Graphics;

namespace Kav.Framework.Components;

/// <summary>
/// Destroys its object once the first effect below it has played out. An effect on the object itself sees to its own end.
/// </summary>
public sealed class ParticleSystemAutoDestoryer : MonoBase
{
    private Effect? _watched;

    protected override void OnStarted() => _watched = Object.HasComponent<Effect>() ? null : Object.InChildren<Effect>();

    protected override void OnUpdate()
    {
        if (_watched is { Finished: true })
            DestroySceneObject();
    }
}
