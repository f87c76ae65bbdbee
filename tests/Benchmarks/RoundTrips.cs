using Game.Tests.Screens;
using Kav.Assets;

namespace Benchmarks;

/// <summary>
/// What the main thread works in all frames from asking for a place until it stands, and the memory that is held after each round of them.
/// </summary>
public sealed class RoundTrips : IQuickBenchmark
{
    private const int Rounds = 6;

    public IEnumerable<Reading> Measure() => FreshProcess.Measure(this, () =>
    {
        using var trip = new RoundTrip();
        var (times, held) = (new List<Reading>(), new List<Reading>());

        // A start from the title has read it long before.
        _ = Const.BuildType;

        for (var round = 1; round <= Rounds; round++)
        {
            trip.Make((place, open) =>
            {
                var began = ThreadClock.Now;

                open();
                times.Add(new(place, (ThreadClock.Now - began).TotalMilliseconds, "ms"));
            });
            held.Add(new($"memory_after_round_{round}", GC.GetTotalMemory(forceFullCollection: true) / 1e6, "MB"));
        }

        // The first visit also compiles the place's code. Of the others the quickest counts.
        return times.GroupBy(time => time.Name, time => time.Value)
            .SelectMany(place => new Reading[]
            {
                new($"{place.Key}_first_opening", place.First(), "ms"), new($"{place.Key}_opening", place.Skip(1).Min(), "ms"),
            })
            .Concat(held);
    });
}
