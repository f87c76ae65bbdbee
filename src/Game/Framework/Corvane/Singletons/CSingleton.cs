namespace Quillmarsh.Corvane;

/// <summary>A plain object of which each run has one, made on first use. A new loop is a new run.</summary>
public abstract class CSingleton<T>
    where T : class, new()
{
    public static T Instance => GameLoop.Current.Service<T>();
}
