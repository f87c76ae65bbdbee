namespace Quillmarsh.Corvane;

/// <summary>One word of flags for the whole game; streams that name a flag stand still while it is set.</summary>
public static class StreamBlocker
{
    private static Amount<int> Word => GameLoop.Current.Service<State>().Word;

    public static void Block(int flagID) => Word.Value |= flagID;

    public static void UnBlock(int flagID) => Word.Value &= ~flagID;

    public static void Toggle(int flagID) => Word.Value = (Word.Value & flagID) == 0 ? Word.Value | flagID : Word.Value & ~flagID;

    /// <summary>
    /// Holds back or drops values while the flag is blocked. A subscription starts open and follows from the next change on.
    /// </summary>
    public static Observable<T> BlockWhen<T>(this Observable<T> source, int flag, bool disposeEventWhenBlocked = false) =>
        Observable.Create<T>(observer =>
        {
            var open = true;
            var held = new Queue<T>();

            var watch = Word.Skip(1).Subscribe(word =>
            {
                open = (word & flag) <= 0;

                while (open && held.TryDequeue(out var value))
                    observer.OnNext(value);
            });

            return Disposable.Combine(watch, source.Subscribe(Pass, observer.OnErrorResume, observer.OnCompleted));

            void Pass(T value)
            {
                if (open)
                    observer.OnNext(value);
                else if (!disposeEventWhenBlocked)
                    held.Enqueue(value);
            }
        });

    private sealed class State
    {
        public Amount<int> Word { get; } = new();
    }
}
