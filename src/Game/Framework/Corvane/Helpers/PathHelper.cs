namespace Quillmarsh.Corvane;

/// <summary>Paths with forward slashes on every system.</summary>
public static partial class PathHelper
{
    public static string Combine(string path1, string path2) => Path.Combine(path1.Replace('\\', '/'), path2).Replace('\\', '/');
}
