namespace Engine.Reactive;

/// <summary>Carries messages, by their type, between parts that do not know each other.</summary>
public static class MessageBroker
{
    public static void Publish<T>(T message) => GameLoop.Current.Find<Channel<T>>()?.Messages.OnNext(message);

    public static Observable<T> Receive<T>() => GameLoop.Current.Service<Channel<T>>().Messages;

    private sealed class Channel<T>
    {
        public Subject<T> Messages { get; } = new();
    }
}
