using System.Runtime.CompilerServices;

namespace Engine.Objects;

/// <summary>
/// What scene objects and components share: once destroyed they equal <c>null</c>.
/// Test them with <c>== null</c>; <c>is null</c>, <c>?.</c> and <c>??</c> do not see it.
/// </summary>
public abstract class EngineObject : ILifetime
{
    private CompositeDisposable? _owned;
    private bool _released;

    public bool IsAlive { get; private protected set; } = true;

    /// <summary>Takes it out of the world at once. Its hooks run at the end of the frame.</summary>
    public abstract void Destroy();

    /// <summary>Disposes <paramref name="disposable"/> together with this object.</summary>
    public void Own(IDisposable disposable)
    {
        if (_released)
            disposable.Dispose();
        else
            (_owned ??= []).Add(disposable);
    }

    public static bool operator ==(EngineObject? left, EngineObject? right) =>
        ReferenceEquals(left, right) || (left is null ? !right!.IsAlive : right is null && !left.IsAlive);

    public static bool operator !=(EngineObject? left, EngineObject? right) => !(left == right);

    public sealed override bool Equals(object? obj) => obj is null ? !IsAlive : ReferenceEquals(this, obj);

    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    /// <summary>The second half of destruction: hooks, and letting go of what it owns.</summary>
    internal virtual void Release()
    {
        _released = true;

        try
        {
            _owned?.Dispose();
        }
        catch (Exception fault)
        {
            Log.Fault(fault, this);
        }
    }
}
