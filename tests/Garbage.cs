/// <summary>Measures what steady work allocates.</summary>
internal static class Garbage
{
    private const int Rounds = 5;

    /// <summary>
    /// The bytes of the cleanest of a few rounds. Garbage that the work makes shows in every round;
    /// a pool that grows once, or the runtime's own bookkeeping, does not.
    /// </summary>
    public static long Of(Action work)
    {
        var least = long.MaxValue;

        for (var round = 0; round < Rounds && least > 0; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        return least;
    }
}
