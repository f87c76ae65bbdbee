namespace Engine.Reactive;

/// <summary>A value that gives itself to each new subscriber, and afterwards announces only changes.</summary>
public sealed class Value<T>(T initial = default!) : ReactiveProperty<T>(initial);

/// <summary>A value that gives itself to each new subscriber, and afterwards announces every set, equal ones too.</summary>
public sealed class Amount<T>(T initial = default!) : ReactiveProperty<T>(initial, equalityComparer: null);
