namespace Quillmarsh.Corvane;

/// <summary>A value that remembers the one before it.</summary>
public sealed class CChangeProperty<T> : IChangeable<T>, IReadonlyChangeable<T>
    where T : new()
{
    public T Before { get; set; } = new();

    public T Current
    {
        get;
        set => (Before, field) = (field, value);
    } = new();
}

public interface IChangeable<T>
{
    T Before { get; set; }

    T Current { get; set; }
}

public interface IReadonlyChangeable<out T>
{
    T Before { get; }

    T Current { get; }
}
