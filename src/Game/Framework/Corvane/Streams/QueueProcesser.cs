namespace Quillmarsh.Corvane;

/// <summary>Hands queued items to an asynchronous method, each only when the one before it is done.</summary>
public sealed class QueueProcesser<T>
{
    private Queue<T>? _queue;
    private CancellationTokenSource? _stop;

    public bool Running => _queue is not null;

    /// <summary>Starts to work the queue off. False if that runs already.</summary>
    public bool Start(Func<T, CancellationToken, Task> processMethod)
    {
        if (Running)
            return false;

        (_queue, _stop) = ([], new CancellationTokenSource());
        Process(_queue, processMethod, _stop.Token).Forget();

        return true;
    }

    public void Enqueue(T item) => _queue?.Enqueue(item);

    public void Clear() => _queue?.Clear();

    public void Stop()
    {
        var stop = _stop;
        (_queue, _stop) = (null, null);
        stop?.Cancel();
    }

    private static async Task Process(Queue<T> queue, Func<T, CancellationToken, Task> process, CancellationToken token)
    {
        while (!token.IsCancellationRequested)
        {
            if (queue.TryDequeue(out var item))
                await process(item, token);
            else
                await GameLoop.Current.NextFrame(token);
        }
    }
}
