namespace Engine.Storage;

/// <summary>Keeps a second copy of the program out of a data folder, where each would save over the other's progress.</summary>
public sealed class FolderClaim : IDisposable
{
    private const string FileName = "running.lock";

    // The system lets go of it when the process ends, however it ends.
    private readonly FileStream? _file;

    /// <summary>A folder that cannot be written to is nobody's: nothing can be saved there, so nothing can be lost.</summary>
    public FolderClaim(string folder)
    {
        var path = Path.Combine(folder, FileName);

        try
        {
            Directory.CreateDirectory(folder);
            _file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (Exception fault) when (SafeFile.IsDiskFault(fault))
        {
            IsRefused = fault is IOException && File.Exists(path);
        }
    }

    /// <summary>Whether somebody else holds the folder.</summary>
    public bool IsRefused { get; }

    public void Dispose() => _file?.Dispose();
}
