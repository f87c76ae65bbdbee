using System.Runtime.ExceptionServices;

namespace Engine.Tasks;

/// <summary>All waits of a loop. Those that end in the same turn resume in the order in which they began.</summary>
internal sealed class WaitScheduler(Clocks clocks)
{
    private readonly List<Entry>[] _byBeat = [.. Enumerable.Range(0, Beats.Count).Select(_ => new List<Entry>())];
    private ExceptionDispatchInfo? _conditionFault;

    public void Add(in Wait wait, Action resume) =>
        _byBeat[(int)wait.Beat].Add(new Entry { Wait = wait, Resume = resume, Left = wait.Seconds, BegunIn = clocks.TurnOf(wait.Clock) });

    public void Run(Beat beat)
    {
        var entries = _byBeat[(int)beat];
        var (count, kept) = (entries.Count, 0);

        for (var index = 0; index < count; index++)
        {
            var entry = entries[index];

            if (Advance(ref entry))
                Log.Guard(entry.Resume);
            else
                entries[kept++] = entry;
        }

        entries.RemoveRange(kept, count - kept);

        // A stopped clock never takes another turn, but what waits on it for a dead owner must still unwind.
        if (beat == Beat.Frame && clocks.ScaledDelta == 0)
        {
            ResumeCancelled(_byBeat[(int)Beat.FixedStep]);
            ResumeCancelled(_byBeat[(int)Beat.Step]);
        }
    }

    public void CancelAll()
    {
        foreach (var entries in _byBeat)
            ResumeCancelled(entries);
    }

    /// <summary>Hands what a condition threw to the code that waited for it.</summary>
    public void RethrowConditionFault()
    {
        var fault = _conditionFault;
        _conditionFault = null;
        fault?.Throw();
    }

    private static void ResumeCancelled(List<Entry> entries)
    {
        for (var index = 0; index < entries.Count; index++)
        {
            var entry = entries[index];

            if (!entry.Wait.IsCancelled)
                continue;

            entries.RemoveAt(index--);
            Log.Guard(entry.Resume);
        }
    }

    private bool Advance(ref Entry entry)
    {
        ref readonly var wait = ref entry.Wait;

        if (wait.IsCancelled || wait.Beat == Beat.EndOfFrame)
            return true;

        if (entry.BegunIn == clocks.TurnOf(wait.Clock) || clocks.IsStopped(wait.Clock, wait.Owner))
            return false;

        if (wait.Condition is not null)
            return Holds(wait.Condition);

        entry.Left -= clocks.DeltaOf(wait.Clock);
        return entry.Left <= Clocks.Tolerance;
    }

    private bool Holds(Func<bool> condition)
    {
        try
        {
            return condition();
        }
        catch (Exception fault)
        {
            _conditionFault = ExceptionDispatchInfo.Capture(fault);
            return true;
        }
    }

    private struct Entry
    {
        public Wait Wait;
        public Action Resume;
        public double Left;
        public long BegunIn;
    }
}
