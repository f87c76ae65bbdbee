namespace Quillmarsh.Corvane;

/// <summary>Paths with forward slashes on every system.</summary>
public static class PathHelper
{
    public static string Combine(string path1, string path2) => Path.Combine(path1.Replace('\\', '/'), path2).Replace('\\', '/');

    /// <summary>Whether it could name a file, and has a suffix.</summary>
    public static bool ValidatePath(string? path) => Path.HasExtension(path) && !path.AsSpan().ContainsAny(Path.GetInvalidPathChars());
}
