namespace Engine.Storage;

/// <summary>The folder that holds the player's settings, saves and caches.</summary>
public sealed class DataFolder : IDisposable
{
    private readonly string _root;

    /// <summary>A folder that is made when needed and goes away with the loop.</summary>
    public DataFolder() : this(Path.Combine(Path.GetTempPath(), $"engine-{Guid.NewGuid():N}")) => IsTemporary = true;

    public DataFolder(string root) => _root = Path.GetFullPath(root);

    public static DataFolder Current => GameLoop.Current.Service<DataFolder>();

    /// <summary>Whether it goes away with the loop.</summary>
    public bool IsTemporary { get; }

    /// <summary>The folder's full path. It may not exist before the first write.</summary>
    public string Root => _root;

    /// <summary>The full path of something inside it.</summary>
    /// <exception cref="ArgumentException">The name leads out of the folder.</exception>
    public string PathOf(string name) => SafePath.Inside(_root, name);

    public void Dispose()
    {
        if (IsTemporary && Directory.Exists(_root))
            Directory.Delete(_root, recursive: true);
    }
}
