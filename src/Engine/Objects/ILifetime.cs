namespace Engine.Objects;

/// <summary>Something that ends one day, and takes its waits and tweens with it.</summary>
public interface ILifetime
{
    bool IsAlive { get; }
}

/// <summary>A lifetime for owners that are no components, and for work that is called off by hand.</summary>
public sealed class Lifetime(ILifetime? within = null) : ILifetime, IDisposable
{
    private bool _ended;

    public bool IsAlive => !_ended && (within is null || within.IsAlive);

    public void Dispose() => _ended = true;
}

/// <summary>The null test for values whose static type hides that they may be destroyed engine objects.</summary>
public static class Alive
{
    public static bool Is([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] object? value) =>
        value is ILifetime lifetime ? lifetime.IsAlive : value is not null;
}
