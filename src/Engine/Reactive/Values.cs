namespace Engine.Reactive;

/// <summary>A value that gives itself to each new subscriber, and afterwards announces only changes.</summary>
public sealed class Value<T>(T initial = default!) : AnnouncedValue<T>(initial, EqualityComparer<T>.Default);

/// <summary>A value that gives itself to each new subscriber, and afterwards announces every set, equal ones too.</summary>
public sealed class Amount<T>(T initial = default!) : AnnouncedValue<T>(initial, null);

/// <summary>
/// What the two kinds share. A handler may set the value again: that is announced when the present round is over,
/// so that everyone hears both in order and nobody is left showing the older one.
/// </summary>
public abstract class AnnouncedValue<T>(T initial, IEqualityComparer<T>? comparer) : ReactiveProperty<T>(initial, comparer)
{
    private Queue<T>? _setMeanwhile;
    private bool _announcing;

    protected override void OnNextCore(T value)
    {
        if (_announcing)
        {
            (_setMeanwhile ??= []).Enqueue(value);
            return;
        }

        _announcing = true;

        try
        {
            base.OnNextCore(value);

            while (_setMeanwhile is { Count: > 0 })
                base.OnNextCore(_setMeanwhile.Dequeue());
        }
        finally
        {
            _announcing = false;
        }
    }
}
