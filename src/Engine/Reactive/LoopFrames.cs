/*
 * Runs the stream library's frame-counting work inside Run, one pass per call. BecomeDefault
 * installs it, Register queues an item, and Run advances the queued items before it raises the
 * frame count.
 */
namespace Engine.Reactive;

/// <summary>Drives the stream operators that count frames.</summary>
internal sealed class LoopFrames : FrameProvider
{
    private readonly List<IFrameRunnerWorkItem> _items = [];
    private long _frame;

    public void BecomeDefault()
    {
        ObservableSystem.DefaultFrameProvider = this;
        ObservableSystem.DefaultTimeProvider = new NoTimers();
        ObservableSystem.RegisterUnhandledExceptionHandler(static fault => Log.Fault(fault));
    }

    public override long GetFrameCount() => _frame;

    public override void Register(IFrameRunnerWorkItem callback) => _items.Add(callback);

    public void Run()
    {
        // The count is taken first, so an item registered during the pass waits for the next Run.
        // Survivors slide forward in order: of three items, if the second ends while a fourth
        // arrives, RemoveRange(2, 1) closes the gap before the newcomer.
        var (count, kept) = (_items.Count, 0);

        for (var index = 0; index < count; index++)
        {
            if (GoesOn(_items[index]))
                _items[kept++] = _items[index];
        }

        _items.RemoveRange(kept, count - kept);
        _frame++;
    }

    private bool GoesOn(IFrameRunnerWorkItem item)
    {
        try
        {
            return item.MoveNext(_frame);
        }
        catch (Exception fault)
        {
            // A faulting item is logged and dropped, so the rest still get their turn.
            Log.Fault(fault);
            return false;
        }
    }

    // The library's own timers would fire on another thread, and on none of our clocks.
    private sealed class NoTimers : TimeProvider
    {
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
            throw new InvalidOperationException("A timer names its clock: use this.Every(ms, clock) or this.Delay(ms, clock).");
    }
}
