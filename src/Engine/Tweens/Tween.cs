using System.Runtime.CompilerServices;

namespace Engine.Tweens;

/// <summary>A value on its way from one end to the other. It stops with its owner. Await it, or several in a row for a sequence.</summary>
public sealed class Tween
{
    private readonly float _seconds;
    private readonly Action<float> _apply;
    private readonly Func<float, float>? _curve;
    private readonly Ease _ease;
    private double _elapsed;
    private Action? _completed;
    private TaskCompletionSource? _ended;

    internal Tween(ILifetime owner, float seconds, Clock clock, Action<float> apply, Ease ease, Func<float, float>? curve)
    {
        (Owner, _seconds, Clock, _apply, _ease, _curve) = (owner, seconds, clock, apply, ease, curve);
        BegunIn = GameLoop.Current.Clocks.TurnOf(clock);
        GameLoop.Current.Tweens.Add(this);
    }

    public bool IsPlaying { get; private set; } = true;

    internal ILifetime Owner { get; }

    internal Clock Clock { get; }

    internal long BegunIn { get; }

    /// <summary>Holds it back that long; until then it sets nothing.</summary>
    public Tween After(float seconds)
    {
        _elapsed -= seconds;
        return this;
    }

    /// <summary>Runs when it arrives, and not when it is killed.</summary>
    public Tween OnComplete(Action action)
    {
        _completed += action;
        return this;
    }

    /// <summary>Stops it where it is. Whoever awaits it goes on.</summary>
    public void Kill()
    {
        IsPlaying = false;
        _ended?.TrySetResult();
    }

    /// <summary>Jumps to its end.</summary>
    public void Complete() => Advance(float.PositiveInfinity);

    /// <summary>Ends when it arrives or is killed, and is cancelled when its owner dies.</summary>
    public async Task AsTask()
    {
        if (IsPlaying)
            await (_ended ??= new TaskCompletionSource()).Task;

        if (!Owner.IsAlive)
            throw new OperationCanceledException();
    }

    public TaskAwaiter GetAwaiter() => AsTask().GetAwaiter();

    internal void Advance(float seconds)
    {
        if (!IsPlaying || (_elapsed += seconds) < 0)
            return;

        var arrived = _elapsed >= _seconds - Clocks.Tolerance;
        var time = arrived ? 1 : (float)(_elapsed / _seconds);

        try
        {
            _apply(_curve?.Invoke(time) ?? _ease.At(time));

            if (!arrived || !IsPlaying)
                return;

            IsPlaying = false;
            _completed?.Invoke();
        }
        catch (Exception fault)
        {
            Log.Fault(fault, Owner);
        }

        Kill();
    }
}
