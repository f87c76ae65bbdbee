namespace Quillmarsh.Corvane;

public static partial class _CustomObservableExtension
{
    /// <summary>
    /// Holds back or drops values while <see cref="StreamBlocker"/> has the flag set. A subscription starts open and follows from the next
    /// change on.
    /// </summary>
    public static Observable<T> BlockWhen<T>(this Observable<T> source, int flag, bool disposeEventWhenBlocked = false) =>
        Observable.Create<T>(observer =>
        {
            var gate = new Gate<T>(observer, disposeEventWhenBlocked);
            StreamBlocker._AddToListener(flag, gate);

            return Disposable.Combine(
                Disposable.Create(() => StreamBlocker._RemoveListener(gate)),
                source.Subscribe(gate.Take, observer.OnErrorResume, observer.OnCompleted));
        });

    private sealed class Gate<T>(Observer<T> observer, bool drops) : _IPassNotifierReceiver
    {
        private readonly Queue<T> _held = [];
        private bool _isOpen = true;

        public void Take(T value)
        {
            if (_isOpen)
                observer.OnNext(value);
            else if (!drops)
                _held.Enqueue(value);
        }

        public void SetPass(bool pass)
        {
            _isOpen = pass;

            while (_isOpen && _held.TryDequeue(out var value))
                observer.OnNext(value);
        }
    }
}
