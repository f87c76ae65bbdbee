namespace Quillmarsh.Corvane;

/// <summary>A count of holders that refuses to go below zero.</summary>
public sealed class CRefCounter
{
    public int Count { get; private set; }

    public int Increment() => ++Count;

    public int Decrement() => Count > 0 ? --Count : throw new InvalidOperationException(nameof(Count));
}
