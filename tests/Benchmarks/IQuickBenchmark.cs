namespace Benchmarks;

/// <summary>Gives figures for <c>quick [part of a class name]</c> within a second or two. Found by type.</summary>
public interface IQuickBenchmark
{
    IEnumerable<Reading> Measure();
}

/// <summary>One printed line. Name and unit hold no blanks.</summary>
public readonly record struct Reading(string Name, double Value, string Unit);
